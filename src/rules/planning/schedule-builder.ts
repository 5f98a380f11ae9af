import type { TypesConfig } from '../course/plan/block-types/block-types.ts';
import { updateClassBlock } from '../course/plan/classes/class-part-edits.ts';
import { PLAN_CLASS_KEYS } from '../course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow, ClassTimelines } from '../course/plan/classes/timeline-rows.ts';
import type { LessonPlan } from '../course/plan/lesson-plan.ts';
import { setBlockMinutes } from '../course/plan/plan-edits.ts';

/* The timelines of the classes as the planner draws them: side by side, and row by row. */

export interface ScheduleGridRow {
  readonly block_index: number;
  readonly label: string;
  readonly start_clock: string | null;
  readonly minutes: number;
  readonly enabled: boolean;
  readonly whole: boolean;
  /** By class key: no row, one, or the two halves of a group split. */
  readonly cells: ReadonlyMap<string, readonly ClassTimelineRow[]>;
}

/** A place between two rows of a class where something can be added. */
export interface RowGap {
  /** The key of the row before; empty at the top. */
  readonly after: string;
  /** Where a block for every class goes in the plan; null where none may. */
  readonly every_at: number | null;
}

/** One line for each block of the plan, told as the first class that has it sees it. */
export function scheduleGridRows(
  timelines: ClassTimelines,
  keys: readonly string[] = PLAN_CLASS_KEYS,
): ScheduleGridRow[] {
  const rowsOf = (key: string) => timelines.get(key) ?? [];
  const firstRows = new Map<number, ClassTimelineRow>();
  for (const row of keys.flatMap(rowsOf)) {
    if (row.block_index === null || firstRows.has(row.block_index)) continue;
    firstRows.set(row.block_index, row);
  }
  return [...firstRows]
    .sort(([a], [b]) => a - b)
    .map(([block_index, first]) => ({
      block_index,
      label: first.label,
      start_clock: first.start_clock,
      minutes: rowMinutes(first),
      enabled: first.enabled,
      whole: first.whole,
      cells: new Map(
        keys.map(key => [key, rowsOf(key).filter(row => row.block_index === block_index)]),
      ),
    }));
}

/** The parts that only one class does, class by class. */
export function classBlockRows(
  timelines: ClassTimelines,
  keys: readonly string[] = PLAN_CLASS_KEYS,
): { track: string; row: ClassTimelineRow }[] {
  return keys.flatMap(track =>
    (timelines.get(track) ?? []).filter(row => row.class_block).map(row => ({ track, row })),
  );
}

/** The gap before each row, and the one after the last. */
export function rowGaps(
  rows: readonly ClassTimelineRow[],
  blockCount: number,
): { gaps: RowGap[]; end: RowGap } {
  return {
    gaps: rows.map((row, i) => ({
      after: rows[i - 1]?.key ?? '',
      every_at: row.half === 2 ? null : row.block_index,
    })),
    end: { after: rows.at(-1)?.key ?? '', every_at: blockCount },
  };
}

/** Where a block for one class goes in the plan: behind the last plan block up to that row. */
export function classOnlyInsertIndex(rows: readonly ClassTimelineRow[], after: string): number {
  const upToRow = rows.slice(0, rows.findIndex(row => row.key === after) + 1);
  return (upToRow.findLast(row => row.block_index !== null)?.block_index ?? -1) + 1;
}

/** Half of a group split stands for the whole block. */
export function rowMinutes(row: ClassTimelineRow): number {
  return row.half_of ?? row.minutes;
}

export function setRowMinutes(
  plan: LessonPlan,
  row: ClassTimelineRow,
  minutes: number,
  config?: TypesConfig,
): LessonPlan {
  if (row.class_block) return updateClassBlock(plan, row.class_block.id, { minutes });
  return row.block_index === null ? plan : setBlockMinutes(plan, row.block_index, minutes, config);
}

export function changeRowMinutes(
  plan: LessonPlan,
  row: ClassTimelineRow,
  step: 1 | -1,
  config?: TypesConfig,
): LessonPlan {
  return setRowMinutes(plan, row, rowMinutes(row) + step, config);
}

export function problemCount(rows: readonly ClassTimelineRow[]): number {
  return rows.reduce((count, row) => count + row.problems.length, 0);
}
