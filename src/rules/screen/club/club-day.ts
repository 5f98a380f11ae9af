import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { reviewSoundsFromSkillChecks } from '../../assessment/skill/review-sounds.ts';
import { type BandRow, classesByBand, planClasses } from '../../club/classes/band-rows.ts';
import { planLessonSet } from '../../club/classes/session-lesson-set.ts';
import { mentorIds } from '../../course/buddies/buddy-pairing.ts';
import type { LessonSet } from '../../course/calendar/lesson-sets.ts';
import { sessionWholeSlot } from '../../course/calendar/lesson-slots.ts';
import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import type { WrittenPack } from '../../course/lesson/season-pack.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import type { BlockView } from '../../course/plan/block-types/block-catalogue.ts';
import { sameLessonForEveryClass } from '../../course/plan/block-types/block-type-effects.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { applyBlockSettings } from '../../course/plan/lessons/applied-lesson.ts';
import { blendedBlockContent } from '../../course/plan/lessons/blended-lesson.ts';
import {
  blockLessonsByTrack,
  type SeatClasses,
  seatClassesOfBlock,
} from '../../course/plan/lessons/block-lesson-scripts.ts';
import {
  everySlot,
  firstLessonTrack,
  type LessonsBySlot,
} from '../../course/plan/lessons/lessons-by-slot.ts';
import type { AppliedBlock, SettingsContext } from '../../course/plan/lessons/setting-effects.ts';
import { planBlockForView, type ViewStop } from '../../course/run/stop-navigation.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { Band } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import type { ClubRun } from './club-run.ts';

/** What the club screen reads of a club. */
export interface ClubScreenRecords {
  readonly sessions: readonly ClassSession[];
  readonly students: readonly Student[];
  readonly observations: readonly LiveObservation[];
  readonly plans: readonly NextStepPlan[];
  readonly teams: readonly Team[];
  /** Minutes of home practice a day; nothing when the device record is missing. */
  readonly homeCap: number | undefined;
}

/** One class session with its lessons and its run: all that a view is worked out from. */
export interface ClubDay {
  readonly seasons: SeasonRegistry;
  readonly config: ClubConfig;
  readonly records: ClubScreenRecords;
  readonly session: ClassSession;
  readonly run: ClubRun;
  readonly pack: WrittenPack;
  readonly weekLesson: LessonScript;
  /** The lessons of each class; null in a week without one, which shows the sample lesson. */
  readonly set: LessonSet | null;
  /** The lesson of the session's whole-class slot. */
  readonly lesson_id: LessonId;
  readonly classes: readonly PlanClass[];
  readonly bands: readonly BandRow[];
  /** The class whose story is told, where the classes have different ones. */
  readonly chosenClass: Band | null;
}

/** A view of the day: its block, the lessons of that block, and what its settings make of them. */
export interface ClubView {
  readonly view: BlockView;
  readonly block: PlanBlock | null;
  readonly lessons: LessonsBySlot;
  readonly seatClasses: SeatClasses;
  readonly content: AppliedBlock;
  /** The lesson whose cards and words the slots add. */
  readonly cardsLesson: LessonId;
  /** The questions stand in place of their picture book. */
  readonly isInPlace: boolean;
}

export function clubDayOf(
  given: Pick<ClubDay, 'seasons' | 'config' | 'records' | 'session' | 'run' | 'chosenClass'>,
  sampleLesson: LessonScript,
): ClubDay {
  const { seasons, config, records, session } = given;
  const week = session.week_number;
  const lesson = seasons.lessonForWeek(config, week);
  const weekLesson = lesson ?? sampleLesson;
  const classes = planClasses(records.teams);
  const set =
    lesson &&
    planLessonSet({
      week: seasons.lessonSetForWeek(config, week),
      config,
      session,
      sessions: records.sessions,
      classes,
      packOf: ({ week_number }) => seasons.skinForWeek(config, week_number),
      lessonOf: seasons.lessonOf,
    });
  return {
    ...given,
    pack: seasons.seasonForWeek(config, week),
    weekLesson,
    set,
    lesson_id: sessionWholeSlot(config, session)?.lesson ?? weekLesson.lesson_id,
    classes,
    bands: classesByBand(records.teams),
  };
}

export function clubViewOf(day: ClubDay, stop: ViewStop, questionsInPlace = false): ClubView {
  const { config, records, run, session, weekLesson } = day;
  const isInPlace = questionsInPlace && stop.view === 'P2';
  const view = isInPlace ? 'QA' : stop.view;
  const block = blockOfStop(run, stop);
  const lessons = lessonsOfBlock(day, block);
  const { blocks, staff_mode } = run;
  const plan = { ...run.plan, blocks, staff_mode, blockTypes: config };
  const seatClasses = block
    ? seatClassesOfBlock(plan, block.instance_id, lessons, day.classes)
    : {};
  const context: SettingsContext = {
    lesson_id: day.lesson_id,
    season: day.pack.lessons,
    staff_mode,
    review_sounds: reviewSoundsFromSkillChecks(
      records.plans,
      records.students,
      session.session_date,
    ),
  };
  const content =
    blendedBlockContent(lessons, block, context, view, seatClasses) ??
    applyBlockSettings(weekLesson, block, context, view);
  const leading = day.set && lessons[view === 'P1' ? firstLessonTrack(lessons) : 'WHOLE'];
  const cardsLesson = leading?.lesson_id ?? day.lesson_id;
  return { view, block, lessons, seatClasses, content, cardsLesson, isInPlace };
}

export function blockOfStop(
  { blocks, pacing }: ClubRun,
  { view, segment }: ViewStop,
): PlanBlock | null {
  return planBlockForView(blocks, pacing, view, segment);
}

export function lessonsOfBlock(day: ClubDay, block: PlanBlock | null): LessonsBySlot {
  const { set, run, config, chosenClass } = day;
  const ofClasses = set?.lessons ?? everySlot(day.weekLesson);
  if (!block) return ofClasses;
  const planned =
    set && run.plan
      ? blockLessonsByTrack(
          run.plan,
          block.instance_id,
          ofClasses,
          day.seasons.lessonOf,
          day.classes,
        )
      : ofClasses;
  const lessons = sameLessonForEveryClass(config, block, planned);
  const chosen = block.block_type === 'storytelling' && chosenClass && lessons[chosenClass];
  return chosen ? { ...lessons, WHOLE: chosen } : lessons;
}

export function presentChildren({ session, records }: ClubDay): Student[] {
  const present = presentIds(session);
  return records.students.filter(child => child.active && present.has(child.student_id));
}

/** The Book Circle meets whenever a mentor is there. */
export function hasBookCircle(day: ClubDay): boolean {
  return mentorIds(presentChildren(day)).size > 0;
}
