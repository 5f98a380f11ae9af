import { getStore, type Store } from '../../../store/store.ts';

const RESULTS = [
  'assessments',
  'classSessions',
  'quizAttempts',
  'diagnostics',
  'liveObservations',
] as const;

/** The club weeks of the results that no other device has. */
export async function weeksOnlyHere(store: Store = getStore()): Promise<number[]> {
  const waiting = await store.listUnexported({ isOnlyHere: true });
  const records = await Promise.all(
    RESULTS.flatMap(name =>
      waiting.filter(({ table }) => table === name).map(({ id }) => store[name].get(id)),
    ),
  );
  return [...new Set(records.flatMap(record => record?.week_number ?? []))];
}
