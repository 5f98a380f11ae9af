/*
 * Checks the mission cards of season C against a hand-written table that gives, for each card, the
 * expected make-up of its front and back. The same table serves twice: its first column fixes
 * which cards the pack holds and in what order, and its rows drive one test per card. Card
 * contents are looked up in the season's own card list, while the order is read from the assembled
 * pack, so a card has to be right in both. Adding, moving or reshaping a card therefore means
 * editing its row here too.
 */
import { expect, test } from 'vitest';
import { missionCardKey } from '../../../rules/course/cards/mission-cards.ts';
import { cardSideLine } from '../../../testing/course/season-lessons.ts';
import { SEASON_C_MISSION_CARDS } from './mission-cards.ts';
import { SEASON_C_PACK } from './season-c.ts';

/**
 * Keyed lookup lets the table name a card without knowing its position in the list. If two cards
 * shared a key, the later one would replace the earlier here without an error.
 */
const CARDS = new Map(
  SEASON_C_MISSION_CARDS.map(card => [missionCardKey(card.track, card.number), card]),
);
/**
 * The assertion only quiets the compiler. A key without a card still gives undefined at run time,
 * and the per-card test then fails with a TypeError as soon as it destructures the result.
 */
const card = (key: string) => CARDS.get(key)!;

/**
 * Each row holds the card key, the front summary and the back summary. A summary lists the blocks
 * of one side in order, with a count where the block has one: 'WARMUP 6, BINGO 16' is a warm-up of
 * 6 followed by a bingo of 16. Row order matters as well, since it is the expected order of the
 * pack: INT then ADV cards up to C06, followed by INT then ADV cards from C07. The 28 words behind
 * INT-C11 match the 28 tricky words that lesson 11 announces for its bingo.
 */
const SIDES: readonly (readonly [string, string, string])[] = [
  ['INT-C01', 'STEPS 4, SLIDE 6, PASSAGE 6, QUESTIONS 5', 'ANSWERS 5, NOTE'],
  ['INT-C02', 'STEPS 4, WARMUP 6, SLIDE 6, PASSAGE 6', 'ANSWERS 3, NOTE'],
  ['INT-C03', 'STEPS 4, WARMUP 6, MAGIC_E 10, WORDS 5, SENTENCES 4', 'ANSWERS 4, NOTE, NOTE'],
  ['INT-C04', 'STEPS 4, WARMUP 6, MAGIC_E 9, WORDS 5, SENTENCES 4', 'ANSWERS 4, NOTE, NOTE'],
  ['INT-C05', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, WORDS 10', 'ANSWERS 3, NOTE, NOTE'],
  ['INT-C06', 'STEPS 4, WARMUP 6, SLIDE 8, MIND_MAP 4', 'ANSWERS 2, NOTE, NOTE'],
  ['ADV-C02', 'STEPS 4, ACTION, SENTENCES 4', 'ANSWERS 4, NOTE'],
  ['ADV-C03', 'STEPS 4, ACTION, SENTENCES 5', 'ANSWERS 5, NOTE'],
  ['ADV-C04', 'STEPS 4, ACTION, SENTENCES 4, NOTE', 'ANSWERS 4, NOTE'],
  ['ADV-C05', 'STEPS 4, ACTION, SENTENCES 3, SENTENCES 2', 'ANSWERS 3, ANSWERS 2, NOTE'],
  ['ADV-C06', 'STEPS 5, PASSAGE 3, SENTENCES 1', 'ANSWERS 4, ANSWERS 1, NOTE'],
  ['INT-C07', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, WORDS 8', 'ANSWERS 2, NOTE'],
  ['INT-C08', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, COLUMNS 3', 'ANSWERS 3, NOTE, NOTE'],
  ['INT-C09', 'STEPS 4, WARMUP 6, WORDS 6, PASSAGE 6', 'ANSWERS 3, NOTE'],
  ['INT-C10', 'STEPS 4, WARMUP 6, MIND_MAP 4, WORDS 8', 'ANSWERS 4, NOTE'],
  ['INT-C11', 'STEPS 4, WARMUP 6, BINGO 16', 'WORDS 28, NOTE'],
  [
    'ADV-C07',
    'STEPS 4, ACTION, SENTENCES 3, WORDS 3, SENTENCES 3, WORDS 3',
    'ANSWERS 3, ANSWERS 3, NOTE',
  ],
  ['ADV-C08', 'STEPS 4, ACTION, WORDS 4, SENTENCES 4', 'ANSWERS 4, NOTE'],
  ['ADV-C09', 'STEPS 4, COLUMNS 2, WORDS 8, PASSAGE 5', 'ANSWERS 4, ANSWERS 3'],
  ['ADV-C10', 'STEPS 4, TABLE 3, TABLE 3, WORDS 5, NOTE', 'ANSWERS 3, ANSWERS 3, ANSWERS 5, NOTE'],
];

// Guards the joining of the two halves. A plain sort by track would put INT-C07 straight after
// INT-C06, whereas here ADV-C02 to ADV-C06 come between them.
test('the pack holds the cards of its first half, then those of its second', () => {
  // Keys are built with the same function as the lookup map, so both tests mean the same card by
  // the same string.
  const keys = SEASON_C_PACK.mission_cards.map(({ track, number }) =>
    missionCardKey(track, number),
  );
  // Array equality covers order and length, so a missing, extra, repeated or swapped card fails
  // here, even one that has no row in the table and so no test of its own.
  expect(keys).toEqual(SIDES.map(([key]) => key));
});

// Vitest spreads each row into the three arguments and puts the first, the key, in place of %s, so
// a failure names its card.
test.each(SIDES)('%s has its task in front and its answers behind', (key, front, back) => {
  // The rest object keeps front and back together under one name, apart from the three fields that
  // are checked on their own.
  const { task_line, number, rule_note, ...sides } = card(key);
  // The comparison is on the whole string, so a block that moves, changes its count or slips to
  // the other side breaks it. The wording inside a block is not compared.
  expect(cardSideLine(sides.front)).toBe(front);
  expect(cardSideLine(sides.back)).toBe(back);
  // The colon and the space belong to the match, so a longer number that merely begins with the
  // same characters does not pass.
  expect(task_line).toContain(`#${number}: `);
  // A line of 76 characters passes and one of 77 fails. The second argument of expect is the
  // failure message, so the report shows the whole line and not just its length.
  expect(task_line.length, task_line).toBeLessThanOrEqual(76);
  // Comparing the overlong lines with an empty list, rather than testing a yes or no, makes a
  // failure print the very lines to shorten. A line of 56 characters still fits, and a note
  // without lines passes.
  expect(rule_note.filter(line => line.length > 56)).toEqual([]);
});
