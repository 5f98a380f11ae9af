import { countText } from '../../../base/figure-text.ts';
import type { ClassSession } from '../../model/class-session.ts';

export interface BlockTypeUsage {
  /** The sessions whose plan has a block of the type. */
  readonly sessions: number;
  readonly not_ended: number;
}

export function blockTypeUsage(
  sessions: readonly Pick<ClassSession, 'club_plan' | 'ended_at'>[],
  id: string,
): BlockTypeUsage {
  const using = sessions.filter(({ club_plan }) =>
    club_plan?.blocks.some(block => (block.type_id ?? block.block_type) === id),
  );
  return { sessions: using.length, not_ended: using.filter(({ ended_at }) => !ended_at).length };
}

export function usageText({ sessions, not_ended }: BlockTypeUsage): string {
  if (sessions === 0) return 'Not used in any session.';
  return `Used in ${countText(sessions, 'session')} (${not_ended} not ended).`;
}
