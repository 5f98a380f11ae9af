import { childrenText } from '../../../base/figure-text.ts';
import { presentChildren } from '../../assessment/queue/present-children.ts';
import { isEveryClassSplit } from '../../course/plan/block-types/block-type-effects.ts';
import { blockTypeOf } from '../../course/plan/block-types/block-types.ts';
import { shortLevelName } from '../../model/levels.ts';
import { levelOfUnplaced, mayBeInAnyLevel } from '../classes/taught-levels.ts';
import { trackOfStudent } from '../classes/team-members.ts';
import type { PartsDay } from './part-tasks.ts';

/**
 * In a group round every adult leads certain levels, and a child who was never placed is in none of
 * them. They sit with the youngest, among whom the score page lists them too. Null when everybody who is
 * here has a level.
 */
export function placeWithoutClass(day: PartsDay, blockId: string | undefined): string | null {
  const { config, records, session, timeline } = day;
  const block = timeline.blocks?.find(({ instance_id }) => instance_id === blockId);
  if (block?.block_type !== 'station_split' || block.only) return null;
  if (isEveryClassSplit(blockTypeOf(config, block), block)) return null;

  const first = levelOfUnplaced(records);
  const waiting = presentChildren(session, records.students).filter(
    child => !trackOfStudent(child, records.teams),
  );
  if (!first || waiting.length === 0) return null;
  // As long as most have no level, the big screen has pages for F2, too.
  const place = mayBeInAnyLevel(records)
    ? 'Beginners sit with F1, those who read words with F2'
    : `They sit with ${shortLevelName(first)} and join in`;
  return `Not in a class yet: ${childrenText(waiting.length)}. ${place}.`;
}
