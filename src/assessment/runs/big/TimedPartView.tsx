/*
 * Takes one timed part from its start to the handover of its result. The machine holds the state:
 * elapsed seconds mean stopped, a start time alone means running, neither means not started.
 * Buttons, taps and keys send events, and the view follows what comes back. After the stop, taps
 * name the last item unless the adult switches to fixing marks, and the part cannot be completed
 * until a last item is known. The fixing mode and the restarts of the pause bar are kept here,
 * outside the run.
 */
import { type ReadonlySignal, useComputed, useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import { type TimedPartKind, timedPartView } from '../../../rules/assessment/big/timed-parts.ts';
import { type WaveEvent, waveCanEarlyStop } from '../../../rules/assessment/big/wave-run.ts';
import type { WaveRunContent, WaveRunState } from '../../../rules/assessment/big/wave-state.ts';
import {
  minSecText,
  secondsLeft,
  stopSeconds,
  timeIsUp,
} from '../../../rules/assessment/run-view/run-timer.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { EarlyStopBanner } from '../EarlyStopBanner.tsx';
import { useCardTimer } from '../parts/card-timer.ts';
import { LastItemAlert } from '../parts/LastItemAlert.tsx';
import { useOfRun } from '../parts/part-view.ts';
import { RestartButton } from '../parts/RestartButton.tsx';
import { SteadyText } from '../parts/SteadyText.tsx';
import { TapChoice } from '../parts/TapChoice.tsx';
import { TimerBar } from '../parts/TimerBar.tsx';
import { useRunningClock } from '../parts/use-running-clock.ts';
import { WhatIsWrong } from '../parts/WhatIsWrong.tsx';
import { PauseBar, PauseBarChoice } from './PauseBar.tsx';
import { SoundReminder } from './SoundReminder.tsx';
import { TimedGrid, type TimerState } from './TimedGrid.tsx';
import { TimedNumbers } from './TimedNumbers.tsx';

interface TimedPartViewProps {
  content: WaveRunContent;
  /** The open run. A signal, so that a tap draws only what it changed. */
  machine: ReadonlySignal<WaveRunState>;
  part: TimedPartKind;
  /**
   * Takes several events at once, so a whole row of marks can go out in one call.
   */
  dispatch: (...events: WaveEvent[]) => void;
  /** Stands below the items. */
  children?: ComponentChildren;
}

/** One minute of reading against the clock, then the last item that the child came to. */
export function TimedPartView(props: TimedPartViewProps) {
  const { content, machine, part, dispatch, children } = props;
  const { items, rows, time_limit_sec: limit, first_row } = timedPartView(content.form, part);
  const started = useOfRun(machine, run => run.timed.started_at);
  const elapsed = useOfRun(machine, run => run.timed.elapsed_sec);
  const hasLastItem = useOfRun(machine, run => run.timed.last_index !== null);
  // Only “Finished” stops the clock, also for a child who gives up: it takes the whole card as read.
  const isTakenAsRead = useOfRun(
    machine,
    ({ timed }) => timed.last_index === items.length - 1 && timed.elapsed_sec !== limit,
  );
  // Handed on unread, so the first mark does not draw this whole view again.
  const isMarked = useComputed(() => machine.value.timed.incorrect.length > 0);
  const canEndEarly = useOfRun(machine, run => waveCanEarlyStop(content, run));
  // Elapsed seconds are looked at first: once they exist the part is over, whatever the start time
  // says.
  const timer: TimerState =
    elapsed !== null ? 'STOPPED' : started !== null ? 'RUNNING' : 'NOT_STARTED';

  // While false, a tap after the stop names the last item; while true, it marks one wrong or
  // undoes that.
  const isFixing = useSignal(false);
  // The number itself has no meaning; each change of it starts the pause bar afresh.
  const pauses = useSignal(0);

  const now = useRunningClock(timer === 'RUNNING');
  // Compares the start time with the present instead of counting ticks, so time that passes while
  // the phone is locked is included. It turns false once elapsed seconds are recorded.
  const isTimeUp = useComputed(() => {
    const { started_at, elapsed_sec } = machine.value.timed;
    return elapsed_sec === null && timeIsUp(started_at, now.value, limit);
  }).value;
  // Stays a signal, so a tick need not draw the view. After a stop at 25 of 60 seconds it stands
  // still at 35 left.
  const timeLeft = useComputed(() => {
    const { started_at, elapsed_sec } = machine.value.timed;
    return minSecText(
      elapsed_sec === null ? secondsLeft(started_at, now.value, limit) : limit - elapsed_sec,
    );
  });

  // Serves the first start and the restart alike: a new start time gives the full minute again.
  const start = () => {
    dispatch({ type: 'TIMER_START', at: nowIso() });
    pauses.value += 1;
  };
  // After a stop the last item is asked for first, so any fixing mode left on is switched off.
  const stop = (elapsed_sec: number) => {
    dispatch({ type: 'TIMER_STOP', elapsed_sec });
    isFixing.value = false;
  };
  // The child's card keeps this while the timer starts again.
  const finishEarly = () => stop(stopSeconds(machine.peek().timed.started_at, Date.now(), limit));
  // Records exactly the limit, so a page opened 300 seconds after the start still gets 60. The
  // effect depends on the flag alone, not on the clock, and the stop turns the flag off again.
  useEffect(() => {
    if (!isTimeUp) return;
    stop(limit);
    // Not every browser can vibrate; the optional call passes over those that cannot.
    navigator.vibrate?.(300);
  }, [isTimeUp]);
  // Hands over the same functions that the buttons use, so a start or finish from there sends the
  // same events.
  useCardTimer(CARD_PHASES[timer], { start, finish: finishEarly });
  const endEarly = () => {
    // A stopped part keeps its recorded time; a running one is measured at this moment.
    const elapsed_sec = elapsed ?? stopSeconds(started, Date.now(), limit);
    dispatch({ type: 'EARLY_STOP', elapsed_sec });
  };
  // For a child who read nothing: the first row is marked wrong as a whole, then the part ends
  // early with a score of 0. With ten letters in the row, that is indices 0 to 9. TOGGLE flips a
  // mark, so this relies on a first row without any.
  const endWithNone = () => {
    const firstRow = items.slice(0, first_row);
    dispatch(...firstRow.map((_, index) => ({ type: 'TOGGLE', index }) as const));
    endEarly();
  };

  return (
    <>
      <EarlyStopBanner
        show={canEndEarly}
        what={firstRowName(part, first_row)}
        actionLabel="End"
        next="this part scores 0"
        onAction={endEarly}
      />
      <SteadyText
        shown={timer === 'STOPPED' && isFixing.value ? 'FIXING' : timer}
        texts={{
          NOT_STARTED: (
            <>
              {TASKS[part]} Tap <b>Start timer</b> when they begin.
            </>
          ),
          RUNNING:
            'Tap an item the child gets wrong; tap again to undo. If they finish before the time, tap Finished – stop timer.',
          STOPPED: 'Tap the last item read.',
          FIXING: 'Taps mark wrong / undo.',
        }}
      />
      <TimedGrid
        part={part}
        items={items}
        rows={rows}
        work={useComputed(() => machine.value.timed)}
        timer={timer}
        isPicking={timer === 'STOPPED' && !isFixing.value}
        paceBar={timer === 'RUNNING' && <PauseBar restarts={pauses} />}
        onEvents={events => {
          // Marking shows that the child has moved on, so a TOGGLE also restarts the pause bar.
          // Naming the last item does not.
          dispatch(...events);
          if (events.some(event => event.type === 'TOGGLE')) pauses.value += 1;
        }}
      />
      {part === 'LETTER' && (
        <SoundReminder content={content} machine={machine} dispatch={dispatch} />
      )}
      <WhatIsWrong isFixed={timer === 'RUNNING'} />
      <PauseBarChoice isRunning={timer === 'RUNNING'} />
      {children}
      <TimerBar
        name="wave"
        time={timeLeft}
        isRunning={timer === 'RUNNING'}
        seconds={elapsed}
        numbers={<TimedNumbers part={part} machine={machine} />}
        alert={
          timer === 'STOPPED' &&
          (!hasLastItem || (isTakenAsRead && !isFixing.value)) && (
            <LastItemAlert
              tone={hasLastItem ? 'careful' : 'alert'}
              data-testid={hasLastItem ? 'taken-as-read' : 'time-up'}
              afterFixing="Then choose Mark last item."
              {...{ isFixing, isMarked }}
              onNone={endWithNone}
            >
              {hasLastItem
                ? 'Read to the end? If not, tap the last item read.'
                : 'Time! Tap the last item the child read.'}
            </LastItemAlert>
          )
        }
        actions={
          <>
            {timer === 'NOT_STARTED' && (
              <Button variant="sun" onClick={start}>
                Start timer
              </Button>
            )}
            {timer === 'RUNNING' && <RestartButton isMarked={isMarked} onClick={start} />}
            {timer === 'RUNNING' && (
              <Button variant="primary" onClick={finishEarly}>
                Finished – stop timer
              </Button>
            )}
            {timer === 'STOPPED' && <TapChoice isFixing={isFixing} pick="Mark last item" />}
            {timer === 'STOPPED' && (
              <Button
                variant="primary"
                disabled={!hasLastItem}
                onClick={() => dispatch({ type: 'TIMED_DONE' })}
              >
                {part === 'ORF' ? 'Passage done' : 'Next'}
              </Button>
            )}
          </>
        }
      />
    </>
  );
}

const CARD_PHASES = { NOT_STARTED: 'before', RUNNING: 'running', STOPPED: 'over' } as const;

/**
 * The full record type makes a new kind of part fail to compile until its task is written.
 */
const TASKS: Readonly<Record<TimedPartKind, ComponentChildren>> = {
  LETTER: (
    <>
      Show the letter card. The child says the <b>sound</b> of each one, row by row.
    </>
  ),
  NONWORD: 'Show the made-up word card. The child reads each word, row by row.',
  ORF: 'Show the passage card.',
};

/**
 * Opens the sentence of the early-stop banner: LETTER with 10 gives "The first 10 letters". The
 * passage is named by its line, without a count.
 */
function firstRowName(part: TimedPartKind, count: number): string {
  if (part === 'ORF') return 'The first line';
  return `The first ${count} ${part === 'LETTER' ? 'letters' : 'words'}`;
}
