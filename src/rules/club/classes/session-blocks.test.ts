import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aSession } from '../../../testing/club/club.ts';
import { aLesson } from '../../../testing/course/lessons.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { hasNoLesson, lessonsOfBlock, taughtPlanOf } from './session-blocks.ts';

const lesson = (id: 'L04' | 'L05') => ({ pack: 'SEASON_A', lesson: id }) as const;

test.each([
  ['has both rounds', {}, 'L04 L04'],
  ['has "No lesson" in the first round', { 1: null }, 'L05 L04'],
  ['has "No lesson" in the second round', { 2: null }, 'L04 L05'],
  ['has "No lesson" all day', { 1: null, 2: null }, 'L05 L05'],
  ['has "No lesson" all day, nor has the other', { 1: null, 2: null, other: null }, '– –'],
])('the big screen teaches a level whose first class %s', (_, changes, taughtIds) => {
  const rounds = [1, 2].map(n => ({ ...aBlock('station_split'), instance_id: `split-${n}` }));
  const {
    1: first = lesson('L04'),
    2: second = lesson('L04'),
    other = lesson('L05'),
  } = changes as Record<string, null | undefined>;
  const club_plan = aPlan(rounds, {
    lessons: {
      'split-1@saturday': first,
      'split-2@saturday': second,
      'split-1@wednesday': other,
      'split-2@wednesday': other,
    },
  });
  const session = aSession({ club_plan });
  const taught = taughtPlanOf(
    {
      seasons: seasonRegistry,
      config: null,
      session,
      sessions: [session],
      classes: ['saturday', 'wednesday'].map(key => ({ key, level: 'B1' })),
      plan: club_plan,
      today: session.session_date,
    },
    aLesson(),
  );
  const shown = rounds.map(round =>
    hasNoLesson(taught, round) ? '–' : lessonsOfBlock(taught, round).B1?.lesson_id,
  );
  expect(shown.join(' ')).toBe(taughtIds);
});
