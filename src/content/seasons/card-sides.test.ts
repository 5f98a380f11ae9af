/*
 * Checks each theme pack's mission cards against a hand-kept table, so that a lost, moved or
 * reshaped card shows up as a failed row. `SIDES` holds the expected key, front and back for each
 * card, and both tests of a pack read the same row list. The first test compares the whole list of
 * keys, and so finds cards that are extra, missing or out of order. The second runs once for each
 * row and compares the shape of the two sides: the kinds of block in their order and their counts,
 * not the wording.
 */
import { describe, expect, test } from 'vitest';
import { missionCardKey } from '../../rules/course/cards/mission-cards.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { cardSideLine } from '../../testing/course/season-lessons.ts';
import { SEASON_PACKS } from './registry.ts';

/** The front and the back of each card, in the order of the pack. A change on purpose changes its line here. */
const SIDES: Readonly<Record<ThemePackId, readonly [string, string, string][]>> = {
  SEASON_A: [
    ['INT-1A', 'STEPS 4, SLIDE 6, PASSAGE 5, QUESTIONS 5', 'ANSWERS 5, NOTE'],
    ['INT-2A', 'STEPS 4, WARMUP 6, SLIDE 6, PASSAGE 7', 'ANSWERS 3, NOTE'],
    ['INT-3A', 'STEPS 4, WARMUP 6, MAGIC_E 6, WORDS 5, SENTENCES 4', 'ANSWERS 4, NOTE, NOTE'],
    ['INT-4A', 'STEPS 4, WARMUP 6, MAGIC_E 8, WORDS 5, SENTENCES 4', 'ANSWERS 4, NOTE, NOTE'],
    ['INT-5A', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, WORDS 10', 'ANSWERS 3, NOTE, NOTE'],
    ['INT-6A', 'STEPS 4, WARMUP 6, SLIDE 8, MIND_MAP 4', 'ANSWERS 2, NOTE, NOTE'],
    ['INT-7A', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, WORDS 8', 'ANSWERS 2, NOTE'],
    ['INT-8A', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, COLUMNS 3', 'ANSWERS 3, NOTE, NOTE'],
    ['INT-9A', 'STEPS 4, WARMUP 6, WORDS 6, PASSAGE 7', 'ANSWERS 3, NOTE'],
    ['INT-10A', 'STEPS 4, WARMUP 6, MIND_MAP 4, WORDS 8', 'ANSWERS 4, NOTE'],
    ['INT-11A', 'STEPS 4, WARMUP 6, BINGO 16', 'WORDS 28, NOTE'],
    ['ADV-2A', 'STEPS 4, ACTION, SENTENCES 4', 'ANSWERS 4, NOTE'],
    ['ADV-3A', 'STEPS 4, ACTION, SENTENCES 5', 'ANSWERS 5, NOTE'],
    ['ADV-4A', 'STEPS 4, ACTION, SENTENCES 4, NOTE', 'ANSWERS 4, NOTE'],
    ['ADV-5A', 'STEPS 4, ACTION, SENTENCES 3, SENTENCES 2', 'ANSWERS 3, ANSWERS 2, NOTE'],
    ['ADV-6A', 'STEPS 5, PASSAGE 3, SENTENCES 1', 'ANSWERS 4, ANSWERS 1, NOTE'],
    [
      'ADV-7A',
      'STEPS 4, ACTION, SENTENCES 3, WORDS 3, SENTENCES 3, WORDS 3',
      'ANSWERS 3, ANSWERS 3, NOTE',
    ],
    ['ADV-8A', 'STEPS 4, ACTION, WORDS 4, SENTENCES 4', 'ANSWERS 4, NOTE'],
    ['ADV-9A', 'STEPS 4, COLUMNS 2, WORDS 8, PASSAGE 5', 'ANSWERS 4, ANSWERS 3'],
    [
      'ADV-10A',
      'STEPS 4, TABLE 3, TABLE 3, WORDS 5, NOTE',
      'ANSWERS 3, ANSWERS 3, ANSWERS 5, NOTE',
    ],
  ],
  SEASON_B: [
    ['INT-B01', 'STEPS 4, SLIDE 6, PASSAGE 6, QUESTIONS 5', 'ANSWERS 5, NOTE'],
    ['INT-B02', 'STEPS 4, WARMUP 6, SLIDE 7, PASSAGE 6', 'ANSWERS 3, NOTE'],
    ['INT-B03', 'STEPS 4, WARMUP 6, MAGIC_E 9, WORDS 5, SENTENCES 4', 'ANSWERS 4, NOTE, NOTE'],
    ['INT-B04', 'STEPS 4, WARMUP 6, MAGIC_E 8, WORDS 5, SENTENCES 4', 'ANSWERS 4, NOTE, NOTE'],
    ['INT-B05', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, WORDS 10', 'ANSWERS 3, NOTE, NOTE'],
    ['INT-B06', 'STEPS 4, WARMUP 6, SLIDE 8, MIND_MAP 4', 'ANSWERS 2, NOTE, NOTE'],
    ['ADV-B02', 'STEPS 4, ACTION, SENTENCES 4', 'ANSWERS 4, NOTE'],
    ['ADV-B03', 'STEPS 4, ACTION, SENTENCES 5', 'ANSWERS 5, NOTE'],
    ['ADV-B04', 'STEPS 4, ACTION, SENTENCES 4, NOTE', 'ANSWERS 4, NOTE'],
    ['ADV-B05', 'STEPS 4, ACTION, SENTENCES 3, SENTENCES 2', 'ANSWERS 3, ANSWERS 2, NOTE'],
    ['ADV-B06', 'STEPS 5, PASSAGE 3, SENTENCES 1', 'ANSWERS 4, ANSWERS 1, NOTE'],
    ['INT-B07', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, WORDS 8', 'ANSWERS 2, NOTE'],
    ['INT-B08', 'STEPS 4, WARMUP 6, COLUMNS 3, WORDS 6, COLUMNS 3', 'ANSWERS 3, NOTE, NOTE'],
    ['INT-B09', 'STEPS 4, WARMUP 6, WORDS 6, PASSAGE 6', 'ANSWERS 3, NOTE'],
    ['INT-B10', 'STEPS 4, WARMUP 6, MIND_MAP 4, WORDS 9', 'ANSWERS 4, NOTE'],
    ['INT-B11', 'STEPS 4, WARMUP 6, BINGO 16', 'WORDS 28, NOTE'],
    [
      'ADV-B07',
      'STEPS 4, ACTION, SENTENCES 3, WORDS 3, SENTENCES 3, WORDS 3',
      'ANSWERS 3, ANSWERS 3, NOTE',
    ],
    ['ADV-B08', 'STEPS 4, ACTION, WORDS 4, SENTENCES 4', 'ANSWERS 4, NOTE'],
    ['ADV-B09', 'STEPS 4, COLUMNS 2, WORDS 8, PASSAGE 5', 'ANSWERS 4, ANSWERS 3'],
    [
      'ADV-B10',
      'STEPS 4, TABLE 3, TABLE 3, WORDS 5, NOTE',
      'ANSWERS 3, ANSWERS 3, ANSWERS 5, NOTE',
    ],
  ],
  SEASON_C: [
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
    [
      'ADV-C10',
      'STEPS 4, TABLE 3, TABLE 3, WORDS 5, NOTE',
      'ANSWERS 3, ANSWERS 3, ANSWERS 5, NOTE',
    ],
  ],
};

// The suite runs once for each pack in the registry. Its `pack` id picks the table in `SIDES`,
// whose Record type demands a list for each theme pack.
describe.each(SEASON_PACKS)('$pack', ({ pack, mission_cards }) => {
  // A Map hands its keys back in the order they were first put in, so it serves both tests: as the
  // order of the pack, and as the lookup by key. A repeated key would keep its first place and
  // hold the later card.
  const cards = new Map(mission_cards.map(card => [missionCardKey(card.track, card.number), card]));

  // Only this test looks at the pack as a whole. The next one starts from the rows, so a new card
  // without a row is noticed here.
  test('the cards lie in their order', () => {
    // The order is the pack's own and not sorted by track. Season A lists its INT cards and then
    // its ADV cards, while Seasons B and C go from INT-B06 or INT-C06 to the ADV cards 02 to 06
    // and only then on to INT 07.
    expect([...cards.keys()]).toEqual(SIDES[pack].map(([key]) => key));
  });

  // Vitest spreads each row over the three parameters, so a card is a test of its own and a
  // failure names its key in the title.
  test.each(SIDES[pack])('%s has its task in front and its answers behind', (key, front, back) => {
    // The `!` only satisfies the compiler. A row whose card is gone makes the next line throw on
    // `card.front`, and the order test fails along with it.
    const card = cards.get(key)!;
    // Both sides are compared in one step, so a block that slipped from the front to the back
    // shows in a single diff. NOTE and ACTION stand without a number; the other kinds carry one,
    // as in `SLIDE 6`.
    expect([cardSideLine(card.front), cardSideLine(card.back)]).toEqual([front, back]);
    // The task line must quote the number of its own card: with the number B07 it has to hold
    // `#B07: `. The colon and the space close the number, so that a longer one starting with the
    // same characters does not pass.
    expect(card.task_line).toContain(`#${card.number}: `);
  });
});
