import type { LiveObservation } from '../assessment/notes/observations.ts';
import type { Assessment } from '../assessment/placement/assessment-record.ts';
import type { IrrRun } from '../assessment/practice/scoring-practice.ts';
import type { NextStepPlan } from '../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../assessment/skill/skill-check.ts';
import type { QuizAttempt } from '../assessment/sounds/quiz-attempt.ts';
import type { SessionTombstone } from '../club/sessions/session-deletion.ts';
import type { HomeLink, HomeSyncReport } from '../home/home-records.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { Cohort } from '../model/club-config.ts';
import type { Student } from '../model/student.ts';
import type { Team } from '../model/team.ts';
import type { VrnhFormRecord } from '../model/vrnh-form-record.ts';
import type { BankBook } from '../stories/bank/bank-book.ts';
import type { BookLoan } from '../stories/bank/book-loans.ts';

/** The record of each list that travels between devices, under the list's name in a bundle. */
export interface SyncedRecords {
  students: Student;
  assessments: Assessment;
  class_sessions: ClassSession;
  vrnh_forms: VrnhFormRecord;
  irr_runs: IrrRun;
  quiz_attempts: QuizAttempt;
  bank_books: BankBook;
  book_loans: BookLoan;
  teams: Team;
  diagnostics: SkillCheck;
  next_step_plans: NextStepPlan;
  live_observations: LiveObservation;
  home_links: HomeLink;
  home_sync_reports: HomeSyncReport;
}

export type ListName = keyof SyncedRecords;
export type SyncedRecord = SyncedRecords[ListName];
export type RecordLists = { readonly [List in ListName]: readonly SyncedRecords[List][] };

/** A child whose guardian took back consent. */
export interface Tombstone {
  readonly student_id: string;
  readonly deleted_at: string;
}

/** All synced records of one club in memory. */
export interface CohortState extends RecordLists {
  /** Null on a device without a club. */
  readonly cohort: Cohort | null;
  readonly tombstones: readonly Tombstone[];
  readonly session_tombstones: readonly SessionTombstone[];
}

/** The id field of each list, in the order in which lists are merged and stored. */
export const RECORD_KEYS = {
  students: 'student_id',
  assessments: 'assessment_id',
  class_sessions: 'class_session_id',
  vrnh_forms: 'vrnh_form_id',
  irr_runs: 'irr_run_id',
  quiz_attempts: 'attempt_id',
  bank_books: 'book_id',
  book_loans: 'loan_id',
  teams: 'team_id',
  diagnostics: 'id',
  next_step_plans: 'id',
  live_observations: 'id',
  home_links: 'id',
  home_sync_reports: 'id',
} as const satisfies { [List in ListName]: keyof SyncedRecords[List] };

export const LIST_NAMES = Object.keys(RECORD_KEYS) as readonly ListName[];

export const EXTRA_SYNC_TABLES = [
  'diagnostics',
  'next_step_plans',
  'live_observations',
  'home_links',
  'home_sync_reports',
] as const satisfies readonly ListName[];

export const EMPTY_STATE: CohortState = {
  cohort: null,
  tombstones: [],
  session_tombstones: [],
  ...makeLists(() => []),
};

export function recordId(list: ListName, record: SyncedRecord): string {
  return record[RECORD_KEYS[list] as never];
}

/** Every list by one rule, which has to give records of the list it is asked for. */
export function makeLists(recordsOf: (list: ListName) => readonly SyncedRecord[]): RecordLists {
  return Object.fromEntries(LIST_NAMES.map(list => [list, recordsOf(list)])) as never;
}
