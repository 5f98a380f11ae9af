import { SEATS, type Seat } from '../../../model/club-constants.ts';
import { seatLabel } from '../../../model/seats.ts';
import { clockAt } from '../clock-text.ts';
import { sameLessonRef } from '../lessons/block-lessons.ts';
import { type PlanClass, planClassName } from './plan-classes.ts';
import type { ClassTimelineRow, ClassTimelines, RowProblem } from './timeline-rows.ts';

/** One class at the big screen, or with one adult, for some minutes. */
interface Use {
  readonly cls: PlanClass;
  readonly row: ClassTimelineRow;
  /** Classes of one level in the same part are taught together. */
  readonly group: string;
  readonly from_min: number;
  readonly to_min: number;
}

/** Adds a problem to each row whose class wants what another class has at that time. */
export function withClashes(
  timelines: ClassTimelines,
  classes: readonly PlanClass[],
  startClock: string,
): ClassTimelines {
  const uses = classes.flatMap(cls =>
    (timelines.get(cls.key) ?? []).flatMap(row => useOf(cls, row) ?? []),
  );
  const screenUses = uses.filter(({ row }) => row.on_screen);
  // Once for both halves of a round.
  const tableUses = uses.filter(({ row }) => !row.on_screen && row.half === 1);
  const problemsOf = (use: Use): RowProblem[] => [
    ...(use.row.on_screen ? clashes(use, screenUses, startClock, screenClash) : []),
    ...SEATS.filter(seat => use.row.who === seat).flatMap(seat => {
      const adultUses = uses.filter(({ row }) => row.who === seat);
      return clashes(use, adultUses, startClock, adultClash(seat));
    }),
    ...lessonClash(use, use.row.on_screen ? screenUses : tableUses),
  ];
  const problemsByRow = new Map(uses.map(use => [use.row, problemsOf(use)]));
  const withProblems = (row: ClassTimelineRow) => {
    const found = problemsByRow.get(row) ?? [];
    return found.length > 0 ? { ...row, problems: [...row.problems, ...found] } : row;
  };
  return new Map([...timelines].map(([key, rows]) => [key, rows.map(withProblems)]));
}

function useOf(cls: PlanClass, row: ClassTimelineRow): Use | null {
  // For a class without a lesson in the round nothing is taken from the others.
  const isIdle = row.lesson_set && row.lesson === null;
  if (row.whole || row.start_min === null || isIdle) return null;
  const part = row.class_block ? row.key : `${row.block_index} ${row.half}`;
  return {
    cls,
    row,
    group: `${part} ${cls.level}`,
    from_min: row.start_min,
    to_min: row.start_min + row.minutes,
  };
}

type Describe = (other: Use, from_min: number, to_min: number, when: string) => RowProblem;

function clashes(
  use: Use,
  others: readonly Use[],
  startClock: string,
  describe: Describe,
): RowProblem[] {
  return others.flatMap(other => {
    const from = Math.max(use.from_min, other.from_min);
    const to = Math.min(use.to_min, other.to_min);
    if (other.cls.key === use.cls.key || other.group === use.group || from >= to) return [];
    const when = `${clockAt(startClock, from)}–${clockAt(startClock, to)}`;
    return [describe(other, from, to, when)];
  });
}

const screenClash: Describe = (other, from_min, to_min, when) => ({
  kind: 'SCREEN',
  with: other.cls.key,
  from_min,
  to_min,
  text: `The big screen is also with ${planClassName(other.cls)} ${when}.`,
});

function adultClash(seat: Seat): Describe {
  return (other, from_min, to_min, when) => ({
    kind: 'ADULT',
    seat,
    with: other.cls.key,
    from_min,
    to_min,
    text: `${seatLabel(seat)} is also with ${planClassName(other.cls)} ${when}.`,
  });
}

/** Classes taught together have one lesson on the screen, on paper and in the adults' tasks: the first class's. */
function lessonClash(use: Use, uses: readonly Use[]): RowProblem[] {
  const together = uses.filter(each => each.group === use.group && each.row.lesson);
  if (!together.includes(use)) return [];
  const other = together.find(
    ({ cls, row }) => cls.key !== use.cls.key && !sameLessonRef(row.lesson, use.row.lesson),
  );
  if (!other) return [];
  const [own, others, shownFor] = [use, other, together[0]!].map(({ cls }) => planClassName(cls));
  const [where, shown] = use.row.on_screen
    ? ['at the big screen', 'The big screen shows']
    : ['at the tables', 'The prompts and the cards to print are for'];
  const text = `Two classes ${where} have different lessons (${own} and ${others}). ${shown} ${shownFor}'s lesson.`;
  return [{ kind: 'LESSON', with: other.cls.key, text }];
}
