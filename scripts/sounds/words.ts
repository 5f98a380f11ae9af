/*
 * Speaks each word of the pair list in the built-in voice, at its own pace, and returns the
 * encoded clips under the audio path of their word.
 */
import { wordAudioPath } from '../../src/rules/course/words/trap-drills.ts';
import { CLEAR_WORD, encodeAll } from './opus.ts';
import { mapJobs } from './programs.ts';
import type { Made } from './shipping.ts';
import { pairWords } from './speech/texts.ts';
import { speak } from './speech/voice.ts';

export const FOLDER = 'audio/words/';

export async function make(): Promise<Made> {
  const said = await mapJobs(
    pairWords(),
    async word => [wordAudioPath(word), await speak(word)] as const,
  );
  return { files: await encodeAll(said, CLEAR_WORD) };
}
