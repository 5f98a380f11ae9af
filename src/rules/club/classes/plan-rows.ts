/*
 * Turns a session's stored plan into the rows of one class, ready to show, and counts how many of
 * them are done. The plan is parsed first; a season registry made from its blocks and the club's
 * sessions then settle the lessons, and the class's timeline, built from plan and lessons, is
 * mapped row by row. usualLeadSeat works on the finished rows of several such results, while
 * presetLabelOf needs only the session, or null.
 */
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import { classTimelines, type TimelineOptions } from '../../course/plan/classes/class-timelines.ts';
import { type PlanClass, whoLabel } from '../../course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../../course/plan/classes/timeline-rows.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { LessonsBySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import { seasonsInRoundOrder } from '../../course/plan/lessons/round-order.ts';
import { parseStoredPlan } from '../../course/plan/plan-file.ts';
import { SESSION_PRESETS } from '../../course/plan/session-presets.ts';
import { CLUB_TEMPLATE_PRESETS, templateForSession } from '../../course/plan/session-templates.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import { storyLessonCode } from '../../model/lesson-codes.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { type BlockCount, isRowDone } from './block-counts.ts';
import { planLessonSet } from './session-lesson-set.ts';
import { type LessonFacts, packOfWeek } from './session-lessons.ts';

export interface PlanRow {
  key: string;
  label: string;
  /**
   * The timeline row's own where, passed on as it is; the field called where below is a coarser
   * value worked out from whole and on_screen.
   */
  place: string;
  what: string;
  /**
   * WHOLE wins: a row for everyone that is also on the screen is WHOLE, not SCREEN.
   */
  where: 'WHOLE' | 'SCREEN' | 'AWAY';
  who: ClassTimelineRow['who'];
  who_text: string;
  minutes: number;
  start_clock: string | null;
  half: 1 | 2 | null;
  from_lesson: LessonId | null;
  comment: string | null;
  done: boolean;
}

/**
 * Both counts cover just the rows listed here, so a disabled part of the plan is in neither of
 * them.
 */
export interface PlanRows extends BlockCount {
  rows: PlanRow[];
}

export const WHERE_LABELS: Readonly<Record<PlanRow['where'], string>> = {
  WHOLE: 'Everyone',
  SCREEN: 'Big screen',
  AWAY: 'Away from the screen',
};

/** What a class does in a session's stored plan; null without a plan that can be read. */
export function sessionPlanRows(
  { config, sessions }: LessonFacts,
  session: ClassSession,
  cls: PlanClass,
  ofClub: SeasonRegistry,
): PlanRows | null {
  // A session without a plan stops at the first operand, and a plan that fails to parse has no ok;
  // the next line turns both into null.
  const parsed = session.club_plan && parseStoredPlan(session.club_plan, config);
  if (!parsed?.ok) return null;
  const plan = parsed.schedule;
  // From here on lessons are looked up through this registry, not through ofClub.
  const seasons = seasonsInRoundOrder(ofClub, plan.blocks);
  const week = session.week_number;
  // With this class alone in the list, a track can't take the lesson of another class of the same
  // level.
  const { lessons } = planLessonSet({
    config,
    sessions,
    week: seasons.lessonSetForWeek(config, week),
    session,
    classes: [cls],
    lessonOf: seasons.lessonOf,
  });
  const story = lessons.WHOLE && seasons.seasonOfLesson(lessons.WHOLE);
  const storyPack = story?.pack ?? packOfWeek(config, week);
  const options = { blockTypes: config, lessonOf: seasons.lessonOf };
  const rows = rowsOfClass(plan, cls, lessons, options).map((row): PlanRow => {
    // The test is against null because 0 is a real index. A row without a block has no comment and
    // is no story.
    const block = row.block_index === null ? undefined : plan.blocks[row.block_index];
    // The null check also carries the non-null assertion on from_lesson below.
    const isStory = block?.block_type === 'storytelling' && row.from_lesson !== null;
    const pack = row.lesson?.pack ?? storyPack;
    return {
      key: row.key,
      label: row.label,
      place: row.where,
      what: isStory ? `Story: ${storyLessonCode(pack, row.from_lesson!)}` : row.what,
      where: row.whole ? 'WHOLE' : row.on_screen ? 'SCREEN' : 'AWAY',
      who: row.who,
      who_text: whoLabel(row.who),
      minutes: row.minutes,
      start_clock: row.start_clock,
      half: row.half,
      from_lesson: row.from_lesson,
      comment: block?.comment ?? null,
      done: isRowDone(session, plan, row, cls),
    };
  });
  return { rows, done: rows.filter(row => row.done).length, total: rows.length };
}

function rowsOfClass(
  plan: LessonPlan,
  cls: PlanClass,
  lessons: LessonsBySlot,
  options: TimelineOptions,
): ClassTimelineRow[] {
  const timelines = classTimelines(plan, lessons, { ...options, classes: [cls] });
  // A class that the timelines don't know gets an empty list, which counts as 0 of 0.
  return (timelines.get(cls.key) ?? []).filter(row => row.enabled);
}

/** The seat that most often leads what the class does by itself; of equals the earlier seat. */
export function usualLeadSeat(plans: readonly (PlanRows | null)[]): Seat | null {
  const own = plans.flatMap(plan => plan?.rows ?? []).filter(row => row.where !== 'WHOLE');
  const counts = SEATS.map(seat => own.filter(row => row.who === seat).length);
  const most = Math.max(...counts);
  // With counts that begin 1, 3, 3 the highest is 3 and indexOf finds the second seat first.
  // Without the check for 0, a class with no rows of its own would get the first seat.
  return most > 0 ? SEATS[counts.indexOf(most)]! : null;
}

/** The preset that a session follows until somebody plans it. */
export function presetLabelOf(session: ClassSession | null): string {
  const preset = session ? CLUB_TEMPLATE_PRESETS[templateForSession(session)] : 'club_standard_120';
  return SESSION_PRESETS[preset].label;
}
