import type { LessonStatus } from '../../rules/lessons/messages/lesson-status.ts';

/** Ends a line that says where the lesson is. */
export function WordToSay({ status: { say } }: { status: LessonStatus }) {
  return say ? (
    <>
      {' '}
      · say <b>“{say}”</b>
    </>
  ) : null;
}
