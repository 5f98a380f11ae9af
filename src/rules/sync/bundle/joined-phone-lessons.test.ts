/*
 * Checks that a device with the children's list names the same next lesson for each live class as
 * one with the whole history. `someWeeks` makes up a run of club days from a seed, and
 * `buildRosterBundle` makes the list from them. `lessonOfClassOnDay` is then asked twice about the
 * same later day, once with the sessions a phone holds and once with all of them.
 */
import { expect, test } from 'vitest';
import { seededRandom } from '../../../base/seeded-random.ts';
import { aClass, aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aState, SENT } from '../../../testing/sync/states.ts';
import { planClasses } from '../../club/classes/band-rows.ts';
import { lessonOfClassOnDay, withSessionLessons } from '../../club/classes/session-lessons.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import { addBlock } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { isLiveTeam } from '../../model/team.ts';
import { buildRosterBundle } from './build-bundles.ts';

const { config } = aClub();

/**
 * Saturdays with groups, first assessments, stories or nothing; here and there a class has "No lesson", an earlier one
 * again or its own book.
 */
function someWeeks(seed: number) {
  // The same seed gives the same weeks, as long as the calls of `random` keep their number and
  // order.
  const random = seededRandom(seed);
  const from = random() < 0.5 ? 1 : 30;
  const weeks = 3 + Math.floor(random() * 6);
  const created_at = `${saturdayOf(from)}T08:00:00.000Z`;
  const teams = ['red', 'blue'].map(team_id => aClass({ team_id, created_at }));
  const sessions: ClassSession[] = [];
  for (let week = from; week < from + weeks; week += 1) {
    const day = random();
    // A later week is left out below 0.2 and gets the plan of a first day from 0.2 to 0.3. Week 1
    // is always held and always a first day.
    if (day < 0.2 && week > 1) continue;
    const isFirstDay = week === 1 || day < 0.3;
    const session = sessionOfWeek(
      week,
      { ada: 'P' },
      { ended_at: `${saturdayOf(week)}T12:00:00Z` },
    );
    const classes = planClasses(teams);
    const preset = planFromPreset(isFirstDay ? 'week1_baseline' : 'club_standard_120', null);
    // The lessons follow from the sessions pushed so far, so the weeks must be built in order.
    const plan = withSessionLessons(preset, { config, sessions }, classes, session);
    const without = classes.filter(() => random() < 0.3).map(({ key }) => `@${key}`);
    const again = random() < 0.2 ? { pack: 'SEASON_A', lesson: 'L01' } : null;
    const lessons = Object.entries(plan.lessons ?? {}).map(([key, lesson]) => [
      key,
      without.some(end => key.endsWith(end)) ? null : (key.endsWith('@red') && again) || lesson,
    ]);
    const isStoryDay = random() < 0.2;
    const blocks = plan.blocks.map(block =>
      isStoryDay && block.block_type === 'station_split' ? { ...block, enabled: false } : block,
    );
    const ofDay: LessonPlan = { ...plan, blocks, lessons: Object.fromEntries(lessons) };
    const club_plan = random() < 0.3 ? addBlock(ofDay, 'storytelling', 0, 'red') : ofDay;
    // The plan is filled a second time because a block may have been added since the first.
    const withOwn = withSessionLessons(club_plan, { config, sessions }, classes, session);
    sessions.push({ ...session, club_plan: withOwn });
  }
  // With weeks 1 to 3 behind it, the next day falls in week 4, 5 or 6.
  return { teams, sessions, next: sessionOfWeek(from + weeks + Math.floor(random() * 3)) };
}

test('a phone that joins, or missed some lists, names the same next lessons as the laptop', () => {
  for (let seed = 1; seed <= 200; seed += 1) {
    const { teams, sessions, next } = someWeeks(seed);
    const created_at = `${next.session_date}T07:00:00.000Z`;
    const [red, blue] = teams;
    const anew = aClass({ team_id: 'new', created_at });
    // The second set has red deleted and a class that occurs in no session.
    for (const known of [teams, [{ ...red!, deleted_at: created_at }, blue!, anew]]) {
      const state = aState({ teams: known, class_sessions: sessions });
      const { class_sessions = [] } = buildRosterBundle(state, { ...SENT, created_at });
      const lessonsBy = (listed: readonly ClassSession[]) =>
        known
          .filter(isLiveTeam)
          .map(team => lessonOfClassOnDay({ config, sessions: listed }, classOfTeam(team), next));
      const earlier = sessions.slice(0, sessions.length / 2);
      // One phone has just the list, the other also the older half of the sessions. The list holds
      // the same objects as the state, so the `Set` drops those that come twice.
      for (const held of [class_sessions, [...new Set([...earlier, ...class_sessions])]]) {
        expect(lessonsBy(held), `seed ${seed}`).toEqual(lessonsBy(sessions));
      }
    }
  }
});
