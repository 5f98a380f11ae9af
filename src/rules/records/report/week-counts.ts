import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { compareAssessments } from '../../assessment/placement/latest-results.ts';
import { spacedReviewSummary } from '../../assessment/sounds/mastery.ts';
import type { QuizAttempt } from '../../assessment/sounds/quiz-attempt.ts';
import { clubDays } from '../../club/sessions/club-days.ts';
import { attendanceOfWeek } from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { mondayOfWeek, weekNumberOf } from '../../model/club-weeks.ts';
import type { ChildLevel, Student } from '../../model/student.ts';

/** A slip in the year, 9026 for 2026, would ask for 365,000 rows and stall the device. */
const MOST_YEARS = 20;

/** What a report is made of; only counting assessments, and nothing of deleted children. */
export interface ReportRecords {
  start_date: string;
  from: string;
  to: string;
  students: readonly Student[];
  /** Of any date: a level holds until the next assessment. */
  history: readonly Assessment[];
  /** These three lie in the range; a report with week 1 also has the results from before it. */
  assessments: readonly Assessment[];
  sessions: readonly ClassSession[];
  answers: readonly QuizAttempt[];
}

/** One week in true numbers, before the small ones are hidden. */
export interface WeekCounts {
  week: number;
  starts: string;
  /** The level of each child on the list. */
  levels: ChildLevel[];
  marked: number;
  present: number;
  assessments: number;
  moved_up: number;
  review: { spaced: number; independent: number };
}

export function weekCounts(records: ReportRecords): WeekCounts[] {
  const { students, start_date, to } = records;
  const known = new Set(students.map(child => child.student_id));
  const newestFirst = [...records.history].sort(compareAssessments);
  const historyOf = groupedBy(newestFirst, record => record.student_id);
  const sessionsOf = byWeek(records.sessions);
  const assessmentsOf = byWeek(records.assessments);
  const answersOf = byWeek(records.answers);

  function levelOn(day: string, child: Student): ChildLevel {
    const latest = historyOf.get(child.student_id)?.find(record => record.assessed_on <= day);
    return latest?.computed_result?.assigned_level ?? 'UNASSESSED';
  }

  function movedUpIn(session: ClassSession): string[] {
    return (session.huddle_summary?.promoted_student_ids ?? []).filter(id => known.has(id));
  }

  return weeksOf(records).map(week => {
    const starts = mondayOfWeek(week, start_date);
    const ends = dateOfDay(Math.min(dayNumberOf(starts) + 6, dayNumberOf(to)));
    const sessions = sessionsOf.get(week) ?? [];
    const checkedIn = attendanceOfWeek(clubDays(sessions).filter(isCheckedIn));
    const marks = new Map([...checkedIn].filter(([id]) => known.has(id)));
    const onList = students.filter(
      child =>
        child.created_at.slice(0, 10) <= ends && (child.active || marks.has(child.student_id)),
    );
    return {
      week,
      starts,
      levels: onList.map(child => levelOn(ends, child)),
      marked: marks.size,
      present: [...marks.values()].filter(status => status === 'P').length,
      assessments: assessmentsOf.get(week)?.length ?? 0,
      moved_up: new Set(sessions.flatMap(movedUpIn)).size,
      review: spacedReviewSummary(answersOf.get(week) ?? []),
    };
  });
}

function weeksOf({ from, to, start_date }: ReportRecords): number[] {
  const first = Math.max(1, weekNumberOf(from, start_date));
  const last = from > to ? 0 : weekNumberOf(to, start_date);
  const length = Math.max(0, last - first + 1);
  if (length > MOST_YEARS * 53) {
    throw new RangeError(
      `These dates cover more than ${MOST_YEARS} years. Check the year in “To”.`,
    );
  }
  return Array.from({ length }, (_, i) => first + i);
}

/** What was found out before the club's first week counts as week 1, as on every page. */
function byWeek<Held extends { readonly week_number: number }>(records: readonly Held[]) {
  return groupedBy(records, record => Math.max(1, record.week_number));
}
