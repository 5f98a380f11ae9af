/*
 * Runs markWordSegments on a small lexicon and flattens each result to one string, every part
 * followed by the sign of its mark. The lists of the lexicon clash with each other and with the
 * spellings in PHONEMES, so the rows show which source wins.
 */
import { expect, it } from 'vitest';
import { PHONEMES } from '../course/words/phonemes.ts';
import { markWordSegments } from './dot-dash-heart.ts';

const bankWord = (word: string, boxes: string) =>
  ({
    word,
    phoneme_boxes: boxes.split(' '),
    phoneme_ids: [],
    blending_mode: 'CONTINUOUS',
  }) as const;

/**
 * The boxes of "chip" join to "chop", so they are refused and the word is split by its spellings.
 * "like" has stars on i and e in its spec, but its tricky index 3 turns arcs off, which leaves i a
 * plain dot.
 */
const LEXICON = {
  phonemes: PHONEMES,
  words: [bankWord('mishap', 'm i s h a p'), bankWord('chip', 'ch o p')],
  pattern_words: [
    { word: 'cake', spec: 'c a* k e*' },
    { word: 'happy', spec: 'h a . pp y/ee' },
    { word: 'like', spec: 'l i* k e*' },
  ],
  tricky_words: [
    { word: 'like', tricky_indices: [3] },
    { word: 'Was', tricky_indices: [1, 2] },
    { word: 'some', tricky_indices: [1, 3] },
    { word: 'said', tricky_indices: [2] },
  ],
};
const SIGNS = { dot: '.', dash: '_', arc: '‿', heart: '♥' };

// In "said" the box "ai" covers positions 1 and 2, so index 2 alone puts both letters under one
// heart.
it.each<[string, string, string, number[]?]>([
  ['keeps the capital', ' Ship ', 'Sh_ i. p.'],
  ['trusts the word bank over the spellings', 'mishap', 'm. i. s. h. a. p.'],
  ['ignores boxes that spell another word', 'chip', 'ch_ i. p.'],
  ['knows a magic e from the pattern bank', 'Cake', 'C. a‿ k. e‿'],
  ['leaves out the syllable breaks of a pattern word', 'happy', 'h. a. pp_ y.'],
  ['draws no half of an arc beside a heart', 'like', 'l. i. k. e♥'],
  ['takes a doubled consonant as one sound', 'drummer', 'd. r. u. mm_ er_'],
  ['joins tricky letters side by side', 'was', 'w. as♥'],
  ['keeps others apart', 'some', 's. o♥ m. e♥'],
  ['takes the whole box of a tricky letter', 'said', 's. ai♥ d.'],
  ['takes given positions, even none', 'was', 'w. a. s.', []],
  ['marks nothing of nothing', ' ', ''],
])('%s', (_, word, expected, tricky) => {
  const marked = markWordSegments(word, LEXICON, tricky);
  expect(marked.word).toBe(word.trim());
  expect(marked.segments.map(({ text, mark }) => text + SIGNS[mark]).join(' ')).toBe(expected);
});
