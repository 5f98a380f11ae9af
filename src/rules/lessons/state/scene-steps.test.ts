/*
 * Checks which steps a scene yields, and in what order, for lessons with and without a pack. Most
 * tests reduce the steps to a string of kinds, so one that is missing, extra or out of place shows
 * up in the comparison.
 */
import { expect, test } from 'vitest';
import { lessonContent } from '../../../testing/course/lesson-screen.ts';
import { LESSON_MODULES, type LessonModule } from '../../course/plan/fixed-pacings.ts';
import { DEFAULT_QUIZ_SET } from '../records/quiz-sets.ts';
import type { LessonContent } from './lesson-content.ts';
import { sceneSteps } from './scene-steps.ts';

/**
 * With no game under way, the game scene takes its quiz branch.
 */
const stepsOf = (scene: LessonModule, content: LessonContent) =>
  sceneSteps(scene, content, DEFAULT_QUIZ_SET, null);
/**
 * All drills share the kind `TRAP`; the card's own kind tells diphthongs, clusters and stress
 * apart.
 */
const kindsOf = (scene: LessonModule, content: LessonContent) =>
  stepsOf(scene, content)
    .map(step => (step.kind === 'TRAP' ? step.card.kind : step.kind))
    .join(' ');

test('words come with their boxes and tricky letters; writing and drills need their data', () => {
  const steps = stepsOf(
    'MOD_PHONICS_BASE',
    lessonContent('G6W3', { traps: undefined, writing: undefined }),
  );
  // Four panels, the song and two sounds fill the first seven places. Three boxed words and three
  // tricky words are left, because the writing and stress steps drop out without their data.
  expect(steps.slice(7)).toHaveLength(6);
  expect(steps).toContainEqual({ kind: 'ELKONIN', word: 'teeth', boxes: ['t', 'ee', 'th'] });
  expect(steps).toContainEqual({ kind: 'TRICKY', word: 'she', tricky_indices: [2] });
});

test('without a lesson, hands-on time, the story and the closing still have their steps', () => {
  // Four story pages here mean three pages of text and the credits.
  expect(LESSON_MODULES.map(scene => kindsOf(scene, lessonContent(null)))).toEqual([
    'NO_PACK',
    'NO_PACK',
    'DARK STATIONS',
    'STORY_PREVIEW STORY_PAGE STORY_PAGE STORY_PAGE STORY_PAGE STORY_QUESTION STORY_QUESTION',
    'NO_PACK',
    'NO_PACK',
    'CLOSING EXIT_TREE',
  ]);
});

test('the warm-up leaves out a drill on hold and sings the song of the week before', () => {
  // `toMatchObject` overlooks extra fields but not extra array elements, so a further drill before
  // the song would fail.
  expect(stepsOf('MOD_WARMUP', lessonContent('G2W2')).slice(2)).toMatchObject([
    { card: { id: 'pin-pen-pan' } },
    { kind: 'SONG', unit: 'G2W1' },
  ]);
  expect(stepsOf('MOD_WARMUP', lessonContent('INTRO')).at(-1)).toMatchObject({ unit: 'INTRO' });
});

test.each([
  ['G4W1', 'SOUND SOUND WRITE DIPHTHONG ELKONIN ELKONIN ELKONIN'],
  ['G6W3', 'SOUND SOUND WRITE ELKONIN ELKONIN ELKONIN STRESS STRESS TRICKY TRICKY TRICKY'],
  [
    'G3W4',
    `${'SOUND '.repeat(6)}WRITE WRITE WRITE ELKONIN ELKONIN ELKONIN CLUSTER CLUSTER CLUSTER STRESS STRESS`,
  ],
] as const)('after its story and song %s teaches %s', (unit, kinds) => {
  expect(kindsOf('MOD_PHONICS_BASE', lessonContent(unit))).toBe(
    `PANEL PANEL PANEL PANEL SONG ${kinds}`,
  );
});
