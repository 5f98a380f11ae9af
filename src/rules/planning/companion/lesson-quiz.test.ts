import { expect, test } from 'vitest';
import { LESSON_RECORDS } from '../../../content/lessons/lesson-records.ts';
import { knownUpTo, lessonOutline } from '../../course/calendar/course-outline.ts';
import { PHONICS_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { findWord } from '../../course/words/week-words.ts';
import type { QuizItem } from '../../lessons/records/quiz-items.ts';
import { bankItems, isSpacedItem } from '../../lessons/records/quiz-sets.ts';
import { LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import { quizInForce, withNewQuestions } from './class-quiz.ts';
import { quizBankOfLevel } from './lesson-quiz.ts';

const soundsOf = ({ kind, target }: QuizItem): readonly string[] =>
  kind === 'SAY_SOUND' || kind === 'PICK_PICTURE'
    ? [target]
    : (findWord(PHONICS_LEXICON.words, target)?.phoneme_ids ?? []);

function quizOf(level: 'B1' | 'B2', lesson: LessonId) {
  const bank = quizBankOfLevel({ level, lesson }, LESSON_RECORDS);
  const quiz = withNewQuestions(bank, quizInForce(bank, null), 6);
  return bankItems(bank, quiz.ids).map(item => ({ item, isEarlier: isSpacedItem(bank, item) }));
}

test.each(['B1', 'B2'] as const)(
  'in %s no lesson is asked for sounds to come, and a new sound is today’s',
  level => {
    for (const lesson of LESSON_IDS) {
      const { sounds = [] } = lessonOutline(level, lesson);
      const known = knownUpTo(level, lesson);
      const asked = quizOf(level, lesson);
      expect(asked, lesson).toHaveLength(6);
      for (const { item, isEarlier } of asked) {
        if (item.kind === 'READ_TRICKY') {
          expect(known.tricky, lesson).toContain(item.target);
          continue;
        }
        expect(known.sounds, lesson).toEqual(expect.arrayContaining([...soundsOf(item)]));
        expect(isEarlier, `${lesson} ${item.target}`).toBe(
          !soundsOf(item).some(sound => sounds.includes(sound)),
        );
      }
    }
  },
);

test('most questions are on the new sounds; on the first day all, in a review none', () => {
  const todays = (lesson: LessonId) => quizOf('B1', lesson).filter(({ isEarlier }) => !isEarlier);
  expect((['L01', 'L02', 'L08'] as const).map(lesson => todays(lesson).length)).toEqual([6, 4, 0]);
});
