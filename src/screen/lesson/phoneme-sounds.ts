import { type PhonemeSource, playPhoneme } from '../../media/audio/playback.ts';
import { PHONEMES, phonemeOf } from '../../rules/course/words/phonemes.ts';

/** Null for an unknown sound, and for one that would not play: the class goes on without it. */
export async function playSound(
  id: string | null | undefined,
  options?: { short: boolean },
): Promise<PhonemeSource | null> {
  const phoneme = phonemeOf(id);
  if (!phoneme) return null;
  return playPhoneme(phoneme, PHONEMES.indexOf(phoneme), options).catch(() => null);
}
