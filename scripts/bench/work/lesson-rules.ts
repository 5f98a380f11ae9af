/*
 * Offers pieces of lesson work as named functions to be timed: three key presses and the click
 * track of a song. A press covers the whole way from the command to the parsed status.
 */
import { songClickWav } from '../../../src/rules/lessons/clocks/song-clicks.ts';
import type { LessonCommand } from '../../../src/rules/lessons/messages/lesson-command.ts';
import { parseLessonStatus } from '../../../src/rules/lessons/messages/lesson-status.ts';
import {
  aLessonScreen,
  lessonContent,
  recordOf,
} from '../../../src/testing/course/lesson-screen.ts';

/** A command, and the status that answers it as the controls get it. */
function press(opening: LessonCommand, command: LessonCommand) {
  // The screen is made and opened here, outside the returned function, so a timed call pays for
  // the one command and its answer, not for loading the lesson.
  const screen = aLessonScreen(lessonContent('G6W3')).send(opening);
  return () => parseLessonStatus(screen.send(command).status);
}

export const WORK = {
  'a key in the phonics steps': press(
    { type: 'SCENE', scene: 'MOD_PHONICS_BASE' },
    { type: 'STEP', delta: 1 },
  ),
  'a key in Letter Jump, whose rounds are drawn from the word bank': press(
    { type: 'GAME', game: 'LETTER_JUMP' },
    { type: 'GAME_NEXT' },
  ),
  'a key in Shell Flip': press({ type: 'GAME', game: 'FLIP' }, { type: 'GAME_CURSOR', delta: 1 }),
  'the click track of a song': () => songClickWav(recordOf('G6W3').song),
};
