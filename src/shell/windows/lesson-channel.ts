import { parseLessonMessage } from '../../rules/lessons/messages/lesson-message.ts';
import { windowChannel } from './window-channel.ts';

/** Commands to the lesson screen, and its status back to the teacher's window. */
export const { post: postLessonMessage, listen: onLessonMessage } = windowChannel(
  'quorvel-lesson',
  parseLessonMessage,
);
