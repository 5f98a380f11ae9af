/*
 * Tests the lesson controls in a browser page, with the test itself at the big screen's end of the
 * channel. Each test connects first, then posts a lesson status and checks the status line or the
 * command that a button sends.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { parseLessonMessage } from '../../../rules/lessons/messages/lesson-message.ts';
import type { LessonStatus } from '../../../rules/lessons/messages/lesson-status.ts';
import { otherEndOf } from '../../../testing/big-screen.ts';
import { aLessonScreen } from '../../../testing/course/lesson-screen.ts';
import { mount } from '../../../testing/mount.tsx';
import { LessonControls } from './LessonControls.tsx';

/**
 * Retries until the text fits, since a status arrives over a channel and not at once; it has to be
 * awaited.
 */
const line = () => expect.element(page.getByTestId('lesson-controls-status'));
const button = (name: string) => page.getByRole('button', { name, exact: true });

/**
 * Returns only after the greeting has been heard, so `heard[0]` is the hello and the first command
 * is `heard[1]`.
 */
async function connect() {
  const screen = otherEndOf('quorvel-lesson');
  mount(<LessonControls sessionId="w6" />);
  await expect.poll(() => screen.heard).toEqual([{ kind: 'hello', class_session_id: 'w6' }]);
  // Overrides just the given fields of a whole status; the second argument reports for another
  // session.
  const report = (fields: Partial<LessonStatus>, class_session_id = 'w6') =>
    screen.post({
      kind: 'status',
      class_session_id,
      status: { ...aLessonScreen().status, ...fields },
    });
  return { screen, report };
}

// The report for w7 has step index 2 and would read “step 3 of 4” if it were taken. The line has
// to stay at “step 2 of 4”, from index 1 of w6.
test('only the own session’s status is shown', async () => {
  const { report } = await connect();
  await line().toHaveTextContent('Open the lesson on the big screen first.');
  report({ step: 1, steps: 4, dark: true, show_scaffolds: false, follow: false, say: 'sit' });
  report({ step: 2, steps: 4 }, 'w7');
  await line().toHaveTextContent(
    /^On the big screen: Warm-up, step 2 of 4 · dark · dots and hearts hidden · say “sit”$/,
  );
  // The press only posts a command. No new status has come back, so the line must not change.
  await button('Light the screen').click();
  await line().toHaveTextContent('step 2 of 4');
});

const QUIZ = { scene: 'MOD_GAME_QUIZ', step_kind: 'QUIZ', quiz_item_ids: ['a', 'b'] } as const;

// Each row gives the reported fields, the button's label and the part of the command to look for.
// Further fields are allowed by toMatchObject, so the blend row can leave out its outer type.
test.each<[Partial<LessonStatus>, string, object]>([
  [{ step_kind: 'SONG', song: 'PAUSED' }, 'Start the song', { type: 'SONG' }],
  [{ step_kind: 'SONG', song: 'PLAYING' }, 'Pause the song', { type: 'SONG' }],
  [{ step_kind: 'ELKONIN' }, 'Sound boxes: slow blend (S)', { action: { type: 'blend' } }],
  [
    { step_kind: 'TRAP' },
    'Sound pair: random one (X)',
    { action: { type: 'quiz', rand: expect.any(Number) } },
  ],
  [
    { step_kind: 'WRITE', write: { graphemes: ['s', 'a'], stopped: false } },
    'Writing s a: watch again (R)',
    { type: 'WRITE', action: 'AGAIN' },
  ],
  [{ words: 3, active_word: null }, 'Read along (Space)', { type: 'WORD', delta: 1 }],
  [{ words: 3, active_word: 0 }, 'Stop reading along', { type: 'WORD_AT', index: null }],
  [{ pvr: 'VIEW' }, 'Review · both', { type: 'PVR', stage: 'REVIEW' }],
  [QUIZ, 'Question 2', { type: 'QUIZ_SHOW', index: 1 }],
  [QUIZ, 'Dez: try again', { type: 'FEEDBACK', feedback: 'ENCOURAGE_RETRY' }],
  [{}, 'Phonics for Intermediate', { type: 'TEAM', team: 'ODUM' }],
])('at %j, "%s" sends a command that the screen accepts', async (fields, name, cmd) => {
  const { screen, report } = await connect();
  report(fields);
  await button(name).click();
  await expect
    .poll(() => parseLessonMessage(screen.heard[1]))
    .toMatchObject({ kind: 'cmd', class_session_id: 'w6', cmd });
});
