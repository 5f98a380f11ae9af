import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { reviewSoundsFromSkillChecks } from '../../assessment/skill/review-sounds.ts';
import { type BandRow, classesByBand, questionCardChips } from '../../club/classes/band-rows.ts';
import { classesOnItsDay } from '../../club/classes/default-teams.ts';
import { isNobodyAtScreen } from '../../club/classes/empty-classes.ts';
import { hasNoLesson } from '../../club/classes/group-rounds.ts';
import {
  lessonsOfBlock,
  type TaughtPlan,
  taughtPlanOf,
} from '../../club/classes/session-blocks.ts';
import {
  classesWithChildren,
  levelsWithoutChildren,
  planClassesOf,
} from '../../club/classes/taught-levels.ts';
import type { PartsDay } from '../../club/run/part-tasks.ts';
import { mentorIds } from '../../course/buddies/buddy-pairing.ts';
import { type LessonScript, screenOf } from '../../course/lesson/lesson-script.ts';
import { extraSpiralSounds, lessonSetSheets } from '../../course/lesson/lesson-sheets.ts';
import type { WrittenPack } from '../../course/lesson/season-pack.ts';
import type { SeasonRegistry } from '../../course/lesson/season-registry.ts';
import {
  type BlockView,
  LEFT_GROUP_SCREENS,
} from '../../course/plan/block-types/block-catalogue.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { SeatClasses } from '../../course/plan/classes/seat-classes.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { applyBlockSettings } from '../../course/plan/lessons/applied-lesson.ts';
import { blendedBlockContent } from '../../course/plan/lessons/blended-lesson.ts';
import {
  firstLessonTrack,
  type LessonsBySlot,
  withoutEmptyLevels,
} from '../../course/plan/lessons/lessons-by-slot.ts';
import { seasonsInRoundOrder } from '../../course/plan/lessons/round-order.ts';
import type { AppliedBlock, SettingsContext } from '../../course/plan/lessons/setting-effects.ts';
import { isFirstLessonBlock } from '../../course/plan/session-presets.ts';
import type { SharedWarmUp } from '../../course/run/adult-scripts.ts';
import {
  planBlockForView,
  sameStop,
  storyQuestionsJump,
  type ViewStop,
} from '../../course/run/stop-navigation.ts';
import { storyBlockBefore } from '../../course/story/story-sequence.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Seat, StaffMode } from '../../model/club-constants.ts';
import type { Band } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import { classReader } from '../class-texts.ts';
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
  /** Missing without the device record. */
  readonly deviceId?: string | undefined;
  /** The adults with a profile on this device. */
  readonly teachers?: readonly ClubAdult[];
}

interface ClubAdult {
  readonly teacher_id: string;
  readonly display_name: string;
  readonly seat: Seat | null;
}

/** One class session with its lessons and its run: all that a view is worked out from. */
export interface ClubDay extends Pick<TaughtPlan, 'set' | 'dayLesson' | 'pack'> {
  readonly seasons: SeasonRegistry;
  readonly config: ClubConfig;
  readonly records: ClubScreenRecords;
  readonly session: ClassSession;
  /** The day of the look, which may be at a session to come. */
  readonly today: string;
  readonly run: ClubRun;
  readonly taught: TaughtPlan;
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
  readonly content: AppliedBlock;
  /** The lesson that the view as a whole follows; its cards and words are added to the slots. */
  readonly leading: LessonScript;
  /** What the class at the screen takes, and in a group round which class that is. */
  readonly atScreen: {
    readonly track: Track | null;
    readonly lesson: LessonScript;
    readonly season: WrittenPack;
  };
  /** The plan gives the class at the screen no lesson on purpose. */
  readonly hasNoLesson: boolean;
  /** The class that would work at the screen has no children yet. */
  readonly isNobodyAtScreen: boolean;
  /** What the block leads on to stands in its place: see `viewsInPlace`. */
  readonly isInPlace: boolean;
}

export function clubDayOf(
  given: Pick<
    ClubDay,
    'seasons' | 'config' | 'records' | 'session' | 'today' | 'run' | 'chosenClass'
  >,
  sampleLesson: LessonScript,
): ClubDay {
  const { config, session, today, run, chosenClass } = given;
  const seasons = seasonsInRoundOrder(given.seasons, run.blocks);
  const { sessions } = given.records;
  const records = classesOnItsDay(given.records, session, today);
  const classes = planClassesOf(records);
  const { plan } = run;
  const taught = taughtPlanOf(
    { seasons, config, session, sessions, classes, plan, teller: chosenClass, today },
    sampleLesson,
  );
  const { set, dayLesson, pack } = taught;
  const bands = classesByBand(classesWithChildren(records));
  return { ...given, seasons, records, taught, set, dayLesson, pack, classes, bands };
}

/** The same day for what its adults do in each part. */
export function partsOfClubDay({ config, records, session, run }: ClubDay): PartsDay {
  const { teachers = [] } = records;
  return { config, records: { ...records, teachers }, session, timeline: run };
}

/**
 * What a stop shows one after the other: a picture book its questions, unless the plan has them in a part of their
 * own, and the card at the end of the first day the lesson that it announces.
 */
export function viewsInPlace(day: ClubDay, stop: ViewStop): readonly BlockView[] {
  if (stop.view === 'P2') return questionsInPlan(day, 1, stop) === null ? ['P2', 'QA'] : ['P2'];
  if (!isFirstLesson(day, blockOfStop(day.run, stop))) return [stop.view];
  const empty = levelsWithoutChildren(day.records);
  const rounds = (['B1', 'B2'] as const).filter(group => !empty.includes(group));
  return [stop.view, 'P1', ...rounds.map(group => LEFT_GROUP_SCREENS[group])];
}

/** On a day without any lesson the card has none to announce. */
function isFirstLesson({ run: { plan }, set }: ClubDay, block: PlanBlock | null): boolean {
  return !!plan && !!set && !!block && isFirstLessonBlock(plan, block);
}

/** `led` is the one of `viewsInPlace` that the adult has gone on to. */
export function clubViewOf(day: ClubDay, stop: ViewStop, led: BlockView = stop.view): ClubView {
  const { config, run, dayLesson, taught } = day;
  // A group's pages go when it turns out to have no children.
  const isInPlace = led !== stop.view && viewsInPlace(day, stop).includes(led);
  const view = isInPlace ? led : stop.view;
  const block = blockOfStop(run, stop);
  const empty = levelsWithoutChildren(day.records);
  const lessons = withoutEmptyLevels(lessonsOfBlock(taught, block), empty);
  const leading = lessons[view === 'P1' ? firstLessonTrack(lessons) : 'WHOLE'] ?? dayLesson;
  const parts = { view, block, lessons, leading };
  const content = contentOf(day, parts, run.staff_mode);
  return {
    ...parts,
    content,
    atScreen: atScreenOf(day, parts, content.lesson),
    hasNoLesson: hasNoLesson(taught, block),
    isNobodyAtScreen: isNobodyAtScreen(config, block, day.records),
    isInPlace,
  };
}

/** Who is asked a story question of their own, on the screen and for the adults. */
export function askedGroups({ records }: Pick<ClubDay, 'records'>): BandRow[] {
  const empty = levelsWithoutChildren(records);
  return questionCardChips(
    classesWithChildren(records),
    TRACKS.filter(track => !empty.includes(track)),
  );
}

/** What decides the cards of the view's warm-up, on the screen and for the adults. */
export function sharedWarmUpOf(
  { set }: Pick<ClubDay, 'set'>,
  { leading, lessons, content }: ClubView,
): SharedWarmUp {
  return {
    lesson_id: leading.lesson_id,
    ...(content.signal && { signal: content.signal }),
    ...(set && { warmup: extraSpiralSounds(lessonSetSheets({ ...set, lessons })) }),
  };
}

/** What the block's settings make of its lessons. `seatClasses` decides only what the adults read. */
export function contentOf(
  day: ClubDay,
  { view, block, lessons, leading }: Pick<ClubView, 'view' | 'block' | 'lessons' | 'leading'>,
  staff_mode: StaffMode,
  seatClasses: SeatClasses = {},
): AppliedBlock {
  const { records, session, dayLesson, seasons } = day;
  const context: SettingsContext = {
    lesson_id: dayLesson.lesson_id,
    season: (seasons.seasonOfLesson(leading) ?? day.pack).lessons,
    staff_mode,
    review_sounds: reviewSoundsFromSkillChecks(
      records.plans,
      records.students,
      session.session_date,
    ),
  };
  return (
    blendedBlockContent(lessons, block, context, view, seatClasses) ??
    applyBlockSettings(dayLesson, block, context, view)
  );
}

/** In a group round one class works at the screen, and it may be at another lesson than the others. */
function atScreenOf(
  { seasons, pack }: ClubDay,
  { view, lessons, leading }: Pick<ClubView, 'view' | 'lessons' | 'leading'>,
  shown: LessonScript,
): ClubView['atScreen'] {
  const round = view === 'P3' || view === 'P4' ? screenOf(shown, view) : null;
  const track = round?.big_screen_ui.left.track ?? null;
  const lesson = (track && lessons[track]) ?? leading;
  return { track, lesson, season: seasons.seasonOfLesson(lesson) ?? pack };
}

export function blockOfStop(
  { blocks, pacing }: ClubRun,
  { view, segment }: ViewStop,
): PlanBlock | null {
  return planBlockForView(blocks, pacing, view, segment);
}

/**
 * From a picture book on to its questions and back: the number of that stop, from 1. Null where other parts of the plan
 * lie between them: a step would leave those out, and their lessons would count as taught.
 */
export function questionsBeside(
  day: Pick<ClubDay, 'run' | 'config'>,
  delta: number,
  stop: ViewStop,
): number | null {
  const paired = questionsInPlan(day, delta, stop);
  const from = day.run.stops.findIndex(other => sameStop(other, stop)) + 1;
  return paired !== null && Math.abs(paired - from) === 1 ? paired : null;
}

function questionsInPlan(
  { run, config }: Pick<ClubDay, 'run' | 'config'>,
  delta: number,
  stop: ViewStop,
): number | null {
  const paired = storyQuestionsJump(delta, stop, run.stops);
  if (paired === null) return null;
  const questions = blockOfStop(run, delta > 0 ? run.stops[paired - 1]! : stop);
  const asked = storyBlockBefore(run.blocks, questions?.instance_id, config);
  // A second book, in a block of the club's own type, comes between them.
  return asked && asked.block_type !== 'storytelling' ? null : paired;
}

/** What the class may read of the adults' own words. */
export function dayReader({ records }: ClubDay): (text: string) => boolean {
  return classReader(records.students.map(child => child.display_name));
}

export function childrenOfDay({ session, records }: ClubDay): Student[] {
  const present = presentIds(session);
  return records.students.filter(child => child.active && present.has(child.student_id));
}

/** The Book Circle meets whenever a mentor is there. */
export function hasBookCircle(day: ClubDay): boolean {
  return mentorIds(childrenOfDay(day)).size > 0;
}
