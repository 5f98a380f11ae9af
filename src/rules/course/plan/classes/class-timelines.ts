/*
 * Builds a timeline for each class in three steps. First the block types are applied to the plan
 * and its blocks are timed; then the parts of each class become rows with place, content, lead and
 * length, which are set on the clock; last, the timelines are compared with each other for
 * clashes. A row comes either from a block of the plan or from a part that the class does by
 * itself. Nothing is kept between calls, and the stored plan is not changed.
 */
import type { ThemePackId } from '../../../model/club-constants.ts';
import type { ClubTier } from '../../../model/tiers.ts';
import { TYPED_BLOCK } from '../block-types/block-catalogue.ts';
import {
  applyBlockTypes,
  changedPlace,
  changedWho,
  isEveryClassBlock,
  isEveryClassSplit,
} from '../block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../block-types/block-types.ts';
import type { LessonPlan, PlanBlock } from '../lesson-plan.ts';
import { blockShowsLesson, lessonRefOfBlock } from '../lessons/block-lessons.ts';
import {
  type LessonLookup,
  type LessonsBySlot,
  lessonOfClass,
  withChosenLesson,
} from '../lessons/lessons-by-slot.ts';
import { type PlanTiming, planTiming } from '../plan-timing.ts';
import { CLASS_BLOCK_DEFAULTS, type ClassBlock } from './class-only-parts.ts';
import { type ClassPart, classParts } from './class-parts.ts';
import { PLAN_CLASSES, type PlanClass, whoFor } from './plan-classes.ts';
import { rowContent } from './row-content.ts';
import { type TimedRow, timeClassRows } from './time-class-rows.ts';
import { withClashes } from './timeline-clashes.ts';
import type { ClassTimelineRow, ClassTimelines, RowProblem } from './timeline-rows.ts';

/*
 * Where every class is during the session, what it does, who leads it and from when to when, with
 * a warning wherever the plan can't work.
 */

export interface TimelineOptions {
  readonly classes?: readonly PlanClass[];
  readonly blockTypes?: TypesConfig;
  /** Finds the lessons that the plan gives single classes. */
  readonly lessonOf?: LessonLookup;
  readonly pack?: ThemePackId;
  /** Levels without children: nobody needs to lead them. */
  readonly empty?: readonly ClubTier[];
}

export function classTimelines(
  stored: LessonPlan,
  lessons: LessonsBySlot,
  options: TimelineOptions = {},
): ClassTimelines {
  const classes = options.classes ?? PLAN_CLASSES;
  const { blockTypes, empty = [] } = options;
  // Timing and rows must both read these changed blocks, since rows find their block and its start
  // by the same index.
  const plan = blockTypes
    ? { ...stored, blocks: applyBlockTypes(blockTypes, stored.blocks) }
    : stored;
  const timing = planTiming(plan, blockTypes);
  const timelines = new Map(
    classes.map(cls => {
      const rows = classTimelineRows(plan, cls, lessons, timing, options);
      return [cls.key, timeClassRows(rows, plan.start_clock, timing.total_min)];
    }),
  );
  // Classes without children still get a timeline, but they take no part in the search for
  // clashes.
  const withChildren = classes.filter(cls => !cls.is_empty && !empty.includes(cls.level));
  return withClashes(timelines, withChildren, plan.start_clock);
}

export function timelineProblems(
  timelines: ClassTimelines,
): { track: string; row: ClassTimelineRow; problem: RowProblem }[] {
  return [...timelines].flatMap(([track, rows]) =>
    rows.flatMap(row => row.problems.map(problem => ({ track, row, problem }))),
  );
}

function classTimelineRows(
  plan: LessonPlan,
  cls: PlanClass,
  lessons: LessonsBySlot,
  timing: PlanTiming,
  options: TimelineOptions,
): TimedRow[] {
  return classParts(plan, cls, options.blockTypes).map(row => {
    if (row.class_block) return partRow(row, row.class_block);
    const block = plan.blocks[row.block_index!]!;
    const start = timing.blocks[row.block_index!]!.start_min;
    return blockRow(plan, block, row, start, cls, lessons, options);
  });
}

/**
 * The part brings its own texts and length. It has no planned start, because its time depends on
 * the rows before it in its class.
 */
function partRow(row: ClassPart, part: ClassBlock): TimedRow {
  return {
    ...row,
    half_of: null,
    label: part.title,
    where: part.where,
    what: '',
    who: part.who,
    default_who: CLASS_BLOCK_DEFAULTS[part.kind].who,
    from_lesson: null,
    lesson_set: false,
    on_screen: false,
    minutes: part.minutes,
    planned_min: null,
  };
}

function blockRow(
  plan: LessonPlan,
  block: PlanBlock,
  row: ClassPart,
  blockStart: number | null,
  cls: PlanClass,
  weekLessons: LessonsBySlot,
  { blockTypes, lessonOf, pack }: TimelineOptions,
): TimedRow {
  const type = blockTypeOf(blockTypes, block);
  // Three cases: undefined means the plan says nothing and the week's lesson holds, null means no
  // lesson, and a reference names another one.
  const chosen = lessonRefOfBlock(plan, block, cls.key, cls.level);
  const lessons =
    chosen !== undefined && lessonOf
      ? withChosenLesson(
          weekLessons,
          block,
          chosen && (lessonOf(chosen.pack, chosen.lesson) ?? null),
        )
      : weekLessons;
  // Only the kind of block is passed on, so the block's other fields, such as the class it is for,
  // can't sway the answer.
  const isShared = isEveryClassBlock(type, { block_type: block.block_type });
  const content = rowContent(block, row.half, cls.level, lessons, isShared, plan.staff_mode);

  const isTyped = block.block_type === TYPED_BLOCK;
  // A typed block takes its place from its type. Other blocks do so only where the type changes
  // it, and otherwise keep what their content says.
  const place = isTyped ? type.place : changedPlace(type);
  const on_screen = place ? place !== 'AWAY' : content.on_screen;
  // A block moved away from the big screen can't keep the place text of its content, which would
  // still name the screen.
  const isPlaceOfType = isTyped || (content.on_screen && !on_screen);
  const whereOfType = on_screen ? 'Big screen' : 'Away from the screen';
  const lead = (isTyped ? type.who : changedWho(type)) ?? content.who;
  // With two adults there is no T3, so T2 steps in. A lead set in the plan goes before this
  // default and is not converted.
  const default_who = plan.staff_mode === '2_ADULTS' && lead === 'T3' ? 'T2' : lead;

  const weekLesson = lessonOfClass(weekLessons, cls.level);
  const ofWeek = pack && weekLesson ? { pack, lesson: weekLesson.lesson_id } : null;
  // Without a lesson to show, the row gets no lesson field at all, which differs from null, a
  // lesson that is missing.
  const hasLesson = blockShowsLesson(block) && !isEveryClassSplit(type, block);

  const { duration_min } = block;
  // The second half takes what is left, so no minute is lost: 27 gives 13 and 14, and a split
  // planned at minute 5 has its second half at 18.
  const firstHalf = Math.floor(duration_min / 2);
  const isSecond = row.half === 2;
  return {
    ...row,
    half_of: row.half && duration_min,
    label: type.name,
    where: isPlaceOfType ? whereOfType : content.where,
    what: content.what,
    who: whoFor(plan.who, row.key, cls.key, cls.level) ?? default_who,
    default_who,
    from_lesson: content.lesson?.lesson_id ?? null,
    ...(hasLesson && { lesson: chosen === undefined ? ofWeek : chosen }),
    lesson_set: chosen !== undefined,
    on_screen,
    minutes: row.half === null ? duration_min : isSecond ? duration_min - firstHalf : firstHalf,
    planned_min: blockStart === null ? null : blockStart + (isSecond ? firstHalf : 0),
  };
}
