/*
 * Builds the hint on a letter's sound in two ways: a placement item brings its own sound and trap
 * type, while a bare grapheme is looked up among the phonemes and gets no note.
 */
import { PHONEMES } from '../../course/words/phonemes.ts';
import type { LetterSoundItem } from '../placement/placement-bundle.ts';

/** What the adult listens for beside a letter. */
export interface LetterHint {
  says: string;
  note?: string;
}

export const TRAP_NOTES: ReadonlyMap<string, string> = new Map([
  ['PURE_SOUND_STRETCH', "stretch it, no 'uh'"],
  ['NO_SCHWA_BOUNCY', "pure sound, no 'uh'"],
  ['SHORT_VOWEL', 'short sound, not the letter name'],
  ['MIRROR_BD', 'watch b/d mix-ups'],
  ['IGBO_MISSING_LETTER', 'not in the Igbo alphabet'],
  ['FV_DIALECT', 'f/v swap counts as right (A-vf)'],
]);

export function letterSoundHint(letter: LetterSoundItem): LetterHint | null {
  const sound = letter.target_ipa.trim();
  if (!sound) return null;
  const note = TRAP_NOTES.get(letter.igbo_trap_type);
  // Spreading undefined adds nothing, so an unknown trap type leaves the `note` key out.
  return { says: `says ${sound}`, ...(note && { note }) };
}

/** No hint for letters that stand for several sounds: it would mislead. */
export function graphemeSoundHint(grapheme: string): LetterHint | null {
  const [sound, ...others] = PHONEMES.filter(phoneme => phoneme.spellings.includes(grapheme));
  // A spelling listed for a single phoneme is still refused when that phoneme has another grapheme
  // as its main one.
  if (!sound || others.length > 0 || sound.grapheme !== grapheme) return null;
  return { says: `says ${sound.ipa}` };
}
