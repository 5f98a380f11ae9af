/*
 * Turns the rows of one class into what it does in the session, adding whether the whole club
 * shares a part and whether it runs.
 */
import { isEveryClassBlock, isEveryClassSplit } from '../block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../block-types/block-types.ts';
import type { LessonPlan } from '../lesson-plan.ts';
import { type ClassRow, classRows, type PlanClass } from './plan-classes.ts';
import type { ClassTimelineRow } from './timeline-rows.ts';

/** What a class does, without what it holds or from when to when: enough to count it. */
export interface ClassPart extends ClassRow, Pick<ClassTimelineRow, 'whole' | 'enabled'> {}

export function classParts(
  { blocks, class_blocks }: Pick<LessonPlan, 'blocks' | 'class_blocks'>,
  cls: PlanClass,
  blockTypes?: TypesConfig,
): ClassPart[] {
  return classRows(blocks, class_blocks, cls.key, cls.level).flatMap(row => {
    // A part of the class's own has no block to look up, so it leaves before block_index is used.
    if (row.class_block) return [{ ...row, whole: false, enabled: true }];
    const block = blocks[row.block_index!]!;
    const type = blockTypeOf(blockTypes, block);
    const isTogether = isEveryClassSplit(type, block);
    // Groups made one for everybody would count twice, so the second half goes and the first loses
    // its half.
    if (isTogether && row.half === 2) return [];
    const whole = isEveryClassBlock(type, block);
    return [{ ...row, half: isTogether ? null : row.half, whole, enabled: block.enabled }];
  });
}
