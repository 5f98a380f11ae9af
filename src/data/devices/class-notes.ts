import { dayNumberOf, daysLater, localDateOf, nowIso } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { buildObservations } from '../../rules/assessment/notes/new-observations.ts';
import type {
  LiveObservation,
  NoteContext,
  NoteInput,
} from '../../rules/assessment/notes/observations.ts';
import { cancelTrigger, hasTrigger } from '../../rules/assessment/notes/triggers.ts';
import { changeRecord } from '../../store/change-record.ts';
import { ChildGoneError } from '../../store/errors.ts';
import { getStore, type Store } from '../../store/store.ts';

/** One note for each child, all or none. A child who was deleted since being picked is left out. */
export function saveClassNotes(
  input: NoteInput,
  context: Omit<NoteContext, 'now'>,
  store: Store = getStore(),
): Promise<[LiveObservation, ...LiveObservation[]]> {
  return store.inTurn(async () => {
    const found = await Promise.all(input.student_ids.map(id => store.students.get(id)));
    const children = found.filter(child => child !== undefined);
    const [child] = children;
    if (!child) throw new ChildGoneError();
    const student_ids = children.map(({ student_id }) => student_id);
    const now = store.nowIso();
    const recorded_at = await timeInSession(now, context.session_id, store);
    const notes = buildObservations(
      { ...input, student_ids },
      { ...context, now },
      student_ids.map(() => newId()),
    );
    const [first, ...others] = await store.liveObservations.putMany(
      notes.map(note => ({ ...note, recorded_at })),
    );
    return [first!, ...others];
  });
}

/** Typed in from paper days later, a note is of its session's day: a check done since then has answered it. */
async function timeInSession(now: string, sessionId: string, store: Store): Promise<string> {
  const held = await store.classSessions.get(sessionId).catch(() => undefined);
  const since = held ? dayNumberOf(localDateOf(now)!) - dayNumberOf(held.session_date) : 0;
  // The time of day stays: notes of one moment count as one note for several children.
  return since > 0 ? daysLater(now, -since) : now;
}

/** All or none, so that a failure leaves what the page shows true. */
export async function deleteClassNotes(ids: readonly string[]): Promise<void> {
  await getStore().write(ids.map(id => ({ table: 'liveObservations' as const, delete: id })));
}

/** The note as it is stored afterwards: a check that was done meanwhile stays done. */
export function cancelCheck(
  noteId: string,
  store: Store = getStore(),
): Promise<LiveObservation | null> {
  return changeRecord(store, 'liveObservations', noteId, note =>
    hasTrigger(note) && note.trigger.status === 'QUEUED' ? cancelTrigger(note, nowIso()) : note,
  );
}
