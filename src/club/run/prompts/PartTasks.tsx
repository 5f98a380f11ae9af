/*
 * Shows the tasks of the adults for one part of the timeline, and below them the link to an
 * assessment. Both come from the same segment: taskInPart gives the text for each seat, and
 * assessmentIn looks up the assessment for the reader's seat alone.
 */
import { seatName, taskSeats } from '../../../rules/club/run/day-adults.ts';
import { taskInPart } from '../../../rules/club/run/part-tasks.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import type { RunDay } from '../run-day.ts';
import { AssessLink } from '../timeline/AssessLink.tsx';
import { assessmentIn } from '../timeline/part-rows.ts';
import styles from './Prompts.module.css';

interface PartTasksProps {
  day: RunDay;
  part: number | null;
  /**
   * Marks the reader's row through data-mine and picks the assessment; ownSeat goes only to
   * seatName.
   */
  seat: Seat;
  ownSeat: Seat | null;
}

/** What each adult does in a part for which no lesson says it. Once the session runs, the timeline does. */
export function PartTasks({ day, part, seat, ownSeat }: PartTasksProps) {
  // A null part becomes the index -1, which reads as undefined, so nothing is drawn. A part past
  // the end of the segments ends the same way.
  const segment = day.timeline.pacing.segments[part ?? -1];
  if (!segment) return null;
  return (
    <>
      <ul class={styles.items}>
        {taskSeats(day).map(each => (
          <li key={each} class={styles.action} data-testid="prompt-task" data-mine={each === seat}>
            <b>{seatName(day, each, ownSeat)}</b>
            <p>{taskInPart(day, segment, each)}</p>
          </li>
        ))}
      </ul>
      <AssessLink
        sessionId={day.session.class_session_id}
        assessment={assessmentIn(day, segment, seat)}
        icon="assess"
        data-testid="prompt-assess"
      />
    </>
  );
}
