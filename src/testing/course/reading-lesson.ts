import { soundButtonWord } from '../../rules/course/lesson/lesson-builders.ts';
import type { LessonScript } from '../../rules/course/lesson/lesson-script.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { aLesson, withStation } from './lessons.ts';

/** A lesson in which F1 reads these words (`s|u|n`) at the big screen and has this little book. */
export function aReadingLesson(
  lesson_id: LessonId,
  words: readonly string[],
  pages: readonly string[] = [],
): LessonScript {
  const book = { title: `Book of ${lesson_id}`, warmup: [], pages };
  const lesson = aLesson({ lesson_id, minibooks: { B1: book, B2: book } });
  return withStation(lesson, 'B1', [
    { type: 'SOUND_BUTTONS', words: words.map(word => soundButtonWord(word)) },
  ]);
}
