import type { Phoneme } from '../../content/phonemes.ts';
import { knownUpTo } from '../calendar/course-outline.ts';
import type { LessonId } from '../calendar/lesson-ids.ts';
import type { Track } from '../calendar/tracks.ts';
import { phonemeCardLabel } from './sound-cards.ts';

/** Every sound that a track knows after a lesson, as the adults read it. */
export function lessonSoundLabels(
  track: Track,
  lesson: LessonId,
  phonemes: readonly Phoneme[],
): string[] {
  return knownUpTo(track, lesson).sounds.map(sound => phonemeCardLabel(sound, phonemes));
}
