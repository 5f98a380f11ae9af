import { readyMadePlan } from '../../club/run/ready-made-plan.ts';
import { convertRemovedTypes } from '../../course/plan/block-types/block-type-effects.ts';
import { fillPlanLessons } from '../../course/plan/fill-plan-lessons.ts';
import { foldBuddyIntoStory } from '../../course/plan/fold-buddy-into-story.ts';
import { type LessonPlan, MAX_PLAN_BLOCKS } from '../../course/plan/lesson-plan.ts';
import { isGroupBlock, lessonRefOfBlock } from '../../course/plan/lessons/block-lessons.ts';
import { pickedLessons } from '../../course/plan/lessons/lesson-entries.ts';
import { removeBlock } from '../../course/plan/plan-edits.ts';
import { type ParsedPlan, parseStoredPlan } from '../../course/plan/plan-file.ts';
import { withPacingSnapshot } from '../../course/plan/plan-timing.ts';
import type { PacingSnapshot } from '../../course/run/pacing.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { StaffMode } from '../../model/club-constants.ts';
import type { ClassSummary } from './class-summaries.ts';
import { lessonCodeOf } from './lesson-choices.ts';
import type { PlanDay } from './plan-day.ts';

/* The plan that the builder opens with, and the form that every changed plan is brought into. */

export interface OpenedPlan {
  readonly plan: LessonPlan;
  /** It comes from a preset: nothing is stored, or nothing that can be read. */
  readonly isNew: boolean;
  /** Why the stored plan can't be read; empty when there is none or it can. */
  readonly unreadable: readonly string[];
}

export function openedPlan(
  day: PlanDay,
  sessions: readonly ClassSession[],
  deviceStaffMode?: StaffMode,
): OpenedPlan {
  const { session, config } = day;
  const stored = session?.club_plan && parseStoredPlan(session.club_plan, config);
  const chosen = stored?.ok
    ? { ...stored.schedule, lesson: day.week.slots.WHOLE?.lesson ?? null }
    : readyMadePlan({ config, sessions }, session, deviceStaffMode);
  const pacing = session?.timeline_run?.pacing;
  const plan = pacing ? asItIsRun(chosen, pacing) : chosen;
  const settled = settledPlan(plan, day);
  return {
    plan: settled.ok ? settled.schedule : plan,
    isNew: !stored?.ok && !pacing,
    unreadable: stored && !stored.ok ? stored.problems : [],
  };
}

/**
 * The plan as it is shown and stored. It passes the very check that it meets when it is opened
 * next: a plan that failed there would be lost whole.
 */
export function settledPlan(plan: LessonPlan, day: PlanDay): ParsedPlan {
  const usable = convertRemovedTypes(day.config, foldBuddyIntoStory(plan));
  const open = day.hasBegun ? usable : { ...usable, lessons: pickedLessons(usable) };
  const filled = day.lessonFor
    ? fillPlanLessons(open, day.classes, day.lessonFor, day.config)
    : usable;
  return parseStoredPlan(filled, day.config);
}

/**
 * An older plan without its reading buddies, to be stored so that the big screen runs what the
 * builder shows. Null when it has none; a session that has ended keeps its plan as it was taught.
 */
export function planToFold(session: ClassSession, config: ClubConfig): LessonPlan | null {
  const parsed = parseStoredPlan(session.club_plan, config);
  if (!parsed.ok || session.ended_at) return null;
  const folded = foldBuddyIntoStory(parsed.schedule);
  return folded !== parsed.schedule && parseStoredPlan(folded, config).ok ? folded : null;
}

/** Why an edit was refused; the check's own lines are written for plan files. */
export function refusalText({ blocks }: LessonPlan, problems: readonly string[]): string {
  const reason =
    blocks.length > MAX_PLAN_BLOCKS
      ? `A plan holds at most ${MAX_PLAN_BLOCKS} blocks. Delete one first.`
      : blocks.some(block => block.enabled)
        ? problems.join(' ')
        : 'At least one block must be on.';
  return `This change was not made. ${reason}`;
}

/** The plan of a file for this day: the day keeps its lesson, its adults and its decisions. */
export function planFromFile(page: LessonPlan, file: LessonPlan): LessonPlan {
  const { adapt: _adapt, adults: _adults, block_types: _types, lessons: _all, ...brought } = file;
  // The lessons that came next on another day would have every class repeat them.
  const lessons = pickedLessons(file);
  return {
    ...brought,
    lesson: page.lesson,
    staff_mode: page.staff_mode,
    ...(Object.keys(lessons).length > 0 && { lessons }),
    ...(page.adapt && { adapt: page.adapt }),
    ...(page.adults && { adults: page.adults }),
  };
}

/** What the plan says of blocks that the run doesn't have goes with them, or the check would fail. */
function asItIsRun(plan: LessonPlan, pacing: PacingSnapshot): LessonPlan {
  const running = new Set(pacing.blocks.map(block => block.instance_id));
  const left = plan.blocks.reduceRight(
    (result, block, index) =>
      running.has(block.instance_id) ? result : removeBlock(result, index),
    plan,
  );
  return withPacingSnapshot(left, pacing);
}

/** Says that a file was made for another lesson than the class has on this day; null when it wasn't. */
export function otherLessonText(
  day: PlanDay,
  page: LessonPlan,
  file: LessonPlan,
  { cls, lessons }: Pick<ClassSummary, 'cls' | 'lessons'>,
): string | null {
  if (!day.session || !file.lesson || !page.lesson || file.lesson === page.lesson) return null;
  const { pack } = day.week;
  // The plan's own lesson names no season, those of its classes do.
  const ofClasses = Object.values(file.lessons ?? {}).find(ref => ref?.lesson === file.lesson);
  // It is the calendar's, and the class may have been behind.
  const [own] = file.blocks.flatMap(
    block => (isGroupBlock(block) && lessonRefOfBlock(file, block, cls.key, cls.level)) || [],
  );
  const planned = lessonCodeOf(own ?? ofClasses ?? { pack, lesson: file.lesson }, cls.level);
  const taught = lessonCodeOf(lessons[0] ?? { pack, lesson: page.lesson }, cls.level);
  if (planned === taught) return null;
  return `The file was planned for lesson ${planned}; it will be used for ${taught}.`;
}
