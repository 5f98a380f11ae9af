/*
 * Checks how a word cut into spellings becomes tappable cells. Most words start as a spaced
 * string, pass through toSoundButtonWord, which sets dots, dashes and the stop, and then
 * soundButtonCells, which sets marks and sounds. The magic e cases skip the first step and give
 * their arcs directly.
 */
import { expect, test } from 'vitest';
import { CHECKER_LEXICON } from './lists/phonics-lexicon.ts';
import { PHONEMES } from './phonemes.ts';
import {
  cellSound,
  type MarkedWord,
  type SoundButtonWord,
  soundButtonCells,
  toSoundButtonWord,
} from './sound-buttons.ts';
import { phonemesForWord } from './word-sounds.ts';

const cake: SoundButtonWord = {
  word: 'cake',
  segments: [
    { text: 'c', mark: 'dot' },
    { text: 'a', mark: 'arc' },
    { text: 'k', mark: 'dot' },
    { text: 'e', mark: 'arc' },
  ],
};

/**
 * Spaces separate the spellings and are dropped from the word itself; the heart goes to the
 * segment whose text equals the second argument.
 */
const marked = (spellings: string, heart?: string): MarkedWord => ({
  word: spellings.replaceAll(' ', ''),
  segments: spellings.split(' ').map(text => ({
    text,
    mark: text === heart ? 'heart' : text.length > 1 ? 'dash' : 'dot',
  })),
});

test('the two ends of a magic e light up together and say the long vowel', () => {
  const cells = soundButtonCells(cake, PHONEMES);
  expect(cells.arc).toEqual({ from: 1, to: 3 });
  // Both arc cells carry no mark of their own; the pair is listed once, at its first end.
  expect(cells.marks).toEqual(['consonant', 'magic_e', 'consonant']);
  expect(cellSound(cells, 3)).toEqual({ lit: [1, 3], phoneme: 'ai' });
  expect(cellSound(cells, 0)).toEqual({ lit: [0], phoneme: 'c_k' });
  expect(cellSound(cells, 4)).toBeNull();
});

// A magic e needs exactly two arcs, the second on the letter e. Here it is k, so each cell sounds
// alone.
test('two arcs that are no magic e are ordinary letters', () => {
  const segments = [
    { text: 'i', mark: 'arc' },
    { text: 'k', mark: 'arc' },
  ] as const;
  const { arc, cells } = soundButtonCells({ word: 'ik', segments });
  expect(arc).toBeNull();
  expect(cells.map(cell => [cell.mark, cell.sound])).toEqual([
    ['vowel', [0]],
    ['consonant', [1]],
  ]);
});

test('a word ends on a stop when its last sound is a consonant', () => {
  const endsOnStop = (spellings: string) =>
    soundButtonCells(toSoundButtonWord(marked(spellings))).stop;
  // In "sky", "cow" and "sister" the last spelling counts as a vowel; "a" is also a lone segment,
  // which never gets a stop.
  expect(['b u s', 'f i sh', 's k y', 'c ow', 's i s t er', 'a'].map(endsOnStop)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
});

test('a tricky word shows no marks, only that it is tricky', () => {
  const word = toSoundButtonWord(marked('s ai d', 'ai'));
  // The heart becomes a dash because "ai" has two letters; the tricky flag alone keeps the
  // difficulty.
  expect(word).toMatchObject({ tricky: true, segments: [{}, { mark: 'dash' }, {}] });
  expect(soundButtonCells(word)).toMatchObject({ tricky: true, marks: [], stop: false });
});

test.each([
  ['b oo k', 1, 'oo_short'],
  ['m oo n', 1, 'oo_long'],
  ['th i n', 0, 'th_unvoiced'],
  ['th i s', 0, 'th_voiced'],
  ['l oo k ed', 1, 'oo_short'],
  ['p e pp er', 2, 'p'],
  ['z oo b', 1, 'oo_long'],
])('a tap in %s plays the sound that the word has', (spellings, index, phoneme) => {
  const word = toSoundButtonWord(marked(spellings));
  // A cell takes the first sound its spelling can say, so the list is narrowed to the word's own
  // sounds to tell the two of "oo" or "th" apart.
  const cells = soundButtonCells(word, phonemesForWord(word.word, CHECKER_LEXICON));
  expect(cellSound(cells, index)?.phoneme).toBe(phoneme);
});
