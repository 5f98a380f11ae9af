import { NEXT_BOARD } from '../../rules/assessment/hub/launch.ts';
import { href, type QueryInit } from '../../shell/routing/router.ts';

/** The way back to "To assess", from a run's `board` or the class session of its record. */
export function boardHref(board: string): string {
  return href('/assessment', boardQuery(board));
}

export function boardQuery(board: string): QueryInit {
  const [session, ...block] = board.split(' ');
  return {
    session: session === NEXT_BOARD ? undefined : session,
    block: block.join(' ') || undefined,
  };
}
