import { clamp } from '../../../base/clamp.ts';
import type { BlockView } from '../plan/block-types/block-catalogue.ts';
import { type Pacing, pacingViews, presetPacing, segmentView } from './pacing.ts';
import type { RunStatus } from './session-clock.ts';

/*
 * The adults' timeline shows the view of the part that runs. An adult may turn to another one for a
 * while; `stop-navigation.ts` does the same for the club's big screen.
 */

export interface ViewNav {
  /** The view chosen by hand; null follows the session. */
  readonly manual: BlockView | null;
  /** The part that ran when it was chosen. */
  readonly part: number | null;
}

export type ViewNavAction =
  | { readonly type: 'FOLLOW' }
  | { readonly type: 'GOTO'; readonly view: BlockView }
  /** The n-th view, from 1. */
  | { readonly type: 'NTH'; readonly n: number }
  | { readonly type: 'STEP'; readonly delta: -1 | 1 };

export const VIEW_NAV_START: ViewNav = { manual: null, part: null };

export const STANDARD_PACING: Pacing = presetPacing('club_standard_120');
export const STANDARD_VIEWS: readonly BlockView[] = pacingViews(STANDARD_PACING);

export function viewsOfPacing(pacing: Pacing | null | undefined): readonly BlockView[] {
  const views = pacing ? pacingViews(pacing) : [];
  return views.length > 0 ? views : STANDARD_VIEWS;
}

/** The view of the part that runs, or of the last one when the session is over. */
export function currentViewOf(
  pacing: Pacing,
  status: Pick<RunStatus, 'current'> | null,
): BlockView | null {
  const segment = status && runningSegment(pacing, status);
  return segment ? segmentView(segment) : null;
}

export function runningSegment({ segments }: Pacing, { current }: Pick<RunStatus, 'current'>) {
  return segments[current?.index ?? segments.length - 1];
}

export function shownView(
  { manual }: ViewNav,
  followed: BlockView | null,
  views: readonly BlockView[] = STANDARD_VIEWS,
): BlockView | null {
  return manual ?? followed ?? views[0] ?? null;
}

export function isFollowingView({ manual }: ViewNav, view: BlockView | null): boolean {
  return manual === null || manual === view;
}

/** Choosing the view that the session shows anyway goes back to following it. */
export function stepViewNav(
  nav: ViewNav,
  action: ViewNavAction,
  followed: BlockView | null,
  views: readonly BlockView[] = STANDARD_VIEWS,
): ViewNav {
  const chosen = chosenView(nav, action, followed, views);
  if (chosen === undefined) return nav;
  const manual = chosen === followed ? null : chosen;
  return manual === nav.manual ? nav : { ...nav, manual };
}

/** A view chosen by hand is forgotten when the session goes on to another part. */
export function resetViewNavOnPart(nav: ViewNav, part: number | null): ViewNav {
  return part === nav.part ? nav : { manual: null, part };
}

export function viewNavKey(key: string): ViewNavAction | { readonly type: 'TOGGLE' } | null {
  switch (key) {
    case 't':
    case 'T':
      return { type: 'TOGGLE' };
    case '[':
      return { type: 'STEP', delta: -1 };
    case ']':
      return { type: 'STEP', delta: 1 };
    case '\\':
      return { type: 'FOLLOW' };
    default:
      return null;
  }
}

/** The item some places on from the given one, held at both ends. */
export function steppedItem<Item>(
  items: readonly Item[],
  from: number,
  delta: number,
): Item | undefined {
  return items[clamp(Math.max(0, from) + delta, 0, items.length - 1)];
}

/** Null follows the session; nothing when there is no such view. */
function chosenView(
  nav: ViewNav,
  action: ViewNavAction,
  followed: BlockView | null,
  views: readonly BlockView[],
): BlockView | null | undefined {
  switch (action.type) {
    case 'FOLLOW':
      return null;
    case 'GOTO':
      return action.view;
    case 'NTH':
      return views[action.n - 1];
    case 'STEP': {
      const shown = shownView(nav, followed, views);
      return steppedItem(views, shown ? views.indexOf(shown) : 0, action.delta);
    }
  }
}
