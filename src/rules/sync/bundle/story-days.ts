/*
 * Finds the few older sessions to send along so that a device with a short list of sessions works
 * out the same stories as one with the full list. It first takes the stories for today and
 * tomorrow from the full list as the yardstick. Then it adds held sessions from the newest
 * backwards until the short list gives the same answers, and finally drops those that turn out not
 * to matter. The search knows nothing of how a story is chosen; it only calls `storyOfSession`
 * again with other lists.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { dateOfDay, dayNumberOf, localDate } from '../../../base/dates.ts';
import { storyOfSession } from '../../club/classes/session-lessons.ts';
import { planClassesOf } from '../../club/classes/taught-levels.ts';
import { sameLessonRef } from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { countsAsHeld } from '../../model/used-session.ts';
import type { RecordLists } from '../cohort-state.ts';

type Club = Pick<RecordLists, 'students' | 'teams' | 'class_sessions'> & {
  readonly cohort: Cohort;
};

/**
 * The sessions that a phone needs besides the listed ones to tell the same stories, today and the next time: since the
 * last story of the season the club may have read other books. Nearly always there are none.
 */
export function sessionsBeforeStory(
  { cohort, students, teams, class_sessions }: Club,
  listed: readonly ClassSession[],
  created_at: string,
): readonly ClassSession[] {
  const { cohort_id, config, start_date } = cohort;
  // The day is taken from the local date of `created_at`, not from the first ten characters of its
  // text, which may name another day near midnight.
  const today = dayNumberOf(localDate(new Date(created_at)));
  const classes = planClassesOf({ students, teams });
  const storyOn = (day: number, sessions: readonly ClassSession[]) => {
    const session_date = dateOfDay(day);
    const session = {
      cohort_id,
      session_date,
      week_number: weekNumberOf(session_date, start_date),
    };
    return storyOfSession({ config, sessions }, classes, session);
  };

  const days = [today, today + 1];
  const stories = days.map(day => storyOn(day, class_sessions));
  const tellsSame = (sessions: readonly ClassSession[]) =>
    days.every((day, i) => sameLessonRef(storyOn(day, sessions), stories[i]));
  // Sessions of today or later are left out. `includes` compares by identity, so `listed` has to
  // hold the same objects as `class_sessions`, not copies.
  const newestFirst = class_sessions
    .filter(session => session.session_date < dateOfDay(today) && countsAsHeld(session))
    .filter(session => !listed.includes(session))
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const counts = Array.from({ length: newestFirst.length + 1 }, (_, count) => count);
  // The counts run from 0 upwards, so the shortest sufficient run wins, and 0 means that the
  // listed sessions do on their own. If no count is enough, nothing is added.
  const enough = counts.find(count => tellsSame([...listed, ...newestFirst.slice(0, count)]));
  const recent = newestFirst.slice(0, enough ?? 0);
  // Tries to do without each session in turn, the newest first. If only the third newest matters,
  // the search above stops at 3, and this pass drops the first two and keeps the third.
  return recent.reduce<readonly ClassSession[]>((needed, session) => {
    const others = needed.filter(other => other !== session);
    return tellsSame([...listed, ...others]) ? others : needed;
  }, recent);
}
