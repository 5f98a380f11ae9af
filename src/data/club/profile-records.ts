/*
 * Gathers from the store what a child's profile shows beside the child. Six queries within the
 * child's own club run at the same time, and their results are then reduced to a history, book
 * titles and a count. If one query fails, the whole load fails and no partial profile comes back.
 */
import { withoutRemovedNotes } from '../../rules/assessment/notes/observations.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { assessmentHistory } from '../../rules/club/children/assessment-summary.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { isOpenLoan } from '../../rules/stories/bank/book-loans.ts';
import { getStore } from '../../store/store.ts';

/** What a child's profile shows beside the child itself. */
export interface ProfileRecords {
  /** Finished assessments, newest first. */
  history: Assessment[];
  /** The club's other children. */
  others: Student[];
  teams: Team[];
  /** The titles of the paper books that the child has at home. */
  lentBooks: string[];
  /**
   * Notes that were removed are not counted.
   */
  noteCount: number;
}

export async function loadProfileRecords(child: Student): Promise<ProfileRecords> {
  const { cohort_id, student_id } = child;
  const store = getStore();
  const [assessments, others, teams, books, loans, notes] = await Promise.all([
    store.assessments.query({ cohort_id }, record => record.student_id === student_id),
    store.students.query({ cohort_id }, record => record.student_id !== student_id),
    store.teams.query({ cohort_id }),
    store.bankBooks.query({ cohort_id }),
    store.bookLoans.query({ cohort_id }, loan => loan.student_id === student_id),
    store.liveObservations.query({ cohort_id }, note => note.student_id === student_id),
  ]);
  // A loan knows only the id of its book, so the titles come from the club's books. Loans no
  // longer open are left out, a book lent twice is listed once, and a loan whose book is not among
  // them gives no title.
  const lent = new Set(loans.filter(isOpenLoan).map(({ book_id }) => book_id));
  return {
    history: assessmentHistory(assessments),
    others,
    teams,
    lentBooks: books.filter(({ book_id }) => lent.has(book_id)).map(({ title }) => title),
    noteCount: withoutRemovedNotes(notes).length,
  };
}
