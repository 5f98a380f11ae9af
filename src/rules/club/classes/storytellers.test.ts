/*
 * Applies the two rewritings of the storyteller texts to the real lessons of each season pack, and
 * checks the rule that decides whether Advanced children have own books. The patterns match fixed
 * wording, so these tests fail when a lesson text is reworded and a pattern no longer finds it.
 */
import { expect, test } from 'vitest';
import { SEASON_PACKS } from '../../../content/seasons/registry.ts';
import { screenOf } from '../../course/lesson/lesson-script.ts';
import { haveOwnBooks, withoutOwnBooks, withoutStorytellers } from './storytellers.ts';

test.each(SEASON_PACKS)(
  '$pack: without Advanced authors anybody may tell a story',
  ({ lessons }) => {
    const lesson = lessons.find(({ lesson_id }) => lesson_id === 'L11')!;
    const told = withoutOwnBooks(lesson);
    for (const id of ['P1', 'P2'] as const) {
      const { teacher_actions, teacher_cues, student_actions } = screenOf(told, id)!;
      const texts = [...Object.values(teacher_actions), ...Object.values(teacher_cues!)];
      // Two blanks in a row would betray a phrase cut out of the middle of a sentence.
      expect(texts.join('\n')).not.toMatch(/Advanced|\bbooks?\b|\bread(s|er|ers)?\b| {2}/);
      expect(Object.keys(student_actions)).toEqual(['ALL']);
    }
    expect(screenOf(told, 'P1')!.teacher_actions.A1).toContain(
      'invite whoever wants to tell a story to the front.',
    );
    expect(screenOf(told, 'P2')!.teacher_actions.A1).toContain(
      'They tell a story that they know, in Igbo or English.',
    );
    // The other lessons must come through unchanged: no pattern may hit them by chance, and their
    // whole-class screens must have no ADV action to lose.
    for (const other of lessons) {
      if (other !== lesson) expect(withoutOwnBooks(other)).toEqual(other);
    }
  },
);

test.each([
  [undefined, false],
  ['L04', false],
  ['L05', true],
  ['L11', true],
  ['L12', false],
] as const)('Advanced children at %s have written something of their own: %s', (lesson, has) => {
  // The answer isn't simply “from L05 on”: it is false again at L12.
  expect(haveOwnBooks(lesson)).toBe(has);
});

test.each(SEASON_PACKS)('$pack: with another picture book the warm-up invites nobody', pack => {
  for (const lesson of pack.lessons) {
    const warmUp = screenOf(withoutStorytellers(lesson), 'P1')!;
    if (lesson.lesson_id !== 'L11') {
      expect(warmUp).toEqual(screenOf(lesson, 'P1'));
      continue;
    }
    const { teacher_actions, teacher_cues } = warmUp;
    for (const text of [...Object.values(teacher_actions), ...Object.values(teacher_cues!)]) {
      expect(text).not.toMatch(/storytellers\b|wants to|Advanced|own book| {2}/i);
      // Removing a clause or a sentence must leave whole sentences, from a capital to a full stop.
      expect(text).toMatch(/^[A-Z].+\.$/);
    }
    expect(Object.keys(warmUp.student_actions)).toEqual(['ALL']);
  }
});
