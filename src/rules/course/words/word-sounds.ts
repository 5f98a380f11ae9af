import type { CheckerLexicon } from './decodability.ts';
import type { Phoneme } from './phonemes.ts';
import { findWord } from './week-words.ts';

type WordBanks = Pick<CheckerLexicon, 'phonemes' | 'layer1' | 'layer2'>;

/**
 * The sound catalogue for the cells of one word, the word's own sounds first. Two sounds are spelled
 * oo and two th, and a tap takes the first that fits: without this, book would say the oo of moon.
 */
export function phonemesForWord(word: string, banks: WordBanks): readonly Phoneme[] {
  const own =
    findWord(banks.layer1, word)?.phoneme_ids ??
    findWord(banks.layer2, word)
      ?.read()
      .segments.map(segment => segment.sound);
  if (!own) return banks.phonemes;
  return [
    ...banks.phonemes.filter(({ id }) => own.includes(id)),
    ...banks.phonemes.filter(({ id }) => !own.includes(id)),
  ];
}
