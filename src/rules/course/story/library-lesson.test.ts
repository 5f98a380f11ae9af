/*
 * Puts a small library book into a sample lesson with `withLibraryBook` and checks what the adults
 * then get: their tasks on the P2 screen and the questions by tier.
 */
import { expect, test } from 'vitest';
import { aLesson } from '../../../testing/course/lessons.ts';
import { type LessonScript, screenOf } from '../lesson/lesson-script.ts';
import { twoAdultLesson } from '../plan/lessons/applied-lesson.ts';
import { withLibraryBook } from './library-lesson.ts';

const HEN = {
  story_id: 'hen',
  title: 'The Hen',
  pages: [],
  preview_stage: { preteach_vocab: [] },
  review_stage: { questions: [{ type: 'LITERAL', en_prompt: 'Who ran?' }] },
};

test('each adult who is there knows what to do while the class reads a book from the shelf', () => {
  const tasksIn = (lesson: LessonScript) =>
    screenOf(withLibraryBook(lesson, HEN, ''), 'P2')?.teacher_actions;
  // The dot matches no line break, so title and reading instruction must share one line; further
  // text may follow.
  expect(tasksIn(aLesson())).toEqual({
    A1: expect.stringMatching(/^Book: “The Hen”.* Read the book once\./),
    A2: 'Sit with the youngest children',
    A3: 'Sit with the older children',
  });
  expect(tasksIn(twoAdultLesson(aLesson()))?.A3).toBe('');
});

test('where a book has no question of its own, the adults have one for any book', () => {
  // HEN brings only a LITERAL question, so MORAL shows the general one.
  const { tiers } = withLibraryBook(aLesson(), HEN, '').tiered_qa;
  expect([tiers.LITERAL.question, tiers.MORAL.question]).toEqual([
    'Who ran?',
    'What would you have done?',
  ]);
});
