import { compareCodeUnits } from '../../../../base/compare.ts';
import { isOneOf } from '../../../../base/fields.ts';
import type { ClassSession } from '../../../model/class-session.ts';
import type { ThemePackId } from '../../../model/club-constants.ts';
import { THEME_PACK_IDS } from '../../../model/club-constants.ts';
import {
  LESSON_COUNT,
  LESSON_IDS,
  type LessonId,
  lessonNumber,
} from '../../../model/lesson-ids.ts';
import type { Team } from '../../../model/team.ts';
import type { ClubTier } from '../../../model/tiers.ts';
import { TRACKS, type Track } from '../../../model/tracks.ts';
import { clubSkinForWeek, RELAY_NEXT } from '../../calendar/club-cycles.ts';
import { type CalendarConfig, type LessonSlot, lessonSlot } from '../../calendar/lesson-slots.ts';
import type { BuiltinBlockType } from '../block-types/block-catalogue.ts';
import { classRows, isPlanLevel, type PlanClass } from '../classes/plan-classes.ts';
import {
  type LessonPlan,
  leftGroupOf,
  type PlanBlock,
  type PlannedLesson,
} from '../lesson-plan.ts';
import { isBaselinePlan, isFirstLessonBlock } from '../session-presets.ts';

/*
 * Which lesson a class takes. A plan can give its blocks lessons, even one for each class; a class
 * without one goes on after the last lesson it was taught, and at first follows the calendar.
 */

export interface LessonRef {
  readonly pack: ThemePackId;
  readonly lesson: LessonId;
}

export type ClassKey = Pick<PlanClass, 'key' | 'level' | 'is_empty'>;
type PlannedSession = Pick<ClassSession, 'session_date' | 'club_plan'>;
type WeekSession = PlannedSession & Pick<ClassSession, 'week_number'>;
type LessonsPlan = Pick<LessonPlan, 'blocks' | 'lessons' | 'class_blocks'>;
type LessonBlock = Pick<PlanBlock, 'instance_id' | 'block_type' | 'only'>;

export const LESSON_BLOCK_TYPES = [
  'silent_signal',
  'station_split',
  'storytelling',
  'tiered_qa',
  'buddy_reading',
  'learning_game',
  'fold_and_bookbank',
] as const satisfies readonly BuiltinBlockType[];

/** The warm-up takes no lesson of its own: it always follows the week's. */
export const WARM_UP_BLOCK_TYPES = ['silent_signal'] as const satisfies readonly BuiltinBlockType[];

export const PER_CLASS_LESSON_TYPES = [
  'station_split',
  'buddy_reading',
  'storytelling',
] as const satisfies readonly BuiltinBlockType[];

/** Only here is a class taught: a picture book, a game or questions move nobody on. */
const GROUP_TYPES = [
  'station_split',
  'buddy_reading',
] as const satisfies readonly BuiltinBlockType[];

export function isGroupBlock({ block_type }: Pick<PlanBlock, 'block_type'>): boolean {
  return isOneOf(GROUP_TYPES, block_type);
}

export function isLessonBlockType(type: PlanBlock['block_type']): boolean {
  return isOneOf(LESSON_BLOCK_TYPES, type);
}

export function blockShowsLesson(block: Pick<PlanBlock, 'block_type'>): boolean {
  const isWarmUp = isOneOf(WARM_UP_BLOCK_TYPES, block.block_type);
  return isLessonBlockType(block.block_type) && !isWarmUp;
}

/** Each class can have its own lesson in such a block. */
export function isPerClassLessonBlock(block: Pick<PlanBlock, 'block_type' | 'only'>): boolean {
  return !block.only && isOneOf(PER_CLASS_LESSON_TYPES, block.block_type);
}

/** Null is "no lesson" and the same only as null; so is a missing one. */
export function sameLessonRef(
  a: LessonRef | null | undefined,
  b: LessonRef | null | undefined,
): boolean {
  return a && b ? a.pack === b.pack && a.lesson === b.lesson : a === b;
}

/** The lesson after `L12` is the first of the next theme pack. */
export function nextLessonRef({ pack, lesson }: LessonRef): LessonRef {
  const next = LESSON_IDS[lessonNumber(lesson)];
  return next ? { pack, lesson: next } : { pack: RELAY_NEXT[pack], lesson: 'L01' };
}

/** The plan's entry for a class: a lesson, null for none on purpose, or nothing. */
export function lessonRefOfBlock(
  plan: Pick<LessonPlan, 'lessons'>,
  block: LessonBlock,
  classKey: string,
  level: ClubTier,
): PlannedLesson | null | undefined {
  const lessons = plan.lessons;
  if (!lessons || !blockShowsLesson(block)) return undefined;
  const id = block.instance_id;
  const ofClass = [`${id}@${classKey}`, `${id}@${level}`];
  const ofWholeClub = block.block_type === 'storytelling' ? [id] : [];
  const keys = isPerClassLessonBlock(block) ? [...ofClass, ...ofWholeClub] : [id];
  // Instance ids come from files: an id such as `constructor` is no entry of its own.
  const key = keys.find(candidate => Object.hasOwn(lessons, candidate));
  return key === undefined ? undefined : lessons[key];
}

/** The lessons that a class is taught in a plan, in plan order. */
export function planLessonsOfClass(
  plan: LessonsPlan,
  classKey: string,
  level: ClubTier,
): { lessons: LessonRef[]; first_group: LessonRef | null } {
  const lessons: LessonRef[] = [];
  let first_group: LessonRef | null = null;
  for (const { block, ref } of groupEntries(plan, classKey, level)) {
    if (!ref) continue;
    if (block.block_type === 'station_split') first_group ??= ref;
    if (!lessons.some(known => sameLessonRef(known, ref))) lessons.push(ref);
  }
  return { lessons, first_group };
}

/** Whether the plan gives the class "No lesson" in all its groups. */
export function isLeftOut(plan: LessonsPlan, { key, level }: ClassKey): boolean {
  const entries = groupEntries(plan, key, level);
  return entries.length > 0 && entries.every(({ ref }) => ref === null);
}

/**
 * The entries of the groups that teach a class. Where the plan has a round with the class at the big screen, only that one
 * does: while it is hidden, the tables alone move nobody on.
 */
function groupEntries(plan: LessonsPlan, classKey: string, level: ClubTier) {
  const { blocks, lessons, class_blocks } = plan;
  if (!lessons) return [];
  const isAtScreen = (block: PlanBlock) =>
    block.block_type === 'station_split' && leftGroupOf(block) === level;
  const hasOwnRound = blocks.some(isAtScreen);
  return classRows(blocks, class_blocks, classKey, level).flatMap(({ block_index, half }) => {
    const block = block_index === null || half === 2 ? undefined : blocks[block_index];
    if (!block?.enabled || !isGroupBlock(block) || (hasOwnRound && !isAtScreen(block))) return [];
    return { block, ref: lessonRefOfBlock(plan, block, classKey, level) };
  });
}

export function sessionLessonOfClass(
  session: Pick<ClassSession, 'club_plan'>,
  classKey: string,
  level: ClubTier,
  fallback: LessonRef | null,
): LessonRef | null {
  if (!session.club_plan) return fallback;
  const { lessons, first_group } = planLessonsOfClass(session.club_plan, classKey, level);
  return first_group ?? lessons[0] ?? fallback;
}

/** The lesson after the furthest one of the last session that taught the class any. */
export function nextLessonAfterLast(
  sessions: readonly PlannedSession[],
  classKey: string,
  level: ClubTier,
  date: string,
  fallback: LessonRef | null,
): LessonRef | null {
  const last = lastPlannedLesson(sessions, classKey, level, date);
  return last ? nextLessonRef(last) : fallback;
}

function lastPlannedLesson(
  sessions: readonly PlannedSession[],
  classKey: string,
  level: ClubTier,
  date: string,
): LessonRef | null {
  for (const { club_plan } of newestBefore(sessions, date)) {
    if (!club_plan) continue;
    const { lessons } = planLessonsOfClass(club_plan, classKey, level);
    if (lessons.length > 0) return lessons.reduce(further);
  }
  return null;
}

function newestBefore<S extends PlannedSession>(sessions: readonly S[], date: string): S[] {
  return sessions
    .filter(({ session_date }) => session_date < date)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
}

/**
 * The classes that have a lesson before those with "No lesson" and those without children: a level's first class speaks
 * for it.
 */
export function taughtFirst<Class extends ClassKey>(
  classes: readonly Class[],
  plan: LessonsPlan | null | undefined,
): readonly Class[] {
  const last = classes.filter(cls => cls.is_empty || (plan && isLeftOut(plan, cls)));
  return last.length > 0 ? [...classes.filter(cls => !last.includes(cls)), ...last] : classes;
}

/** Who speaks for a level in a block: its first class that has a lesson there. */
export function leadingClassKey(
  plan: Pick<LessonPlan, 'lessons'>,
  block: LessonBlock,
  classes: readonly ClassKey[],
  level: Track,
): string {
  const ofLevel = classes.filter(cls => cls.level === level);
  const taught = ofLevel.find(
    ({ key, is_empty }) => !is_empty && lessonRefOfBlock(plan, block, key, level) !== null,
  );
  return (taught ?? ofLevel[0])?.key ?? level;
}

/** Whether the class has children of its own. A level without a class has nobody to teach. */
export function isTakenClass({ key, is_empty }: ClassKey): boolean {
  return !isPlanLevel(key) && !is_empty;
}

export function classOfTeam(team: Pick<Team, 'team_id' | 'level'>): ClassKey {
  return { key: team.team_id, level: team.level };
}

export function calendarLessonRef(
  config: CalendarConfig,
  week: number,
  level: ClubTier,
  pack: ThemePackId,
): LessonRef | null {
  const slot = lessonSlot(config, week, level);
  return slot && { pack, lesson: slot.lesson };
}

interface ClassInSession {
  readonly config: CalendarConfig;
  readonly session: WeekSession;
  readonly cls: ClassKey;
  readonly pack: ThemePackId;
  readonly sessions?: readonly WeekSession[];
}

/** The session's own plan decides, then the last lesson taught, then the calendar. */
export function classLessonForSession(of: ClassInSession): LessonRef | null {
  const { key, level } = of.cls;
  return sessionLessonOfClass(of.session, key, level, suggestedLesson(of));
}

/** What a plan gives a class until somebody picks a lesson. */
export function suggestedLesson(of: ClassInSession): LessonRef | null {
  const { session, cls, sessions = [] } = of;
  return nextLessonAfterLast(
    sessions,
    cls.key,
    cls.level,
    session.session_date,
    lessonWithoutPlans(of),
  );
}

/** How far a class has come before a session; null before its first lesson. */
export function lastLessonBefore(of: ClassInSession): LessonRef | null {
  const { session, cls, sessions = [] } = of;
  const last = lastPlannedLesson(sessions, cls.key, cls.level, session.session_date);
  if (last) return last;
  const firstDay = firstDayBefore(of);
  return firstDay?.wasTaught ? firstDay.lesson : null;
}

/** The calendar's. After the first assessments it follows from that day, however many weeks later. */
function lessonWithoutPlans(of: ClassInSession): LessonRef | null {
  const { config, session, cls, pack } = of;
  const firstDay = firstDayBefore(of);
  if (!firstDay) return calendarLessonRef(config, session.week_number, cls.level, pack);
  return firstDay.wasTaught ? nextLessonRef(firstDay.lesson) : firstDay.lesson;
}

/** The first assessments end with a lesson that is in no plan. */
function firstDayBefore({ config, session, cls, sessions = [] }: ClassInSession) {
  const day = newestBefore(sessions, session.session_date).find(
    ({ club_plan }) => club_plan && isBaselinePlan(club_plan),
  );
  if (!day?.club_plan) return null;
  const pack = clubSkinForWeek(config, day.week_number, THEME_PACK_IDS);
  const lesson = calendarLessonRef(config, day.week_number, cls.level, pack);
  return lesson && { lesson, wasTaught: endsWithFirstLesson(day.club_plan) };
}

function endsWithFirstLesson(plan: Pick<LessonPlan, 'blocks' | 'preset_id'>): boolean {
  return plan.blocks.some(block => block.enabled && isFirstLessonBlock(plan, block));
}

export function classLessonForWeek({
  config,
  sessions,
  week,
  cls,
  pack,
}: {
  readonly config: CalendarConfig;
  readonly sessions: readonly WeekSession[];
  readonly week: number;
  readonly cls: ClassKey;
  readonly pack: ThemePackId;
}): LessonRef | null {
  const ofWeek = sessions
    .filter(session => session.week_number === week)
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date));
  const teaches = ({ club_plan }: WeekSession) =>
    !!club_plan && planLessonsOfClass(club_plan, cls.key, cls.level).lessons.length > 0;
  const session = ofWeek.findLast(teaches) ?? ofWeek.at(-1);
  if (!session) return calendarLessonRef(config, week, cls.level, pack);
  return classLessonForSession({ config, session, cls, pack, sessions });
}

/** The lesson of each track's first class that is taught; a track without a class follows its level. */
export function classLessonsByTrack({
  config,
  sessions,
  classes,
  week,
  pack,
  session,
}: {
  readonly config: CalendarConfig;
  readonly sessions: readonly WeekSession[];
  readonly classes: readonly PlanClass[];
  readonly week: number;
  readonly pack: ThemePackId;
  readonly session?: WeekSession;
}): Record<Track, LessonRef | null> {
  const inTurn = taughtFirst(classes, session?.club_plan);
  const lessonOf = (track: Track) => {
    const cls = inTurn.find(({ level }) => level === track) ?? { key: track, level: track };
    return session
      ? classLessonForSession({ config, session, cls, pack, sessions })
      : classLessonForWeek({ config, sessions, week, cls, pack });
  };
  return Object.fromEntries(TRACKS.map(track => [track, lessonOf(track)])) as Record<
    Track,
    LessonRef | null
  >;
}

/** The lesson as a slot of the calendar, in the season of the slot it replaces. */
export function slotOfLesson(
  ref: LessonRef | null,
  slot: Pick<LessonSlot, 'season'> | null | undefined,
): LessonSlot | null {
  if (!ref) return null;
  return { season: slot?.season ?? 1, lesson: ref.lesson, lesson_no: lessonNumber(ref.lesson) };
}

function further(a: LessonRef, b: LessonRef): LessonRef {
  return relayPlace(b) > relayPlace(a) ? b : a;
}

/** Orders lessons across the theme packs. */
function relayPlace({ pack, lesson }: LessonRef): number {
  return THEME_PACK_IDS.indexOf(pack) * LESSON_COUNT + lessonNumber(lesson);
}
