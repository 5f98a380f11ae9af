/*
 * Shows the errors, the last item and the rate of a timed part. One computed works out the
 * statistics from what `useLater` returns, and three more pick a figure each. These go into the
 * markup as signals, so a figure that stays the same is not touched.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import { liveTimedStats, type TimedPartKind } from '../../../rules/assessment/big/timed-parts.ts';
import type { WaveRunState } from '../../../rules/assessment/big/wave-state.ts';
import { TIMED_RATE_UNITS } from '../../../rules/assessment/big/wave-texts.ts';
import styles from '../parts/StoryNumbers.module.css';
import { useLater } from '../use-later.ts';

interface TimedNumbersProps {
  part: TimedPartKind;
  machine: ReadonlySignal<WaveRunState>;
}

/** The figures of a timed part while it runs. They redraw by themselves. */
export function TimedNumbers({ part, machine }: TimedNumbersProps) {
  const settled = useLater(machine);
  const stats = useComputed(() => liveTimedStats(settled.value.timed));
  const errors = useComputed(() => stats.value.errors);
  const last = useComputed(() => stats.value.last ?? '—');
  // One decimal is kept, so 20 shows as 20.0. A missing rate shows a dash, but a rate of 0 is a
  // result and shows as 0.0.
  const rate = useComputed(() => stats.value.rate?.toFixed(1) ?? '—');
  return (
    <div role="group" class={styles.numbers} aria-label="Numbers (teachers only)">
      <span>
        Wrong <b data-testid="wave-errors">{errors}</b>
      </span>
      <span>
        Read to <b data-testid="wave-last">{last}</b>
      </span>
      <span>
        {TIMED_RATE_UNITS[part]} <b data-testid="wave-rate">{rate}</b>
      </span>
    </div>
  );
}
