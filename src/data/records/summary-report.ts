/*
 * Reads five tables of a club and builds its summary report for a range of dates. Students get
 * their groups of today before they go in, and today is the local date of this device.
 */
import { localDate } from '../../base/dates.ts';
import { waveBenchmark } from '../../rules/assessment/big/wave-summary.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { type DateRange, inDateRange } from '../../rules/records/date-range.ts';
import {
  buildSummaryReport,
  type SummaryReport,
} from '../../rules/records/report/summary-report.ts';
import { loadClub } from '../load-club.ts';

export async function loadSummaryReport(club: Cohort, range: DateRange): Promise<SummaryReport> {
  const tables = ['students', 'assessments', 'classSessions', 'quizAttempts', 'teams'] as const;
  const records = await loadClub(club.cohort_id, tables);
  const { config } = club;
  // Of the records, just the quiz attempts are cut to the range here, by the day they were
  // answered. Sessions and assessments go in whole, together with the range, so the builder sees
  // those outside it too.
  return buildSummaryReport({
    start_date: club.start_date,
    config,
    students: withGroupsOfToday(records.students, records.teams),
    assessments: records.assessments,
    class_sessions: records.classSessions,
    quiz_attempts: records.quizAttempts.filter(score => inDateRange(score.answered_on, range)),
    range,
    today: localDate(),
    wave_benchmark: waveBenchmark(config),
  });
}
