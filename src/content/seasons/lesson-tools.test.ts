/*
 * Compares what each lesson holds with two hand-kept tables, so that a tool, gloss, hint or game
 * word cannot drop out unnoticed. `TOOLS` gives two lines of tools for each lesson, and `WORDS`
 * gives four summaries of its words. The suite runs once for each pack, takes that pack's rows
 * from both tables and makes one test of each row. Helpers boil the lesson down to the same short
 * form, and the two are compared as they stand, so the tables must follow the helpers' spelling to
 * the character.
 */
import { describe, expect, test } from 'vitest';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { lessonCounts, toolsLine } from '../../testing/course/season-lessons.ts';
import { SEASON_PACKS } from './registry.ts';

/* What the lessons hold, so that no part of one goes missing. A change on purpose changes its line here. */

/** The tools at the big screen for F1 and for F2, each with the number of its words. */
const TOOLS: Readonly<Record<ThemePackId, readonly [LessonId, string, string][]>> = {
  SEASON_A: [
    [
      'L01',
      'ARM_TAP 4, SOUND_BUTTONS 2, MASK_DICTATION 2',
      'MINIMAL_PAIRS 3, SOUND_BUTTONS 6, SENTENCES 4',
    ],
    [
      'L02',
      'WORD_CHAIN 6, SOUND_BUTTONS 7, MASK_DICTATION 3',
      'WORD_CHAIN 6, MINIMAL_PAIRS 3, SOUND_BUTTONS 6, SENTENCES 4',
    ],
    [
      'L03',
      'WORD_CHAIN 6, SOUND_BUTTONS 7, MASK_DICTATION 3',
      'WORD_CHAIN 6, MINIMAL_PAIRS 3, SOUND_BUTTONS 7, SENTENCES 4',
    ],
    [
      'L04',
      'WORD_CHAIN 7, SOUND_BUTTONS 7, MASK_DICTATION 3, SENTENCES 3',
      'WORD_CHAIN 6, MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
    ],
    [
      'L05',
      'WORD_CHAIN 6, SOUND_BUTTONS 8 (4), ARM_TAP 4, SENTENCES 2, MASK_DICTATION 4',
      'WORD_CHAIN 6, SOUND_BUTTONS 6 (3), MINIMAL_PAIRS 3, SENTENCES 4',
    ],
    [
      'L06',
      'WORD_CHAIN 6, SOUND_BUTTONS 7 (1), ARM_TAP 4, MASK_DICTATION 4',
      'WORD_CHAIN 7, SOUND_BUTTONS 7 (3), MINIMAL_PAIRS 3, TRICKY_WORDS 2, SENTENCES 4',
    ],
    [
      'L07',
      'WORD_CHAIN 6, TRICKY_WORDS 7, SENTENCES 4, ARM_TAP 4, MASK_DICTATION 4',
      'WORD_CHAIN 6, SOUND_BUTTONS 8 (3), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
    ],
    [
      'L08',
      'WORD_CHAIN 7, SOUND_BUTTONS 10, MASK_DICTATION 4',
      'WORD_CHAIN 7, SOUND_BUTTONS 10 (6), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
    ],
    [
      'L09',
      'WORD_CHAIN 6, SOUND_BUTTONS 5 (3), ARM_TAP 4, MASK_DICTATION 3',
      'WORD_CHAIN 7, TRICKY_WORDS 4, MINIMAL_PAIRS 3, SENTENCES 4',
    ],
    [
      'L10',
      'WORD_CHAIN 6, SOUND_BUTTONS 5 (4), SENTENCES 3',
      'WORD_CHAIN 6, MINIMAL_PAIRS 4, SOUND_BUTTONS 4, SENTENCES 4',
    ],
    [
      'L11',
      'WORD_CHAIN 7, MASK_DICTATION 6, SOUND_BUTTONS 4, TRICKY_WORDS 7',
      'WORD_CHAIN 7, SENTENCES 6',
    ],
    ['L12', 'SOUND_BUTTONS 6, SENTENCES 3', 'SENTENCES 4'],
  ],
  SEASON_B: [
    [
      'L01',
      'ARM_TAP 4, SOUND_BUTTONS 2, MASK_DICTATION 2',
      'MINIMAL_PAIRS 3, SOUND_BUTTONS 6, SENTENCES 4',
    ],
    [
      'L02',
      'WORD_CHAIN 7, SOUND_BUTTONS 7, MASK_DICTATION 3',
      'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
    ],
    [
      'L03',
      'WORD_CHAIN 5, SOUND_BUTTONS 7, MASK_DICTATION 4',
      'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
    ],
    [
      'L04',
      'WORD_CHAIN 6, SOUND_BUTTONS 7, MASK_DICTATION 3, SENTENCES 3',
      'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 9, SENTENCES 4',
    ],
    [
      'L05',
      'WORD_CHAIN 5, SOUND_BUTTONS 8, MASK_DICTATION 4, SENTENCES 2',
      'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 9, SENTENCES 4',
    ],
    [
      'L06',
      'WORD_CHAIN 5, SOUND_BUTTONS 8, MASK_DICTATION 4',
      'WORD_CHAIN 5, SOUND_BUTTONS 9 (1), MINIMAL_PAIRS 3, TRICKY_WORDS 2, SENTENCES 4',
    ],
    [
      'L07',
      'WORD_CHAIN 6, TRICKY_WORDS 7, SENTENCES 4, ARM_TAP 4, MASK_DICTATION 4',
      'WORD_CHAIN 5, SOUND_BUTTONS 9 (3), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
    ],
    [
      'L08',
      'WORD_CHAIN 6, SOUND_BUTTONS 10, MASK_DICTATION 4',
      'WORD_CHAIN 5, SOUND_BUTTONS 10 (3), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
    ],
    [
      'L09',
      'WORD_CHAIN 5, SOUND_BUTTONS 8 (3), ARM_TAP 4, MASK_DICTATION 3',
      'WORD_CHAIN 7, TRICKY_WORDS 4, MINIMAL_PAIRS 3, SENTENCES 4',
    ],
    [
      'L10',
      'WORD_CHAIN 5, SOUND_BUTTONS 5 (3), SENTENCES 3',
      'WORD_CHAIN 5, MINIMAL_PAIRS 4, SOUND_BUTTONS 4, SENTENCES 4',
    ],
    [
      'L11',
      'WORD_CHAIN 5, MASK_DICTATION 6, SOUND_BUTTONS 4, TRICKY_WORDS 7',
      'WORD_CHAIN 6, SENTENCES 6',
    ],
    ['L12', 'SOUND_BUTTONS 6, SENTENCES 3', 'SENTENCES 4'],
  ],
  SEASON_C: [
    [
      'L01',
      'ARM_TAP 4, SOUND_BUTTONS 2, MASK_DICTATION 2',
      'MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
    ],
    [
      'L02',
      'WORD_CHAIN 6, SOUND_BUTTONS 9, MASK_DICTATION 3',
      'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 9, SENTENCES 4',
    ],
    [
      'L03',
      'WORD_CHAIN 6, SOUND_BUTTONS 10, MASK_DICTATION 4',
      'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 8, SENTENCES 4',
    ],
    [
      'L04',
      'WORD_CHAIN 5, SOUND_BUTTONS 9, MASK_DICTATION 3, SENTENCES 3',
      'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 9, SENTENCES 4',
    ],
    [
      'L05',
      'WORD_CHAIN 6, SOUND_BUTTONS 11, MASK_DICTATION 4, SENTENCES 2',
      'WORD_CHAIN 5, MINIMAL_PAIRS 3, SOUND_BUTTONS 10, SENTENCES 4',
    ],
    [
      'L06',
      'WORD_CHAIN 5, SOUND_BUTTONS 9, MASK_DICTATION 4',
      'WORD_CHAIN 5, SOUND_BUTTONS 10 (1), MINIMAL_PAIRS 3, TRICKY_WORDS 2, SENTENCES 4',
    ],
    [
      'L07',
      'WORD_CHAIN 6, TRICKY_WORDS 7, SENTENCES 4, ARM_TAP 4, MASK_DICTATION 4',
      'WORD_CHAIN 5, SOUND_BUTTONS 10 (1), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
    ],
    [
      'L08',
      'WORD_CHAIN 6, SOUND_BUTTONS 12, MASK_DICTATION 4',
      'WORD_CHAIN 5, SOUND_BUTTONS 11 (1), MINIMAL_PAIRS 3, TRICKY_WORDS 5, SENTENCES 4',
    ],
    [
      'L09',
      'WORD_CHAIN 5, SOUND_BUTTONS 9, ARM_TAP 4, MASK_DICTATION 3',
      'WORD_CHAIN 6, TRICKY_WORDS 4, MINIMAL_PAIRS 3, SENTENCES 4',
    ],
    [
      'L10',
      'WORD_CHAIN 5, SOUND_BUTTONS 7 (1), SENTENCES 3',
      'WORD_CHAIN 6, MINIMAL_PAIRS 4, SOUND_BUTTONS 4 (1), SENTENCES 5',
    ],
    [
      'L11',
      'WORD_CHAIN 5, MASK_DICTATION 6, SOUND_BUTTONS 4, TRICKY_WORDS 7',
      'WORD_CHAIN 5, SENTENCES 6',
    ],
    ['L12', 'SOUND_BUTTONS 6, SENTENCES 3', 'SENTENCES 4'],
  ],
};

/** Glosses on each story page, the page to complete, Igbo hints, and game words by level. */
const WORDS: Readonly<Record<ThemePackId, readonly [LessonId, string, number, string, string][]>> =
  {
    SEASON_A: [
      ['L01', '0 2 2 0', 2, 'SEQUENCE 1', '6 6 6'],
      ['L02', '0 2 1 1', 2, 'SEQUENCE 1', '9 9 9'],
      ['L03', '1 1 3 0', 2, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
      ['L04', '1 3 2 0', 1, 'LITERAL 1, SEQUENCE 2', '6 6 6'],
      ['L05', '1 2 2 0', 1, '', '8 6 8'],
      ['L06', '2 2 0 2', 4, 'SEQUENCE 2', '9 9 9'],
      ['L07', '2 1 1 0', 3, 'LITERAL 1, SEQUENCE 1', '7 8 8'],
      ['L08', '2 1 0 1', 1, 'LITERAL 1, SEQUENCE 1', '8 8 8'],
      ['L09', '1 2 1 2', 2, 'LITERAL 1, SEQUENCE 2', '3 3 3'],
      ['L10', '2 2 2 1', 4, 'LITERAL 1, SEQUENCE 2', '4 4 4'],
      ['L11', '1 1 0 1', 4, '', '6 6 6'],
      ['L12', '1 1 1 0', 2, 'SEQUENCE 1', '9 9 9'],
    ],
    SEASON_B: [
      ['L01', '1 1 2 0', 2, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
      ['L02', '1 0 0 0', 1, 'SEQUENCE 1', '9 9 9'],
      ['L03', '2 3 0 0', 3, 'LITERAL 2, SEQUENCE 1', '6 6 6'],
      ['L04', '1 1 0 0', 2, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
      ['L05', '2 1 1 0', 1, 'SEQUENCE 2', '8 8 8'],
      ['L06', '1 0 1 0', 4, '', '9 9 9'],
      ['L07', '2 1 1 0', 3, 'LITERAL 1, SEQUENCE 1', '7 8 8'],
      ['L08', '2 1 1 1', 2, 'LITERAL 1, SEQUENCE 1', '8 8 8'],
      ['L09', '1 1 0 1', 1, '', '3 3 3'],
      ['L10', '1 1 0 1', 1, '', '4 4 4'],
      ['L11', '1 1 0 1', 4, '', '6 6 6'],
      ['L12', '1 1 1 0', 3, '', '9 9 9'],
    ],
    SEASON_C: [
      ['L01', '2 2 1 0', 1, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
      ['L02', '1 1 0 0', 1, '', '9 9 9'],
      ['L03', '2 0 1 0', 2, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
      ['L04', '1 1 2 0', 4, 'LITERAL 1, SEQUENCE 1', '6 6 6'],
      ['L05', '1 0 1 0', 3, '', '8 8 8'],
      ['L06', '1 1 0 0', 2, '', '9 9 9'],
      ['L07', '1 0 0 0', 1, 'SEQUENCE 1', '7 8 8'],
      ['L08', '0 1 0 0', 2, '', '8 8 8'],
      ['L09', '0 0 0 1', 2, '', '3 3 3'],
      ['L10', '1 0 1 0', 4, 'SEQUENCE 1', '4 4 4'],
      ['L11', '1 0 0 0', 4, '', '6 6 6'],
      ['L12', '1 1 1 0', 3, '', '9 9 9'],
    ],
  };

// Each pack has twelve rows in either table, L01 to L12, which makes 24 tests. The tests come from
// the rows and not from the lessons of the pack, so a new lesson needs a row in both tables before
// anything here looks at it.
describe.each(SEASON_PACKS)('$pack', ({ pack, lessons }) => {
  // Finds the lesson by its id, so the order of lessons in the pack plays no part. The `!` is for
  // the compiler alone: an id that the pack lacks gives undefined, which is then handed on to the
  // helper.
  const lessonOf = (id: LessonId) => lessons.find(({ lesson_id }) => lesson_id === id)!;

  // A row is spread over the parameters as the id and the two lines. For L01 of Season A, `first`
  // is `ARM_TAP 4, SOUND_BUTTONS 2, MASK_DICTATION 2` and `second` starts with `MINIMAL_PAIRS 3`.
  // The id also goes into the title, so a failure names its lesson, while the suite around it
  // names the pack.
  test.each(TOOLS[pack])('the groups have all their tools in %s', (id, first, second) => {
    // `P3` must give the first line and `P4` the second, so a tool that moved from one to the
    // other fails on both. The order within a line counts as well: in L05 Season A has SENTENCES
    // before MASK_DICTATION, and Season B has them the other way round. A number in brackets, as
    // in `SOUND_BUTTONS 8 (4)`, is part of the text that must match.
    expect([toolsLine(lessonOf(id), 'P3'), toolsLine(lessonOf(id), 'P4')]).toEqual([first, second]);
  });

  // The rest parameter gathers what follows the id into one array of four. For L01 of Season A
  // that is `0 2 2 0`, 2, `SEQUENCE 1` and `6 6 6`. The glosses are kept page by page and not as a
  // sum, so moving one from the second page to the third turns `0 2 2 0` into `0 1 3 0` and fails,
  // although the total is still 4.
  test.each(WORDS[pack])('%s has all its glosses, hints and game words', (id, ...counts) => {
    // The helper has to return the four values in the order of the columns, and with the same
    // types: the page to complete is a number, the other three are strings, and `toEqual` does not
    // take '2' for 2. A new column must therefore be added to the row type, to each row and to the
    // helper together.
    expect(lessonCounts(lessonOf(id))).toEqual(counts);
  });
});
