import { normalizeLearnerCode } from '../../rules/club/children/learner-codes.ts';
import type { Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

async function loadLearnerCodes(clubId: string, store?: Store): Promise<string[]> {
  const { students } = await loadClub(clubId, ['students'], store);
  return students.map(child => child.learner_code);
}

/** To be called in turn with the write: a form knows only the codes from when it was opened. */
export async function assertCodeIsFree(clubId: string, code: string, store: Store): Promise<void> {
  const taken = (await loadLearnerCodes(clubId, store)).map(normalizeLearnerCode);
  if (taken.includes(normalizeLearnerCode(code))) {
    throw new Error('Another child already has this code.');
  }
}
