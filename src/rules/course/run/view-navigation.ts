import { clamp } from '../../../base/clamp.ts';
import type { BlockView } from '../plan/block-types/block-catalogue.ts';
import { type Pacing, presetPacing, segmentView } from './pacing.ts';
import type { RunStatus } from './session-clock.ts';

/*
 * The adults' prompts show the view of the part that runs. An adult may turn to another one for a while,
 * stop by stop like the club's big screen: see `stop-navigation.ts`.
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
