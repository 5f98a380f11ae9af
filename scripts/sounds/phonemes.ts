/*
 * Renders every letter sound in a long and a short form and encodes them all in one go, each under
 * the path of its audio file.
 */
import {
  phonemeAudioPath,
  shortPhonemeAudioPath,
} from '../../src/rules/course/words/phoneme-audio.ts';
import { encodeAll, FULL_BAND } from './opus.ts';
import type { Made } from './shipping.ts';
import { LETTER_SOUNDS } from './synth/letter-sounds.ts';

export const FOLDER = 'audio/phonemes/';

export async function make(): Promise<Made> {
  // The short form's path is derived from the long one's, not from the id.
  const sounds = Object.entries(LETTER_SOUNDS).flatMap(([id, recipe]) => [
    [phonemeAudioPath(id), recipe('long')] as const,
    [shortPhonemeAudioPath(phonemeAudioPath(id)), recipe('short')] as const,
  ]);
  return { files: await encodeAll(sounds, FULL_BAND) };
}
