/*
 * Shows the clock and offers the buttons that fit the stage of the part. The stage comes from the
 * work signal: not begun gives the start button, running gives stop and pause, paused gives stop
 * and resume, and stopped gives the button that closes the part. Each press dispatches a
 * timestamped event and changes nothing here directly; the new stage arrives through the same
 * signal.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import { nowIso } from '../../../base/dates.ts';
import { minSecText } from '../../../rules/assessment/run-view/run-timer.ts';
import {
  type PartWork,
  partElapsedSec,
  partRemainingSec,
} from '../../../rules/assessment/skill/part-work.ts';
import { Button } from '../../../ui/Button.tsx';
import { PartBar } from '../../runs/parts/PartBar.tsx';
import time from '../../runs/parts/StoryTimerView.module.css';
import { SkillNumbers } from './SkillNumbers.tsx';
import styles from './SkillTimerBar.module.css';
import type { SkillCheckVisit } from './skill-check-visit.ts';

interface SkillTimerBarProps {
  work: ReadonlySignal<PartWork>;
  /** In seconds; null for an untimed part, whose time counts up. */
  limit: number | null;
  /**
   * Milliseconds since the epoch, turned into an ISO string before the part's time is worked out.
   */
  now: ReadonlySignal<number>;
  dispatch: SkillCheckVisit['dispatch'];
}

/** The time, the figures and the next step, in reach of the thumb. */
export function SkillTimerBar({ work, limit, now, dispatch }: SkillTimerBarProps) {
  const isBegun = useComputed(() => work.value.begun).value;
  const isStopped = useComputed(() => work.value.stopped).value;
  const isRunning = useComputed(() => work.value.running_since !== null).value;
  // A null response is an item without a mark, so an empty list counts as unmarked too. One mark
  // takes Restart away, so a restart cannot throw marks away, and it enables "Done with this
  // part".
  const isMarked = useComputed(() => work.value.responses.some(mark => mark !== null)).value;
  // Rounded so that neither direction runs ahead: 0.3 s left shows as 1, so a countdown reaches
  // zero only when nothing is left, while 12.8 s elapsed on an untimed part shows as 12. The
  // signal is placed in the markup as it is, so a tick updates the text without drawing the bar
  // again.
  const shown = useComputed(() => {
    const at = new Date(now.value).toISOString();
    const left = partRemainingSec(work.value, at, limit);
    return minSecText(
      left === null ? Math.floor(partElapsedSec(work.value, at, limit)) : Math.ceil(left),
    );
  });
  // Takes the time at the moment of the press, not from the ticking clock, which may lag behind by
  // part of a tick.
  const send = (type: 'START' | 'PAUSE' | 'RESUME' | 'STOP' | 'FINISH_PART') =>
    dispatch({ type, at: nowIso() });
  // Restart sends RESTART and START in one dispatch, in that order, so the part is cleared first
  // and then runs again without a second tap. The banked seconds after "T =" are read with peek
  // when the bar is drawn.
  return (
    <PartBar
      above={
        <div class={styles.above}>
          <SkillNumbers work={work} />
          {isRunning && (
            <div class={styles.pause}>
              {!isMarked && (
                <Button
                  size="small"
                  onClick={() => dispatch({ type: 'RESTART' }, { type: 'START', at: nowIso() })}
                >
                  Restart
                </Button>
              )}
              <Button size="small" onClick={() => send('PAUSE')}>
                Pause
              </Button>
            </div>
          )}
        </div>
      }
      actions={
        <>
          {!isBegun && (
            <Button variant="sun" onClick={() => send('START')}>
              {limit === null ? 'Start' : 'Start timer'}
            </Button>
          )}
          {isRunning && (
            <Button variant="primary" onClick={() => send('STOP')}>
              {limit === null ? 'Child finished' : 'Finished – stop timer'}
            </Button>
          )}
          {isBegun && !isRunning && !isStopped && (
            <>
              <Button onClick={() => send('STOP')}>Stop here</Button>
              <Button variant="sun" onClick={() => send('RESUME')}>
                Resume
              </Button>
            </>
          )}
          {isStopped && (
            <Button variant="primary" disabled={!isMarked} onClick={() => send('FINISH_PART')}>
              Done with this part
            </Button>
          )}
        </>
      }
    >
      <span
        role="timer"
        aria-label="Timer"
        class={time.time}
        data-phase={isRunning ? 'running' : 'stopped'}
        data-testid="skill-timer"
      >
        {shown}
      </span>
      {isStopped && <span data-testid="skill-t">T = {work.peek().banked_sec} s</span>}
    </PartBar>
  );
}
