/*
 * Holds the spelling rules beyond the basic spellings of the taught sounds, as plain data for the
 * builder of pattern words. A spec piece is looked up in the rows by its letters and, if it names
 * one, its sound; where no row fits, the builder falls back on its spelling index. Starred pieces
 * skip the rows and take their sound from `magic`. The cap table does not touch sounds: it decides
 * how a spelling is laid out in bottle caps.
 */
import { PHONEMES, type Phoneme } from './phonemes.ts';

/** A vowel, a consonant, or both (the ending of planted). */
export type SoundKind = 'V' | 'C' | 'VC';

export interface SpellingRule {
  readonly spelling: string;
  readonly sound: string;
  /**
   * Null for doubled letters and for the ending ed: the row settles the sound but adds no pattern
   * to the word.
   */
  readonly pattern: string | null;
  /** The sound meant when a word spec names none. */
  readonly default: boolean;
}

export interface PatternRules {
  readonly phonemes: readonly Phoneme[];
  /** Sounds of spelling patterns that are none of the 42 taught sounds. */
  readonly extra_sounds: Readonly<Record<string, SoundKind>>;
  readonly spellings: readonly SpellingRule[];
  /** What the vowel of a magic-e word says. */
  readonly magic: Readonly<Record<string, { readonly sound: string; readonly pattern: string }>>;
  /** Spellings that are more than one bottle cap because one of them is silent. */
  readonly cap_split: Readonly<
    Record<string, readonly { readonly text: string; readonly silent: boolean }[]>
  >;
}

/**
 * A row that applies when the spec gives the letters alone: `ay` is read as ai. A lookup takes the
 * first row that fits, so a second default for the same spelling would not be reached.
 */
const usual = (spelling: string, sound: string, pattern: string | null): SpellingRule => ({
  spelling,
  sound,
  pattern,
  default: true,
});
/**
 * A row that applies when the spec names the sound: `y/ee` finds one row and `y/ie` another, while
 * a bare `y` passes both by and keeps its basic sound.
 */
const named = (spelling: string, sound: string, pattern: string | null): SpellingRule => ({
  spelling,
  sound,
  pattern,
  default: false,
});
const says = (text: string) => ({ text, silent: false });
/**
 * Marks a cap that makes no sound. The parts of a split must still join to the spelling, as k and
 * n do for kn, or the caps would no longer spell the word.
 */
const silent = (text: string) => ({ text, silent: true });

export const PATTERN_RULES: PatternRules = {
  phonemes: PHONEMES,
  extra_sounds: { air: 'V', ear: 'V', schwa: 'V', ir: 'V', ur: 'V', ed_id: 'VC' },
  spellings: [
    usual('ay', 'ai', 'ay'),
    usual('oy', 'oi', 'oy'),
    usual('ea', 'ee', 'ea'),
    usual('igh', 'ie', 'igh'),
    usual('ir', 'ir', 'ir'),
    usual('ur', 'ur', 'ur'),
    usual('ew', 'ue', 'ew'),
    usual('aw', 'or', 'aw'),
    usual('au', 'or', 'au'),
    usual('al', 'or', 'al'),
    named('a', 'or', 'al'),
    named('y', 'ee', 'y_ee'),
    named('y', 'ie', 'y_ie'),
    named('ow', 'oa', 'ow_oa'),
    named('ow', 'ou', 'ow_ou'),
    named('c', 's', 'soft_c'),
    usual('ce', 's', 'soft_c'),
    named('g', 'j', 'soft_g'),
    usual('ge', 'j', 'soft_g'),
    usual('ph', 'f', 'ph'),
    usual('air', 'air', 'air'),
    usual('ear', 'ear', 'ear'),
    usual('are', 'air', 'are'),
    usual('kn', 'n', 'kn'),
    usual('wr', 'r', 'wr'),
    usual('mb', 'm', 'mb'),
    named('s', 'z', 's_z'),
    named('a', 'schwa', 'schwa'),
    named('e', 'schwa', 'schwa'),
    named('o', 'schwa', 'schwa'),
    named('or', 'schwa', 'schwa'),
    named('a', 'ai', 'long_vowel'),
    named('i', 'ie', 'long_vowel'),
    named('o', 'oa', 'long_vowel'),
    named('ou', 'oo_long', 'ou_oo'),
    usual('pp', 'p', null),
    usual('nn', 'n', null),
    usual('mm', 'm', null),
    usual('dd', 'd', null),
    named('ed', 't', null),
    named('ed', 'd', null),
    named('ed', 'ed_id', null),
  ],
  magic: {
    a: { sound: 'ai', pattern: 'a_e' },
    e: { sound: 'ee', pattern: 'e_e' },
    i: { sound: 'ie', pattern: 'i_e' },
    o: { sound: 'oa', pattern: 'o_e' },
    u: { sound: 'ue', pattern: 'u_e' },
  },
  cap_split: {
    kn: [silent('k'), says('n')],
    wr: [silent('w'), says('r')],
    mb: [says('m'), silent('b')],
    igh: [says('i'), silent('gh')],
    ce: [says('c'), silent('e')],
    ge: [says('g'), silent('e')],
    al: [says('a'), silent('l')],
  },
};
