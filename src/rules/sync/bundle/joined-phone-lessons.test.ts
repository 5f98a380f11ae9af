import { expect, test } from 'vitest';
import { seededRandom } from '../../../base/seeded-random.ts';
import { aClass, aClub, allHere } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aState, SENT } from '../../../testing/sync/states.ts';
import { planClasses } from '../../club/classes/band-rows.ts';
import { lessonOfClassOnDay, withSessionLessons } from '../../club/classes/session-lessons.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import { addBlock } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { isLiveTeam } from '../../model/team.ts';
import { mergeSession } from '../merge/merge-session.ts';
import { buildRosterBundle } from './build-bundles.ts';

const { config } = aClub();

/**
 * Saturdays with groups, first assessments, stories or nothing; here and there a class has "No lesson", an earlier one
 * again or its own book.
 */
function someWeeks(seed: number) {
  const random = seededRandom(seed);
  const from = random() < 0.5 ? 1 : 30;
  const weeks = 3 + Math.floor(random() * 6);
  const created_at = `${saturdayOf(from)}T08:00:00.000Z`;
  const teams = ['red', 'blue'].map(team_id => aClass({ team_id, created_at }));
  const sessions: ClassSession[] = [];
  for (let week = from; week < from + weeks; week += 1) {
    const day = random();
    if (day < 0.2 && week > 1) continue;
    const isFirstDay = week === 1 || day < 0.3;
    const session = sessionOfWeek(
      week,
      { ada: 'P' },
      { ended_at: `${saturdayOf(week)}T12:00:00Z` },
    );
    const classes = planClasses(teams);
    const preset = planFromPreset(isFirstDay ? 'week1_baseline' : 'club_standard_120', null);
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
    const withOwn = withSessionLessons(club_plan, { config, sessions }, classes, session);
    sessions.push({ ...session, club_plan: withOwn });
  }
  return { teams, sessions, next: sessionOfWeek(from + weeks + Math.floor(random() * 3)) };
}

test('a phone that joins, or missed some lists, names the same next lessons as the laptop', () => {
  for (let seed = 1; seed <= 200; seed += 1) {
    const { teams, sessions, next } = someWeeks(seed);
    const created_at = `${next.session_date}T07:00:00.000Z`;
    const [red, blue] = teams;
    const anew = aClass({ team_id: 'new', goes_on_from: ['red'], created_at });
    for (const known of [teams, [{ ...red!, deleted_at: created_at }, blue!, anew]]) {
      const state = aState({ teams: known, class_sessions: sessions });
      const { class_sessions = [] } = buildRosterBundle(state, { ...SENT, created_at });
      const lessonsBy = (listed: readonly ClassSession[]) =>
        known
          .filter(isLiveTeam)
          .map(team => lessonOfClassOnDay({ config, sessions: listed }, classOfTeam(team), next));
      const earlier = sessions.slice(0, sessions.length / 2);
      for (const held of [class_sessions, [...new Set([...earlier, ...class_sessions])]]) {
        expect(lessonsBy(held), `seed ${seed}`).toEqual(lessonsBy(sessions));
      }
    }
  }
});

test('a phone that held a day without a list takes the lesson to which the laptop has put it right', () => {
  const cls = aClass();
  const heldWith = (week: number, lesson: LessonId, lessons_moved_at?: string): ClassSession => {
    const ended_at = `${saturdayOf(week)}T12:00:00.000Z`;
    const session = sessionOfWeek(week, { ada: 'P' }, { ended_at });
    const preset = planFromPreset('club_standard_120', null);
    const plan = withSessionLessons(preset, { config, sessions: [] }, planClasses([cls]), session);
    const keys = Object.keys(plan.lessons!);
    const lessons = Object.fromEntries(
      keys.map(key => [key, { pack: 'SEASON_A', lesson, suggested: true }]),
    );
    const club_plan = { ...plan, lessons } as LessonPlan;
    return { ...session, club_plan, ...(lessons_moved_at && { lessons_moved_at }) };
  };
  const laptop = [
    heldWith(3, 'L03'),
    heldWith(4, 'L03', `${saturdayOf(5)}T17:00:00.000Z`),
    heldWith(5, 'L03'),
  ];
  const phone = [heldWith(3, 'L03'), heldWith(4, 'L04'), heldWith(5, 'L03')];
  const next = sessionOfWeek(6);
  const nextLesson = (sessions: readonly ClassSession[]) =>
    lessonOfClassOnDay({ config, sessions }, classOfTeam(cls), next)?.lesson;
  expect([laptop, phone].map(nextLesson)).toEqual(['L04', 'L05']);
  const created_at = `${next.session_date}T07:00:00.000Z`;
  const state = aState({ teams: [cls], class_sessions: laptop });
  const { class_sessions: listed = [] } = buildRosterBundle(state, { ...SENT, created_at });
  const merged = phone.map(own => {
    const sent = listed.find(({ class_session_id: id }) => id === own.class_session_id);
    return sent ? mergeSession(own, sent) : own;
  });
  expect(nextLesson(merged)).toBe('L04');
});

test('where two weekdays have different children, a phone that joins tells them apart, too', () => {
  const red = aClass({ team_id: 'red' });
  const classes = [classOfTeam(red)];
  const sessions: ClassSession[] = [];
  // Tuesdays and Thursdays. On the last two Tuesdays it rained.
  const days = { 6: 'abc', 8: 'xyz', 13: 'abc', 15: 'xyz', 22: 'xyz', 29: 'xyz' };
  for (const [day, here] of Object.entries(days)) {
    const week = Math.ceil((Number(day) - 4) / 7);
    const session_date = `2026-01-${day.padStart(2, '0')}`;
    const session = { ...sessionOfWeek(week, allHere(here)), class_session_id: day, session_date };
    const plan = planFromPreset('club_standard_120', null);
    const club_plan = withSessionLessons(
      plan,
      { config, sessions: [...sessions] },
      classes,
      session,
    );
    sessions.push({ ...session, club_plan });
  }
  const tuesday = { ...sessionOfWeek(5), session_date: '2026-02-03' };
  const state = aState({ teams: [red], class_sessions: sessions });
  const sent = { ...SENT, created_at: '2026-02-03T07:00:00.000Z' };
  const { class_sessions = [] } = buildRosterBundle(state, sent);
  for (const known of [sessions, class_sessions]) {
    const next = lessonOfClassOnDay({ config, sessions: known }, classes[0]!, tuesday);
    expect(next?.lesson).toBe('L03');
  }
});
