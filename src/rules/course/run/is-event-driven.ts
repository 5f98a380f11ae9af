import type { TimelineRun } from './session-clock.ts';

/** From the first `GOTO` on, the adults alone move the session on. */
export function isEventDriven(run: Pick<TimelineRun, 'events'>): boolean {
  return run.events.some(event => event.kind === 'GOTO');
}
