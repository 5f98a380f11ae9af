import { childrenText } from '../../../base/figure-text.ts';
import { presentChildren } from '../../assessment/queue/present-children.ts';
import { isEveryClassSplit } from '../../course/plan/block-types/block-type-effects.ts';
import { blockTypeOf } from '../../course/plan/block-types/block-types.ts';
import { isFirstLessonBlock } from '../../course/plan/session-presets.ts';
import { shortLevelName } from '../../model/levels.ts';
import { levelOfUnplaced, mayBeInAnyLevel } from '../classes/taught-levels.ts';
import { teamOfStudent, trackOfStudent } from '../classes/team-members.ts';
import type { PartsDay } from './part-tasks.ts';

/**
 * In a group round and in the lesson after the first tests every adult leads certain levels, and a child who was never
 * placed is in none of them. They sit with the youngest, among whom the score page lists them too. Null when everybody
 * who is here has a level.
 */
export function placeWithoutClass(day: PartsDay, blockId: string | undefined): string | null {
  const { config, records, session, timeline } = day;
  const block = timeline.blocks?.find(({ instance_id }) => instance_id === blockId);
  if (!block || block.only) return null;
  const isAfterTests = !!timeline.plan && isFirstLessonBlock(timeline.plan, block);
  if (!isAfterTests && block.block_type !== 'station_split') return null;
  if (isEveryClassSplit(blockTypeOf(config, block), block)) return null;

  const first = levelOfUnplaced(records);
  const { students, teams } = records;
  const here = presentChildren(session, students);
  const waiting = here.filter(child => !trackOfStudent(child, teams));
  // Before the classes are made, a notice counts everybody who is in none.
  const isEarly = here.some(child => !waiting.includes(child) && !teamOfStudent(child, teams));
  if (isAfterTests && isEarly) return null;
  if (waiting.length === 0) return null;
  // The lessons may be taught before anybody was tested; on a day of tests, their results come first.
  if (!first && (isAfterTests || records.areLevelsToCome)) return null;
  // As long as most have no level, the big screen has pages for F2, too.
  const place =
    !first || mayBeInAnyLevel(records)
      ? 'Beginners sit with F1, those who read words with F2'
      : `They sit with ${shortLevelName(first)} and join in`;
  return `Not in a class yet: ${childrenText(waiting.length)}. ${place}.`;
}
