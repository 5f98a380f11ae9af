/*
 * Checks how block settings are read in two ways: validation reports problems by path and keeps
 * the good settings, while normalising cuts them down to what is worth storing. Both give
 * undefined when nothing remains. The smaller parsers for card numbers, staff notes and prompt
 * lines are checked at the end.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../../../base/fields.ts';
import type { PlanBlockType } from './block-catalogue.ts';
import {
  cardNumber,
  normaliseBlockContent,
  normalisePromptAdd,
  parseStaffNotes,
  validateBlockContent,
} from './block-settings.ts';

/**
 * The validator adds its problems to the list it is given, so each call gets a new one and returns
 * it beside the kept content.
 */
function check(type: PlanBlockType, content: Fields) {
  const errors: string[] = [];
  return { content: validateBlockContent(type, content, 'blocks[0].content', errors), errors };
}

test('only the settings of the block’s own type are checked and kept', () => {
  expect(check('station_split', { left_group: 'B3', card_lead: 'T1' })).toEqual({
    content: undefined,
    errors: ['blocks[0].content.left_group: should be B1 or B2.'],
  });
  // `T9` is no seat, yet it raises no problem, because `card_lead` belongs to another block type
  // and is ignored here.
  expect(check('station_split', { left_group: 'B2', card_lead: 'T9' })).toEqual({
    content: { left_group: 'B2' },
    errors: [],
  });
  expect(check('break', { spiral: 7 })).toEqual({ content: undefined, errors: [] });
});

// Each row breaks one rule and must give exactly one problem. Thirteen cards are one over the
// limit of 12, and a blank id or name counts as missing.
test.each<[PlanBlockType, Fields, string]>([
  ['silent_signal', { spiral: 'yes' }, 'spiral: should be true or false.'],
  ['silent_signal', { cards_add: Array(13).fill('s') }, 'cards_add: should list up to 12 cards.'],
  ['station_split', { tools_off: ['HAMMER'] }, 'tools_off: should list left-side tools.'],
  ['station_split', { int_card: '7B' }, 'int_card: should be a card number like #7A.'],
  ['storytelling', { story: 'L13' }, 'story: should be L01 to L12.'],
  [
    'storytelling',
    { book: { src: 'LIBRARY', story_id: ' ' } },
    'book: should be the lesson story or a book from Stories.',
  ],
  ['tiered_qa', { qa_text: { HARD: 'Why?' } }, 'qa_text: should be questions up to 90 letters.'],
  ['learning_game', { game: ' ' }, 'game: should be a game name.'],
  [
    'custom_card',
    { card_lead: 'A1' },
    'card_lead: should be A1, A2 or A3 (written T1, T2 or T3 in the file).',
  ],
])('a %s block can’t have the settings %j', (type, content, problem) => {
  expect(check(type, content).errors).toEqual([`blocks[0].content.${problem}`]);
});

// Undefined means that the block has nothing but usual values, blank texts or settings of another
// type. Cards are trimmed and come once, and tools get a fixed order whatever order they were
// ticked in.
test.each<[PlanBlockType, Parameters<typeof normaliseBlockContent>[1], unknown]>([
  [
    'silent_signal',
    { spiral: true, review_cards: false, auto_flip: 'MANUAL' },
    // The club's own warm-up may start without the mix.
    { spiral: true, review_cards: false },
  ],
  ['silent_signal', { cards_add: [' s ', 's', ''] }, { cards_add: ['s'] }],
  [
    'station_split',
    { tools_off: ['SENTENCES', 'ARM_TAP'] },
    { tools_off: ['ARM_TAP', 'SENTENCES'] },
  ],
  ['storytelling', { book: { src: 'LESSON' }, role_play: false }, undefined],
  [
    'tiered_qa',
    { qa_off: [], qa_text: { MORAL: ' Why? ', LITERAL: ' ' } },
    { qa_text: { MORAL: 'Why?' } },
  ],
  ['custom_card', { card_lead: 'T1', card_title: ' ', card_lines: ['', ''] }, undefined],
  ['typed', { card_title: 'Hello' }, undefined],
])('of %s settings only what differs from the usual is stored: %j', (type, content, stored) => {
  expect(normaliseBlockContent(type, content)).toEqual(stored);
});

test('card numbers come in many spellings', () => {
  // Case, spaces, a missing `#` and a leading zero don't matter. The letter B and a number of
  // three digits are refused with null.
  expect(['7a', '#07A', ' # 7A', '7B', '#123A'].map(cardNumber)).toEqual([
    '#7A',
    '#7A',
    '#7A',
    null,
    null,
  ]);
});

test('notes for the adults are checked seat by seat', () => {
  const errors: string[] = [];
  // The blank note and the unknown seat `X` drop out silently: the list shared by both calls ends
  // with only the problem of `T3`, whose 161 letters are one too many.
  expect(parseStaffNotes({ T1: ' Sing ', T2: ' ', X: 5 }, 'notes', errors)).toEqual({ T1: 'Sing' });
  expect(parseStaffNotes({ T3: 'x'.repeat(161) }, 'notes', errors)).toBeUndefined();
  expect(errors).toEqual(['notes.T3 (A3): should be text up to 160 letters.']);
  // Blanks, repeats and values that are not text go first, then the first three lines stay, so `d`
  // is cut.
  expect(normalisePromptAdd([' a ', 'a', '', 3, 'b', 'c', 'd'])).toEqual(['a', 'b', 'c']);
});
