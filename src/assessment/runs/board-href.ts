import { NEXT_BOARD } from '../../rules/assessment/hub/launch.ts';
import { href, type QueryInit } from '../../shell/routing/router.ts';

/** The way back to "To assess", from a run's `board` or the class session of its record. */
export function boardHref(board: string): string {
  return href('/assessment', boardQuery(board));
}

export function boardQuery(board: string): QueryInit {
  return { session: board === NEXT_BOARD ? undefined : board };
}
