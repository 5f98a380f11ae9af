/*
 * Mounts the lesson panel with a made-up status and a recording send, then checks which commands
 * its buttons give and what its texts say. No link or big screen takes part: the status stays as
 * given, however many commands are sent. The cases cover a lost link, the buttons of each kind of
 * step, the status line and the choice of quiz.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { storedQuiz } from '../../../planning/companion/stored-quiz.ts';
import type { LessonStatus } from '../../../rules/lessons/messages/lesson-status.ts';
import { aLessonScreen, recordOf } from '../../../testing/course/lesson-screen.ts';
import { mount } from '../../../testing/mount.tsx';
import { LessonRemotePanel } from './LessonRemotePanel.tsx';

const SESSION = 'remote-panel-session';
/**
 * The session and the team together find the saved quiz, so both must match what the panel looks
 * up.
 */
const stored = storedQuiz(SESSION, 'UGO');
/**
 * Two real questions from the end of the lesson's bank, a different set from the one in the
 * status; that is why QUIZ_SET is expected for them.
 */
const OWN_IDS = recordOf('G1W3')
  .quiz_bank.slice(-2)
  .map(item => item.quiz_item_id);

// The quiz is kept in storage that outlives a mount, and would change the next test's questions.
afterEach(() => stored.write(null));

function aPanel(fields: Partial<LessonStatus> = {}, connected = true) {
  const send = vi.fn();
  const status = { ...aLessonScreen().status, ...fields };
  const host = mount(
    <LessonRemotePanel status={status} connected={connected} sessionId={SESSION} send={send} />,
  );
  // Each call has one argument, so flattening the calls gives the commands in the order they were
  // sent.
  return { host, sent: () => send.mock.calls.flat() };
}

test('while the link is lost no button works', () => {
  // A story stage is set so that the story buttons are mounted and checked too.
  expect(aPanel({ pvr: 'VIEW' }, false).host.querySelectorAll('button:enabled')).toHaveLength(0);
});

test.each([
  ['SONG', 'SONG'],
  ['ELKONIN', 'ELKONIN'],
  ['TRAP', 'TRAP TRAP TRAP'],
  ['WRITE', 'WRITE WRITE'],
] as const)('at a step of kind %s only its own buttons join the switches', (step_kind, own) => {
  const { sent } = aPanel({ step_kind });
  const group = page.getByRole('group', { name: 'Screen and song' }).element();
  // Clicking a disabled button does nothing, so pressing them all reveals which ones are enabled.
  for (const button of group.querySelectorAll('button')) button.click();
  // The three switches come first in the document. "TRAP TRAP TRAP" stands for three buttons that
  // send the same type.
  expect(sent().map(({ type }) => type)).toEqual(['DARK', 'SCAFFOLDS', 'FOCUS', ...own.split(' ')]);
});

test('the status line names all that is unusual', async () => {
  // The index 2 is expected as "word 3", just as step 1 becomes "step 2".
  const unusual = { eye_rest: true, show_scaffolds: false, active_word: 2, words: 7, say: 'sit' };
  aPanel({ step: 1, steps: 5, dark: true, ...unusual });
  await expect
    .element(page.getByTestId('remote-status'))
    .toHaveTextContent(
      'Warm-up, step 2 of 5 · dark · eye rest · dots and hearts hidden · word 3 of 7 · say “sit”',
    );
});

test.each([
  { ids: OWN_IDS, first: [{ type: 'QUIZ_SET', quiz_item_ids: OWN_IDS }], pressed: 0 },
  { ids: [...OWN_IDS, 'G2W1-q1'], first: [], pressed: 1 },
])('the quiz drawn on this phone goes first, unless it is of another lesson (%#)', async row => {
  // The second row adds a question of another lesson, so the whole saved quiz is rejected and the
  // screen's own set is used.
  stored.write(JSON.stringify({ n: row.ids.length, seed: 1, ids: row.ids }));
  const { host, sent } = aPanel({ scene: 'MOD_GAME_QUIZ', step: 0 });
  await page.getByRole('button', { name: /^Question 2/ }).click();
  expect(sent()).toEqual([...row.first, { type: 'QUIZ_SHOW', index: 1 }]);
  // With the phone's own quiz not yet on the screen no question is marked. With the screen's set,
  // step 0 marks the first one, and the press on the second changes nothing because the status is
  // fixed.
  expect(host.querySelectorAll('ol [aria-pressed=true]')).toHaveLength(row.pressed);
});
