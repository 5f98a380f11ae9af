import { soundButtonWord } from '../course/lesson/lesson-builders.ts';
import { type LessonScript, stationWidgets } from '../course/lesson/lesson-script.ts';
import { TRICKY_WORDS } from '../course/words/lists/tricky-words.ts';
import type { SoundButtonWord } from '../course/words/sound-buttons.ts';
import { type LessonId, lessonNumber } from '../model/lesson-ids.ts';
import type { Track } from '../model/tracks.ts';

const TWO_LETTER_SOUNDS = /sh|ch|th|ng|ck|qu|ai|oa|ie|ee|or|oo|ou|oi|ue|er|ar|ss|ll|ff|zz|./gu;

/** A dictation may hold one among its other words. */
const TRICKY = new Set(TRICKY_WORDS.map(({ word }) => word.toLowerCase()));

/** Items taken in turn from a list, so that another day brings others; a short list comes whole. */
export function rotatingPick<Item>(list: readonly Item[], count: number, offset: number): Item[] {
  if (list.length <= count) return [...list];
  return Array.from({ length: Math.max(0, count) }, (_, i) => list[(offset + i) % list.length]!);
}

/** A word that no lesson has, cut into sounds by its spelling. */
export function wordBySpelling(word: string): SoundButtonWord {
  return soundButtonWord((word.toLowerCase().match(TWO_LETTER_SOUNDS) ?? []).join('|'));
}

export function trickyWord(text: string): SoundButtonWord {
  return {
    word: text,
    segments: [...text].map(letter => ({ text: letter, mark: 'dot' })),
    tricky: true,
  };
}

/** The words that a track reads with sound buttons in a lesson, each once; neither tricky nor among those given. */
export function lessonSoundButtonWords(
  lesson: LessonScript,
  track: Track,
  madeUpWords: ReadonlySet<string>,
): SoundButtonWord[] {
  const words = new Map<string, SoundButtonWord>();
  for (const word of groupWords(lesson, track)) {
    const key = word.word.toLowerCase();
    const isTricky = word.tricky || TRICKY.has(key);
    const isReal = !isTricky && /^\p{Ll}/u.test(word.word) && !madeUpWords.has(key);
    if (isReal && !words.has(key)) words.set(key, word);
  }
  return [...words.values()];
}

function groupWords(lesson: LessonScript, track: Track): SoundButtonWord[] {
  return stationWidgets(lesson, track).flatMap(widget => {
    switch (widget.type) {
      case 'SOUND_BUTTONS':
      case 'WORD_CHAIN':
      case 'MASK_DICTATION':
        return widget.words;
      default:
        return [];
    }
  });
}

/** The real words of the newest lesson up to this one that has any for the track. */
export function latestLessonWords(
  lessons: readonly LessonScript[],
  lesson: LessonId,
  track: Track,
  madeUpWords: ReadonlySet<string>,
): SoundButtonWord[] {
  const newestFirst = lessons
    .filter(({ lesson_id }) => lessonNumber(lesson_id) <= lessonNumber(lesson))
    .sort((a, b) => lessonNumber(b.lesson_id) - lessonNumber(a.lesson_id));
  for (const script of newestFirst) {
    const words = lessonSoundButtonWords(script, track, madeUpWords).filter(word => !word.made_up);
    if (words.length > 0) return words;
  }
  return [];
}
