const LONG_CLIPS = 'audio/phonemes/';
const SHORT_CLIPS = 'audio/phonemes/short/';

/** The long clip: the sound on its own. */
export function phonemeAudioPath(phonemeId: string): string {
  return `${LONG_CLIPS}${phonemeId}.opus`;
}

/** The short clip of a long one: for blending, one sound a box. Other paths come back unchanged. */
export function shortPhonemeAudioPath(clipPath: string): string {
  return clipPath.replace(LONG_CLIPS, SHORT_CLIPS);
}
