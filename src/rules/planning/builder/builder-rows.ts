import { classTimelines } from '../../course/plan/classes/class-timelines.ts';
import type { ClassTimelineRow, ClassTimelines } from '../../course/plan/classes/timeline-rows.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import type { PlanDay } from './plan-day.ts';

/** The timelines as the builder draws them: nothing is said twice. */
export function builderTimelines(plan: LessonPlan, day: PlanDay): ClassTimelines {
  const timelines = classTimelines(plan, day.lessons, day.options);
  return new Map(
    [...timelines].map(([key, rows]) => [
      key,
      withoutEqualHalves(rows).map(row =>
        row.block_index === null ? row : withCardTitle(row, plan.blocks[row.block_index]!),
      ),
    ]),
  );
}

/** Two halves of a group split in which the class does the same are one row, of the whole time. */
function withoutEqualHalves(rows: readonly ClassTimelineRow[]): readonly ClassTimelineRow[] {
  return rows.flatMap((row, i) => {
    const [before, next] = [rows[i - 1], rows[i + 1]];
    if (before && areEqualHalves(before, row)) return [];
    if (!next || !areEqualHalves(row, next)) return row;
    const problems = [...row.problems, ...next.problems];
    // By the key of the second half, what is added after the row comes after both.
    return { ...row, key: next.key, half: null, minutes: row.minutes + next.minutes, problems };
  });
}

function areEqualHalves(first: ClassTimelineRow, second: ClassTimelineRow): boolean {
  return (
    first.half === 1 &&
    second.half === 2 &&
    first.block_index === second.block_index &&
    first.where === second.where &&
    first.what === second.what &&
    first.who === second.who &&
    first.default_who === second.default_who
  );
}

function withCardTitle(row: ClassTimelineRow, { block_type, content }: PlanBlock) {
  const title = block_type === 'custom_card' && content?.card_title;
  return title ? { ...row, label: title, what: '' } : row;
}
