import type { HomeFocus } from '../home-payload.ts';

const FOCUS_MAX = 3;
const SOUND = /^[a-z][a-z_]{0,11}$/;
/** A star marks a made-up word. */
const WORD = /^\*?[a-z]{1,12}$/;

/** Reads `s.a.t` and `sat.*tas`. One bad entry drops the whole focus. */
export function parseFocus(soundsPart = '', wordsPart = ''): HomeFocus | null {
  const sounds = soundsPart ? soundsPart.split('.') : [];
  const words = wordsPart ? wordsPart.split('.') : [];
  if (!sounds.every(sound => SOUND.test(sound)) || !words.every(word => WORD.test(word))) {
    return null;
  }
  const unstarred = (word: string) => word.replace('*', '');
  const madeUp = words.filter(word => word.startsWith('*'));
  return focusFrom(sounds, words.map(unstarred), madeUp.map(unstarred));
}

/** The first three sounds and the first three words, real or made up; null when there is none. */
export function focusFrom(
  sounds: readonly string[],
  words: readonly string[],
  madeUpWords: readonly string[],
): HomeFocus | null {
  const madeUp = tidied(madeUpWords);
  const keptSounds = tidied(sounds).slice(0, FOCUS_MAX);
  const keptWords = tidied([...words, ...madeUp]).slice(0, FOCUS_MAX);
  if (keptSounds.length + keptWords.length === 0) return null;
  return {
    sounds: keptSounds,
    words: keptWords.filter(word => !madeUp.includes(word)),
    alien_words: keptWords.filter(word => madeUp.includes(word)),
  };
}

function tidied(texts: readonly string[]): string[] {
  return [...new Set(texts.map(text => text.trim().toLowerCase()))].filter(Boolean);
}
