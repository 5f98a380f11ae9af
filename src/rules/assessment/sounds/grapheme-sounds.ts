import type { Phoneme } from '../../course/words/phonemes.ts';
import { normaliseSoundId } from '../../course/words/phonemes.ts';

type Spelled = Pick<Phoneme, 'id' | 'spellings'>;

/** The sounds that a spelling can stand for, in the order of the catalogue. */
export function phonemeIdsOfGrapheme(phonemes: readonly Spelled[], grapheme: string): string[] {
  return phonemes.filter(({ spellings }) => spellings.includes(grapheme)).map(({ id }) => id);
}

/** The one sound of a spelling; null when it has none or several. */
export function soundOfGrapheme(phonemes: readonly Spelled[], grapheme: string): string | null {
  const sounds = new Set(phonemeIdsOfGrapheme(phonemes, grapheme).map(normaliseSoundId));
  const [sound = null] = sounds;
  return sounds.size === 1 ? sound : null;
}
