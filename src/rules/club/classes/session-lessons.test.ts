/*
 * Checks which earlier parts and sessions move a class on to its next lesson. The first test plays
 * four weeks in a row, storing each filled plan before the next is made; the others ask
 * lessonOfClassOnDay about a later day.
 */
import { expect, test } from 'vitest';
import { aClass } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { removeBlock, setBlockEnabled } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { planClasses } from './band-rows.ts';
import { lessonOfClassOnDay, withComingLessons, withSessionLessons } from './session-lessons.ts';

const BOTH = planFromPreset('club_standard_120', 'L02');
/**
 * Block 2 is the round in which B2 has its turn. Removed, it is gone from the plan; hidden, it
 * stays there but isn't held.
 */
const DAYS = {
  both: BOTH,
  one: removeBlock(BOTH, 2),
  hidden: setBlockEnabled(BOTH, 2, false),
};
const HERE = { ada: 'P' } as const;

// In the third row B2 has L02 in the first week, then L03 is hidden twice. It was never taught, so
// it comes back until the last week holds it.
test.each([
  ['both both both both', 'L02 L03 L04 L05'],
  ['one one one one', 'L02 L03 L04 L05'],
  ['both hidden hidden both', 'L02 L03 L03 L03'],
])('with the rounds "%s" F2, whose turn is the second, is taught %s', (rounds, taught) => {
  const teams = (['B1', 'B2', 'INT'] as const).map(level => aClass({ team_id: level, level }));
  const sessions: ClassSession[] = [];
  for (const [i, kind] of rounds.split(' ').entries()) {
    const day = sessionOfWeek(i + 2, HERE);
    const plan = DAYS[kind as keyof typeof DAYS];
    const facts = { config: null, sessions };
    const club_plan = withSessionLessons(plan, facts, planClasses(teams), day);
    // Stored only after the plan is filled, so that each week builds on the weeks before it and
    // not on itself.
    sessions.push({ ...day, club_plan });
  }
  const lessonsOf = (level: string) =>
    sessions.map(({ club_plan }) => club_plan?.lessons?.[`station_split-1@${level}`]?.lesson);
  expect(lessonsOf('B2').join(' ')).toBe(taught);
  // The others had theirs.
  for (const level of ['B1', 'INT']) expect(lessonsOf(level)).toEqual(['L02', 'L03', 'L04', 'L05']);
});

test.each([
  ['held', true, 'L02'],
  ['hidden, as the tests took all the time', false, 'L01'],
])('after a first day whose short lesson was %s', (_, isHeld, lesson) => {
  const plan = planFromPreset('week1_baseline', null);
  // The short lesson is the preset's last block.
  const club_plan = setBlockEnabled(plan, plan.blocks.length - 1, isHeld);
  const sessions = [sessionOfWeek(1, HERE, { club_plan })];
  const cls = { key: 'class-1', level: 'B1' } as const;
  const facts = { config: null, sessions };
  expect(lessonOfClassOnDay(facts, cls, sessionOfWeek(5))).toMatchObject({ lesson });
});

test('sessions to come count in a look ahead, past ones only if somebody came', () => {
  const cls = { key: 'class-1', level: 'B1' } as const;
  const sessions = [
    sessionOfWeek(1, HERE, { club_plan: planFromPreset('week1_baseline', null) }),
    ...[2, 3, 4].map(week => sessionOfWeek(week)),
  ];
  const lessonOn = (today: string) => {
    const facts = withComingLessons({ config: null, sessions }, [cls], today);
    return lessonOfClassOnDay(facts, cls, sessions[3]!)?.lesson;
  };
  // Seen from week 2, weeks 2 and 3 are still to come and count as L02 and L03, so week 4 has L04.
  // Seen from week 4, both are past and nobody came, so it is still L02.
  expect(sessions.slice(1).map(({ session_date }) => lessonOn(session_date))).toEqual([
    'L04',
    'L03',
    'L02',
  ]);
});
