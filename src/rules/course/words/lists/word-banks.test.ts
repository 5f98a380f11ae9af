/*
 * Checks the word lists against each other and against the teaching order of the sounds. The first
 * bank is tested for duplicates, group order, spelling and enough words a week, the pattern bank
 * for sound specs and for lists that hold what their names promise, and the tricky words for
 * numbering, bands and hints. Many tests collect the offenders and expect an empty list, so a
 * failure prints the words to mend. The two word arrays below are shared by the tests and are not
 * changed by them.
 */
import { describe, expect, test } from 'vitest';
import { decodabilityReport } from '../decodability.ts';
import { JOLLY_GROUPS } from '../phonemes.ts';
import { phonicsWeek } from '../phonics-weeks.ts';
import { wordsForWeek } from '../week-words.ts';
import { parseWordSpec } from '../word-specs.ts';
import { LAYER2_WORDS, PATTERN_SPECS } from './pattern-bank.ts';
import { CHECKER_LEXICON, PHONICS_LEXICON } from './phonics-lexicon.ts';
import { specsOf } from './spec-lists.ts';
import { TRICKY_FAMILIES, TRICKY_WORDS } from './tricky-words.ts';
import { GROUP_SPECS, LAYER1_WORDS } from './word-bank-1.ts';

const bank1 = LAYER1_WORDS.map(({ word }) => word);
const bank2 = LAYER2_WORDS.map(({ word }) => word);
/**
 * Gives the second and later copies of a word: for cat, dog, cat it returns one cat, because the
 * first cat is at 0 and the last at 2.
 */
const repeated = (words: readonly string[]) => words.filter((word, i) => words.indexOf(word) < i);
const sizes = (lists: Readonly<Record<string, string>>) =>
  Object.values(lists).map(list => specsOf(list).length);

describe('word bank 1', () => {
  test('holds no word twice', () => {
    expect(repeated(bank1)).toEqual([]);
  });

  test('a word needs its own group of sounds and none that comes later', () => {
    // An id in no group gives -1 + 1 = 0, which the maximum below ignores; the test on known
    // sounds is the one that catches it.
    const groupOf = (id: string) => JOLLY_GROUPS.findIndex(group => group.includes(id)) + 1;
    // The latest sound decides the group: duck has sounds of groups 2, 3 and 2, so it counts as 3.
    const groups = LAYER1_WORDS.map(({ phoneme_ids }) => Math.max(...phoneme_ids.map(groupOf)));
    // Repeats a group's number once for each of its specs, so sizes 2 and 3 give 1, 1, 2, 2, 2.
    // The comparison works by position and fails if a word stands in the wrong group.
    const listed = sizes(GROUP_SPECS).flatMap((size, i) => Array(size).fill(i + 1));
    expect(groups).toEqual(listed);
  });

  test('the spelling rules cut every word into the same sounds', () => {
    // `two_syllable` is allowed because the bank holds words such as sunset, picnic and zigzag.
    const known = { sounds: JOLLY_GROUPS.flat(), patterns: ['two_syllable'], tricky: [] };
    // The word lists are emptied so that the cut has to come from the spelling rules and not from
    // a stored entry.
    const byRules = { ...CHECKER_LEXICON, layer1: [], layer2: [], tricky: [] };
    const judged = decodabilityReport(bank1.join(' '), known, byRules);
    expect(judged.out_words).toEqual([]);
    expect(judged.words.map(({ cut }) => cut)).toEqual(LAYER1_WORDS.map(w => w.phoneme_boxes));
  });

  test('the boxes spell the word and every sound is known', () => {
    const wrong = LAYER1_WORDS.filter(
      ({ word, phoneme_boxes, phoneme_ids }) =>
        phoneme_boxes.join('') !== word || phoneme_ids.includes(''),
    );
    expect(wrong).toEqual([]);
  });

  test('every teaching week has at least six words with its new sounds', () => {
    const weeks = Array.from({ length: 27 }, (_, i) =>
      phonicsWeek({ start_week: 0, start_jolly_group: 1 }, i + 1),
    );
    // A teaching week falls short in two ways: fewer than six words use one of its current sounds,
    // or one of those sounds has no word at all.
    const short = weeks
      .filter(({ status }) => status === 'TEACHING')
      .filter(week => {
        const fresh = wordsForWeek(PHONICS_LEXICON, week).filter(({ phoneme_ids }) =>
          phoneme_ids.some(id => week.current.includes(id)),
        );
        return (
          fresh.length < 6 || !week.current.every(id => fresh.some(w => w.phoneme_ids.includes(id)))
        );
      });
    expect(short).toEqual([]);
  });

  test('holds the words that the weekly lessons, the drills and the picture games name', () => {
    const named = `pin tin pan nap tap snap ant sit sits duck lunch three cap hen desk mat pot hot stop
      lost gift bus snail rain goat road seed boat bee swim van good book moon swing six box fish shop
      ship thick cloth tail paid tie pie lie out loud shout oil coin boil spot past frog sport sleep
      sunset picnic sun cup hat bed pen egg drum clock sock tree star ring car`;
    expect(named.split(/\s+/).filter(word => !bank1.includes(word))).toEqual([]);
  });
});

describe('the pattern bank', () => {
  test('holds no word twice, and every spec is sound', () => {
    expect(repeated(bank2)).toEqual([]);
    expect(LAYER2_WORDS.flatMap(({ spec }) => parseWordSpec(spec).issues)).toEqual([]);
    // An entry carries its word before its sounds are read, so the two must agree.
    expect(bank2).toEqual(LAYER2_WORDS.map(({ read }) => read().word));
  });

  test('the words of a list share its pattern or feature', () => {
    const strangers = Object.entries(PATTERN_SPECS).flatMap(([name, list]) =>
      specsOf(list).filter(spec => !belongs(name, spec)),
    );
    expect(strangers).toEqual([]);
  });

  test('every sound is one that the rules know', () => {
    // An empty string marks a sound the rules could not settle; null is the silent e of a magic e
    // and passes.
    const unknown = LAYER2_WORDS.filter(({ read }) =>
      read().segments.some(({ sound }) => sound === ''),
    );
    expect(unknown.map(({ word }) => word)).toEqual([]);
  });

  test('shares only the words for practising blends with word bank 1', () => {
    expect(
      bank2
        .filter(word => bank1.includes(word))
        .sort()
        .join(' '),
    ).toBe('broom cloth crab drum frog green ground lamp spoon spot stamp star stop tree');
  });
});

/**
 * Tells whether a spec fits the list it stands in. Four list names have a test of their own; any
 * other name must itself be a pattern or feature of the word, so cake fits `a_e`. A spec that is
 * not in the bank fits nowhere.
 */
function belongs(list: string, spec: string): boolean {
  const word = LAYER2_WORDS.find(candidate => candidate.spec === spec)?.read();
  if (!word) return false;
  const sounds = word.segments.map(({ sound }) => sound);
  switch (list) {
    case 'course_b2':
      return true;
    case 'silent':
      // The e of a magic e has its own mark and does not count here, so cake would not pass as a
      // silent-letter word.
      return (word.caps.marks.silent ?? []).length > 0;
    case 'er':
      return sounds.includes('er') && word.patterns.length === 0;
    case 'syllables':
      return word.syllables.length > 1;
    default:
      return [...word.patterns, ...word.features].includes(list);
  }
}

describe('tricky words', () => {
  test('72 are numbered, and of is taught with the red words', () => {
    expect(TRICKY_WORDS.map(({ jolly }) => jolly?.order)).toEqual([
      ...Array.from({ length: 72 }, (_, i) => i + 1),
      undefined,
      undefined,
    ]);
    expect(TRICKY_WORDS[64]).toEqual({
      word: 'of',
      tricky_indices: [1],
      jolly: { order: 65, step: 3, unit: '11', band: 'RED' },
    });
    // Without of, 71 numbered words remain, and 7 + 3 + 10 + 20 + 20 + 11 is 71. The two words
    // without a number have no band and are counted nowhere.
    const bands = TRICKY_WORDS.filter(w => w.word !== 'of').map(({ jolly }) => jolly?.band);
    const counts = ['ORANGE', 'RED', 'YELLOW', 'GREEN', 'BLUE', 'PURPLE'].map(
      band => bands.filter(other => other === band).length,
    );
    expect(counts).toEqual([7, 3, 10, 20, 20, 11]);
  });

  test('the tricky letters lie in the word', () => {
    const beyond = TRICKY_WORDS.filter(w => w.tricky_indices.some(i => i >= w.word.length));
    expect(beyond).toEqual([]);
  });

  test('each of the 72 has one hint, shared with its family', () => {
    const numbered = TRICKY_WORDS.filter(({ jolly }) => jolly).map(({ word }) => word);
    // Both sides are sorted and compared in full, so a word in two families fails just as a
    // missing one does.
    expect(TRICKY_FAMILIES.flatMap(({ words }) => words).sort()).toEqual(numbered.sort());
  });

  test('no word bank calls a tricky word readable', () => {
    const tricky = new Set(CHECKER_LEXICON.tricky.map(word => word.toLowerCase()));
    // 72 numbered words and two more; a smaller set would mean that two entries are the same in
    // lower case.
    expect(tricky.size).toBe(74);
    expect([...bank1, ...bank2].filter(word => tricky.has(word))).toEqual([]);
  });
});
