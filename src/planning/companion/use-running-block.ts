import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { nowIso } from '../../base/dates.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import {
  type RunningBlock,
  type RunningDay,
  runningBlock,
} from '../../rules/planning/companion/running-block.ts';

const REFRESH_MS = 30_000;

/** Where the session stands: worked out at each read of it, and twice a minute while it runs in sight. */
export function useRunningBlock(day: RunningDay | null, seat: Seat): RunningBlock | null {
  const ticks = useSignal(0);
  const block = useMemo(() => day && runningBlock(day, seat, nowIso()), [day, seat, ticks.value]);
  useEffect(() => {
    if (block?.status !== 'RUNNING') return;
    // A hidden page reads the session again when it comes back, which starts the next wait.
    const timer = setTimeout(() => {
      if (!document.hidden) ticks.value += 1;
    }, REFRESH_MS);
    return () => clearTimeout(timer);
  }, [block]);
  return block;
}
