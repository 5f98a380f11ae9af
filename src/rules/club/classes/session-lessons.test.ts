import { expect, test } from 'vitest';
import { aClass } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { isLeftOut } from '../../course/plan/lessons/block-lessons.ts';
import { addBlock, removeBlock, setBlockEnabled } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { setBlockLesson } from '../../course/plan/plan-lesson-edits.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { planClasses } from './band-rows.ts';
import { lessonOfClassOnDay, withSessionLessons } from './session-lessons.ts';

const BOTH = planFromPreset('club_standard_120', 'L02');
const ONE = removeBlock(BOTH, 2);
const DAYS = {
  both: BOTH,
  one: ONE,
  hidden: setBlockEnabled(BOTH, 2, false),
  friday: ONE,
  paper: planFromPreset('club_standard_120', null),
};

test.each([
  ['both both one both', 'L02 L03 L03 L04'],
  ['both one one one', 'L02 L02 L03 L04'],
  ['one one one one', 'L02 L03 L04 L05'],
  ['one paper one both', 'L02 L03 L04 L05'],
  ['both hidden one both', 'L02 L02 L02 L03'],
  ['both friday both friday', 'L02 L03 L04 L05'],
  // Nothing to repeat yet: its first lesson waits.
  ['hidden both both both', 'L02 L02 L03 L04'],
  ['hidden one one both', 'L02 L02 L02 L03'],
])('with the rounds "%s" F2, whose turn is the second, is taught %s', (rounds, taught) => {
  const teams = (['B1', 'B2', 'INT'] as const).map(level => aClass({ team_id: level, level }));
  const sessions: ClassSession[] = [];
  for (const [i, kind] of rounds.split(' ').entries()) {
    const day = sessionOfWeek(i + 2, {}, { day_kind: kind === 'friday' ? 'FRI' : 'SAT' });
    const plan = DAYS[kind as keyof typeof DAYS];
    const facts = { config: null, sessions };
    const club_plan = withSessionLessons(plan, facts, planClasses(teams), day);
    sessions.push({ ...day, club_plan });
  }
  const lessonsOf = (level: string) =>
    sessions.map(({ club_plan }) => club_plan?.lessons?.[`station_split-1@${level}`]?.lesson);
  expect(lessonsOf('B2').join(' ')).toBe(taught);
  // The others had theirs.
  for (const level of ['B1', 'INT']) expect(lessonsOf(level)).toEqual(['L02', 'L03', 'L04', 'L05']);
});

test.each([
  ['waits until the beginners have caught up', false, 'L04 L05 L05 L05 L05 L05 L06'],
  ['goes on with groups of its own', true, 'L04 L05 L06 L07 L08 L09 L10'],
])('beside a class of beginners in its level a class %s', (_, hasOwn, taught) => {
  const classes = planClasses(
    ['Sunrise', 'Turtles'].map(name => aClass({ team_id: name, name, level: 'B1' })),
  );
  const plan = hasOwn ? addBlock(BOTH, 'station_split', 2, 'Sunrise', 28, 'B1') : BOTH;
  const sessions: ClassSession[] = [];
  for (let week = 4; week <= 10; week += 1) {
    const day = sessionOfWeek(week);
    const facts = { config: null, sessions };
    const next = withSessionLessons(plan, facts, classes, day);
    const first = { pack: 'SEASON_A', lesson: 'L01' } as const;
    const picked = week === 5 ? setBlockLesson(next, 'station_split-1@Turtles', first) : next;
    sessions.push({ ...day, club_plan: withSessionLessons(picked, facts, classes, day) });
  }
  const lessonsOf = (key: string) =>
    sessions
      .map(day => lessonOfClassOnDay({ config: null, sessions }, { key, level: 'B1' }, day)?.lesson)
      .join(' ');
  expect(lessonsOf('Turtles')).toBe('L04 L01 L02 L03 L04 L05 L06');
  expect(lessonsOf('Sunrise')).toBe(taught);
});

test('a lesson that somebody has picked no longer waits once its class is alone in the level', () => {
  const classes = planClasses(['Sunrise', 'Turtles'].map(name => aClass({ team_id: name, name })));
  const picked = { pack: 'SEASON_A', lesson: 'L09' } as const;
  const lessons = { 'station_split-1@Sunrise': picked, 'station_split-2@Sunrise': picked };
  const facts = { config: null, sessions: [] };
  const day = sessionOfWeek(2);
  const [sunrise] = classes;
  const shared = withSessionLessons({ ...BOTH, lessons }, facts, classes, day);
  expect(isLeftOut(shared, sunrise!)).toBe(true);
  expect(isLeftOut(withSessionLessons(shared, facts, [sunrise!], day), sunrise!)).toBe(false);
});

test.each([
  ['the tables', 'station_split-2', true],
  ['the big screen and the tables', 'station_split-1', false],
])('a class waits beside one that has no lesson at %s: %s', (_, round, isWaiting) => {
  const classes = planClasses(['Sunrise', 'Turtles'].map(name => aClass({ team_id: name, name })));
  const lessons = {
    'station_split-1@Sunrise': { pack: 'SEASON_A', lesson: 'L06' },
    'station_split-1@Turtles': { pack: 'SEASON_A', lesson: 'L03' },
  } as const;
  const day = sessionOfWeek(6);
  const facts = { config: null, sessions: [] };
  const both = { ...lessons, 'station_split-2@Sunrise': lessons['station_split-1@Sunrise'] };
  const given = { ...both, 'station_split-2@Turtles': lessons['station_split-1@Turtles'] };
  const shared = withSessionLessons({ ...BOTH, lessons: given }, facts, classes, day);
  const picked = setBlockLesson(shared, `${round}@Turtles`, null);
  expect(isLeftOut(withSessionLessons(picked, facts, classes, day), classes[0]!)).toBe(isWaiting);
});

test('a class whose round was deleted after the show doesn’t bring the show again', () => {
  const classes = planClasses([aClass({ level: 'B2' })]);
  const show = { 'station_split-2@class-1': { pack: 'SEASON_A', lesson: 'L12' } } as const;
  const last = sessionOfWeek(12, {}, { club_plan: { ...BOTH, lessons: show } });
  const facts = { config: null, sessions: [last] };
  const { lessons } = withSessionLessons(DAYS.one, facts, classes, sessionOfWeek(13));
  expect(lessons?.['station_split-1@class-1']).toMatchObject({ pack: 'SEASON_B', lesson: 'L01' });
});

test.each([
  ['held', true, 'L02'],
  ['hidden, as the tests took all the time', false, 'L01'],
])('after a first day whose short lesson was %s', (_, isHeld, lesson) => {
  const plan = planFromPreset('week1_baseline', null);
  const club_plan = setBlockEnabled(plan, plan.blocks.length - 1, isHeld);
  const sessions = [sessionOfWeek(1, {}, { club_plan })];
  const cls = { key: 'class-1', level: 'B1' } as const;
  const facts = { config: null, sessions };
  expect(lessonOfClassOnDay(facts, cls, sessionOfWeek(2))).toMatchObject({ lesson });
});
