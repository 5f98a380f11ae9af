import type { CheckerLexicon } from '../decodability.ts';
import { PHONEMES } from '../phonemes.ts';
import type { PhonicsLexicon } from '../week-words.ts';
import { CONTRAST_PACKS, CONTRAST_WORD_SPECS } from './contrast-packs.ts';
import { LAYER2_WORDS } from './pattern-bank.ts';
import { TRICKY_WORDS } from './tricky-words.ts';
import { LAYER1_WORDS } from './word-bank-1.ts';

/** In the stations' sentences. The name begins with two sounds, not with the ng of "sing". */
const SENTENCE_WORD_SPECS = ['ah', 'n g o z i'];

/** The words that lessons, games and boards work with. */
export const PHONICS_LEXICON: PhonicsLexicon = {
  phonemes: PHONEMES,
  words: LAYER1_WORDS,
  tricky_words: TRICKY_WORDS,
  contrast_packs: CONTRAST_PACKS,
  drill_specs: [...CONTRAST_WORD_SPECS, ...SENTENCE_WORD_SPECS],
  pattern_words: LAYER2_WORDS,
};

/** What the decodability checker judges texts by. */
export const CHECKER_LEXICON: CheckerLexicon = {
  phonemes: PHONEMES,
  layer1: LAYER1_WORDS,
  layer2: LAYER2_WORDS,
  tricky: TRICKY_WORDS.map(({ word }) => word),
  names: [
    'Ada',
    'Obi',
    'Ugo',
    'Titi',
    'Chidi',
    'Chika',
    'Emeka',
    'Ngozi',
    'Nkechi',
    'Eze',
    'Chinedu',
    'Chinwe',
    'Aba',
    'Niger',
    'Zembri',
    'Umuahia',
    'Igwe',
  ],
};
