/*
 * Builds a club's CSV files in two steps: row builders turn the club's records into rows, then
 * csvFileOf joins those rows with a file name and its column list. One map from student id to
 * child is made up front and shared by the builders that start from a record and have to find its
 * child. The date range goes to the assessment, attendance and quiz builders, while the student
 * and wave rows are built without it. The sounds file has its columns registered here but is not
 * part of the set that is built.
 */
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { QuizAttempt } from '../../assessment/sounds/quiz-attempt.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import { ASSESSMENT_COLUMNS, assessmentRows } from './assessments-file.ts';
import { ATTENDANCE_COLUMNS, attendanceRows } from './attendance-file.ts';
import { type CsvColumn, type CsvFile, type CsvOptions, csvFileOf } from './csv-file.ts';
import { QUIZ_ATTEMPT_COLUMNS, quizAttemptRows } from './quiz-attempts-file.ts';
import { SOUNDS_FILE_COLUMNS, SOUNDS_FILE_NAME } from './sounds-file.ts';
import { STUDENT_COLUMNS, studentRows } from './students-file.ts';
import { WAVE_SUMMARY_COLUMNS, waveSummaryRows } from './wave-summary-file.ts';

/**
 * The literal names become the CsvFileName type. A name added here does not add a file by itself:
 * buildCsvFiles lists its calls by hand and has to be extended too.
 */
export const CSV_FILE_NAMES = [
  'students.csv',
  'assessments.csv',
  'attendance.csv',
  'quiz_attempts.csv',
  'wave_summary.csv',
] as const;
export type CsvFileName = (typeof CSV_FILE_NAMES)[number];

/**
 * With satisfies, a file name without columns is a type error, yet every entry keeps its own row
 * type, which a plain annotation would widen.
 */
export const CSV_COLUMNS = {
  'students.csv': STUDENT_COLUMNS,
  'assessments.csv': ASSESSMENT_COLUMNS,
  'attendance.csv': ATTENDANCE_COLUMNS,
  'quiz_attempts.csv': QUIZ_ATTEMPT_COLUMNS,
  'wave_summary.csv': WAVE_SUMMARY_COLUMNS,
  [SOUNDS_FILE_NAME]: SOUNDS_FILE_COLUMNS,
} satisfies Record<CsvFileName | typeof SOUNDS_FILE_NAME, readonly CsvColumn[]>;

export interface CsvSource {
  /** Every child of the club, also those who no longer come. */
  readonly students: readonly Student[];
  readonly assessments: readonly Assessment[];
  readonly class_sessions: readonly ClassSession[];
  /**
   * May be left out; the quiz file is then still produced, from an empty list of attempts.
   */
  readonly quiz_attempts?: readonly QuizAttempt[];
  readonly config: ClubConfig;
}

/** The five files that go out together, in the order of `CSV_FILE_NAMES`. */
export function buildCsvFiles(club: CsvSource, options: CsvOptions): CsvFile<CsvFileName>[] {
  const { range } = options;
  const childrenById = new Map(club.students.map(child => [child.student_id, child]));
  const students = studentRows(club.students, club.assessments, club.class_sessions);
  const assessments = assessmentRows(club, childrenById, range);
  const attendance = attendanceRows(club.class_sessions, childrenById, range);
  const answers = quizAttemptRows(club.quiz_attempts ?? [], childrenById, range);
  return [
    csvFileOf('students.csv', STUDENT_COLUMNS, students, options),
    csvFileOf('assessments.csv', ASSESSMENT_COLUMNS, assessments, options),
    csvFileOf('attendance.csv', ATTENDANCE_COLUMNS, attendance, options),
    csvFileOf('quiz_attempts.csv', QUIZ_ATTEMPT_COLUMNS, answers, options),
    csvFileOf('wave_summary.csv', WAVE_SUMMARY_COLUMNS, waveSummaryRows(club), options),
  ];
}
