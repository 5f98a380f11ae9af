import type { Phoneme } from './phonemes.ts';
import type { SoundButtonWord } from './sound-buttons.ts';

export interface SoundCatalogue {
  readonly phonemes: readonly Phoneme[];
}

/** Which sounds a spelling can say: `oo` says two, `ck` one. */
export type SpellingIndex = ReadonlyMap<string, readonly string[]>;

const indexes = new WeakMap<readonly Phoneme[], SpellingIndex>();

/** Sound ids in catalogue order. Made once for a catalogue: callers ask for it word by word. */
export function spellingIndex({ phonemes }: SoundCatalogue): SpellingIndex {
  const made = indexes.get(phonemes);
  if (made) return made;
  const index = new Map<string, string[]>();
  for (const { id, spellings } of phonemes) {
    for (const spelling of spellings) {
      index.set(spelling, [...(index.get(spelling) ?? []), id]);
    }
  }
  indexes.set(phonemes, index);
  return index;
}

/** A doubled letter that is no spelling of its own says what the single letter says. */
export function spellingPhonemeIds(spelling: string, index: SpellingIndex): readonly string[] {
  const letters = spelling.toLowerCase();
  const single = /^(.)\1$/u.exec(letters)?.[1];
  return index.get(letters) ?? index.get(single ?? '') ?? [];
}

/** Every sound that the word's spellings can say. */
export function wordPhonemeIds(
  word: Pick<SoundButtonWord, 'segments'>,
  lexicon: SoundCatalogue,
): ReadonlySet<string> {
  const index = spellingIndex(lexicon);
  return new Set(word.segments.flatMap(({ text }) => spellingPhonemeIds(text, index)));
}
