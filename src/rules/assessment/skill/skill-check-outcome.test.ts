/*
 * The expectations come from building finished checks out of lists of wrong item indexes and
 * reading the outcome computed from them. Indexes count from 0, and the words and sounds expected
 * depend on the items of the form in use, so a change to a form's items also changes these
 * results. One group covers the alert and the weakest part, which rest on the parts' results; the
 * other follows wrong items and misreads into the weakness profile.
 */
import { expect, test } from 'vitest';
import { aSkillCheck, type PartMarks } from '../../../testing/assessment/skill-checks.ts';
import type { Misread } from './misreads.ts';
import type { SkillCheckPart, Subtest } from './skill-enums.ts';

type Parts = Partial<Record<SkillCheckPart, PartMarks>>;

function computed(check: Parameters<typeof aSkillCheck>[0]) {
  return aSkillCheck(check).computed!;
}

/** Form A: items 5 to 14 are the made-up words. */
const BLEND_60: PartMarks = { wrong: [5, 6, 7, 8] };
/**
 * Three of the ten made-up words wrong leave 70 percent, which raises no alert; a fourth leaves
 * 60, which can. The blend minimum lies between the two.
 */
const BLEND_70: PartMarks = { wrong: [5, 6, 7] };

type Check = Parameters<typeof aSkillCheck>[0];

// Each row fails at blending and then meets a different one of the three conditions. The move-up
// row starts at index 0 because that check holds made-up words alone.
test.each<[string, Check]>([
  ['reads a passage well', { parts: { subtest3_blend: BLEND_60, '4B': {} } }],
  ['was placed as a reader', { parts: { subtest3_blend: BLEND_60 }, reads_familiar_text: true }],
  [
    'is up for a move',
    { parts: { subtest3_blend: { wrong: [0, 1, 2, 3] } }, purpose: 'MOVE_UP_CHECK' },
  ],
])('a child who %s but cannot blend made-up words may read from memory', (_, check) => {
  expect(computed(check).memorisation_alert).toBe(true);
});

// The first row fails at blending, but an early stop rules the passage out as proof. The second
// leaves at the blend threshold, before its passage or familiar texts count.
test.each<[string, Check]>([
  ['gave up on the passage', { parts: { subtest3_blend: BLEND_60, '4B': { early_stop: true } } }],
  [
    'blends well enough',
    { parts: { subtest3_blend: BLEND_70, '4B': {} }, reads_familiar_text: true },
  ],
])('a child who %s raises no such alert', (_, check) => {
  expect(computed(check).memorisation_alert).toBe(false);
});

// Status is compared before position: blending at 60 percent wins over letters, though letters
// come first. Position decides only between subtests of equal status.
test.each<[string, Parts, Subtest | null]>([
  [
    'a later gap before an earlier part that is developing',
    { subtest1_letters: { attempted: 20 }, subtest3_blend: BLEND_60, '4B': { attempted: 5 } },
    'subtest3_blend',
  ],
  ['the weaker half of reading', { '4A': {}, '4B': { attempted: 5 } }, 'subtest4_read'],
  ['nothing when all is mastered', { subtest1_letters: { seconds: 40 }, '4A': {} }, null],
])('the weakest part is %s', (_, parts, weakest) => {
  expect(computed({ parts }).weakest_subtest).toBe(weakest);
});

test('notes say which sound went wrong, once for each sound', () => {
  // Form A: sound 12 is th, sound 8 is v, made-up word 11 is thip.
  const misreads: Misread[] = [
    { subtest: 'subtest2_sounds', item_index: 12, error_type: 'TH_TO_T_D' },
    { subtest: 'subtest3_blend', item_index: 11, read_as: 'tip', error_type: 'TH_TO_T_D' },
    { subtest: 'subtest3_blend', item_index: 14, error_type: 'UH_ADDED' },
    { subtest: 'subtest4_read', part: '4A', item_index: 2, error_type: 'CODA_VOWEL' },
  ];
  // Only `gulp` (4) and `the` (4A, 1) are wrong without a note among the words; they become weak
  // words but add no sound.
  const parts = {
    subtest2_sounds: { wrong: [8, 12] },
    subtest3_blend: { wrong: [4, 11, 14] },
    '4A': { wrong: [1, 2] },
  };
  const { weak_phonemes, weak_words } = computed({ parts, misreads }).weakness_profile;
  expect(weak_phonemes).toEqual([
    { phoneme: 'v' },
    { phoneme: 'th', error_type: 'TH_TO_T_D' },
    { phoneme: 'bl', error_type: 'UH_ADDED' },
  ]);
  expect(weak_words).toEqual({
    decodable: [{ word: 'gulp' }, { word: 'shop' }],
    nonwords: [{ word: 'thip', read_as: 'tip' }, { word: 'blim' }],
    tricky: [{ word: 'the' }],
  });
});

// Either error type leads to the word's target sound, wherever the vowel was heard: "brimu" ends
// in a vowel, yet gives `br`.
test('a vowel added to a word tells of the sound that the word is there for', () => {
  // Says "jabu", "brimu", "gulpu", "thipu" and "balim".
  const added = [
    [0, 'UH_ADDED'],
    [3, 'CODA_VOWEL'],
    [4, 'CODA_VOWEL'],
    [11, 'CODA_VOWEL'],
    [14, 'UH_ADDED'],
  ] as const;
  const misreads = added.map(
    ([item_index, error_type]): Misread => ({ subtest: 'subtest3_blend', item_index, error_type }),
  );
  const parts = { subtest3_blend: { wrong: added.map(([index]) => index) } };
  const { weak_phonemes } = computed({ parts, misreads }).weakness_profile;
  expect(weak_phonemes.map(({ phoneme }) => phoneme)).toEqual(['a', 'br', 'lp', 'th', 'bl']);
});

// Five wrong indexes leave three words: 18 is the name Obi, and 12 and 35 are both "the".
test('a word of the passage is weak once, in small letters, and a name never is', () => {
  // Form B: "Grandma fell asleep, … They ran along the road … Obi did not run … All the hens …"
  const check = { form_id: 'B' as const, parts: { '4B': { wrong: [2, 9, 12, 18, 35] } } };
  expect(computed(check).weakness_profile.weak_words).toEqual({
    decodable: [{ word: 'asleep' }],
    nonwords: [],
    tricky: [{ word: 'they' }, { word: 'the' }],
  });
});

// Index 6 is `thip` here and 11 on the full form, as the five real words before it are absent.
test('before a move-up every wrong word is a made-up one', () => {
  const { weak_words } = computed({
    purpose: 'MOVE_UP_CHECK',
    parts: { subtest3_blend: { wrong: [0, 6] } },
  }).weakness_profile;
  expect(weak_words).toEqual({
    decodable: [],
    nonwords: [{ word: 'zab' }, { word: 'thip' }],
    tricky: [],
  });
});

// Item 4 has no misread, so its entry carries no `example_error`.
test('a wrong grammar item keeps what the child said', () => {
  const misreads: Misread[] = [{ subtest: 'subtest6_grammar', item_index: 9, read_as: 'enugu' }];
  const parts = { subtest6_grammar: { wrong: [4, 9] } };
  expect(computed({ parts, misreads }).weakness_profile.weak_grammar).toEqual([
    { category: 'spelling', rule: 'magic_e' },
    { category: 'capitalisation', rule: 'igbo_proper_noun', example_error: 'enugu' },
  ]);
});
