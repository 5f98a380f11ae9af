import type { LessonCommand } from '../../rules/lessons/messages/lesson-command.ts';
import type { LessonStatus } from '../../rules/lessons/messages/lesson-status.ts';

/** What every panel of the lesson screen's controls is given. */
export interface ControlsProps {
  /** The newest status of the screen; null until the first arrives. */
  status: LessonStatus | null;
  send: (command: LessonCommand) => void;
  disabled?: boolean;
}
