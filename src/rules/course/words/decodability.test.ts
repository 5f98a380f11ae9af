/*
 * Checks how texts are judged against what a track has taught by a given lesson: which words are
 * out, how a word is cut into spellings, and what each spelling needs. Whole sentences go through
 * decodabilityFor with a track and lesson, while single words go through decodabilityReport with a
 * hand-made set of known sounds. The last group turns reports into problem messages under the
 * named limits.
 */
import { describe, expect, test } from 'vitest';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import {
  DECODABILITY_LIMITS,
  decodabilityFor,
  decodabilityProblems,
  decodabilityReport,
} from './decodability.ts';
import { CHECKER_LEXICON } from './lists/phonics-lexicon.ts';

const report = (text: string, track: Track, lesson: LessonId) =>
  decodabilityFor(text, track, lesson, CHECKER_LEXICON);

// What a phonics teacher would say of these texts: the words not to be read yet, if any.
test.each<[text: string, track: Track, lesson: LessonId, out: string]>([
  ['Sat at a tat.', 'B1', 'L01', ''],
  ['A pin is in it.', 'B1', 'L01', 'pin is in it'],
  ['A pin is in a tin.', 'B1', 'L02', ''],
  ['Ada has a red mat and a hen.', 'B1', 'L04', ''],
  ['Obi got on a hot bus.', 'B1', 'L05', 'bus'],
  ['Obi got on a hot bus. Stop, stop!', 'B1', 'L06', ''],
  ['The dog can run to me.', 'B1', 'L06', 'the to me'],
  ['The dog can run to me.', 'B1', 'L07', 'to'],
  ['i', 'B1', 'L06', 'i'],
  ['I can see a goat.', 'B1', 'L09', 'see'],
  ['I can see a goat in the rain.', 'B1', 'L10', ''],
  // Two beats, a magic e, an ending, a long spelling: never in this track.
  [
    'sunset rabbit cake jumped play night happy',
    'B1',
    'L12',
    'sunset rabbit cake jumped play night happy',
  ],
  ['We go to my school. You said no!', 'B1', 'L12', 'go to my school you said no'],
  ['The king rings a long bell.', 'B2', 'L05', 'the'],
  ['The fish is in the dish.', 'B2', 'L06', ''],
  ['Look at the moon.', 'B2', 'L06', ''],
  ['My sister went to the market.', 'B2', 'L07', 'my sister to market'],
  ['Her sister went to the market.', 'B2', 'L08', ''],
  ['I like my friend. They have what?', 'B2', 'L12', 'like my friend they have what'],
  ['The snake came late to the gate.', 'INT', 'L02', 'snake came late gate'],
  ['The snake came late to the gate.', 'INT', 'L03', ''],
  ['The happy boy will play in the yellow light.', 'INT', 'L08', 'happy'],
  ['The happy boy will play in the yellow light.', 'INT', 'L09', ''],
  ['She jumped and clapped.', 'INT', 'L12', 'jumped clapped'],
  ['She jumped and clapped in the city.', 'ADV', 'L10', ''],
  ['The chair is near the square.', 'ADV', 'L10', 'chair near square'],
  ['The chair is near the square.', 'ADV', 'L11', ''],
  ['A friend at school', 'ADV', 'L12', 'friend school'],
])('%s (%s, %s)', (text, track, lesson, out) => {
  // Joining the words checks their order as well as their choice. Rows that repeat a sentence pin
  // the lesson at which a word opens: in B1, “the to me” at L06 shrinks to “to” at L07.
  expect(report(text, track, lesson).out_words.join(' ')).toBe(out);
});

describe('words that stand in no word bank', () => {
  // With nothing known, the missing list names everything that a word needs.
  const nothing = { sounds: [], patterns: [], tricky: [] };
  // Cut and needs do not match piece by piece. The last e of brave is a piece of its own but is
  // needed only as part of a_e, the bb of rabbit needs just b, and a second beat adds two_syllable
  // at the end. A bar joins alternatives in a single need, and uncut marks letters that no rule
  // could place.
  test.each([
    ['cold', 'c-o-l-d', 'c_k long_vowel l d'],
    ['ball', 'b-a-ll', 'b al l'],
    ['knot', 'kn-o-t', 'kn o t'],
    ['rabbit', 'r-a-bb-i-t', 'r a b i t two_syllable'],
    ['brave', 'b-r-a-v-e', 'b r a_e v'],
    ['decide', 'd-e-c-i-d-e', 'd e soft_c i_e two_syllable'],
    ['combine', 'c-o-m-b-i-n-e', 'c_k o m b i_e n two_syllable'],
    ['quite', 'qu-i-t-e', 'qu i_e t'],
    ['gloomy', 'g-l-oo-m-y', 'g l oo_long|oo_short m -y two_syllable'],
    ['ply', 'p-l-y', 'p l y_ie'],
    ['carry', 'c-a-rr-y', 'c_k a r -y two_syllable'],
    ['change', 'ch-a-n-ge', 'ch a n soft_g'],
    ['folded', 'f-o-l-d-ed', 'f long_vowel l d -ed two_syllable'],
    ['mailed', 'm-ai-l-ed', 'm ai l -ed'],
    ['shoe', 'sh-oe', 'sh uncut:oe'],
  ])('%s is cut %s', (word, cut, needs) => {
    const [judged] = decodabilityReport(word, nothing, CHECKER_LEXICON).words;
    // The source proves that the cut came from the rules; a word answered from a bank would not
    // test them.
    expect(judged?.source).toBe('rules');
    expect(judged?.cut?.join('-')).toBe(cut);
    expect(judged?.missing.join(' ')).toBe(needs);
  });
});

describe('names and letters', () => {
  test('names are not counted, with an ending or without', () => {
    const judged = report('Ada’s hen, ADA and Obi’s', 'B1', 'L01');
    expect(judged.names).toEqual(['Ada', 'ADA', 'Obi']);
    // Only “hen” and “and” are left to count.
    expect(judged.counted).toBe(2);
    // A text of names alone has nothing to divide by and gets the full ratio, yet its word still
    // appears in the report.
    expect(report('Ngozi!', 'B1', 'L01')).toMatchObject({ counted: 0, ratio: 1, words: [{}] });
  });

  test('an owner’s s has to be known like any other sound', () => {
    const known = { sounds: ['a', 'n', 't'], patterns: [], tricky: [] };
    const judged = decodabilityReport("ant ant's", known, CHECKER_LEXICON);
    expect(judged.words.map(({ missing }) => missing)).toEqual([[], ['s']]);
  });

  test('an Igbo letter is no letter of an English word', () => {
    const [word] = report('ọkụkọ', 'ADV', 'L12').words;
    // The two letters share one entry, each named once though ọ stands twice in the word. The k is
    // not missing, so only the foreign letters put the word out.
    expect(word).toMatchObject({ category: 'out', missing: ['uncut:ọụ'] });
  });
});

describe('limits', () => {
  const problems = (text: string, limit: keyof typeof DECODABILITY_LIMITS) =>
    decodabilityProblems(report(text, 'B1', 'L07'), DECODABILITY_LIMITS[limit]);

  test('one known tricky word in five is enough for a little book, one in four is too many', () => {
    // The known tricky word “the” is not out, but it does not count as decodable either. Four of
    // five words is exactly 80%, which is not below the limit; three of four is 75%.
    expect(problems('The cat sat on it', 'MINIBOOK')).toEqual([]);
    expect(problems('The cat sat up', 'MINIBOOK')).toEqual([
      'decodable 75% is below 80% (3 of 4 words)',
    ]);
    // The report is the same as above, so only the limit differs: this one accepts 75%.
    expect(problems('The cat sat up', 'INT_PASSAGE')).toEqual([]);
  });

  test('words that are out are named once, with what they lack', () => {
    // Of 14 words, “cake” twice and “said” are out and “the” stands twice as a tricky word, which
    // leaves 9, or 64.3%. The count of 3 includes the repeat, while the list names cake once.
    expect(
      problems('Cake, cake, said the big red dog and the big fat hen got up', 'MINIBOOK'),
    ).toEqual([
      'decodable 64.3% is below 80% (9 of 14 words)',
      '3 out-of-syllabus words (max 0): cake (a_e); said (tricky)',
    ]);
  });

  test('a text without a word passes', () => {
    // Digits and punctuation make no words, so there is no share that could fall below the limit.
    expect(problems('… 12!', 'MINIBOOK')).toEqual([]);
  });
});
