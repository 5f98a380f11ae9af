/*
 * Shows the time and figures and offers the buttons that fit the state of the part. Not begun
 * leads to a start button, running to restart, pause and stop, paused to stop or resume, and
 * stopped to naming the last item and finishing. Each press sends an event stamped with the
 * current time, and the changed work then selects the next set of buttons. An alert explains what
 * is missing while a stopped part can't be finished.
 */
import { type ReadonlySignal, type Signal, useComputed } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { nowIso } from '../../../../base/dates.ts';
import { minSecText } from '../../../../rules/assessment/run-view/run-timer.ts';
import { isMarkedThrough } from '../../../../rules/assessment/skill/last-item-events.ts';
import {
  type PartWork,
  partElapsedSec,
  partRemainingSec,
} from '../../../../rules/assessment/skill/part-work.ts';
import type { OpenPartEvent } from '../../../../rules/assessment/skill/skill-check-events.ts';
import { Button } from '../../../../ui/buttons/Button.tsx';
import { BarAlert } from '../../../runs/parts/BarAlert.tsx';
import { useCardTimer } from '../../../runs/parts/card-timer.ts';
import { LastItemAlert } from '../../../runs/parts/LastItemAlert.tsx';
import { RestartButton } from '../../../runs/parts/RestartButton.tsx';
import { TapChoice } from '../../../runs/parts/TapChoice.tsx';
import { TimerBar } from '../../../runs/parts/TimerBar.tsx';
import type { SkillCheckVisit } from '../skill-check-visit.ts';
import { SkillNumbers } from './SkillNumbers.tsx';

interface SkillTimerBarProps {
  work: ReadonlySignal<PartWork>;
  /** In seconds; null for an untimed part, whose time counts up. */
  limit: number | null;
  /**
   * Milliseconds from the running clock; the time text is worked out again as it changes.
   */
  now: ReadonlySignal<number>;
  /**
   * Shared with the grid's owner: TapChoice gets it to switch what a tap means, so it is writable
   * here.
   */
  isFixing: Signal<boolean>;
  /** The adult has named the last item read. */
  hasLastItem: ReadonlySignal<boolean>;
  dispatch: SkillCheckVisit['dispatch'];
  /** Ends the part of a child who read nothing. */
  onNone: () => void;
  /** Starts the timer, after these events. */
  onStart: (...first: OpenPartEvent[]) => void;
  /** Stands above the time. */
  children?: ComponentChildren;
}

/** The time, the figures and the next step, in reach of the thumb. */
export function SkillTimerBar(props: SkillTimerBarProps) {
  const { work, limit, now, isFixing, hasLastItem, dispatch, onNone, onStart, children } = props;
  const isBegun = useComputed(() => work.value.begun).value;
  const isStopped = useComputed(() => work.value.stopped).value;
  const isRunning = useComputed(() => work.value.running_since !== null).value;
  // Kept as a signal and handed on, so this bar doesn't redraw when the first mark is made.
  const isMarked = useComputed(() => work.value.responses.some(mark => mark !== null));
  // Unmarked items count as not right: without the last item a child who read well would score 0.
  const canFinish = useComputed(
    () => hasLastItem.value && isMarkedThrough(work.value.responses),
  ).value;
  // A countdown rounds up, so 0.2 seconds left still shows as 1 and zero appears when the time is
  // really over. Without a limit the remaining time is null and the elapsed time is rounded down:
  // 59.9 shows as 59.
  const shown = useComputed(() => {
    const at = new Date(now.value).toISOString();
    const left = partRemainingSec(work.value, at, limit);
    return minSecText(
      left === null ? Math.floor(partElapsedSec(work.value, at, limit)) : Math.ceil(left),
    );
  });
  const send = (type: 'PAUSE' | 'RESUME' | 'STOP' | 'FINISH_PART') =>
    dispatch({ type, at: nowIso() });
  const stop = () => send('STOP');
  const isTimed = limit !== null;
  // Nobody sees on the card that the time is paused.
  const cardPhase = isStopped ? 'over' : isRunning ? 'running' : 'before';
  // An untimed part hands over null instead of a phase. A paused part counts as "before", so the
  // card offers a start again.
  useCardTimer(isTimed ? cardPhase : null, {
    // That start must tell a pause from a fresh part: a begun part resumes with its time kept,
    // while onStart would send a new START and forget the last item.
    start: () => (isBegun ? send('RESUME') : onStart()),
    finish: stop,
  });
  // Null until the part has stopped. Compared with the limit it picks the alert's wording: with a
  // limit of 60, 60 banked seconds read "Time!" and 42 read "Stopped."
  const seconds = useComputed(() => (work.value.stopped ? work.value.banked_sec : null)).value;
  return (
    <TimerBar
      name="skill"
      time={shown}
      isRunning={isRunning}
      seconds={seconds}
      numbers={<SkillNumbers work={work} />}
      alert={
        isStopped &&
        !canFinish && (
          <WhatIsMissing
            isTimeUp={seconds === limit}
            hasStrayMark={hasLastItem.value && isMarked.value}
            {...{ isFixing, isMarked, onNone }}
          />
        )
      }
      above={children}
      actions={
        <>
          {!isBegun && (
            <Button variant="sun" onClick={() => onStart()}>
              {limit === null ? 'Start' : 'Start timer'}
            </Button>
          )}
          {isRunning && (
            <>
              <RestartButton isMarked={isMarked} onClick={() => onStart({ type: 'RESTART' })} />
              <Button onClick={() => send('PAUSE')}>Pause</Button>
              <Button variant="primary" onClick={stop}>
                {limit === null ? 'Child finished' : 'Finished – stop timer'}
              </Button>
            </>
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
            <>
              <TapChoice isFixing={isFixing} pick="Mark last item" />
              <Button variant="primary" disabled={!canFinish} onClick={() => send('FINISH_PART')}>
                Done with this part
              </Button>
            </>
          )}
        </>
      }
    />
  );
}

interface WhatIsMissingProps extends Pick<SkillTimerBarProps, 'isFixing' | 'onNone'> {
  isTimeUp: boolean;
  /**
   * True when the last item was named and marks exist, yet the part still isn't marked through, as
   * after a later item was marked in fixing mode.
   */
  hasStrayMark: boolean;
  isMarked: ReadonlySignal<boolean>;
}

/** Why a part that has stopped cannot be finished yet. */
function WhatIsMissing({ isTimeUp, hasStrayMark, ...asked }: WhatIsMissingProps) {
  // While marks are being fixed this advice would be out of place, so the general alert below
  // takes over, which tells the adult to go back to Mark last item afterwards.
  if (hasStrayMark && !asked.isFixing.value) {
    return (
      <BarAlert data-testid="skill-stray-mark">
        A later item is marked. Tap it as the last item, or undo it with Fix marks.
      </BarAlert>
    );
  }
  return (
    <LastItemAlert data-testid="skill-time-up" afterFixing="Then choose Mark last item." {...asked}>
      {isTimeUp ? 'Time!' : 'Stopped.'} Tap the last item the child read.
    </LastItemAlert>
  );
}
