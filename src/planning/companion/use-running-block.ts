import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import { nowIso } from '../../base/dates.ts';
import type { ClubChildren } from '../../rules/club/classes/taught-levels.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import { type RunningBlock, runningBlock } from '../../rules/planning/companion/running-block.ts';

const REFRESH_MS = 30_000;

/** Where the session stands: worked out at each read of it, and twice a minute while it runs in sight. */
export function useRunningBlock(
  session: ClassSession,
  config: ClubConfig,
  seat: Seat,
  records: ClubChildren,
): RunningBlock | null {
  const ticks = useSignal(0);
  const block = useMemo(
    () => runningBlock(session, config, seat, nowIso(), records),
    [session, config, seat, records, ticks.value],
  );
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
