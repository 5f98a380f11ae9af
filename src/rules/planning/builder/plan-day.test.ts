/*
 * Checks that a story told by a block of a club's own type moves the story sequence on.
 */
import { expect, test } from 'vitest';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aPlanDay } from '../../../testing/course/plan-days.ts';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../testing/course/plans.ts';

test('the next story follows one that a block of the club’s own told', () => {
  const config = withTypes({}, [aBlockType({ screen: 'BOOK' })]);
  // Week 3 has L02 under the questions block, and the typed block before it shows the BOOK screen,
  // so week 4 is expected to offer L03.
  const told = { 'tiered_qa-1': { pack: 'SEASON_A', lesson: 'L02' } } as const;
  const blocks = [aBlock('typed', { type_id: 'bt-1' }), aBlock('tiered_qa')];
  const last = sessionOfWeek(3, { ada: 'P' }, { club_plan: aPlan(blocks, { lessons: told }) });
  const { nextStory } = aPlanDay(sessionOfWeek(4), { earlier: [last], config });
  expect(nextStory?.lesson.lesson).toBe('L03');
  expect(nextStory?.note).toMatch(/\(after last time\)$/);
});
