/*
 * Checks word chains, in which each word differs from the one before by a single sound, and the
 * lines that tell adults where a chain is shown. One chain of five words serves most of the tests,
 * and its order matters because each view is compared with the word before. The last test covers
 * the sounds that a word's spellings stand for.
 */
import { expect, test } from 'vitest';
import type { Track } from '../../model/tracks.ts';
import { PHONEMES } from './phonemes.ts';
import type { SoundButtonWord } from './sound-buttons.ts';
import { wordPhonemeIds } from './spelling-index.ts';
import {
  type ChainLesson,
  chainStep,
  chainView,
  chainWidthEm,
  wordChainLine,
  wordChainOf,
  wordChainsFor,
} from './word-chains.ts';

/**
 * Takes spellings parted by spaces: `c l a p` becomes the word `clap` with four segments. A
 * spelling of several letters gets a dash, a single letter a dot.
 */
const word = (spellings: string): SoundButtonWord => ({
  word: spellings.replaceAll(' ', ''),
  segments: spellings
    .split(' ')
    .map(text => ({ text, mark: text.length > 1 ? ('dash' as const) : ('dot' as const) })),
});
const chain = ['c a t', 'c a p', 'c l a p', 'l a p', 'l i p'].map(word);

/**
 * Without words the station has no chain widget at all, only the sentences.
 */
const station = (track: Track, words?: SoundButtonWord[]): ChainLesson['screens'][number] => ({
  layout_mode: 'SPLIT_STATION',
  big_screen_ui: {
    left: {
      track,
      widgets: [{ type: 'SENTENCES' }, ...(words ? [{ type: 'WORD_CHAIN' as const, words }] : [])],
    },
  },
});

test('each word of a chain tells which sound changed, came or went', () => {
  const views = chain.map((_, index) => chainView(chain, index));
  // Places count segments from 0: `cat` to `cap` changes place 2, `clap` gains its `l` at place 1,
  // and `lap` has lost the `c` from place 0.
  expect(views.map(view => view?.step && `${view.step.kind} ${view.step.at}`)).toEqual([
    null,
    'CHANGE 2',
    'ADD 1',
    'REMOVE 0',
    'CHANGE 1',
  ]);
  // Where to light up the word before and the word itself.
  expect(views.map(view => [view?.previous?.changed, view?.changed])).toEqual([
    [undefined, null],
    [2, 2],
    [null, 1],
    [0, null],
    [1, 1],
  ]);
  expect(chainView(chain, 5)).toBeNull();
});

// In turn: no change, three changes, two added sounds, and a change together with an added sound.
test.each([
  ['c a t', 'c a t'],
  ['c a t', 'd o g'],
  ['c a p', 'c l a p s'],
  ['c a p', 's l a p'],
])('%s to %s is no single step', (before, after) => {
  expect(chainStep(word(before), word(after))).toBeNull();
});

test('the display leaves room for the small word before', () => {
  const view = chainView(chain, 1);
  // An exact width for `cap` with `cat` before it; a change to how widths are reckoned will show
  // up here.
  expect(view && chainWidthEm(view)).toBe(3.91);
});

test('the adults see the chain on the screen and the one in the offline corner', () => {
  const lesson: ChainLesson = {
    screens: [
      { layout_mode: 'WHOLE_CLASS' },
      station('B1', chain),
      station('B2', chain.slice(0, 2)),
    ],
  };
  expect(wordChainsFor(lesson, 'B1').map(wordChainLine)).toEqual([
    'Word chain on the screen (F1): cat → cap → clap → lap → lip',
    'Word chain in the offline corner, bottle caps (F2): cat → cap',
  ]);
  // With no chain of its own, B2 is still told of the one that B1 has on the screen, as its
  // offline chain.
  const withoutB2 = { screens: [station('B1', chain), station('B2')] };
  expect(wordChainsFor(withoutB2, 'B2').map(({ track, where }) => [track, where])).toEqual([
    ['B1', 'OFFLINE'],
  ]);
  expect(wordChainOf(withoutB2, 'B2')).toBeNull();
});

test('a spelling stands for every sound it can say, a doubled letter for its single one', () => {
  const sounds = (spellings: string) => [
    ...wordPhonemeIds(word(spellings), { phonemes: PHONEMES }),
  ];
  expect(sounds('b e ll')).toEqual(['b', 'e', 'l']);
  expect(sounds('r a bb i t')).toEqual(['r', 'a', 'b', 'i', 't']);
  // The capital is ignored, and `oo` counts with both its sounds because the spelling alone does
  // not settle which.
  expect(sounds('B oo k')).toEqual(['b', 'oo_long', 'oo_short', 'c_k']);
  // `igh` adds no sound id, so only the letters around it are left.
  expect(sounds('n igh t')).toEqual(['n', 't']);
});
