import { countText, twoDigits } from '../../../base/figure-text.ts';
import { nextRound, waveSpan } from '../../assessment/big/assessment-windows.ts';
import { roundUnderWay } from '../../assessment/big/round-under-way.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { sessionCode, sessionNoForWeek } from '../../course/calendar/club-cycles.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Wave } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';

export interface NextBigAssessment {
  wave: Wave;
  from_week: number;
  code: string;
  weeks_away: number;
  open: boolean;
}

/** The round that is open or comes next; null while the club has no rounds. */
export function nextBigAssessment(config: ClubConfig, week: number): NextBigAssessment | null {
  const next = nextRound(config, week);
  return next && seenFrom(week, next, config);
}

/** The same, but for a round that nobody has to do, as all were assessed just before: then it is the one after. */
export function nextBigToDo(
  config: ClubConfig,
  week: number,
  students: readonly Student[],
  assessments: readonly Assessment[],
): NextBigAssessment | null {
  const next = nextBigAssessment(config, week);
  if (!next?.open) return next;
  const round = roundUnderWay(config, week, students, assessments);
  if (round) return seenFrom(week, { wave: round.wave, ...round.span }, config);
  const { to_week } = waveSpan(config, next.wave, week);
  const later = nextRound(config, to_week + 1);
  return later && seenFrom(week, later, config);
}

function seenFrom(
  week: number,
  { wave, from_week }: { wave: Wave; from_week: number },
  config: ClubConfig,
): NextBigAssessment {
  return {
    wave,
    from_week,
    code: weekCode(config, from_week),
    weeks_away: Math.max(0, from_week - week),
    open: from_week <= week,
  };
}

export function bigAssessmentLine(next: NextBigAssessment | null): string | null {
  if (!next) return null;
  if (next.open) return 'Big assessment this week.';
  return `Next big assessment in ${countText(next.weeks_away, 'week')}.`;
}

function weekCode(config: ClubConfig, week: number): string {
  const session = sessionNoForWeek(config, week);
  return session === null ? `W${twoDigits(week)}` : sessionCode(session);
}
