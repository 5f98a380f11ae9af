/*
 * Covers what an adult sees about a child who is back: who reads with it, and which sounds, words
 * or cards to catch up on. One small plan serves the tests about helpers, while the catch-up texts
 * are built from hand-written kits and the real phoneme list.
 */
import { expect, test } from 'vitest';
import { PHONEMES } from '../words/phonemes.ts';
import {
  buddyHelperOf,
  lessonSoundLabels,
  returneeCatchupText,
  returneeHelpers,
} from './returnee-helpers.ts';

/**
 * Ada leads, Obi reads with her and Uche is with A3; an id outside the plan, such as 'eze', gives
 * the fourth outcome.
 */
const plan = {
  groups: [{ buddy_id: 'ada', reader_ids: ['obi'], book: 'B1' as const }],
  with_a3: ['uche'],
};

test('a child who is back is found with its buddy, as a buddy, with A3 or nowhere', () => {
  expect(['ada', 'obi', 'uche', 'eze'].map(id => buddyHelperOf(plan, id))).toEqual([
    { kind: 'LEADS' },
    { kind: 'BUDDY', buddy_id: 'ada' },
    { kind: 'A3' },
    { kind: 'NONE' },
  ]);
});

test('a child without a level catches up with the beginners', () => {
  // The empty map has no track for Eze, so B1 is filled in, and a missing kit is passed on as
  // null.
  expect(returneeHelpers(['eze'], plan, new Map(), () => null)).toEqual([
    { student_id: 'eze', track: 'B1', helper: { kind: 'NONE' }, kit: null },
  ]);
});

test('beginners catch up on sounds and words', () => {
  const kit = {
    track: 'B1',
    previous_lesson: 'L03',
    sounds: ['c_k', 'oo_long'],
    words: [],
  } as const;
  expect(returneeCatchupText(kit, PHONEMES, 'SEASON_A')).toMatchObject({
    sounds: 'Sounds from SA-F1-L03: c k, oo (long)',
    words: null,
    how: expect.stringContaining('First 5 minutes'),
  });
  // The earlier kit has an empty word list, which gives null rather than a bare 'Words:' label.
  const withWords = { ...kit, words: ['cat', 'moon'] };
  expect(returneeCatchupText(withWords, PHONEMES, 'SEASON_A').words).toBe('Words: cat, moon');
});

// A card starting with # is printed as it is, and other ids are replaced by their card name. The
// label is singular for exactly one card, and without cards there is no line at all.
test.each([
  { cards: ['#1A'], sounds: 'Card from SB-INT-L02: #1A' },
  { cards: ['#1A', '#1B'], sounds: 'Cards from SB-INT-L02: #1A, #1B' },
  { cards: ['FOUR_SQUARE'], sounds: 'Card from SB-INT-L02: Bookmark “My reading bookmark”' },
  { cards: [], sounds: null },
])('better readers catch up on the mission cards $cards', ({ cards, sounds }) => {
  const kit = { track: 'INT', previous_lesson: 'L02', cards } as const;
  expect(returneeCatchupText(kit, PHONEMES, 'SEASON_B')).toMatchObject({ sounds, words: null });
});

test('the sounds that a track knows stand in teaching order', () => {
  const labels = lessonSoundLabels('B2', 'L01', PHONEMES);
  // Only the first nine labels are compared, so sounds taught later can change without touching
  // this test.
  expect(labels.slice(0, 9).join(' ')).toBe('s a t i p n c k ck');
});
