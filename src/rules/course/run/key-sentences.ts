import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { LessonScript } from '../lesson/lesson-script.ts';
import type { SeasonPack } from '../lesson/season-pack.ts';
import { SeasonRegistry } from '../lesson/season-registry.ts';
import { NO_A3_MARKER } from '../plan/staff-note-texts.ts';
import { shortenOwnTask } from './one-adult.ts';
import { firstSentence } from './script-adults.ts';

const LAST_VERBATIM_LESSON = 4;

/** New volunteers get the full text. */
export function isVerbatim(lesson: LessonId): boolean {
  return lessonNumber(lesson) <= LAST_VERBATIM_LESSON;
}

/** The lesson with what its adults need on paper. Later lessons tell it in the first sentence of each job. */
export function withKeySentences(lesson: LessonScript, lesson_id = lesson.lesson_id): LessonScript {
  if (isVerbatim(lesson_id)) return lesson;
  return {
    ...lesson,
    screens: lesson.screens.map(screen => {
      const { A1, A2, A3 } = screen.teacher_actions;
      const short = (text: string) => shortenOwnTask(text, keySentences);
      const teacher_actions = { A1: short(A1), A2: short(A2), A3: short(A3) };
      return { ...screen, teacher_actions };
    }),
  };
}

export function packInKeySentences(pack: SeasonPack): SeasonPack {
  return { ...pack, lessons: pack.lessons.map(lesson => withKeySentences(lesson)) };
}

export function seasonsInKeySentences({ with_content }: SeasonRegistry): SeasonRegistry {
  return new SeasonRegistry(with_content.map(packInKeySentences));
}

/** With two adults, A2 keeps a sentence of both jobs. */
function keySentences(text: string): string {
  return text.split(NO_A3_MARKER).map(firstSentence).join(NO_A3_MARKER);
}
