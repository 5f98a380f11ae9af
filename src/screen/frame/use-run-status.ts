import { useMemo } from 'preact/hooks';
import type { TypesConfig } from '../../rules/course/plan/block-types/block-types.ts';
import { sessionTemplates } from '../../rules/course/plan/template-pacings.ts';
import { isEventDriven } from '../../rules/course/run/is-event-driven.ts';
import { type Pacing, runPacing } from '../../rules/course/run/pacing.ts';
import {
  type RunStatus,
  runStatus,
  type TimelineRun,
} from '../../rules/course/run/session-clock.ts';
import { useNow } from './use-now.ts';
import { usePageVisible } from './use-page-visible.ts';

export interface RunNow {
  readonly run: TimelineRun;
  readonly pacing: Pacing;
  readonly status: RunStatus;
  readonly at_ms: number;
}

/** Where a run stands at this drawing. While its clock runs in sight, `msToChange` times the next. */
export function useRunStatus(
  run: TimelineRun | null | undefined,
  msToChange: (status: RunStatus, now: number) => number,
  marginMs?: number,
  config?: TypesConfig,
): RunNow | null {
  const isVisible = usePageVisible();
  const pacing = useMemo(() => run && runPacing(sessionTemplates(), run, config), [run, config]);
  const statusAt = (now: number) =>
    run && pacing && runStatus(pacing, run, new Date(now).toISOString());
  const at_ms = useNow(now => {
    // Where the adults move the class on, no time is ever left and none has to be waited for.
    const status = isVisible && run && !isEventDriven(run) ? statusAt(now) : null;
    return status?.status === 'RUNNING' ? msToChange(status, now) : null;
  }, marginMs);
  const status = statusAt(at_ms);
  return run && pacing && status ? { run, pacing, status, at_ms } : null;
}
