import { cycleDateLabel, cycleNoOf } from '../assessment/big/assessment-windows.ts';
import {
  attendanceBars,
  attendanceSummary,
  fridaySaturdayGap,
  fridaySaturdayGapText,
} from '../club/figures/attendance-figures.ts';
import { levelsStartNow, placementSummary } from '../club/figures/club-figures.ts';
import { bigAssessmentLine, nextBigAssessment } from '../club/figures/next-big-assessment.ts';
import { classHomeSeries } from '../club/sessions/home-ticks.ts';
import { lastSessionBefore, nextClubDay } from '../club/sessions/session-days.ts';
import { countedWeeks } from '../course/calendar/club-cycles.ts';
import type { ClassSession } from '../model/class-session.ts';
import type { Cohort } from '../model/club-config.ts';
import { weekNumberOf } from '../model/club-weeks.ts';
import type { DashboardData } from './dashboard-data.ts';

interface FiguresInput {
  data: Pick<DashboardData, 'sessions' | 'students' | 'teams' | 'assessments' | 'diagnostics'>;
  cohort: Pick<Cohort, 'config' | 'start_date'>;
  today: string;
}

export type DashboardFigures = ReturnType<typeof dashboardFigures>;

/** What the tiles and the charts show. None of it waits for the extras. */
export function dashboardFigures({ data, cohort, today }: FiguresInput) {
  const { sessions, students, assessments: placements, diagnostics } = data;
  const { config, start_date: startDate } = cohort;
  const week = lastBegunWeek(sessions, today, startDate);
  const bars = attendanceBars(sessions, students, today);
  const gap = fridaySaturdayGap(bars);
  const placed = { students, placements, start_date: startDate };
  const levels = levelsStartNow({ ...placed, config, week });
  const cycleNo = cycleNoOf(config, { week_number: week });
  return {
    attendance: attendanceSummary(sessions, students, today),
    placement: {
      ...placementSummary({
        ...placed,
        diagnostics,
        sessions,
        range: countedWeeks(config, week),
        cycle: { config, week },
      }),
      /** All other figures are of the next 24 weeks by then. */
      is_cycle_over: cycleNo < cycleNoOf(config, { week_number: weekNumberOf(today, startDate) }),
    },
    home: classHomeSeries(sessions, students, today),
    chart: bars.map(bar => ({ ...bar, label: cycleDateLabel(bar.session_date) })),
    gap: gap && fridaySaturdayGapText(gap),
    levels,
    levelsStart: cycleNo === 1 && !levels.has_late_starts ? 'Week 1' : 'Start',
    bigAssessment: bigAssessmentLine(nextBigAssessment(config, weekNumberOf(today, startDate))),
  };
}

/**
 * The club's week until its next day has come. After the last session of a cycle nobody has a result in the
 * next one, and the children's places would seem lost.
 */
function lastBegunWeek(
  sessions: readonly ClassSession[],
  today: string,
  startDate: string,
): number {
  const next = nextClubDay(sessions, today, startDate);
  if (next.session_date <= today) return next.week_number;
  return lastSessionBefore(sessions, today, null)?.week_number ?? next.week_number;
}
