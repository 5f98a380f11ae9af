import { useLayoutEffect } from 'preact/hooks';
import { screenLink } from '../../devices/pairing/screen-link.ts';
import type { ScreenTime } from '../../rules/lessons/clocks/screen-time.ts';
import { onLessonMessage, postLessonMessage } from '../../shell/windows/lesson-channel.ts';
import type { Lesson } from './use-lesson.ts';

/** Whoever steers the lesson from elsewhere sends commands, and hears the status after each change. */
export function useRemoteControls(
  { shown, dispatch, status }: Lesson,
  class_session_id: string | undefined,
  eyes: ScreenTime | null,
): void {
  function tellStatus() {
    const now = status();
    if (!now) return;
    screenLink.sendStatus(now);
    if (class_session_id) postLessonMessage({ kind: 'status', class_session_id, status: now });
  }

  useLayoutEffect(() => screenLink.attach({ kind: 'lesson', command: dispatch, status }), []);

  useLayoutEffect(
    () =>
      onLessonMessage(message => {
        if (message.class_session_id !== class_session_id) return;
        if (message.kind === 'cmd') dispatch(message.cmd);
        if (message.kind === 'hello') tellStatus();
      }),
    [class_session_id],
  );

  useLayoutEffect(tellStatus, [
    class_session_id,
    shown?.state,
    shown?.content,
    eyes?.nudge,
    eyes?.remind,
  ]);
}
