import { expect, test } from 'vitest';
import { aLesson } from '../../../testing/course/lessons.ts';
import { aBlock } from '../../../testing/course/plans.ts';
import type { PlanBlock } from '../plan/lesson-plan.ts';
import { buildPacing } from '../run/pacing.ts';
import { withLibraryBook } from './library-lesson.ts';

const LIBRARY: PlanBlock['content'] = { book: { src: 'LIBRARY', story_id: 'hen' } };

test.each([
  ['a book from the shelf, which may have no cards', LIBRARY, undefined, /No cards.*Ask/],
  ['a lesson’s book', {}, undefined, /one group's card at a time/],
  ['a book for which they have a note of their own', LIBRARY, { T1: 'Sing.' }, /^Sing\.$/],
])('the adults know how to talk about %s', (_, content, staff_notes, task) => {
  const asks = aBlock('tiered_qa', staff_notes && { staff_notes });
  const pacing = buildPacing([aBlock('storytelling', { content }), asks]);
  expect(pacing?.segments[1]?.label_by_seat.T1).toMatch(task);
});

test('where a book has no question of its own, the adults have one for any book', () => {
  const questions = [{ type: 'LITERAL', en_prompt: 'Who ran?' }];
  const story = {
    story_id: 'hen',
    title: 'The Hen',
    pages: [],
    preview_stage: { preteach_vocab: [] },
    review_stage: { questions },
  };
  const { tiers } = withLibraryBook(aLesson(), story, '').tiered_qa;
  expect([tiers.LITERAL.question, tiers.MORAL.question]).toEqual([
    'Who ran?',
    'What would you have done?',
  ]);
});
