import type { LessonId } from '../../model/lesson-ids.ts';
import { LESSON_THEMES } from '../calendar/lesson-themes.ts';
import { canStop, type SoundButtonWord } from '../words/sound-buttons.ts';
import {
  type ArmTapWord,
  type Checkpoint,
  type PicturePlaceholder,
  SCREEN_CHANGE_CUES,
} from './lesson-script.ts';

/*
 * The theme packs write their lessons with these. They must import neither the packs nor the season
 * registry: the registry reads the packs while it loads.
 */

/** What the fold screens show. */
export const TAKE_HOME_REMINDER = 'Read the little book with your family this week.';

export function picturePlaceholder(placeholderId: string, brief: string): PicturePlaceholder {
  return { placeholder_id: placeholderId, brief };
}

/** Reads a word cut into its spellings, such as `r|ai|n`. */
export function soundButtonWord(
  spec: string,
  extra: Partial<Omit<SoundButtonWord, 'word' | 'segments'>> = {},
): SoundButtonWord {
  const spellings = spec.split('|');
  const lastIndex = spellings.length - 1;
  return {
    word: spellings.join(''),
    segments: spellings.map((text, index) => ({
      text,
      mark: Array.from(text).length === 1 ? 'dot' : 'dash',
      ...(index === lastIndex && canStop(text) && { stop: true }),
    })),
    ...extra,
  };
}

export function armTapWord(
  word: string,
  phonemes: readonly string[],
  picture?: PicturePlaceholder,
): ArmTapWord {
  return { word, phonemes, ...(picture && { picture }) };
}

export function freshCheckpoints(): Checkpoint[] {
  return SCREEN_CHANGE_CUES.map(cue => ({ ...cue }));
}

/** Season A's theme of a lesson. */
export function courseLessonTheme(lesson: LessonId): { en: string; ig: string } {
  const entry = LESSON_THEMES.find(candidate => candidate.lesson === lesson);
  if (!entry) throw new Error(`no theme for lesson ${lesson}`);
  return { ...entry.theme };
}

/** The picture ids of a little book's eight pages; its word list and its questions have none. */
export function littleBookPictureIds(artFile: string): (string | null)[] {
  return ['p1', null, 'p3', 'p4', 'p5', 'p6', 'p7', null].map(page => page && `${artFile}-${page}`);
}
