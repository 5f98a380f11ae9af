/*
 * Finds two things in the attendance: children who are missing weeks in a row, and children who
 * came back after time away. Both searches put the club days in date order first, so that findLast
 * meets the latest fitting session. Absences are only ever open, while a return moves from open to
 * done as the weeks pass.
 */
import { compareCodeUnits } from '../../../../base/compare.ts';
import { countText } from '../../../../base/figure-text.ts';
import { cycleDateLabel } from '../../../assessment/big/assessment-windows.ts';
import { absenceFollowUps } from '../../../model/attendance-weeks.ts';
import type { ClassSession } from '../../../model/class-session.ts';
import { weekNumberOf } from '../../../model/club-weeks.ts';
import { sessionLabel } from '../../../model/session-label.ts';
import { returneesAt, statusesAt } from '../../figures/attendance-index.ts';
import { clubDays } from '../../sessions/club-days.ts';
import { isNewcomer } from '../../sessions/first-time.ts';
import type { FollowUp, FollowUps } from './follow-up.ts';
import type { FollowUpSetting } from './follow-up-setting.ts';

const FROM = 'Check-in';

export function absentFollowUps({ roster, sessions, aboutChild }: FollowUpSetting): FollowUps {
  // Filtering the roster by this set keeps roster order. It matches by object, so absenceFollowUps
  // must give back the roster's own children.
  const missing = new Set(absenceFollowUps(roster));
  const byDate = daysInOrder(sessions);
  const open = roster
    .filter(child => missing.has(child))
    .map((child): FollowUp => {
      const { student_id, consecutive_absences, follow_up_contacted_on: contactedOn } = child;
      const missed = `Missed ${countText(consecutive_absences, 'week')} in a row`;
      // The count comes from the child's record, so there may be no session marked 'A'; the item
      // then stays, with a null session_id.
      const lastAbsence = byDate.findLast(session => statusesAt(session).get(student_id) === 'A');
      return {
        ...aboutChild('ABSENT', child, student_id),
        detail: contactedOn ? `${missed} · contacted ${cycleDateLabel(contactedOn)}` : missed,
        from: FROM,
        action: { label: 'Dashboard', path: '/' },
        session_id: lastAbsence?.class_session_id ?? null,
      };
    });
  return { open, done: [] };
}

/** A child's latest return is open in its week and the next. */
export function returneeFollowUps(setting: FollowUpSetting): FollowUps {
  const { roster, sessions, today, cohortStart, isInCycle, aboutChild } = setting;
  // In week 30 this is 29, so returns of weeks 29 and 30 are open and one of week 28 is done.
  const lastWeek = weekNumberOf(today, cohortStart) - 1;
  const isRecent = (session: ClassSession) => session.week_number >= lastWeek;
  // Recent sessions stay in even outside the cycle, or a return in the last week of one cycle
  // would vanish when the next begins.
  const held = daysInOrder(sessions).filter(
    session =>
      session.session_date <= today && (isRecent(session) || isInCycle(session.week_number)),
  );
  const found: FollowUps = { open: [], done: [] };
  for (const child of roster) {
    // The full sessions are passed on, not the held ones, so that absences before the cycle still
    // count. A first visit is no return.
    const back = held.findLast(
      session =>
        returneesAt(session, sessions).has(child.student_id) &&
        !isNewcomer(child, session, sessions),
    );
    if (!back) continue;
    found[isRecent(back) ? 'open' : 'done'].push({
      ...aboutChild('RETURNEE', child, `${child.student_id}:${back.class_session_id}`),
      detail: `Back at ${sessionLabel(back)} after time away`,
      from: FROM,
      action: null,
      session_id: back.class_session_id,
    });
  }
  return found;
}

/** The oldest first. Of two devices' sessions for one day, each may have marked a child differently. */
function daysInOrder(sessions: readonly ClassSession[]): ClassSession[] {
  // The copy is needed because sort works in place. Dates written year first sort correctly as
  // plain text.
  return [...clubDays(sessions)].sort((a, b) => compareCodeUnits(a.session_date, b.session_date));
}
