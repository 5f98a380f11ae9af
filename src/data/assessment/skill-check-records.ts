import {
  type LiveObservation,
  withoutRemovedNotes,
} from '../../rules/assessment/notes/observations.ts';
import { waitingTriggers } from '../../rules/assessment/notes/triggers.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { assessmentsOfChild } from './assessments-of-child.ts';

/**
 * What the page of a child's skill check reads; null when the child is not on this device. `checks` are
 * those of the whole club, and a class note of another child is left out. `waiting` are the child's other notes
 * that ask for a skill check.
 */
export async function loadSkillCheckRecords(studentId: string, noteId: string | null) {
  const store = getStore();
  const child = await store.students.get(studentId);
  if (!child) return null;
  const { cohort_id, student_id } = child;
  const ofChild = { cohort_id, student_id };
  const [{ device_id }, { diagnostics }, plans, assessments, [note], notes] = await Promise.all([
    store.getDevice(),
    loadClub(cohort_id, ['diagnostics']),
    store.nextStepPlans.query(ofChild),
    assessmentsOfChild(child),
    loadClassNotes(noteId ? [noteId] : []),
    // The check can run without them.
    store.liveObservations.query(ofChild).then(withoutRemovedNotes, () => []),
  ]);
  const ownNote = note?.student_id === student_id ? note : undefined;
  const waiting = waitingTriggers(notes, assessments, diagnostics, [child]).filter(
    ({ id, trigger }) => trigger.type === 'TYPE2_EGRA' && id !== noteId,
  );
  const rest = { plans, assessments, note: ownNote, waiting };
  return { child, deviceId: device_id, checks: diagnostics, ...rest };
}

/** Those of the class notes that are on this device, in the order asked for. */
export async function loadClassNotes(ids: readonly string[]): Promise<LiveObservation[]> {
  const found = await Promise.all(ids.map(id => getStore().liveObservations.get(id)));
  return withoutRemovedNotes(found.filter(note => note !== undefined));
}
