/*
 * Checks when a picture book and its questions belong together, both for a step between their
 * stops and for showing the questions in the book's place.
 */
import { expect, test } from 'vitest';
import { aClubDay } from '../../../testing/club/club-day.ts';
import { aBlock, aBlockType, withTypes } from '../../../testing/course/plans.ts';
import { questionsBeside, viewsInPlace } from './club-day.ts';

// Stops count from 1: with nothing between, the book is stop 1 and its questions stop 2. In the
// last row the questions belong to the second book, so the first keeps its own in place.
test.each([
  ['nothing', [], 2, 1, ['P2']],
  ['a group round', [aBlock('station_split')], null, null, ['P2']],
  ['a card', [aBlock('typed', { type_id: 'card' })], null, null, ['P2']],
  ['another book', [aBlock('typed', { type_id: 'book' })], null, null, ['P2', 'QA']],
] as const)(
  'with %s between, a step from the book leads to stop %s, from its questions to %s',
  (_between, blocks, questions, book, views) => {
    const types = [
      aBlockType({ id: 'card', screen: 'CARD', screen_text: 'Drums' }),
      aBlockType({ id: 'book', screen: 'BOOK' }),
    ];
    const day = aClubDay([aBlock('storytelling'), ...blocks, aBlock('tiered_qa')], {
      config: withTypes({}, types),
    });
    const { stops } = day.run;
    expect(stops).toHaveLength(blocks.length + 2);
    expect(questionsBeside(day, 1, stops[0]!)).toBe(questions);
    expect(questionsBeside(day, -1, stops.at(-1)!)).toBe(book);
    expect(viewsInPlace(day, stops[0]!)).toEqual(views);
  },
);
