/*
 * Pins which command a key gives for a kind of step, a sleeping or covered screen and a state of
 * the timer. The rows matter most where several meanings compete for one key, since they fix which
 * one wins. Each command is flattened to a line of its values, so a row checks values and their
 * order but not the property names.
 */
import { expect, test } from 'vitest';
import { type LessonKeyOptions, lessonKeyCommand } from './lesson-keys.ts';
import type { StepKind } from './messages/lesson-terms.ts';

/** The command's values in one line: `STEP 1`. */
const spelled = (value: unknown): string =>
  value && typeof value === 'object' ? Object.values(value).map(spelled).join(' ') : String(value);

// `null` alone means that the key asks for nothing, while `RITUAL null` is a command that closes
// the call and a bare `RITUAL` one that leaves the overlay out. ArrowRight on DARK shows the order
// of lookup: it moves the pointer while reading and turns a page otherwise. On QUIZ the same
// `reading` flag has no effect.
test.each<[string, StepKind, LessonKeyOptions & { asleep?: boolean }, string]>([
  ['F', 'SONG', { asleep: true }, 'null'],
  ['Shift', 'SONG', { overlay: true }, 'null'],
  ['3', 'SONG', { asleep: true }, 'SCENE MOD_UTILITY'],
  ['O', 'SONG', { asleep: true }, 'STATIONS SHOW'],
  ['x', 'TRAP', { asleep: true, overlay: true }, 'WAKE'],
  ['i', 'SONG', { overlay: true }, 'RITUAL'],
  ['m', 'SONG', { overlay: true }, 'RITUAL null'],
  ['m', 'PANEL', {}, 'FOCUS'],
  ['p', 'SONG', { timer: 'NOT_STARTED' }, 'TIMELINE START'],
  ['p', 'SONG', { timer: 'RUNNING' }, 'TIMELINE PAUSE'],
  ['p', 'SONG', { timer: 'PAUSED' }, 'TIMELINE RESUME'],
  ['P', 'SONG', { timer: 'PAUSED', shift: true }, 'TIMELINE EXTEND_1'],
  ['P', 'SONG', { timer: 'NOT_STARTED', shift: true }, 'null'],
  ['p', 'SONG', { timer: 'FINISHED' }, 'null'],
  [' ', 'STORY_PAGE', {}, 'WORD 1'],
  ['PageDown', 'PANEL', {}, 'STEP 1'],
  ['PageUp', 'PANEL', { reading: true }, 'WORD -1'],
  ['ArrowRight', 'DARK', { reading: true }, 'WORD 1'],
  ['ArrowRight', 'DARK', {}, 'T4_PAGE 1'],
  ['ArrowLeft', 'QUIZ', { reading: true }, 'STEP -1'],
  ['W', 'DARK', {}, 'TIER ODUM'],
  ['n', 'DARK', {}, 'GRAMMAR NOUN'],
  ['n', 'STATIONS', {}, 'STATIONS NEXT'],
  ['0', 'GAME', {}, 'FOLLOW'],
  ['Spacebar', 'SONG', {}, 'SONG'],
  ['Backspace', 'ELKONIN', {}, 'ELKONIN take'],
  ['Enter', 'GAME', {}, 'GAME_PICK'],
  ['=', 'GAME', {}, 'STAR 1'],
  ['_', 'EXIT_TREE', {}, 'LEAF -1'],
  ['X', 'TRAP', { rand: 0.5 }, 'TRAP quiz 0.5'],
  ['r', 'WRITE', {}, 'WRITE AGAIN'],
  ['t', 'QUIZ', {}, 'FEEDBACK ENCOURAGE_RETRY'],
  [' ', 'QUIZ', {}, 'null'],
  ['c', 'GAME', {}, 'null'],
])('“%s” on %s with %j gives %s', (key, kind, { asleep = false, ...options }, expected) => {
  // `asleep` is an argument of its own, so it is taken out of the row's options first.
  expect(spelled(lessonKeyCommand(key, kind, asleep, options))).toBe(expected);
});
