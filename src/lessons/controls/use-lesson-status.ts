import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import type { LessonStatus } from '../../rules/lessons/messages/lesson-status.ts';
import { onLessonMessage, postLessonMessage } from '../../shell/windows/lesson-channel.ts';

/** The newest status of the lesson screen that shows the session in another window; null without one. */
export function useLessonStatus(class_session_id: string): LessonStatus | null {
  const latest = useSignal<LessonStatus | null>(null);
  useEffect(() => {
    latest.value = null;
    const stopListening = onLessonMessage(message => {
      if (message.kind === 'status' && message.class_session_id === class_session_id) {
        latest.value = message.status;
      }
    });
    postLessonMessage({ kind: 'hello', class_session_id });
    return stopListening;
  }, [class_session_id]);
  return latest.value;
}
