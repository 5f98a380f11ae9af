import type { LiveObservation } from '../../../rules/assessment/notes/observations.ts';
import { triggerLaunchTarget } from '../../../rules/assessment/notes/triggers.ts';

/** Several children assessed one after another. It lives in the address alone. */
export interface RunRef {
  /** The class notes that asked for the assessments, in the order in which they were picked. */
  ids: string[];
  /** The position of the child who is open now, from 0. */
  at: number;
}

export interface RunTarget {
  path: string;
  query: Record<string, string>;
}

export const MAX_CHILDREN = 12;

export function parseRunQuery(run: string | null, at: string | null): RunRef | null {
  if (!run || !at || !/^\d+$/.test(at)) return null;
  const ids = run.split(',').filter(Boolean);
  const isRun = ids.length >= 2 && ids.length <= MAX_CHILDREN && new Set(ids).size === ids.length;
  return isRun && Number(at) < ids.length ? { ids, at: Number(at) } : null;
}

export function runQueryOf({ ids, at }: RunRef): { run: string; at: string } {
  return { run: ids.join(','), at: String(at) };
}

/** "2 of 5" */
export function runPositionLabel({ ids, at }: RunRef): string {
  return `${at + 1} of ${ids.length}`;
}

/** The same address for this child alone. */
export function withoutRunQuery(address: string): string {
  const mark = address.indexOf('?');
  if (mark < 0) return address;
  const rest = address
    .slice(mark + 1)
    .split('&')
    .filter(piece => piece && !/^(run|at)(=|$)/.test(piece));
  return [address.slice(0, mark), ...(rest.length > 0 ? [rest.join('&')] : [])].join('?');
}

/** Where a launch for these children leads. Those beyond the first 12 stay queued. */
export function runLaunchTarget(
  observations: readonly [LiveObservation, ...LiveObservation[]],
  sessionId: string,
): RunTarget {
  const target = triggerLaunchTarget(observations[0], sessionId);
  if (observations.length < 2) return target;
  const ids = observations.slice(0, MAX_CHILDREN).map(({ id }) => id);
  return { ...target, query: { ...target.query, ...runQueryOf({ ids, at: 0 }) } };
}

/** The next child whose assessment is still to be done; null when the run is over. */
export function nextInRun(
  { ids, at }: RunRef,
  observations: readonly LiveObservation[],
): (RunTarget & { ref: RunRef }) | null {
  const byId = new Map(observations.map(observation => [observation.id, observation]));
  for (const [position, id] of ids.entries()) {
    const observation = position > at ? byId.get(id) : undefined;
    if (!observation || !isQueued(observation)) continue;
    const ref = { ids, at: position };
    const { path, query } = triggerLaunchTarget(observation, observation.session_id);
    return { path, query: { ...query, ...runQueryOf(ref) }, ref };
  }
  return null;
}

function isQueued({ trigger }: LiveObservation): boolean {
  return trigger.type !== 'NONE' && trigger.status === 'QUEUED';
}
