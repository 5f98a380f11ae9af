import type { ClassSession } from '../../model/class-session.ts';
import type { BlockView } from '../plan/block-types/block-catalogue.ts';
import type { PlanBlock } from '../plan/lesson-plan.ts';
import { segmentOfInstance } from './event-driven-status.ts';
import {
  type Pacing,
  type PacingSnapshot,
  pacingViews,
  segmentForView,
  segmentView,
  snapshotPacing,
} from './pacing.ts';
import type { RunStatus } from './session-clock.ts';
import {
  runningSegment,
  STANDARD_PACING,
  steppedItem,
  type ViewNavAction,
} from './view-navigation.ts';

/*
 * The club's big screen moves from stop to stop. The same view may come up at several stops, so a
 * stop also names its part of the session.
 */

export interface ViewStop {
  readonly view: BlockView;
  /** Null for a view that no part of the session shows. */
  readonly segment: number | null;
}

export interface StopNav {
  /** The stop chosen by hand; null follows the session. */
  readonly manual: BlockView | null;
  readonly part: number | null;
  readonly segment?: number | null;
}

export type StopNavAction = ViewNavAction | { readonly type: 'BLOCK'; readonly segment: number };

export function pacingOrStandard(pacing: Pacing | null | undefined): Pacing {
  return pacing && pacingViews(pacing).length > 0 ? pacing : STANDARD_PACING;
}

export function viewStops(pacing: Pacing | null | undefined): ViewStop[] {
  return pacingOrStandard(pacing).segments.flatMap((part, segment) => {
    const view = segmentView(part);
    return view ? [{ view, segment }] : [];
  });
}

/** The stop of the big screen that shows a block, from 1; null when it has none. */
export function blockViewNumber(
  plan: Pick<PacingSnapshot, 'blocks' | 'staff_mode'>,
  instanceId: string,
): number | null {
  const pacing = snapshotPacing(plan);
  const segment = pacing ? segmentOfInstance(pacing, instanceId) : -1;
  if (segment === -1) return null;
  const at = viewStops(pacing).findIndex(stop => stop.segment === segment);
  return at === -1 ? null : at + 1;
}

/** The stop of the part that runs, or of the last one when the session is over. */
export function currentStop(
  pacing: Pacing,
  status: Pick<RunStatus, 'current'> | null,
): ViewStop | null {
  const part = status && runningSegment(pacing, status);
  const view = part && segmentView(part);
  return view ? { view, segment: pacing.segments.indexOf(part) } : null;
}

export function sameStop(a: ViewStop | null | undefined, b: ViewStop | null | undefined): boolean {
  return !!a && !!b && a.view === b.view && a.segment === b.segment;
}

export function shownStop(
  { manual, segment = null }: StopNav,
  followed: ViewStop | null,
  stops: readonly ViewStop[],
): ViewStop | null {
  if (manual === null) return followed ?? stops[0] ?? null;
  const chosen = { view: manual, segment };
  return stops.find(stop => sameStop(stop, chosen)) ?? firstStopOf(manual, stops) ?? chosen;
}

/** Choosing the stop that the session is at goes back to following it. */
export function stepStopNav(
  nav: StopNav,
  action: StopNavAction,
  followed: ViewStop | null,
  stops: readonly ViewStop[],
): StopNav {
  const shown = shownStop(nav, followed, stops);
  const chosen = chosenStop(action, shown, followed, stops);
  if (chosen === undefined || sameStop(chosen, shown)) return nav;
  const isFollowing = chosen === null || sameStop(chosen, followed);
  if (isFollowing && nav.manual === null) return nav;
  return {
    ...nav,
    manual: isFollowing ? null : chosen.view,
    segment: isFollowing ? null : chosen.segment,
  };
}

/** Where an action leads when the screen moves the session itself; null when it stays. */
export function resolveStop(
  action: StopNavAction,
  current: ViewStop | null,
  stops: readonly ViewStop[],
): ViewStop | null {
  const target =
    action.type === 'GOTO'
      ? firstStopOf(action.view, stops)
      : chosenStop(action, current, null, stops);
  return target && !sameStop(target, current) ? target : null;
}

/** From a picture book on to its questions and back: the number of that stop, from 1. */
export function storyQuestionsJump(
  delta: number,
  current: ViewStop | null,
  stops: readonly ViewStop[],
): number | null {
  const at = stops.findIndex(stop => sameStop(stop, current));
  const isStoryOrQuestions = ({ view }: ViewStop) => view === 'P2' || view === 'QA';
  if (current?.view === 'P2' && delta > 0) {
    const next = stops.findIndex((stop, i) => i > at && isStoryOrQuestions(stop));
    return stops[next]?.view === 'QA' ? next + 1 : null;
  }
  if (current?.view === 'QA' && delta < 0) {
    const before = stops.findLastIndex((stop, i) => i < at && isStoryOrQuestions(stop));
    return stops[before]?.view === 'P2' ? before + 1 : null;
  }
  return null;
}

/** The plan's block behind a view: that of the given part when it shows the view. */
export function planBlockForView(
  blocks: readonly PlanBlock[] | null | undefined,
  pacing: Pacing,
  view: BlockView,
  segment: number | null,
): PlanBlock | null {
  const shown = segmentForView(pacing, view, segment);
  if (!shown?.club_instance) return null;
  return blocks?.find(({ instance_id }) => instance_id === shown.club_instance) ?? null;
}

export function clubScreenMode({
  assessment_day,
}: Pick<ClassSession, 'assessment_day'>): 'ASSESSMENT_DAY' | 'LESSON' {
  return assessment_day ? 'ASSESSMENT_DAY' : 'LESSON';
}

/** Null follows the session; nothing when there is no such stop. */
function chosenStop(
  action: StopNavAction,
  shown: ViewStop | null,
  followed: ViewStop | null,
  stops: readonly ViewStop[],
): ViewStop | null | undefined {
  switch (action.type) {
    case 'FOLLOW':
      return null;
    case 'GOTO':
      if (followed?.view === action.view) return followed;
      return firstStopOf(action.view, stops) ?? { view: action.view, segment: null };
    case 'BLOCK':
      return stops.find(({ segment }) => segment === action.segment);
    case 'NTH':
      return stops[action.n - 1];
    case 'STEP':
      return steppedItem(
        stops,
        stops.findIndex(stop => sameStop(stop, shown)),
        action.delta,
      );
  }
}

function firstStopOf(view: BlockView, stops: readonly ViewStop[]): ViewStop | undefined {
  return stops.find(stop => stop.view === view);
}
