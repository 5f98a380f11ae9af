import {
  type LiveObservation,
  withoutRemovedNotes,
} from '../../rules/assessment/notes/observations.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { assessmentsOfChild } from './child-assessments.ts';

/**
 * What the page of a child's skill check reads; null when the child is not on this device. `checks` are
 * those of the whole club, and a class note of another child is left out.
 */
export async function loadSkillCheckRecords(studentId: string, noteId: string | null) {
  const store = getStore();
  const child = await store.students.get(studentId);
  if (!child) return null;
  const { cohort_id, student_id } = child;
  const [{ device_id }, { diagnostics }, plans, assessments, [note]] = await Promise.all([
    store.getDevice(),
    loadClub(cohort_id, ['diagnostics']),
    store.nextStepPlans.query({ cohort_id, student_id }),
    assessmentsOfChild(child),
    loadClassNotes(noteId ? [noteId] : []),
  ]);
  const ownNote = note?.student_id === student_id ? note : undefined;
  return { child, deviceId: device_id, checks: diagnostics, plans, assessments, note: ownNote };
}

/** Those of the class notes that are on this device, in the order asked for. */
export async function loadClassNotes(ids: readonly string[]): Promise<LiveObservation[]> {
  const found = await Promise.all(ids.map(id => getStore().liveObservations.get(id)));
  return withoutRemovedNotes(found.filter(note => note !== undefined));
}
