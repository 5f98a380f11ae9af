/*
 * Draws the page for the part of a class that is under way. The caller computes one status and
 * passes it in, and heading, warning, clock and key hint are all derived from it, so they agree
 * with each other within a render. Nothing is stored or changed here: the hint names the Space
 * key, but the press is handled by the caller.
 */
import type { BandRow } from '../../rules/club/classes/band-rows.ts';
import { formatClock, timerAlerts } from '../../rules/course/plan/classes/class-timeline.ts';
import type { RunSegment, RunStatus } from '../../rules/course/run/session-clock.ts';
import type { SeatColumn } from '../../rules/screen/timer/timer-columns.ts';
import { KeyLine } from '../frame/KeyLine.tsx';
import look from '../frame/look.module.css';
import { SeatColumns } from './SeatColumns.tsx';
import styles from './timer.module.css';

interface RunningPartProps {
  status: RunStatus;
  /**
   * Never null here, since the caller handles a finished run itself. Its `index` counts from 0:
   * index 2 of 4 segments reads "Part 3 of 4".
   */
  part: RunSegment;
  columns: readonly SeatColumn[];
  bandRows: readonly BandRow[];
  /** False where the adults move the class on: that run has no clock to show or pause. */
  isTimed: boolean;
}

export function RunningPart({ status, part, columns, bandRows, isTimed }: RunningPartProps) {
  // Stops nothing by itself; it only changes the heading, the clock's `data-still` and the wording
  // of the hint.
  const isPaused = status.status === 'PAUSED';
  return (
    <div class={look.page}>
      {timerAlerts(status).some(({ kind }) => kind === 'PRE_SWITCH') && (
        <p class={styles.banner} role="status" data-testid="screen-pre-switch">
          2 minutes left — get ready for the next part.
        </p>
      )}
      <h1
        class={isTimed ? look.heading : look.title}
        data-testid="screen-part"
        data-status={status.status}
      >
        Part {part.index + 1} of {status.segments.length}{' '}
        {isPaused && <span data-testid="screen-paused">· Paused</span>}
      </h1>
      {isTimed && (
        <p class={styles.clock} data-still={isPaused ? '' : undefined}>
          <b data-testid="screen-remaining">{formatClock(status.remaining_sec)}</b> left
        </p>
      )}
      <SeatColumns columns={columns} bandRows={bandRows} withNext />
      {isTimed && <KeyLine hints={[['Space', isPaused ? 'carry on' : 'pause']]} />}
    </div>
  );
}
