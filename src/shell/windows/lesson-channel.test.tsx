import { expect, onTestFinished, test } from 'vitest';
import { seededRandom } from '../../base/seeded-random.ts';
import type { LessonStatus } from '../../rules/lessons/messages/lesson-status.ts';
import { aLessonScreen } from '../../testing/course/lesson-screen.ts';
import { everyLessonCommand, oneAtRandom } from '../../testing/course/random-lesson-commands.ts';
import { otherWindow } from '../../testing/other-window.ts';
import { onLessonMessage, postLessonMessage } from './lesson-channel.ts';

test('a screen in another window agrees with one here after each of 1,000 commands among junk', async () => {
  const projector = await otherWindow();
  const there = await projector.load<typeof import('./lesson-channel.ts')>(
    'shell/windows/lesson-channel.ts',
  );
  const screen = aLessonScreen();
  there.onLessonMessage(message => {
    if (message.kind === 'cmd') screen.send(message.cmd);
    there.postLessonMessage({ kind: 'status', class_session_id: 's', status: screen.status });
  });
  const heard: (LessonStatus | string)[] = [];
  onTestFinished(
    onLessonMessage(message =>
      heard.push(message.kind === 'status' ? message.status : message.kind),
    ),
  );

  const random = seededRandom(1);
  const twin = aLessonScreen();
  const expected = [twin.status];
  postLessonMessage({ kind: 'hello', class_session_id: 's' });
  for (let turn = 0; turn < 1000; turn++) {
    const cmd = oneAtRandom(random, everyLessonCommand(random));
    postLessonMessage({ kind: 'cmd', class_session_id: '', cmd });
    postLessonMessage({ kind: 'cmd', class_session_id: 's', cmd });
    expected.push(twin.send(cmd).status);
  }
  await expect.poll(() => heard.length).toBe(expected.length);
  expect(heard).toEqual(expected);
});
