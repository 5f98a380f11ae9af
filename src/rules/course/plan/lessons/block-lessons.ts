import { compareCodeUnits } from '../../../../base/compare.ts';
import { isOneOf } from '../../../../base/fields.ts';
import { hasAnybodyCome } from '../../../model/check-in.ts';
import { daysOfTheseChildren } from '../../../model/childrens-days.ts';
import type { ClassSession } from '../../../model/class-session.ts';
import { wasClassAway } from '../../../model/classes-away.ts';
import type { ThemePackId } from '../../../model/club-constants.ts';
import { THEME_PACK_IDS } from '../../../model/club-constants.ts';
import {
  LESSON_COUNT,
  LESSON_IDS,
  type LessonId,
  lessonNumber,
} from '../../../model/lesson-ids.ts';
import { goesOnFrom, type Team } from '../../../model/team.ts';
import type { ClubTier } from '../../../model/tiers.ts';
import { TRACKS, type Track } from '../../../model/tracks.ts';
import { givesWayTo } from '../../../model/used-session.ts';
import { clubSkinForWeek, RELAY_NEXT } from '../../calendar/club-cycles.ts';
import {
  type CalendarConfig,
  type LessonSlot,
  lessonSlot,
  weeksPutBefore,
} from '../../calendar/lesson-slots.ts';
import { isShowDay } from '../../lesson/lesson-stages.ts';
import type { BuiltinBlockType } from '../block-types/block-catalogue.ts';
import { classRows, isPlanLevel, type PlanClass } from '../classes/plan-classes.ts';
import type { LessonPlan, PlanBlock, PlannedLesson } from '../lesson-plan.ts';
import { isBaselinePlan, isFirstLessonBlock } from '../session-presets.ts';
import { isClubTemplate, isLessonOfWeek } from '../session-templates.ts';
import { firstDayOfOthers } from './beginners-day.ts';

/*
 * Which lesson a class takes. A plan can give its blocks lessons, even one for each class; a class
 * without one goes on after the last lesson it was taught, and at first follows the calendar.
 */

export interface LessonRef {
  readonly pack: ThemePackId;
  readonly lesson: LessonId;
}

export type ClassKey = Pick<PlanClass, 'key' | 'level' | 'goes_on_from' | 'is_empty'>;
type PlannedSession = Pick<ClassSession, 'session_date' | 'club_plan'> &
  Partial<
    Pick<
      ClassSession,
      'attendance_records' | 'timeline_run' | 'ended_at' | 'on_laptop' | 'planned_at'
    >
  >;
type WeekSession = PlannedSession &
  Pick<ClassSession, 'week_number' | 'ended_at' | 'timeline_run'> &
  Partial<Pick<ClassSession, 'mode'>>;
type LessonsPlan = Pick<LessonPlan, 'blocks' | 'lessons' | 'class_blocks'>;
export type DayPlan = LessonsPlan & Pick<LessonPlan, 'preset_id'>;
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

/** Only here is a class taught: stories, games and questions use what it knows, also those for it alone. */
const GROUP_TYPES = [
  'station_split',
  'buddy_reading',
] as const satisfies readonly BuiltinBlockType[];

/** So many club days may be held on one device before another one hears of them. */
export const MOST_UNHEARD_DAYS = 8;

/** Whether classes are taught in such a block. */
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

/** The whole club does it with the words and little books of its classes, whatever story was told. */
export function followsClassLessons(type: PlanBlock['block_type']): boolean {
  return isOneOf(['learning_game', 'fold_and_bookbank'], type);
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

/**
 * The lessons that a class meets in a plan, in plan order. A picture book, or a game for the class alone, says
 * nothing about its sounds: they count only where no groups say anything about the class.
 */
export function planLessonsOfClass(
  plan: LessonsPlan,
  classKey: string,
  level: ClubTier,
): { lessons: readonly LessonRef[]; in_groups: readonly LessonRef[] } {
  const { own, heard, in_groups } = lessonsMet(plan, classKey, level);
  return { lessons: own.length > 0 ? own : heard, in_groups };
}

export function sessionLessonOfClass(
  session: Pick<ClassSession, 'club_plan'>,
  classKey: string,
  level: ClubTier,
  fallback: LessonRef | null,
): LessonRef | null {
  if (!session.club_plan) return fallback;
  const { own, heard, in_groups } = lessonsMet(session.club_plan, classKey, level);
  return in_groups[0] ?? own[0] ?? fallback ?? heard[0] ?? null;
}

/** The lesson after the furthest one of the last session that taught the class any. */
export function nextLessonAfterLast<S extends PlannedSession>(
  sessions: readonly S[],
  classKey: string,
  level: ClubTier,
  date: string,
  fallback: LessonRef | null,
  past: Past<S> = {},
): LessonRef | null {
  const taught = lastTaught(newestBefore(sessions, date), classKey, level, past);
  return taught ? nextLessonRef(furthestOf(taught)) : fallback;
}

/** What besides the plans tells of a class's lessons. */
interface Past<S> {
  readonly ofOldRun?: (session: S) => LessonRef | null;
  /** A lesson that is in no plan. After it, stories alone move nobody on. */
  readonly first?: LessonRef | null;
  /** Real groups don't go on from a story: the children may not have had a sound yet. */
  readonly hasGroups?: boolean;
}

export function newestBefore<S extends PlannedSession>(sessions: readonly S[], date: string): S[] {
  return sessions
    .filter(({ session_date }) => session_date < date)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
}

/** Two devices may each have made the session of a day, one of them without news of the last lesson. */
function sameDay<S extends Pick<ClassSession, 'session_date'>>(
  sessions: readonly S[],
  { session_date }: S,
): S[] {
  return sessions.filter(other => other.session_date === session_date);
}

/** Whether the class's lesson still waits: nobody of it came that day, or all were taught the weekly lesson instead. */
export function hasMissed(
  session: PlannedSession,
  sessions: readonly PlannedSession[],
  classKey: string,
): boolean {
  return (
    isLessonOfWeek(session) ||
    wasClassAway([...new Set([session, ...sameDay(sessions, session)])], classKey)
  );
}

/**
 * Whether the class was taught in another session of the day than this one: it came only there, or that one is the laptop's,
 * and the phone that made this one may not have heard of the days before. A lesson that somebody picked here stands. Without
 * a plan, a session went by the other one's.
 */
function isTaughtInOther(
  session: PlannedSession,
  ofDay: readonly PlannedSession[],
  { key, level }: Pick<ClassKey, 'key' | 'level'>,
): boolean {
  const others = ofDay.filter(other => other !== session && other.club_plan);
  if (others.length === 0) return false;
  if (wasClassAway([session], key)) return !wasClassAway([session, ...others], key);
  const { club_plan: plan, on_laptop } = session;
  if (on_laptop || (plan && lessonsMet(plan, key, level).own.some(isPicked))) return false;
  return others.some(
    other =>
      givesWayTo(session, other) &&
      !isLeftOut(other.club_plan!, { key, level }) &&
      !wasClassAway([other], key),
  );
}

const isPicked = ({ suggested }: PlannedLesson) => !suggested;

/**
 * What the class had on the last day. Where a device gave it an old lesson once more, because it hadn't heard of the
 * days since, the furthest counts; one that somebody picked stands. Looks into few plans: a year of them is asked for
 * every class.
 */
function lastTaught<S extends PlannedSession>(
  newestFirst: readonly S[],
  classKey: string,
  level: ClubTier,
  { ofOldRun, first, hasGroups }: Past<S>,
): readonly LessonRef[] | null {
  let lastHeard: readonly LessonRef[] | null = null;
  let furthest: { session: S; taught: readonly LessonRef[] } | null = null;
  const days = new Set<string>();
  const cls = { key: classKey, level };
  const metIn = (session: S): Pick<LessonsMet, 'own' | 'heard'> => {
    const unplanned = ofOldRun?.(session);
    if (unplanned) return { own: [unplanned], heard: [] };
    return lessonsMet(session.club_plan ?? { blocks: [] }, classKey, level);
  };
  for (const session of newestFirst) {
    if (days.has(session.session_date)) continue;
    // What a level was given before, or while it had no class of its own, says nothing about this one.
    if (furthest && groupsOf(session).length > 0 && !names(session, classKey)) break;
    const { own, heard } = metIn(session);
    if (own.length === 0 && (furthest || heard.length === 0)) continue;
    const ofDay = sameDay(newestFirst, session);
    // In two rooms each has its own session, and what the class was away from there it has not had.
    if (isTaughtInOther(session, ofDay, cls)) continue;
    const taught = ofDay.flatMap(other => {
      if (other === session) return own;
      return isTaughtInOther(other, ofDay, cls) ? [] : metIn(other).own;
    });
    const isFurthest =
      own.length > 0 && (!furthest || isSoonAfter(furthestOf(taught), furthestOf(furthest.taught)));
    const isAnyPicked = taught.some(isPicked);
    // Going through a large club's register takes long, and most days before the last change nothing.
    const matters = isFurthest || isAnyPicked || !furthest;
    if (matters && hasMissed(session, ofDay, classKey)) continue;
    if (own.length > 0) {
      if (isFurthest) furthest = { session, taught };
      days.add(session.session_date);
      if (days.size > MOST_UNHEARD_DAYS || isAnyPicked) break;
    }
    if (heard.length > 0) lastHeard ??= heard;
  }
  if (furthest) {
    return withTestDaysSince(furthest.session, newestFirst, furthest.taught, classKey);
  }
  if (first) return [first];
  return hasGroups ? null : lastHeard;
}

/** In a later year, too, a day of first assessments ends with each class's next lesson, which no plan names. */
function withTestDaysSince<S extends PlannedSession>(
  { session_date: day }: S,
  sessions: readonly S[],
  taught: readonly LessonRef[],
  classKey?: string,
): readonly LessonRef[] {
  const testDays = sessions.filter(
    session =>
      session.session_date > day &&
      session.club_plan &&
      endsWithFirstLesson(session.club_plan) &&
      !(classKey && hasMissed(session, sessions, classKey)),
  );
  const dates = new Set(testDays.map(({ session_date }) => session_date));
  return dates.size > 0 ? [[...dates].reduce(nextLessonRef, furthestOf(taught))] : taught;
}

/** `own` in the groups; `heard` in all else, which is nothing where the groups name the class. */
interface LessonsMet {
  readonly own: readonly PlannedLesson[];
  readonly heard: readonly LessonRef[];
  readonly in_groups: readonly LessonRef[];
  readonly isInGroups: boolean;
  readonly isLeftOut: boolean;
}

/** A page asks the plans of the last days many times over. A plan is never changed in place. */
const metInPlans = new WeakMap<LessonsPlan, Map<string, LessonsMet>>();

function lessonsMet(plan: LessonsPlan, classKey: string, level: ClubTier): LessonsMet {
  const ofClasses = metInPlans.get(plan) ?? new Map<string, LessonsMet>();
  const id = `${level} ${classKey}`;
  const met = ofClasses.get(id) ?? findLessonsMet(plan, classKey, level);
  metInPlans.set(plan, ofClasses.set(id, met));
  return met;
}

function findLessonsMet(plan: LessonsPlan, classKey: string, level: ClubTier): LessonsMet {
  const own: PlannedLesson[] = [];
  const heard: LessonRef[] = [];
  const in_groups: LessonRef[] = [];
  const ofGroups: (LessonRef | null | undefined)[] = [];
  for (const { block_index, half } of classRows(plan.blocks, plan.class_blocks, classKey, level)) {
    const block = block_index === null || half === 2 ? undefined : plan.blocks[block_index];
    if (!block?.enabled || !(block.only || isPerClassLessonBlock(block))) continue;
    const ref = lessonRefOfBlock(plan, block, classKey, level);
    const isGroups = isGroupBlock(block);
    if (isGroups) ofGroups.push(ref?.waits ? null : ref);
    if (!ref || ref.waits) continue;
    if (block.block_type === 'station_split') in_groups.push(ref);
    const met = isGroups ? own : heard;
    if (!met.some(known => sameLessonRef(known, ref))) met.push(ref);
  }
  const isInGroups = ofGroups.some(ref => ref !== undefined);
  const isLeftOut = ofGroups.every(ref => ref === null);
  return { own, heard: isInGroups ? [] : heard, in_groups, isInGroups, isLeftOut };
}

export function isTaughtIn(plan: LessonsPlan, { key, level }: ClassKey): boolean {
  return lessonsMet(plan, key, level).own.length > 0;
}

/**
 * Whether the plan has no groups for the class, or "No lesson" in all of them, or its lesson only waits there. One that it
 * doesn't know is not left out.
 */
export function isLeftOut(plan: DayPlan, { key, level }: ClassKey): boolean {
  return !endsWithFirstLesson(plan) && lessonsMet(plan, key, level).isLeftOut;
}

/** The lesson that the class is not taught this time, though its groups have it. */
export function waitingLesson(plan: LessonsPlan, { key, level }: ClassKey): LessonRef | undefined {
  const waiting = plan.blocks
    .filter(block => block.enabled && isGroupBlock(block))
    .map(block => lessonRefOfBlock(plan, block, key, level))
    .find(ref => ref?.waits);
  return waiting ?? undefined;
}

export function endsWithFirstLesson(plan: DayPlan): boolean {
  return plan.blocks.some(block => block.enabled && isFirstLessonBlock(plan, block));
}

/**
 * The classes that have a lesson before those with "No lesson" and those without children: a level's first class speaks
 * for it, and one that comes on another day must not leave the others without.
 */
export function taughtFirst<Class extends ClassKey>(
  classes: readonly Class[],
  plan: DayPlan | null | undefined,
): readonly Class[] {
  const last = classes.filter(cls => cls.is_empty || (plan?.lessons && isLeftOut(plan, cls)));
  return last.length > 0 ? [...classes.filter(cls => !last.includes(cls)), ...last] : classes;
}

/** Whether the class has children of its own. A level without a class has nobody to teach, and may be weeks ahead. */
export function isTakenClass({ key, is_empty }: ClassKey): boolean {
  return !isPlanLevel(key) && !is_empty;
}

/**
 * Who speaks for a level in a block: its first class, unless that has "No lesson" there, or one that waits, and another
 * is taught.
 */
export function leadingClassKey(
  plan: Pick<LessonPlan, 'lessons'>,
  block: LessonBlock,
  classes: readonly ClassKey[],
  level: Track,
): string {
  const ofLevel = classes.filter(cls => cls.level === level);
  const withLesson = ofLevel.filter(
    ({ key, is_empty }) => !is_empty && lessonRefOfBlock(plan, block, key, level) !== null,
  );
  const taught = withLesson.find(({ key }) => !lessonRefOfBlock(plan, block, key, level)?.waits);
  return (taught ?? withLesson[0] ?? ofLevel[0])?.key ?? level;
}

export function classOfTeam(
  team: Pick<Team, 'team_id' | 'level' | 'earlier_levels' | 'goes_on_from'>,
): ClassKey {
  return { key: team.team_id, level: team.level, ...goesOnFrom(team) };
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

/** The week by which the calendar gave a session its lesson. */
function courseWeekOf(config: CalendarConfig, session: WeekSession): number {
  return session.week_number - weeksPutBefore(config, session);
}

function calendarLessonOn(
  config: CalendarConfig,
  session: WeekSession,
  level: ClubTier,
  weeksLate = 0,
): LessonRef | null {
  const week = courseWeekOf(config, session) - weeksLate;
  return calendarLessonRef(config, week, level, clubSkinForWeek(config, week, THEME_PACK_IDS));
}

interface ClassInSession {
  readonly config: CalendarConfig;
  readonly session: WeekSession;
  readonly cls: ClassKey;
  readonly pack: ThemePackId;
  readonly sessions?: readonly WeekSession[];
}

/** The session's own plan decides, then the last lesson taught, then the calendar. */
export function classLessonForSession(asked: ClassInSession): LessonRef | null {
  const of = asHeld(asked);
  const { config, session } = of;
  const { key, level } = of.cls;
  const shown = lessonOfOldRun(config, session, level);
  if (shown || !isWithoutGroups(of)) {
    return sessionLessonOfClass(session, key, level, shown ?? suggestedLesson(of));
  }
  // The first such day still had the first lesson: a week late, the others leave none out.
  return calendarLessonOn(config, session, level, 1) ?? calendarLessonOn(config, session, level);
}

/** On a day before a class was made, its children had the lesson of the class from which it goes on. */
function asHeld(of: ClassInSession): ClassInSession {
  const { session, cls } = of;
  const wasHeld = session.ended_at || session.timeline_run || hasAnybodyCome(session);
  if (!cls.goes_on_from || !wasHeld || names(session, cls.key)) return of;
  const key = cls.goes_on_from.find(former => names(session, former));
  return key ? { ...of, cls: { key, level: cls.level } } : of;
}

/**
 * Whether the club has held no groups since its first day, nor holds any now. After the first lesson it would
 * play with the second for ever, so it goes by the calendar. One such day alone says nothing yet.
 */
function isWithoutGroups(of: ClassInSession): boolean {
  const { key, level } = of.cls;
  const { club_plan: plan } = of.session;
  // A class made since the plan was stored has no entry in its groups yet.
  if (!plan || groupsOf(of.session).length > 0) return false;
  if (lessonsMet(plan, key, level).isInGroups) return false;
  const { newestFirst, beside, ...past } = lessonsSoFar(of);
  const last = newestFirst.find(({ club_plan }) => club_plan)?.club_plan;
  if (beside || !last || isBaselinePlan(last)) return false;
  // A class that was away on all days with groups has only missed them.
  const hadGroups = newestFirst.some(
    day => groupsOf(day).length > 0 && !isBaselinePlan(day.club_plan!),
  );
  if (hadGroups) return false;
  const taught = lastTaught(newestFirst, key, level, { ...past, hasGroups: true });
  return (taught?.[0] ?? null) === past.first;
}

/**
 * Earlier versions stored no lessons for a session that was run without planning it: the big screen showed
 * the calendar's. A class that was taught so must not go back to the last lesson in a plan.
 */
function lessonOfOldRun(
  config: CalendarConfig,
  session: WeekSession,
  level: ClubTier,
): LessonRef | null {
  const { club_plan: plan, ended_at, timeline_run: run } = session;
  if (!ended_at || !isClubTemplate(run?.template)) return null;
  if (plan && (plan.lessons || !plan.blocks.some(blockShowsLesson))) return null;
  return calendarLessonOn(config, session, level);
}

/** What a plan gives a class until somebody picks a lesson. */
export function suggestedLesson(of: ClassInSession): LessonRef | null {
  const { session, cls } = of;
  const { newestFirst, beside, ...past } = lessonsSoFar(of);
  if (beside) return nextLessonRef(furthestOf(beside));
  const { session_date: date } = session;
  const taught = { ...past, hasGroups: true };
  const next = nextLessonAfterLast(newestFirst, cls.key, cls.level, date, null, taught);
  const begun = firstDayOfOthers(session, of.sessions ?? []) ?? session;
  return next ?? firstLessonOn(begun, newestFirst, of);
}

/** The calendar's lesson, which waits for the class from the first of the days on which it was left out. */
function firstLessonOn(
  session: WeekSession,
  newestFirst: readonly WeekSession[],
  { config, cls }: Pick<ClassInSession, 'config' | 'cls'>,
): LessonRef | null {
  const earlier = newestBefore(newestFirst, session.session_date);
  let first = calendarLessonOn(config, session, cls.level);
  for (const day of earlier) {
    const { club_plan: plan } = day;
    if (!plan) continue;
    const wasAway = hasMissed(day, earlier, cls.key);
    if (endsWithFirstLesson(plan) && !wasAway) continue;
    if (!isLeftOut(plan, cls) && !wasAway) break;
    const waiting = calendarLessonOn(config, day, cls.level);
    if (waiting) first = furthestOf(withTestDaysSince(day, earlier, [waiting], cls.key));
  }
  return first;
}

/** The furthest lesson that a class has had before the session; null where no record tells of any. */
export function lastLessonBefore(of: ClassInSession): LessonRef | null {
  const { newestFirst, beside, ...past } = lessonsSoFar(of);
  const { key, level } = of.cls;
  const taught = beside ?? lastTaught(newestFirst, key, level, { ...past, hasGroups: true });
  return taught && furthestOf(taught);
}

/**
 * The lesson whose words and little books a class can read in a session, and at home after it: on "No lesson" or a
 * day of stories still its last one, as the next has yet to be taught. Before any it is the first.
 */
export function readableLessonInSession(of: ClassInSession): LessonRef | null {
  return (isWaiting(of) ? lastLessonBefore(of) : null) ?? classLessonForSession(of);
}

/** What the class takes part in that day. While its show waits for group rounds, no families are there to see it. */
export function lessonShownInSession(of: ClassInSession): LessonRef | null {
  const lesson = classLessonForSession(of);
  return isShowDay(lesson?.lesson) ? readableLessonInSession(of) : lesson;
}

/** The same once the session is over: what nobody of the class came to, it has not had. */
export function lessonHadBySession(asked: ClassInSession): LessonRef | null {
  const of = asHeld(asked);
  return (hadNoLesson(of) ? lastLessonBefore(of) : null) ?? classLessonForSession(of);
}

/** Whether a class went without a lesson in a session that is over. */
export function hadNoLesson(asked: ClassInSession): boolean {
  const of = asHeld(asked);
  return isWaiting(of) || hasMissed(of.session, of.sessions ?? [], of.cls.key);
}

/** Whether the session's plan leaves the class where it was. */
function isWaiting(of: ClassInSession): boolean {
  const { club_plan: plan } = of.session;
  return !!plan && isLeftOut(plan, of.cls) && !isWithoutGroups(of);
}

/** `beside` is what others took, for a class made since; `first` a lesson that is in no plan. */
function lessonsSoFar({ config, session, cls, pack, sessions = [] }: ClassInSession) {
  const newestFirst = daysOfClass(cls, session, sessions);
  const ofOldRun = (earlier: WeekSession) => lessonOfOldRun(config, earlier, cls.level);
  const beside = lessonsBeside(cls, newestFirst, ofOldRun);
  // The first assessments end with a lesson.
  const firstDay = newestFirst.find(
    day =>
      day.club_plan && endsWithFirstLesson(day.club_plan) && hasBegunOn(day, sessions, cls.key),
  );
  const isOver =
    firstDay &&
    (courseWeekOf(config, firstDay) < courseWeekOf(config, session) ||
      wasHeldInWeekOf(session, firstDay));
  const first = isOver ? suggestedLesson({ config, cls, pack, session: firstDay, sessions }) : null;
  return { newestFirst, ofOldRun, beside, first };
}

/**
 * The earlier days that count for a class, the latest first. One class may have children of two weekdays: then only their
 * own count. Of all other classes the check-in notes on which days they were away.
 */
function daysOfClass(
  { key }: ClassKey,
  session: WeekSession,
  sessions: readonly WeekSession[],
): readonly WeekSession[] {
  if (firstDayOfOthers(session, sessions)) return [];
  const newestFirst = newestBefore(sessions, session.session_date);
  const own = daysOfTheseChildren(session, newestFirst);
  if (own === newestFirst || areClassesWhole(newestFirst)) return newestFirst;
  const last = own.find(hasAnybodyCome);
  return last && hasBegunOn(last, sessions, key) ? own : newestFirst;
}

/** Whether the check-ins have noted whole classes that have another weekday, and never a part of one. */
function areClassesWhole(days: readonly WeekSession[]): boolean {
  const notes = days
    .slice(0, MOST_UNHEARD_DAYS)
    .flatMap(({ attendance_records = [] }) =>
      attendance_records.flatMap(({ classes_away: away }) => away ?? []),
    );
  return notes.length > 0 && notes.every(({ class_keys: keys }) => keys.length > 0);
}

/** Whoever begins on the club's second weekday may join a class that was taught before, and was away that day. */
function hasBegunOn(day: WeekSession, sessions: readonly WeekSession[], key: string): boolean {
  if (!hasMissed(day, sessions, key)) return true;
  const first = firstDayOfOthers(day, sessions);
  return first !== null && !hasMissed(first, sessions, key);
}

/** In a club with two days a week. A first day that fell out still waits for the other one. */
function wasHeldInWeekOf({ week_number }: WeekSession, earlier: WeekSession): boolean {
  const { ended_at, timeline_run: run } = earlier;
  const wasHeld = Boolean(ended_at || run || hasAnybodyCome(earlier));
  return earlier.week_number === week_number && wasHeld;
}

/**
 * For a class made while others were being taught, or a level whose last class has gone: what the class took from
 * which it goes on, else what most others took. The calendar may be weeks ahead, and what its level was given before
 * it had a class, months behind.
 */
function lessonsBeside<S extends PlannedSession>(
  cls: ClassKey,
  newestFirst: readonly S[],
  withoutPlan: (session: S) => LessonRef | null,
): readonly LessonRef[] | null {
  const { key: classKey, level } = cls;
  // A day of stories or tests says nothing, though its plan names every class.
  const at = newestFirst.findIndex(
    session => session.club_plan?.lessons && groupsOf(session).length > 0,
  );
  const last = newestFirst[at];
  if (!last?.club_plan) return null;
  const { own, isInGroups } = lessonsMet(last.club_plan, classKey, level);
  // "No lesson" leaves a class where it was, and so does a day on which nobody of it came.
  if ((isInGroups && own.length === 0) || hasMissed(last, newestFirst, classKey)) {
    return lessonsBeside(cls, newestFirst.slice(at + 1), withoutPlan);
  }
  if (names(last, classKey)) return null;
  const isNamed = (key: string) => newestFirst.some(session => names(session, key));
  if (!isPlanLevel(classKey) && isNamed(classKey)) return null;
  for (const key of cls.goes_on_from?.filter(isNamed) ?? []) {
    const taught = lastTaught(newestFirst, key, level, { ofOldRun: withoutPlan, hasGroups: true });
    if (taught) return taught;
  }
  return names(last, level) ? null : lessonsOfOthers(newestFirst, level, withoutPlan);
}

/** Whether the session's plan knows the class. */
function names(session: PlannedSession, classKey: string): boolean {
  const { blocks = [], lessons = {} } = session.club_plan ?? {};
  return (
    groupsOf(session).some(({ instance_id: id }) => Object.hasOwn(lessons, `${id}@${classKey}`)) ||
    blocks.some(({ only }) => only === classKey)
  );
}

function groupsOf({ club_plan: plan }: PlannedSession): PlanBlock[] {
  return (plan?.blocks ?? []).filter(
    ({ block_type, enabled }) => block_type === 'station_split' && enabled,
  );
}

/** Where most classes are that were taught in groups on the last day. */
function lessonsOfOthers<S extends PlannedSession>(
  newestFirst: readonly S[],
  level: ClubTier,
  withoutPlan: (session: S) => LessonRef | null,
): readonly LessonRef[] | null {
  for (const session of newestFirst) {
    if (isLessonOfWeek(session)) continue;
    const unplanned = withoutPlan(session);
    if (unplanned) return withTestDaysSince(session, newestFirst, [unplanned]);
    const lessons = session.club_plan?.lessons ?? {};
    const keys = groupsOf(session).flatMap(({ instance_id: id }) =>
      Object.entries(lessons).flatMap(([key, ref]) =>
        ref && key.startsWith(`${id}@`) ? key.slice(id.length + 1) : [],
      ),
    );
    const past = { ofOldRun: withoutPlan, hasGroups: true };
    const taken = [...new Set(keys)]
      .filter(key => !isPlanLevel(key))
      .flatMap(key => {
        const taught = lastTaught(newestFirst, key, level, past);
        return taught ? [furthestOf(taught)] : [];
      });
    const countOf = (lesson: LessonRef) => taken.filter(ref => sameLessonRef(ref, lesson)).length;
    if (taken.length > 0) {
      return [taken.reduce((a, b) => (countOf(b) > countOf(a) ? b : a))];
    }
  }
  return null;
}

export function classLessonForWeek({
  config,
  sessions,
  week,
  cls,
  pack,
  lessonInSession = classLessonForSession,
}: {
  readonly config: CalendarConfig;
  readonly sessions: readonly WeekSession[];
  readonly week: number;
  readonly cls: ClassKey;
  readonly pack: ThemePackId;
  readonly lessonInSession?: typeof classLessonForSession;
}): LessonRef | null {
  const ofWeek = sessions
    .filter(session => session.week_number === week)
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date));
  // The first lesson has no entry in its plan, but a picture book on another such day has.
  const teaches = ({ club_plan }: WeekSession) =>
    !!club_plan &&
    (endsWithFirstLesson(club_plan) ||
      planLessonsOfClass(club_plan, cls.key, cls.level).lessons.length > 0);
  const last = ofWeek.findLast(teaches) ?? ofWeek.at(-1);
  if (!last) return calendarLessonRef(config, week, cls.level, pack);
  const ofDay = sameDay(ofWeek, last).filter(session => session === last || teaches(session));
  const taken = ofDay
    .filter(session => !isTaughtInOther(session, ofDay, cls))
    .flatMap(session => lessonInSession({ config, session, cls, pack, sessions }) ?? []);
  return taken.length > 0 ? furthestOf(taken) : null;
}

/** Whether classes of the track are taught together at the big screen. */
export function isSharedTurn(track: Track): boolean {
  return track === 'B1' || track === 'B2';
}

/** The lesson of each track's first class that is taught; a track without a class follows its level. */
export function classLessonsByTrack({
  config,
  sessions,
  classes,
  week,
  pack,
  session,
  lessonInSession = classLessonForSession,
}: {
  readonly config: CalendarConfig;
  readonly sessions: readonly WeekSession[];
  readonly classes: readonly PlanClass[];
  readonly week: number;
  readonly pack: ThemePackId;
  readonly session?: WeekSession;
  readonly lessonInSession?: typeof classLessonForSession;
}): Record<Track, LessonRef | null> {
  const inTurn = taughtFirst(classes, session?.club_plan);
  const lessonOf = (track: Track) => {
    const ofTrack = inTurn.filter(({ level }) => level === track);
    const cls = ofTrack[0] ?? { key: track, level: track };
    if (!session) return classLessonForWeek({ config, sessions, week, cls, pack });
    const lessonFor = (each: ClassKey) =>
      lessonInSession({ config, session, cls: each, pack, sessions });
    // They share the big screen, which shows the earliest. Once there is a plan, it says whose that is.
    const isShared = isSharedTurn(track) && !session.club_plan?.lessons;
    const together = isShared ? ofTrack.filter(isTakenClass) : [];
    const next = together.flatMap(each => lessonFor(each) ?? []);
    return next.length > 0 ? earliestOf(next) : lessonFor(cls);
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

export function furthestOf(lessons: readonly LessonRef[]): LessonRef {
  return lessons.reduce((a, b) => (isFurther(b, a) ? b : a));
}

export function earliestOf(lessons: readonly LessonRef[]): LessonRef {
  return lessons.reduce((a, b) => (isFurther(a, b) ? b : a));
}

/** A class that catches up may take the last lesson of Season C and the first of Season A on one day. */
function isFurther(lesson: LessonRef, than: LessonRef): boolean {
  if (isSoonAfter(lesson, than)) return true;
  return relayPlace(lesson) > relayPlace(than) && !isSoonAfter(than, lesson);
}

/** Whether the lesson is one of those that the next days bring, also when the course begins anew. */
export function isSoonAfter(lesson: LessonRef, than: LessonRef): boolean {
  const all = THEME_PACK_IDS.length * LESSON_COUNT;
  const ahead = (relayPlace(lesson) - relayPlace(than) + all) % all;
  return ahead > 0 && ahead <= MOST_UNHEARD_DAYS;
}

/** Orders lessons across the theme packs. */
function relayPlace({ pack, lesson }: LessonRef): number {
  return THEME_PACK_IDS.indexOf(pack) * LESSON_COUNT + lessonNumber(lesson);
}
