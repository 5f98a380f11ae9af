/*
 * Leads a timed story through three phases: waiting, running and stopped. The phase is derived
 * from the start time and elapsed seconds in the run, and is not stored itself. Buttons, the card
 * timer and the end of the time limit dispatch events to the run, whose new state decides what the
 * grid and the bar offer. Once stopped, a tap places the last word read or fixes marks, and the
 * story can be finished when that word and the way of reading are both given.
 */
import { useComputed, useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import { formOf } from '../../../rules/assessment/placement/placement-run.ts';
import { liveStoryStats } from '../../../rules/assessment/run-view/live-stats.ts';
import {
  minSecText,
  secondsLeft,
  stopSeconds,
  timeIsUp,
} from '../../../rules/assessment/run-view/run-timer.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { ScoreGrid } from '../grid/ScoreGrid.tsx';
import { watchedItems } from '../grid/watched-items.ts';
import { BarAlert } from './BarAlert.tsx';
import { useCardTimer } from './card-timer.ts';
import { LastItemAlert } from './LastItemAlert.tsx';
import { formOfRun, type PartViewProps, useOfRun, usePartGrid } from './part-view.ts';
import { type Reading, ReadingChoice } from './ReadingChoice.tsx';
import { RestartButton } from './RestartButton.tsx';
import { SteadyText } from './SteadyText.tsx';
import { StoryNumbers } from './StoryNumbers.tsx';
import { TapChoice } from './TapChoice.tsx';
import { TimerBar } from './TimerBar.tsx';
import { useRunningClock } from './use-running-clock.ts';
import { WhatIsWrong } from './WhatIsWrong.tsx';

/**
 * The switch changes the wording and what the grid and the error alert are told. The timer and the
 * events sent to the run stay the same.
 */
interface StoryTimerViewProps extends PartViewProps {
  /** As in a big assessment: no self-corrections and no tags. */
  rightWrongOnly?: boolean;
}

type Phase = 'before' | 'running' | 'stopped';

/**
 * The elapsed seconds are looked at first, since a stopped story still has its start time. Both
 * null is before; a start time alone is running; a start time with 42 seconds is stopped. 0
 * seconds counts as stopped too, as only null means that the clock has not stopped.
 */
function phaseOf(started: string | null, elapsed: number | null): Phase {
  if (elapsed !== null) return 'stopped';
  return started === null ? 'before' : 'running';
}

const beforeWith = (card: string) =>
  `Give the child the ${card} card. Tap Start timer when they read the first word.`;
const WITH_TAGS =
  'Tap a word they get wrong. Long-press for tags. If they finish before the time, tap Finished early.';
const RIGHT_OR_WRONG =
  'Tap a word they get wrong, tap again to undo. If they finish before the time, tap Finished early.';

/** The timed story: a minute of reading, then the last word read and how it was read. */
export function StoryTimerView({ rightWrongOnly = false, ...props }: StoryTimerViewProps) {
  const { machine, dispatch, beat } = props;
  const form = formOfRun(props);
  const limit = form.story_orf.time_limit_sec;
  // This and the next signal each follow one value of the run, so a mark that leaves the value as
  // it was causes no redraw through them.
  const started = useComputed(() => machine.value.work.story_started_at);
  const elapsed = useComputed(() => machine.value.work.story_elapsed_seconds);
  // The index of the last word read, counted from 0, or null until it is placed. In a story of 120
  // words with a limit of 60 s, 119 after 45 s makes the bar ask whether the child read to the
  // end; 119 after 60 s does not.
  const bracket = useOfRun(machine, run => run.work.story_bracket);
  // Only “Finished early” stops the clock, also for a child who gives up: it takes the whole story as read.
  const isTakenAsRead = bracket === form.story_orf.tokens.length - 1 && elapsed.value !== limit;
  const isMarked = useComputed(() => machine.value.work.marks.length > 0);
  const phase = phaseOf(started.value, elapsed.value);

  // Matters once the clock has stopped: false lets a tap place the last word read, true lets it
  // mark errors. The chips in the bar and the alert for the last item share this signal.
  const isFixing = useSignal(false);
  // Null means not picked, and keeps “Story done” disabled: neither way of reading is assumed.
  const reading = useKeptSignal<Reading | null>('story reading', null);
  const grid = usePartGrid(props, 'STORY');

  const now = useRunningClock(phase === 'running');
  // Once elapsed seconds are stored this is false, whatever the clock says, so a stopped story
  // can't run out of time again. The clock is read inside the computed signal, which passes on
  // only a change of the answer and not each tick.
  const isTimeUp = useComputed(
    () => elapsed.value === null && timeIsUp(started.value, now.value, limit),
  );
  // Counts down from the clock while there is no result, then stands still at what was left:
  // stopped after 42 of 60 seconds, it shows the text for 18.
  const timeLeft = useComputed(() =>
    minSecText(
      elapsed.value === null ? secondsLeft(started.value, now.value, limit) : limit - elapsed.value,
    ),
  );

  // “Restart” and the card timer use this as well: each call sends a new start time.
  const start = () => dispatch({ type: 'STORY_START', at: nowIso() });
  // Each stop ends in the state where a tap places the last word read, even if fixing was on
  // before.
  const stop = (elapsed_seconds: number) => {
    dispatch({ type: 'STORY_STOP', elapsed_seconds });
    isFixing.value = false;
  };
  const finishEarly = () => stop(stopSeconds(started.value, Date.now(), limit));
  // Runs after a draw in which the answer changed. It stops at the limit itself, not at the
  // measured time, because a late tick must not add seconds and the check for a story taken as
  // read compares with the limit. When the run holds the seconds the answer turns false, and the
  // effect leaves at its first line.
  useEffect(() => {
    if (!isTimeUp.value) return;
    stop(limit);
    navigator.vibrate?.(300);
  }, [isTimeUp.value]);

  // The card timer has its own word for the stopped phase. It gets the same two actions as the
  // buttons, so both ways lead to the same events.
  useCardTimer(phase === 'stopped' ? 'over' : phase, { start, finish: finishEarly });

  // The grid gets this only after the clock has stopped. As the action for a plain tap it is also
  // withheld while marks are being fixed.
  const placeBracket = (index: number) => dispatch({ type: 'STORY_BRACKET', index });
  // Anything but the fluent choice is sent as not fluent; the disabled button keeps null from
  // getting here.
  const finish = () =>
    dispatch({ type: 'STORY_DONE', fluent: reading.value === 'fluent', at: nowIso() });
  // For a child who read nothing: the first word is tapped and is also made the last word read, so
  // the story ends at index 0. The story is closed last, after the mark and the bracket it needs,
  // and as not fluent without asking.
  const endWithNone = () => {
    dispatch({ type: 'ITEM', index: 0, action: { kind: 'tap' } });
    placeBracket(0);
    dispatch({ type: 'STORY_DONE', fluent: false, at: nowIso() });
  };
  const isStopped = phase === 'stopped';
  return (
    <>
      <SteadyText
        shown={isStopped && isFixing.value ? 'fixing' : phase}
        texts={{
          before: beforeWith(rightWrongOnly ? 'passage' : 'story'),
          running: rightWrongOnly ? RIGHT_OR_WRONG : WITH_TAGS,
          stopped: 'Tap the last word read.',
          fixing: 'Taps mark errors again.',
        }}
      />
      <ScoreGrid
        {...grid}
        layout="text"
        watch={watchedItems(form, 'STORY')}
        beat={beat && phase === 'running'}
        disabled={phase === 'before'}
        startedAt={started.value}
        bracket={bracket}
        rightWrongOnly={rightWrongOnly}
        onPick={isStopped && !isFixing.value ? placeBracket : undefined}
        onLastItem={isStopped ? placeBracket : undefined}
      />
      <WhatIsWrong isFixed={phase === 'running'} />
      <TimerBar
        name="story"
        time={timeLeft}
        isRunning={phase === 'running'}
        seconds={elapsed.value}
        numbers={<StoryNumbers {...props} />}
        alert={
          isStopped &&
          bracket === null && (
            <LastItemAlert
              data-testid="time-up"
              afterFixing="Then choose Place ]."
              {...{ isFixing, isMarked }}
              onNone={endWithNone}
            >
              Time! Tap the last word the child read to place ].
            </LastItemAlert>
          )
        }
        // Not before the last word is placed: the choice could cover it.
        above={
          bracket !== null && (
            <>
              {isTakenAsRead && !isFixing.value && (
                <BarAlert tone="careful">Read to the end? If not, tap the last word read.</BarAlert>
              )}
              <TooManyErrors {...props} rightWrongOnly={rightWrongOnly} />
              <ReadingChoice
                fluent="Fluent (reads in phrases)"
                other="Not fluent"
                reading={reading}
              />
            </>
          )
        }
        actions={
          <>
            {phase === 'before' && (
              <Button variant="sun" onClick={start}>
                Start timer
              </Button>
            )}
            {phase === 'running' && <RestartButton isMarked={isMarked} onClick={start} />}
            {phase === 'running' && (
              <Button variant="primary" onClick={finishEarly}>
                Finished early
              </Button>
            )}
            {isStopped && <TapChoice isFixing={isFixing} />}
            {isStopped && (
              <Button
                variant="primary"
                disabled={bracket === null || reading.value === null}
                onClick={finish}
              >
                Story done
              </Button>
            )}
          </>
        }
      />
    </>
  );
}

/** Too many errors end the placement at L3; a big assessment asks its questions all the same. */
function TooManyErrors({ bundle, machine, rightWrongOnly }: StoryTimerViewProps) {
  const limit = bundle.scoring_rules.story_max_true_errors_for_pass;
  // Before the last word is placed there is no verdict, however many marks there are. The limit
  // itself is still allowed: with a limit of 5, 5 errors show nothing and 6 show the alert.
  const isOver = useOfRun(machine, run => {
    const form = formOf(bundle, run.form_id);
    return run.work.story_bracket !== null && liveStoryStats(form, run.work).errors > limit;
  });
  if (!isOver) return null;
  return (
    <BarAlert tone="careful">
      More than {limit} errors before ]{!rightWrongOnly && ': no questions'}
      {/* The child looks on. */}
      <span hidden>{rightWrongOnly ? ':' : ','} level L3</span>.
    </BarAlert>
  );
}
