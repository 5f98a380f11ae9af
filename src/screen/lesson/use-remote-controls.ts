/*
 * Links the open lesson to other windows over the lesson channel: commands that arrive go to the
 * lesson's `dispatch`, and its status is posted back on a greeting or after a change.
 */
import { useLayoutEffect } from 'preact/hooks';
import type { ScreenTime } from '../../rules/lessons/clocks/screen-time.ts';
import { onLessonMessage, postLessonMessage } from '../../shell/windows/lesson-channel.ts';
import type { Lesson } from './use-lesson.ts';

/** Another window that steers the lesson sends commands, and hears the status after each change. */
export function useRemoteControls(
  { shown, dispatch, status }: Lesson,
  class_session_id: string | undefined,
  eyes: ScreenTime | null,
): void {
  function tellStatus() {
    const now = status();
    if (now && class_session_id)
      postLessonMessage({ kind: 'status', class_session_id, status: now });
  }

  // The listener is renewed only with a new id, so it goes on using the `dispatch` and `status` of
  // that render.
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
