import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aLesson } from '../../../testing/course/lessons.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonSet } from '../../course/calendar/lesson-sets.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SLOT_KEYS } from '../../model/tracks.ts';
import { planClasses } from './band-rows.ts';
import { lessonsHad } from './lessons-had.ts';
import { taughtPlanOf } from './session-blocks.ts';
import { levelSlots, planLessonSet, sessionLessonSet } from './session-lesson-set.ts';
import { withSessionLessons } from './session-lessons.ts';
import { isClubShow } from './show-families.ts';

const SUNRISE = aClass({ team_id: 'sunrise', level: 'B2' });

/** A plan whose only group part gives one class a lesson. */
function planFor(classKey: string, lesson: NonNullable<LessonPlan['lessons']>[string]): LessonPlan {
  return {
    schema_version: '1.6.0',
    schedule_name: 'Saturday',
    lesson: null,
    start_clock: '10:00',
    target_total_min: 120,
    staff_mode: '3_ADULTS',
    preset_id: null,
    blocks: [
      {
        instance_id: 'split',
        block_type: 'station_split',
        enabled: true,
        duration_min: 50,
        locked: false,
      },
    ],
    lessons: { [`split@${classKey}`]: lesson },
  };
}

const sessionIn = (week: number, fields: Partial<ClassSession> = {}) =>
  aSession({
    class_session_id: `session-${week}`,
    week_number: week,
    session_date: `2026-01-${String(week * 7).padStart(2, '0')}`,
    ...fields,
  });
const lessonsOf = ({ slots }: LessonSet) => SLOT_KEYS.map(key => slots[key]?.lesson).join(' ');

test('a class stays on the lesson that its plan gives it, the others follow the calendar', () => {
  const today = sessionIn(3, {
    club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L05' }),
  });
  const set = sessionLessonSet(seasonRegistry, null, 3, [today], planClasses([SUNRISE]), today);
  expect(lessonsOf(set)).toBe('L03 L03 L05 L03 L03');
  expect(set.lessons.B2?.lesson_id).toBe('L05');
});

test('a class with "No lesson" today leaves the other class of its level its own', () => {
  const { lessons, ...plan } = planFor('wednesday', { pack: 'SEASON_A', lesson: 'L05' });
  const today = sessionIn(3, {
    club_plan: { ...plan, lessons: { ...lessons, 'split@saturday': null } },
  });
  const teams = ['saturday', 'wednesday'].map(team_id => aClass({ team_id, level: 'B1' }));
  const set = sessionLessonSet(seasonRegistry, null, 3, [today], planClasses(teams), today);
  expect(set.lessons.B1?.lesson_id).toBe('L05');
});

test('a class without a plan today goes on after the last lesson it was taught', () => {
  const last = sessionIn(2, { club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L04' }) });
  const today = sessionIn(3);
  const set = sessionLessonSet(
    seasonRegistry,
    null,
    3,
    [last, today],
    planClasses([SUNRISE]),
    today,
  );
  expect(set.slots.B2?.lesson).toBe('L05');
});

test('in a week whose session is still to be made, a class goes on after its last lesson', () => {
  const last = sessionIn(2, { club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L02' }) });
  expect(levelSlots(null, 5, [last], planClasses([SUNRISE])).B2?.lesson).toBe('L03');
  expect(levelSlots(null, 1, [last], planClasses([SUNRISE])).B2?.lesson).toBe('L01');
});

test('a lesson of another pack counts as another lesson though its number is the same', () => {
  const today = sessionIn(1, { club_plan: planFor('B2', { pack: 'SEASON_B', lesson: 'L01' }) });
  const asked: string[] = [];
  const set = planLessonSet({
    week: seasonRegistry.lessonSetForWeek(null, 1),
    config: null,
    session: today,
    sessions: [today],
    classes: [],
    packOf: () => 'SEASON_A',
    lessonOf: (pack, lesson) => {
      asked.push(`${pack} ${lesson}`);
      return null;
    },
  });
  expect(asked).toEqual(['SEASON_B L01']);
  expect(set.pack).toBe('SEASON_A');
  expect(set.lessons.B2).toBeNull();
});

test.each<[string, { missed?: number[]; shelf?: number }]>([
  ['a book from the shelf', { shelf: 4 }],
  ['two missed Saturdays', { missed: [4, 5] }],
])('after %s the show’s story is still told on the show day, and on no other', (_, season) => {
  const sessions: ClassSession[] = [];
  const book = { src: 'LIBRARY', story_id: 'hen' } as const;
  for (let week = 1; week <= 15; week++) {
    if (season.missed?.includes(week)) continue;
    const content = week === season.shelf ? { book } : {};
    const plan = aPlan([aBlock('station_split'), aBlock('storytelling', { content })]);
    const session = sessionOfWeek(week);
    const facts = { config: null, sessions };
    const club_plan = withSessionLessons(plan, facts, planClasses([SUNRISE]), session);
    sessions.push({ ...session, club_plan });
  }
  const days = sessions.map(({ club_plan }) =>
    ['station_split-1@sunrise', 'storytelling-1@sunrise'].map(
      key => club_plan?.lessons?.[key]?.lesson,
    ),
  );
  expect(days.filter(lessons => lessons.includes('L12'))).toEqual([['L12', 'L12']]);
});

test('a class that repeats the show, as its round is hidden, brings the families no second time', () => {
  const classes = planClasses([SUNRISE, aClass({ team_id: 'moon', level: 'B1' })]);
  const preset = planFromPreset('club_standard_120', null);
  const show = { pack: 'SEASON_A', lesson: 'L12' } as const;
  const lessons = { 'station_split-2@moon': show, 'station_split-2@sunrise': show };
  const last = sessionOfWeek(12, {}, { club_plan: { ...preset, lessons } });
  const facts = { config: null, sessions: [last] };
  const next = sessionOfWeek(13);
  const blocks = preset.blocks.map(block =>
    // The level of the first round is F1.
    block.instance_id === 'station_split-1' ? { ...block, enabled: false } : block,
  );
  const plan = withSessionLessons({ ...preset, blocks }, facts, classes, next);
  const session = { ...next, club_plan: plan };
  const today = next.session_date;
  const day = { ...facts, seasons: seasonRegistry, session, classes, plan, today };
  const taught = taughtPlanOf(day, aLesson());
  expect(plan.lessons).toMatchObject({
    'station_split-2@moon': show,
    'storytelling-1@moon': { pack: 'SEASON_B', lesson: 'L01' },
  });
  expect(isClubShow(taught.lessons, taught.deciding)).toBe(false);
});

test('while the show waits for group rounds, its story waits, too, and nobody welcomes families', () => {
  const classes = planClasses([SUNRISE]);
  const preset = planFromPreset('club_standard_120', null);
  const blocks = preset.blocks.map(block =>
    block.block_type === 'station_split' ? { ...block, enabled: false } : block,
  );
  const sessions: ClassSession[] = [];
  for (let week = 1; week <= 13; week++) {
    const session = sessionOfWeek(week);
    const plan = week === 12 ? { ...preset, blocks } : preset;
    const club_plan = withSessionLessons(plan, { config: null, sessions }, classes, session);
    sessions.push({ ...session, club_plan });
  }
  const shows = sessions.slice(11).map(session => {
    const { club_plan: plan = null, session_date: today } = session;
    const day = { config: null, sessions, seasons: seasonRegistry, session, classes, plan, today };
    const { lessons, deciding } = taughtPlanOf(day, aLesson());
    return [isClubShow(lessons, deciding), plan?.lessons?.['storytelling-1@sunrise']?.lesson];
  });
  expect(shows).toEqual([
    [false, 'L01'],
    [true, 'L12'],
  ]);
});

test('before the course starts only a class whose plan gives it a lesson has one', () => {
  const config = { club_season_start_week: 5 };
  const today = sessionIn(3, {
    club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L05' }),
  });
  const set = sessionLessonSet(seasonRegistry, config, 3, [today], planClasses([SUNRISE]), today);
  expect(lessonsOf(set).trim()).toBe('L05');
});

test.each([0, 3, 4, 13, 30])('in week %i the lessons are the same without the texts', week => {
  const sessions = [
    sessionIn(3, { club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L05' }) }),
  ];
  expect(levelSlots(null, week, sessions, planClasses([SUNRISE]))).toEqual(
    sessionLessonSet(seasonRegistry, null, week, sessions, planClasses([SUNRISE])).slots,
  );
});

test('a track has had what its class that is behind was taught; before the first club day, nothing', () => {
  const plan = planFor('sunrise', { pack: 'SEASON_A', lesson: 'L05' });
  const lessons = { ...plan.lessons, 'split@sunset': { pack: 'SEASON_A', lesson: 'L03' } } as const;
  const sessions = [sessionIn(2, { club_plan: { ...plan, lessons } }), sessionIn(3)];
  const teams = [SUNRISE, aClass({ team_id: 'sunset', name: 'Sunset', level: 'B2' })];
  const had = (held: readonly ClassSession[], today: string) =>
    Object.values(lessonsHad(aClub(), { sessions: held, students: [], teams }, today));
  expect(had([], '2026-01-10')).toEqual([null, null, null, null]);
  expect(had(sessions, '2026-01-15')).toEqual(['L05', 'L03', 'L05', 'L05']);
});

test.each([
  ['has not', 'groups', 0, 'L04'],
  ['has', 'picture book', 1, 'L05'],
])('a class %s had its new lesson in the %s of the running session', (_has, _part, part, had) => {
  const last = sessionIn(2, { club_plan: planFor('sunrise', { pack: 'SEASON_A', lesson: 'L04' }) });
  const club_plan = aPlan([aBlock('station_split'), aBlock('storytelling')], {
    schema_version: '1.6.0',
    lessons: { 'station_split-1@sunrise': { pack: 'SEASON_A', lesson: 'L05' } },
  });
  const timeline_run = startPlanRunAtSegment(club_plan, part, '2026-01-21T10:00:00.000Z', null);
  const sessions = [last, sessionIn(3, { club_plan, timeline_run })];
  expect(lessonsHad(aClub(), { sessions, students: [], teams: [SUNRISE] }, '2026-01-21').B2).toBe(
    had,
  );
});
