/*
 * Describes the encrypted tables twice: as types for the compiler and as values for the code that
 * walks them. `Records` ties each table name to its record type, and `TableName` follows from it.
 * `RECORD_TABLES` must have an entry for every one of these names, so a table added to `Records`
 * alone does not compile. The generic reads and writes of the store rest on this pairing.
 */
import type { Stamps } from '../base/stamps.ts';
import type { LiveObservation } from '../rules/assessment/notes/observations.ts';
import type { Assessment } from '../rules/assessment/placement/assessment-record.ts';
import type { IrrRun } from '../rules/assessment/practice/scoring-practice.ts';
import type { NextStepPlan } from '../rules/assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../rules/assessment/skill/skill-check.ts';
import type { QuizAttempt } from '../rules/assessment/sounds/quiz-attempt.ts';
import type { HomeLink, HomeSyncReport } from '../rules/home/home-records.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import type { Cohort } from '../rules/model/club-config.ts';
import type { Student } from '../rules/model/student.ts';
import type { Team } from '../rules/model/team.ts';
import type { VrnhFormRecord } from '../rules/model/vrnh-form-record.ts';
import type { BankBook } from '../rules/stories/bank/bank-book.ts';
import type { BookLoan } from '../rules/stories/bank/book-loans.ts';

/** The record that each table keeps, encrypted. */
export interface Records {
  cohorts: Cohort;
  students: Student;
  assessments: Assessment;
  classSessions: ClassSession;
  vrnhForms: VrnhFormRecord;
  irrRuns: IrrRun;
  quizAttempts: QuizAttempt;
  bankBooks: BankBook;
  bookLoans: BookLoan;
  diagnostics: SkillCheck;
  nextStepPlans: NextStepPlan;
  liveObservations: LiveObservation;
  /**
   * Both home tables hold `week_number` in plain, but they are not part of `WeekTable`, so
   * `queryFromWeek` does not accept them.
   */
  homeLinks: HomeLink;
  homeSyncReports: HomeSyncReport;
  teams: Team;
}

export type TableName = keyof Records;

/** The tables that grow with every club week, and can be read from one of them on. */
export type WeekTable =
  'assessments' | 'classSessions' | 'quizAttempts' | 'diagnostics' | 'liveObservations';

/** A record on its way into the store, which sets the stamps. */
export type Unstamped<T> = T extends unknown ? Omit<T, keyof Stamps> & Partial<Stamps> : never;

export interface TableSpec {
  /**
   * The field of the record that holds its id. Code for any table finds the id through it: for
   * `teams` it is `team_id`, so a put of a team with `team_id: 'class-1'` concerns the row
   * `class-1`.
   */
  readonly idField: string;
  /** Record fields that the row also holds in plain, to be looked up by. */
  readonly indexes: readonly string[];
}

/** In the order in which the store always walks them. */
export const RECORD_TABLES: Readonly<Record<TableName, TableSpec>> = {
  cohorts: { idField: 'cohort_id', indexes: [] },
  students: { idField: 'student_id', indexes: ['cohort_id'] },
  assessments: {
    idField: 'assessment_id',
    indexes: ['cohort_id', 'week_number', 'status', 'source'],
  },
  classSessions: { idField: 'class_session_id', indexes: ['cohort_id', 'week_number'] },
  vrnhForms: { idField: 'vrnh_form_id', indexes: ['cohort_id', 'status'] },
  irrRuns: { idField: 'irr_run_id', indexes: ['cohort_id'] },
  quizAttempts: { idField: 'attempt_id', indexes: ['cohort_id', 'week_number', 'source'] },
  bankBooks: { idField: 'book_id', indexes: ['cohort_id'] },
  bookLoans: { idField: 'loan_id', indexes: ['cohort_id'] },
  diagnostics: { idField: 'id', indexes: ['cohort_id', 'week_number', 'status'] },
  nextStepPlans: { idField: 'id', indexes: ['cohort_id'] },
  liveObservations: { idField: 'id', indexes: ['cohort_id', 'week_number'] },
  homeLinks: { idField: 'id', indexes: ['cohort_id', 'week_number'] },
  homeSyncReports: { idField: 'id', indexes: ['cohort_id', 'week_number'] },
  teams: { idField: 'team_id', indexes: ['cohort_id'] },
};

/**
 * `Object.keys` gives these names in the order written above, from `cohorts` to `teams`. The cast
 * is needed because its result is typed as plain strings; it holds since the object has exactly
 * the keys of `TableName`. `applySyncPlan` names all these tables for its transaction.
 */
export const RECORD_TABLE_NAMES = Object.keys(RECORD_TABLES) as readonly TableName[];
