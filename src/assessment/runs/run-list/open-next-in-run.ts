import { openRoute } from '../../../shell/routing/router.ts';
import { getStore } from '../../../store/store.ts';
import { nextInRun, parseRunQuery } from './launch-run.ts';

/**
 * Goes to the next child of a run, or to the adult's queue after the last one. False when the values
 * are no run. `isWanted` is asked last: an adult who has left meanwhile is not called back.
 */
export async function openNextInRun(
  run: string | null,
  at: string | null,
  isWanted: () => boolean = () => true,
): Promise<boolean> {
  const ref = parseRunQuery(run, at);
  if (!ref) return false;
  const found = await Promise.all(ref.ids.map(id => getStore().liveObservations.get(id)));
  if (!isWanted()) return true;
  const next = nextInRun(
    ref,
    found.filter(observation => observation !== undefined),
  );
  if (next) openRoute(next.path, next.query);
  else openRoute('/teacher/queue', { session: found[ref.at]?.session_id });
  return true;
}
