/*
 * Gathers all records of one child into a single object for export and names the file it goes
 * into. buildChildRecords picks the child's records from the club's lists, sorts them oldest first
 * and passes them through withoutTexts, which drops free texts that name another child. What
 * counts as such a name is decided once, by the function that findsOthers returns. Attendance and
 * promotion decisions have no lists of their own and are read out of the class sessions.
 */
import { compareCodeUnits } from '../../base/compare.ts';
import { isFields } from '../../base/fields.ts';
import { promotionDecisionsOf } from '../club/move-up/promotions.ts';
import { clubDays } from '../club/sessions/club-days.ts';
import { isHomePractised } from '../club/sessions/home-ticks.ts';
import type { AttendanceStatus } from '../model/attendance-weeks.ts';
import { namePartsOf } from '../model/child-names.ts';
import type { ClassSession, PromotionDecision } from '../model/class-session.ts';
import { childNameFinder } from '../model/named-children.ts';
import { sessionsInOrder } from '../model/session-order.ts';
import type { Student } from '../model/student.ts';
import type { BookLoan } from '../stories/bank/book-loans.ts';
import type { RecordLists } from '../sync/cohort-state.ts';
import { VRNH_REQUIRED_ITEMS } from './vrnh/form-layout.ts';

export const CHILD_RECORDS_FORMAT = 'qv-child-records/1';

/** The lists whose records each belong to one child. */
type OwnLists = Pick<
  RecordLists,
  | 'assessments'
  | 'vrnh_forms'
  | 'quiz_attempts'
  | 'diagnostics'
  | 'next_step_plans'
  | 'live_observations'
  | 'home_links'
  | 'home_sync_reports'
>;

export interface AttendanceEntry
  extends Pick<ClassSession, 'week_number' | 'session_date' | 'day_kind'> {
  status: AttendanceStatus;
  /**
   * Like home_practised, it is either true or missing, never false.
   */
  read_to_three?: true;
  home_practised?: true;
}

export interface DatedDecision extends PromotionDecision {
  session_date: string;
}

/** A loan names its book by id alone, which tells a family nothing. */
export interface BorrowedBook extends BookLoan {
  title: string | null;
}

/** What the device holds about one child, for its family; nothing in it is about another child. */
export interface ChildRecordsFile extends OwnLists {
  format: typeof CHILD_RECORDS_FORMAT;
  exported_at: string;
  student: Student;
  attendance: AttendanceEntry[];
  promotion_decisions: DatedDecision[];
  book_loans: BorrowedBook[];
}

/**
 * Each list of `club` may be missing and then counts as empty. The club's own lists are not
 * reordered, since `filter` makes a new array before the sort.
 */
export function buildChildRecords(
  child: Student,
  club: Partial<
    OwnLists & Pick<RecordLists, 'students' | 'class_sessions' | 'book_loans' | 'bank_books'>
  >,
  exportedAt: string,
): ChildRecordsFile {
  const id = child.student_id;
  const sessions = sessionsInOrder(club.class_sessions ?? []);
  const namesOthers = findsOthers(child, club.students ?? []);
  // `first` is the field to sort by and `second` breaks ties. Both must hold strings, and ISO
  // dates compared as text come out in order of time.
  const own = <Field extends string, Held extends Record<Field | 'student_id', string>>(
    records: readonly Held[] | undefined,
    first: Field,
    second: Field,
  ) =>
    (records ?? [])
      .filter(record => record.student_id === id)
      .sort(
        (a, b) => compareCodeUnits(a[first], b[first]) || compareCodeUnits(a[second], b[second]),
      )
      .map(record => withoutTexts(record, namesOthers));
  // Form answers need their own filter below, because `answers` is not a field name that
  // ADULTS_WORDS matches. Attendance and decisions keep the order of `sessions`.
  return {
    format: CHILD_RECORDS_FORMAT,
    exported_at: exportedAt,
    student: { ...child },
    assessments: own(club.assessments, 'assessed_on', 'entered_at'),
    attendance: clubDays(sessions).flatMap(session => attendanceIn(session, id)),
    promotion_decisions: decisionsOn(child, sessions).map(decision =>
      withoutTexts(decision, namesOthers),
    ),
    vrnh_forms: own(club.vrnh_forms, 'assessed_on', 'created_at').map(form => ({
      ...form,
      // The required answers hold the names of the child and its adults.
      answers: Object.fromEntries(
        Object.entries(form.answers).filter(
          ([no, text]) => VRNH_REQUIRED_ITEMS.includes(Number(no)) || !namesOthers(text),
        ),
      ),
    })),
    quiz_attempts: own(club.quiz_attempts, 'created_at', 'attempt_id'),
    diagnostics: own(club.diagnostics, 'assessed_on', 'id'),
    next_step_plans: own(club.next_step_plans, 'created_at', 'id'),
    live_observations: own(club.live_observations, 'recorded_at', 'id'),
    home_links: own(club.home_links, 'issued_at', 'id'),
    home_sync_reports: own(club.home_sync_reports, 'entered_at', 'id'),
    book_loans: own(club.book_loans, 'borrowed_on', 'loan_id').map(loan => ({
      ...loan,
      title: club.bank_books?.find(({ book_id }) => book_id === loan.book_id)?.title ?? null,
    })),
  };
}

/** Tells whether an adult has named another child of the club in a text. */
function findsOthers(child: Student, students: readonly Student[]) {
  const others = students.filter(({ student_id }) => student_id !== child.student_id);
  const namesIn = childNameFinder(others.map(other => other.display_name));
  const isOwn = childNameFinder([child.display_name]);
  // Beside an "Ada", no single word of "Ada O." tells whose name it is.
  const [firstName] = namePartsOf(child.display_name);
  // A namesake whose name is contained in the child's own is left out. With “Ada” in the club,
  // each text with the full name of “Ada Eze” would otherwise count as naming the other child.
  const namesakes = others
    .filter(other => namePartsOf(other.display_name)[0] === firstName)
    .map(other => wholeWords(other.display_name))
    .filter(name => !wholeWords(child.display_name).includes(name));
  // A name that was found counts only if the child's own name does not explain it. For “Ada” a
  // mention of “Ada O.” fails that first test, and the search for whole names of namesakes catches
  // it.
  return (text: string) =>
    namesIn(text).some(name => isOwn(name).length === 0) ||
    namesakes.some(name => wholeWords(text).includes(name));
}

/**
 * The spaces at both ends make `includes` match whole words only, so “Ada O” is not found in “Ada
 * Okoro”.
 */
const wholeWords = (text: string) => ` ${namePartsOf(text).join(' ')} `;

/** The fields, at any depth, in which adults write what they like. */
const ADULTS_WORDS = /(^|_)(note|reason|observations)$/;

/**
 * Returns a deep copy made through JSON, so the club's record stays as it is. The record must hold
 * only what JSON can carry.
 */
function withoutTexts<T>(record: T, isLeftOut: (text: string) => boolean): T {
  const kept = (value: unknown) => !(typeof value === 'string' && isLeftOut(value));
  // The replacer is called for each field at each depth, which is how it reaches
  // teacher_override_reason inside computed_result. Returning undefined leaves the field out.
  const text = JSON.stringify(record, (field, value: unknown) => {
    if (!ADULTS_WORDS.test(field)) return value;
    // A single text goes or stays as a whole. A group of texts, such as the observations of a
    // form, loses only the entries that name someone: { 1: own, 2: other } becomes { 1: own }.
    if (!isFields(value)) return kept(value) ? value : undefined;
    return Object.fromEntries(Object.entries(value).filter(([, part]) => kept(part)));
  });
  return JSON.parse(text) as T;
}

/** A learner code is typed by hand and may hold anything, also a slash. */
export function childRecordsFileName(learnerCode: string, date: string): string {
  // Underscores are outside the kept characters too, so each run shrinks to one, and cutting one
  // at each end is enough. If nothing is left, “child” stands in.
  const code = learnerCode.replace(/[^A-Za-z0-9-]+/g, '_').replace(/^_|_$/g, '');
  return `child-records-${code || 'child'}-${date}.json`;
}

/**
 * Whatever is not 'P' counts as absent, so the two numbers add up to the number of entries: P, A,
 * P gives 2 and 1.
 */
export function presentAbsentCounts(entries: readonly Pick<AttendanceEntry, 'status'>[]) {
  const present = entries.filter(({ status }) => status === 'P').length;
  return { present, absent: entries.length - present };
}

/**
 * A session without a mark for the child gives an empty list and so no entry, not an absence.
 * Spreading `false` adds no key, which keeps the optional fields missing.
 */
function attendanceIn(session: ClassSession, studentId: string): AttendanceEntry[] {
  const { week_number, session_date, day_kind } = session;
  return session.attendance_records
    .filter(mark => mark.student_id === studentId)
    .map(mark => ({
      week_number,
      session_date,
      day_kind,
      status: mark.status,
      ...(mark.status === 'P' && mark.read_to_three && { read_to_three: true }),
      ...(isHomePractised(mark) && { home_practised: true }),
    }));
}

/**
 * The date comes from the session that holds the decision, since the file lists decisions apart
 * from their sessions.
 */
function decisionsOn(child: Student, sessions: readonly ClassSession[]): DatedDecision[] {
  return sessions.flatMap(session =>
    promotionDecisionsOf(session)
      .filter(({ student_id }) => student_id === child.student_id)
      .map(decision => ({ ...decision, session_date: session.session_date })),
  );
}
