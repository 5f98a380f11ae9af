import { dayNumberOf } from '../../../base/dates.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import { currentWave, nextRound, REST_WEEKS } from '../big/assessment-windows.ts';
import { tierOfChild } from '../big/queue-tier.ts';
import { orderedChildren } from '../big/reassessment-tiers.ts';
import { isLongAgo, LEVEL_STANDS_WEEKS, lastAssessedOn } from '../placement/newest-result.ts';

/**
 * In how many weeks the next big assessment begins, if that is soon: it places the whole club again. Null while one is
 * open, too.
 */
export function weeksToRound(config: ClubConfig, week: number): number | null {
  const next = nextRound(config, week);
  const weeks = next ? next.from_week - week : 0;
  return weeks > 0 && weeks < REST_WEEKS ? weeks : null;
}

/**
 * Whether a child who was assessed so many days before a session needs no other placement there. A level stands until a
 * round that is soon, but for no more than twice its time: holidays may cancel the round. One that begins next week is
 * worth waiting for in any case.
 */
export function levelStands(days: number, config: ClubConfig, week: number): boolean {
  const toRound = weeksToRound(config, week);
  if (toRound === 1) return true;
  return toRound === null ? !isLongAgo(days) : days < 7 * (2 * LEVEL_STANDS_WEEKS - toRound);
}

/**
 * The children who may read more at a session than their level says: it is their turn to be placed again. Who may be
 * ready to move up waits for no round. While one is open nobody is placed again. In the order of the session's queue.
 */
export function placedLongAgo(
  students: readonly Student[],
  config: ClubConfig,
  { session_date, week_number }: Pick<ClassSession, 'session_date' | 'week_number'>,
): Student[] {
  if (currentWave(config, week_number)) return [];
  const day = dayNumberOf(session_date);
  const inTurn = students.filter(child => {
    const last = child.active && lastAssessedOn(child);
    if (!last) return false;
    const days = day - dayNumberOf(last);
    const isWatched = tierOfChild(child, true) === 'WATCH';
    return isWatched ? isLongAgo(days) : !levelStands(days, config, week_number);
  });
  // The children's own records name the day of their last result.
  const input = { students: inTurn, assessments: [], week: week_number, sessionDate: session_date };
  return orderedChildren(input).map(({ child }) => child);
}
