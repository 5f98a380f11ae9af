/*
 * Describes the next round of big assessments for a given week and puts it into one line of text.
 * The record is built from what nextRound finds, and the line depends on that record alone, with
 * null passed through when there is no round.
 */
import { countText, twoDigits } from '../../../base/figure-text.ts';
import { nextRound } from '../../assessment/big/assessment-windows.ts';
import { sessionCode, sessionNoForWeek } from '../../course/calendar/club-cycles.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Wave } from '../../model/club-constants.ts';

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
  if (!next) return null;
  const { wave, from_week } = next;
  // In week 13 of a round that began in week 12 the difference is -1, which is held at 0. `open`
  // compares only the beginning, so it relies on nextRound not returning a round that is over.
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
