import { isFields, isText } from '../../../base/fields.ts';
import { type LessonCommand, parseLessonCommand } from './lesson-command.ts';
import { type LessonStatus, parseLessonStatus } from './lesson-status.ts';

/** What the lesson screen and the teacher's window tell each other. Each heeds its own session only. */
export type LessonMessage =
  /** Controls have just opened and ask for the status. */
  | { kind: 'hello'; class_session_id: string }
  | { kind: 'cmd'; class_session_id: string; cmd: LessonCommand }
  | { kind: 'status'; class_session_id: string; status: LessonStatus };

/** A clean copy of a message; null for anything that is not one. */
export function parseLessonMessage(value: unknown): LessonMessage | null {
  if (!isFields(value)) return null;
  const { class_session_id } = value;
  if (!isText(class_session_id)) return null;
  const kind = value.kind as LessonMessage['kind'];
  switch (kind) {
    case 'hello':
      return { kind, class_session_id };
    case 'cmd': {
      const cmd = parseLessonCommand(value.cmd);
      return cmd && { kind, class_session_id, cmd };
    }
    case 'status': {
      const status = parseLessonStatus(value.status);
      return status && { kind, class_session_id, status };
    }
    default:
      kind satisfies never;
      return null;
  }
}
