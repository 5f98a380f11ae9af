/*
 * Collects what the club holds about one child and gives it to buildChildRecords, stamped with the
 * time of the call. The child is read first, because its cohort_id and student_id are the keys of
 * the reads that follow. Those run side by side, and one that fails makes the whole load fail.
 */
import { nowIso } from '../../base/dates.ts';
import { withoutRemoved } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import {
  buildChildRecords,
  type ChildRecordsFile,
} from '../../rules/records/child-records-file.ts';
import { withProfileAnswers } from '../../rules/records/vrnh/profile-answers.ts';
import { getStore } from '../../store/store.ts';
import { loadChildSkillRecords } from '../assessment/skill-records.ts';

/** Null when the child is not on this device. */
export async function loadChildRecords(studentId: string): Promise<ChildRecordsFile | null> {
  const store = getStore();
  const child = await store.students.get(studentId);
  if (!child) return null;
  const { cohort_id, student_id } = child;
  // The names stand in the order of the calls below, so a new read must be added at the same place
  // in both. Sessions, loans, books, teams and students are asked for the whole club, the others
  // for this child.
  const [
    assessments,
    class_sessions,
    forms,
    scores,
    book_loans,
    bank_books,
    skills,
    teams,
    students,
  ] = await Promise.all([
    store.assessments.query({ cohort_id, student_id }),
    store.classSessions.query({ cohort_id }),
    store.vrnhForms.query({ cohort_id, student_id }),
    store.quizAttempts.query({ cohort_id, student_id }),
    store.bookLoans.query({ cohort_id }),
    store.bankBooks.query({ cohort_id }),
    loadChildSkillRecords(store, cohort_id, student_id),
    store.teams.query({ cohort_id }),
    store.students.query({ cohort_id }),
  ]);
  const quiz_attempts = withoutRemoved(scores);
  const vrnh_forms = forms.map(form => withProfileAnswers(form, child));
  const lists = { assessments, class_sessions, vrnh_forms, quiz_attempts, book_loans, bank_books };
  // The function works on lists, so the child goes in as a list of one and the first entry is
  // taken out.
  const [today] = withGroupsOfToday([child], teams);
  return buildChildRecords(today!, { students, ...lists, ...skills }, nowIso());
}
