import { nowIso } from '../../base/dates.ts';
import { isRemovedResult } from '../../rules/assessment/placement/removed-results.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import {
  buildChildRecords,
  type ChildRecordsFile,
} from '../../rules/records/child-records-file.ts';
import { getStore } from '../../store/store.ts';
import { loadChildSkillRecords } from '../assessment/skill-records.ts';

/** Null when the child is not on this device. */
export async function loadChildRecords(studentId: string): Promise<ChildRecordsFile | null> {
  const store = getStore();
  const child = await store.students.get(studentId);
  if (!child) return null;
  const { cohort_id, student_id } = child;
  const [
    results,
    class_sessions,
    vrnh_forms,
    quiz_attempts,
    book_loans,
    bank_books,
    skills,
    teams,
  ] = await Promise.all([
    store.assessments.query({ cohort_id, student_id }),
    store.classSessions.query({ cohort_id }),
    store.vrnhForms.query({ cohort_id, student_id }),
    store.quizAttempts.query({ cohort_id, student_id }),
    store.bookLoans.query({ cohort_id }),
    store.bankBooks.query({ cohort_id }),
    loadChildSkillRecords(store, cohort_id, student_id),
    store.teams.query({ cohort_id }),
  ]);
  // Another child's: not for this family.
  const assessments = results.filter(record => !isRemovedResult(record));
  const lists = { assessments, class_sessions, vrnh_forms, quiz_attempts, book_loans, bank_books };
  const club = { ...lists, ...skills };
  const [today] = withGroupsOfToday([child], teams);
  return buildChildRecords(today!, club, nowIso());
}
