import { loadClassNotes } from '../../../data/assessment/skill-check-records.ts';
import { openRoute } from '../../../shell/routing/router.ts';
import { noteChild } from '../result/child-looks-on.ts';
import { nextInRun, parseRunQuery } from './launch-run.ts';

/**
 * Goes to the next child of a run, or to the adult's queue after the last one. False when the values
 * are no run. `isWanted` is asked last: an adult who has left meanwhile is not called back.
 * Never fails, since this child's result is stored by then.
 */
export async function openNextInRun(
  run: string | null,
  at: string | null,
  isWanted: () => boolean = () => true,
): Promise<boolean> {
  const ref = parseRunQuery(run, at);
  if (!ref) return false;
  // Without the notes the queue is next: it reads them again, and says so when it can't.
  const notes = await loadClassNotes(ref.ids).catch(() => []);
  if (!isWanted()) return true;
  const next = nextInRun(ref, notes);
  const current = notes.find(({ id }) => id === ref.ids[ref.at]);
  if (next) openRoute(next.path, next.query);
  else {
    openRoute('/teacher/queue', { session: current?.session_id });
    noteChild(true);
  }
  return true;
}
