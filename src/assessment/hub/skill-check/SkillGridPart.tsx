/*
 * Carries one grid part from its instructions through marking to picking the last item read. Taps
 * on the grid, the early stop and the timer bar all go out as events through the visit's dispatch,
 * and the outcome comes back in the work signal, from which each stage is derived. A ticking clock
 * is compared with the limit, and when nothing is left the part is ended by a TIME_UP event. The
 * one choice held locally is whether a tap after the stop picks the last item or corrects a mark.
 */
import { useComputed } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect, useState } from 'preact/hooks';
import { nowIso } from '../../../base/dates.ts';
import { partTextRows } from '../../../rules/assessment/skill/part-rows.ts';
import {
  canEarlyStop,
  partRemainingSec,
  partTimeLimit,
} from '../../../rules/assessment/skill/part-work.ts';
import type { SkillCheckForm } from '../../../rules/assessment/skill/skill-check-bank.ts';
import type {
  SkillCheckPart,
  SkillCheckPurpose,
} from '../../../rules/assessment/skill/skill-enums.ts';
import { Alert } from '../../../ui/Alert.tsx';
import { EarlyStopBanner } from '../../runs/EarlyStopBanner.tsx';
import { TapChoice } from '../../runs/parts/TapChoice.tsx';
import { useRunningClock } from '../../runs/parts/use-running-clock.ts';
import { SelfCorrections } from './SelfCorrections.tsx';
import { SkillGrid } from './SkillGrid.tsx';
import { SkillTimerBar } from './SkillTimerBar.tsx';
import type { SkillCheckVisit } from './skill-check-visit.ts';
import { usePartWork } from './use-part-work.ts';

export interface OpenPartProps {
  run: SkillCheckVisit;
  form: SkillCheckForm;
  part: SkillCheckPart;
}

/** A part that the child reads item by item, most of them against the clock. */
export function SkillGridPart({ run, form, part }: OpenPartProps) {
  const { dispatch } = run;
  // Read with peek, so later changes to the record, such as a new mark, do not draw this component
  // again on their own.
  const { purpose } = run.record.peek();
  // Null means an untimed part: the button says "Start", and time can never run up.
  const limit = partTimeLimit(part, purpose);
  const work = usePartWork(run, part);
  // Each flag is its own computed value, so this component is drawn again when a flag flips and
  // not for each tap or tick that alters the work.
  const isBegun = useComputed(() => work.value.begun).value;
  const isStopped = useComputed(() => work.value.stopped).value;
  const isRunning = useComputed(() => work.value.running_since !== null).value;
  const canEnd = useComputed(() => canEarlyStop(form, part, work.value)).value;
  // Matters once the part is stopped. False means a tap sets the last item; true means it swaps
  // wrong and right.
  const [isFixing, setFixing] = useState(false);

  const now = useRunningClock(isRunning);
  // Both conditions are needed. Remaining time of null, for an untimed part, is not equal to 0,
  // and a paused or stopped part has no running_since, so neither can set this off.
  const isTimeUp = useComputed(() => {
    const left = partRemainingSec(work.value, new Date(now.value).toISOString(), limit);
    return work.value.running_since !== null && left === 0;
  }).value;
  // Depends on the flag and not on the clock, so TIME_UP goes out when the flag turns true rather
  // than on each tick at zero. Resetting isFixing makes the next tap pick the last item, and the
  // optional call skips vibration where the browser has none.
  useEffect(() => {
    if (!isTimeUp) return;
    dispatch({ type: 'TIME_UP', at: nowIso() });
    setFixing(false);
    navigator.vibrate?.(300);
  }, [isTimeUp, dispatch]);

  // The heading compares the banked seconds with the limit: with a limit of 60, a stop at 42 reads
  // "Stopped." and one at 60 reads "Time!", whichever event ended it. An untimed part reads
  // "Stopped.".
  return (
    <>
      <EarlyStopBanner
        show={canEnd}
        what={FIRST_ITEMS[part] ?? 'The first 5 words'}
        actionLabel="End"
        next="this part counts as a gap"
        onAction={() => dispatch({ type: 'EARLY_STOP', at: nowIso() })}
      />
      {!isBegun && (
        <p class="muted">
          {taskOf(part, purpose)} Tap <b>{limit === null ? 'Start' : 'Start timer'}</b> when they
          begin.
        </p>
      )}
      {isBegun && !isStopped && (
        <p class="muted">
          <b>Tap a word</b> the child gets wrong; tap again to undo.
        </p>
      )}
      {isStopped && !isFixing && (
        <Alert tone="alert" data-testid="skill-time-up">
          <b>{work.peek().banked_sec === limit ? 'Time!' : 'Stopped.'}</b> Tap the last item the
          child read.
        </Alert>
      )}
      {isStopped && (
        <TapChoice
          isFixing={isFixing}
          onValue={setFixing}
          pick="Mark last item"
          pickHint="Everything up to it counts as right unless marked wrong."
          fixHint="A tap swaps wrong and right."
        />
      )}
      <SkillGrid
        part={part}
        lines={partTextRows(form, part, purpose)}
        work={work}
        isPicking={isStopped && !isFixing}
        onEvents={events => dispatch(...events)}
      />
      {part === '4B' && isBegun && <SelfCorrections work={work} dispatch={dispatch} />}
      <SkillTimerBar work={work} limit={limit} now={now} dispatch={dispatch} />
    </>
  );
}

/**
 * Parts without an entry fall back to "The first 5 words" in the banner. It may stand below the
 * component because it is read at render, after the module has loaded.
 */
const FIRST_ITEMS: Readonly<Partial<Record<SkillCheckPart, string>>> = {
  subtest1_letters: 'The first 5 letters',
  subtest2_sounds: 'The first 5 sounds',
};

/**
 * Gives the sentence shown before the start. Purpose changes it for the blend part alone, where a
 * MOVE_UP_CHECK has just the made-up words.
 */
function taskOf(part: SkillCheckPart, purpose: SkillCheckPurpose): ComponentChildren {
  switch (part) {
    case 'subtest1_letters':
      return (
        <>
          The child says the <b>name</b> of each letter, row by row.
        </>
      );
    case 'subtest2_sounds':
      return (
        <>
          The child says the <b>sound</b> of each one, row by row.
        </>
      );
    case 'subtest3_blend':
      return purpose === 'MOVE_UP_CHECK'
        ? 'Made-up words only, 30 seconds. The child sounds out and reads each one.'
        : 'Five real words, then ten made-up words. The child sounds out and reads each one.';
    case '4A':
      return 'The child reads each word. No pictures, no timer.';
    // Any part without its own case is described as a passage, so a new part that is not one needs
    // a case here.
    default:
      return 'The child reads the passage aloud.';
  }
}
