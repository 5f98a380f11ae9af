/*
 * Checks how finished marks are set, taken back, counted per class, cleaned up after a plan edit
 * and merged between devices. The tests start from one shared session, which works because the
 * functions return a changed copy or the very same object. Several checks use toBe on purpose: a
 * call that changes nothing must hand back the identical session.
 */
import { describe, expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { BlockDoneMark } from '../../model/class-session.ts';
import {
  classesDoneFor,
  isBlockDone,
  isBlockDoneForClass,
  markBlockDone,
  mergeBlocksDone,
  undoBlockDone,
  undoMarksOfGoneBlocks,
} from './finished-blocks.ts';

const at = (minute: string) => `2026-01-17T10:${minute}:00Z`;
const session = aSession();

test('ticking off twice keeps the first mark; taking back and ticking again makes a new one', () => {
  const done = markBlockDone(session, 'story', 'B1', at('00'), 'T1');
  expect(markBlockDone(done, 'story', 'B1', at('05'), 'T2')).toBe(done);
  const undone = undoBlockDone(done, 'story', 'B1', at('10'));
  expect(undone.blocks_done).toEqual({
    'story@B1': { at: at('00'), by: 'T1', undone_at: at('10') },
  });
  const again = markBlockDone(undone, 'story', 'B1', at('15'), 'T2');
  // The new mark replaces the old one completely, so no undone_at is left to cancel it.
  expect(again.blocks_done).toEqual({ 'story@B1': { at: at('15'), by: 'T2' } });
  expect(undoBlockDone(session, 'story', 'B1', at('10'))).toBe(session);
});

test('a block is finished once every class, or somebody for all of them, says so', () => {
  // Four levels are not enough for the default classes; the fifth, MENTOR, completes them. A mark
  // with a null class counts for everybody at once.
  const byFour = ['B1', 'B2', 'INT', 'ADV'].reduce(
    (marked, level) => markBlockDone(marked, 'story', level, at('00'), null),
    session,
  );
  expect(isBlockDone(byFour, 'story')).toBe(false);
  expect(isBlockDone(markBlockDone(byFour, 'story', 'MENTOR', at('01'), null), 'story')).toBe(true);
  expect(isBlockDone(markBlockDone(byFour, 'story', null, at('01'), null), 'story')).toBe(true);
  // A class with its own key is also covered by a mark under its level, here B2.
  const sunrise = { key: 'team-1', level: 'B2' } as const;
  expect(classesDoneFor(byFour, 'story', [sunrise])).toEqual(['team-1']);
  expect(isBlockDoneForClass(byFour, 'story', 'team-1', 'B2')).toBe(true);
  // Every plain object inherits "constructor", so this fails if marks are looked up without
  // checking for own keys.
  expect(isBlockDoneForClass(byFour, 'constructor', null)).toBe(false);

  const classes = [
    sunrise,
    { key: 'team-2', level: 'INT' },
    { key: 'team-3', level: 'INT', is_empty: true },
    { key: 'ADV', level: 'ADV' },
  ] as const;
  // Only team-1 and team-2 are waited for. The empty team-3 and the ADV entry, whose key is just
  // its level, need no mark.
  const byOne = markBlockDone(session, 'story', 'team-1', at('00'), null);
  expect(isBlockDone(byOne, 'story', classes)).toBe(false);
  expect(
    isBlockDone(markBlockDone(byOne, 'story', 'team-2', at('01'), null), 'story', classes),
  ).toBe(true);
});

test('a new part does not count as finished because a deleted one had its name', () => {
  const marked = ['story-1', 'class-1', 'break-1'].reduce(
    (before, id) => markBlockDone(before, id, null, at('00'), 'T1'),
    markBlockDone(session, 'story-1', 'B1', at('00'), 'T1'),
  );
  const plan = aPlan([aBlock('break')]);
  const cleaned = undoMarksOfGoneBlocks(marked, plan, at('10'));
  // Both the B1 mark and the one for the whole session must be gone, since either would make this
  // true.
  expect(isBlockDoneForClass(cleaned, 'story-1', 'B1')).toBe(false);
  expect(isBlockDone(cleaned, 'class-1')).toBe(false);
  expect(isBlockDone(cleaned, 'break-1')).toBe(true);
  expect(undoMarksOfGoneBlocks(cleaned, plan, at('20'))).toBe(cleaned);
});

describe('the marks of two devices come out the same on both', () => {
  const done: BlockDoneMark = { at: at('00'), by: 'T1' };
  // Each row gives two marks and the one to keep. The latest time wins, counting undone_at where
  // there is one; at equal times the greater JSON text decides, so T2 beats T1.
  test.each<[string, BlockDoneMark, BlockDoneMark, BlockDoneMark]>([
    [
      'the one taken back later',
      done,
      { ...done, undone_at: at('05') },
      { ...done, undone_at: at('05') },
    ],
    [
      'the newer mark',
      { ...done, undone_at: at('05') },
      { at: at('06'), by: 'T2' },
      { at: at('06'), by: 'T2' },
    ],
    ['of equal times always the same', done, { ...done, by: 'T2' }, { ...done, by: 'T2' }],
  ])('%s', (_, a, b, kept) => {
    expect(mergeBlocksDone({ story: a }, { story: b })).toEqual({ story: kept });
    expect(mergeBlocksDone({ story: b }, { story: a })).toEqual({ story: kept });
  });

  test('a device with a slow clock can still take a mark back and tick off again', () => {
    const ticked = markBlockDone(session, 'story', null, at('30'), 'T1');
    // Taken back at 10:20 by the device's clock, before the tick at 10:30. The stored time must
    // still come out later than the tick, or the merge would bring the old mark back.
    const undone = undoBlockDone(ticked, 'story', null, at('20'));
    const again = markBlockDone(undone, 'story', null, at('20'), 'T2');
    expect(mergeBlocksDone(ticked.blocks_done, undone.blocks_done)).toEqual(undone.blocks_done);
    expect(mergeBlocksDone(undone.blocks_done, again.blocks_done)).toEqual(again.blocks_done);
  });

  test('each adds what the other lacks', () => {
    expect(mergeBlocksDone({ a: done }, { b: done })).toEqual({ a: done, b: done });
    expect(mergeBlocksDone(undefined, { b: done })).toEqual({ b: done });
  });
});
