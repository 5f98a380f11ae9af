/*
 * Runs a part that is read item by item, from the instructions through the timed reading to naming
 * the last item. The marks and the clock live in the visit's work and change through dispatch;
 * this component keeps just the state of the screen: what a tap means, whether the last item was
 * named, and how often the timer started. The grid, the timer bar and the banner share these
 * signals. Stopping switches taps from marking wrong to naming the last item, and the part can be
 * finished after that.
 */
import { useComputed, useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect } from 'preact/hooks';
import { nowIso } from '../../../../base/dates.ts';
import { earlyStopAfter } from '../../../../rules/assessment/skill/part-items.ts';
import { partTextRows } from '../../../../rules/assessment/skill/part-rows.ts';
import {
  canEarlyStop,
  partRemainingSec,
  partTimeLimit,
} from '../../../../rules/assessment/skill/part-work.ts';
import type { SkillCheckForm } from '../../../../rules/assessment/skill/skill-check-bank.ts';
import type { OpenPartEvent } from '../../../../rules/assessment/skill/skill-check-events.ts';
import type {
  SkillCheckPart,
  SkillCheckPurpose,
} from '../../../../rules/assessment/skill/skill-enums.ts';
import { EarlyStopBanner } from '../../../runs/EarlyStopBanner.tsx';
import { SoundWords } from '../../../runs/parts/SoundWords.tsx';
import { SteadyText } from '../../../runs/parts/SteadyText.tsx';
import { useRunningClock } from '../../../runs/parts/use-running-clock.ts';
import { WhatIsWrong } from '../../../runs/parts/WhatIsWrong.tsx';
import type { SkillCheckVisit } from '../skill-check-visit.ts';
import { SelfCorrections } from './SelfCorrections.tsx';
import { SkillGrid } from './SkillGrid.tsx';
import { SkillTimerBar } from './SkillTimerBar.tsx';
import { usePartWork } from './use-part-work.ts';

export interface OpenPartProps {
  run: SkillCheckVisit;
  form: SkillCheckForm;
  part: SkillCheckPart;
}

/** A part that the child reads item by item, most of them against the clock. */
export function SkillGridPart({ run, form, part }: OpenPartProps) {
  const { dispatch } = run;
  // Peeked, so a change to the record doesn't redraw the part by itself. Rows, time limit and
  // instructions all follow from this purpose.
  const { purpose } = run.record.peek();
  const lines = partTextRows(form, part, purpose);
  const limit = partTimeLimit(part, purpose);
  const work = usePartWork(run, part);
  const isBegun = useComputed(() => work.value.begun).value;
  const isStopped = useComputed(() => work.value.stopped).value;
  const isRunning = useComputed(() => work.value.running_since !== null).value;
  const canEnd = useComputed(() => canEarlyStop(form, part, work.value)).value;
  // Matters once the part has stopped: false means a tap names the last item, true means it swaps
  // wrong and right.
  const isFixing = useSignal(false);
  // Goes up with every start, a restart included. The grid takes it as the sign to put its cursor
  // back on the first item.
  const starts = useSignal(0);
  // Nothing is marked right before that tap, so a part that is opened again can tell.
  const hasLastItem = useSignal(work.peek().responses.includes(true));

  const now = useRunningClock(isRunning);
  // The clock ticks often, but this yields a boolean, so a redraw comes just when it flips. An
  // untimed part has no remaining time to equal 0 and never runs out, and a stopped or paused
  // clock doesn't count as run out.
  const isTimeUp = useComputed(() => {
    const left = partRemainingSec(work.value, new Date(now.value).toISOString(), limit);
    return work.value.running_since !== null && left === 0;
  }).value;
  // Depends on the flip to true, not on the ticks, so one expiry sends one TIME_UP. Fixing is
  // switched off so that the next tap names the last item.
  useEffect(() => {
    if (!isTimeUp) return;
    dispatch({ type: 'TIME_UP', at: nowIso() });
    isFixing.value = false;
    // Not every browser has vibrate, hence the optional call.
    navigator.vibrate?.(300);
  }, [isTimeUp, dispatch]);

  // The given events go ahead of START in the same dispatch: the restart button passes RESTART, so
  // the old attempt is dealt with before the new one starts. The screen's own state must be reset
  // here too, or a last item named in the old attempt would still count in the new one.
  const start = (...first: OpenPartEvent[]) => {
    dispatch(...first, { type: 'START', at: nowIso() });
    isFixing.value = false;
    hasLastItem.value = false;
    starts.value += 1;
  };
  const endEarly = () => dispatch({ type: 'EARLY_STOP', at: nowIso() });
  // For a child who read nothing: marks the opening items wrong, then stops early. If
  // earlyStopAfter gives 5, items 0 to 4 each get a MARK; if it gives null, the slice is empty and
  // no marks are sent. The marks have to come before the EARLY_STOP that rests on them.
  const endWithNone = () => {
    const first = work.peek().responses.slice(0, earlyStopAfter(form, part) ?? 0);
    dispatch(...first.map((_, index) => ({ type: 'MARK', index, correct: false }) as const));
    endEarly();
  };
  // Stopped is tested first because a stopped part can still be marked as begun.
  const phase = isStopped ? 'stopped' : isBegun ? 'begun' : 'before';

  return (
    <>
      <EarlyStopBanner
        show={canEnd}
        what={FIRST_ITEMS[part] ?? 'The first 5 words'}
        actionLabel="End"
        next="this part counts as a gap"
        onAction={endEarly}
      />
      <SteadyText
        shown={isStopped && isFixing.value ? 'fixing' : phase}
        texts={{
          before: (
            <>
              {taskOf(part, purpose)} Tap <b>{limit === null ? 'Start' : 'Start timer'}</b> when
              they begin.
            </>
          ),
          begun: (
            <>
              <b>Tap a word</b> the child gets wrong; tap again to undo.
            </>
          ),
          stopped:
            'Tap the last item read. Everything up to it counts as right unless marked wrong.',
          fixing: 'A tap swaps wrong and right.',
        }}
      />
      {part === 'subtest2_sounds' && <SoundWords sounds={lines.flat()} isFixed={isBegun} />}
      <SkillGrid
        part={part}
        lines={lines}
        work={work}
        starts={starts.value}
        isPicking={isStopped && !isFixing.value}
        hasLastItem={hasLastItem}
        onEvents={events => dispatch(...events)}
        onLastItem={() => {
          // Set even when the tap changed no mark, for instance on an item that already was the
          // last one marked.
          hasLastItem.value = true;
        }}
      />
      <WhatIsWrong isFixed={isRunning} />
      <SkillTimerBar
        work={work}
        limit={limit}
        now={now}
        isFixing={isFixing}
        hasLastItem={hasLastItem}
        dispatch={dispatch}
        onNone={endWithNone}
        onStart={start}
      >
        {part === '4B' && isBegun && <SelfCorrections work={work} dispatch={dispatch} />}
      </SkillTimerBar>
    </>
  );
}

/**
 * Parts without an entry fall back to the wording about words in the banner.
 */
const FIRST_ITEMS: Readonly<Partial<Record<SkillCheckPart, string>>> = {
  subtest1_letters: 'The first 5 letters',
  subtest2_sounds: 'The first 5 sounds',
};

/**
 * The purpose changes the text of the blending part alone, where a move-up check leaves out the
 * real words.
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
    default:
      return 'The child reads the passage aloud.';
  }
}
