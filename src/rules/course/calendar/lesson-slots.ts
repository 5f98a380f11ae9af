import type { ClubConfig } from '../../model/club-config.ts';
import { LESSON_COUNT, LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';
import { isBand } from '../../model/levels.ts';
import type { ClubTier } from '../../model/tiers.ts';

/** The lesson that a class takes in one week. */
export interface LessonSlot {
  /** Counts runs of twelve lessons since the course started; it is no theme pack. */
  readonly season: number;
  readonly lesson: LessonId;
  readonly lesson_no: number;
}

/** An adult's decision that from a week on the lessons continue from a given point. */
export interface LessonJump {
  readonly week: number;
  readonly season: number;
  readonly lesson_no: number;
}

/** Who takes a lesson: the whole class or one track. Mentors follow the whole class. */
export type LessonKey = 'WHOLE' | ClubTier;

/** The settings that move lessons; no club behaves like one without any. */
export type CalendarConfig =
  | Pick<ClubConfig, 'club_season_start_week' | 'club_lesson_jumps' | 'club_track_lesson_jumps'>
  | null
  | undefined;

/** The club week in which lesson 1 of the first season is taught. */
export function seasonStartWeek(config: CalendarConfig): number {
  const week = config?.club_season_start_week;
  return isWholeFrom1(week) ? week : 1;
}

/** The jumps in force for a class, by week. A track's own jump replaces the class's of that week. */
export function lessonJumpsFor(config: CalendarConfig, key: LessonKey): LessonJump[] {
  const own = isBand(key) ? config?.club_track_lesson_jumps?.[key] : undefined;
  return latestPerWeek([...soundJumps(config?.club_lesson_jumps), ...soundJumps(own)]);
}

/** The lesson of a class in a club week, or null when it has none. */
export function lessonSlot(
  config: CalendarConfig,
  week: number,
  key: LessonKey,
): LessonSlot | null {
  return slotOfWeek(config, week, lessonJumpsFor(config, key));
}

export function wholeClassSlot(config: CalendarConfig, week: number): LessonSlot | null {
  return lessonSlot(config, week, 'WHOLE');
}

export function sessionLessonSlot(
  config: CalendarConfig,
  session: { readonly week_number: number },
  key: LessonKey,
): LessonSlot | null {
  return lessonSlot(config, session.week_number, key);
}

export function sessionWholeSlot(
  config: CalendarConfig,
  session: { readonly week_number: number },
): LessonSlot | null {
  return lessonSlot(config, session.week_number, 'WHOLE');
}

/** The jump set at exactly this week. */
export function lessonJumpAt(
  config: CalendarConfig,
  week: number,
  key: LessonKey,
): LessonJump | null {
  return lessonJumpsFor(config, key).find(jump => jump.week === week) ?? null;
}

/** The lesson that the week would have without the jump set at exactly this week. */
export function slotWithoutJumpAt(
  config: CalendarConfig,
  week: number,
  key: LessonKey,
): LessonSlot | null {
  const others = lessonJumpsFor(config, key).filter(jump => jump.week !== week);
  return slotOfWeek(config, week, others);
}

/** Running number of a lesson over all seasons, from 0: equal numbers are the same lesson. */
export function slotIndex(slot: Pick<LessonSlot, 'season' | 'lesson_no'>): number {
  return (slot.season - 1) * LESSON_COUNT + slot.lesson_no - 1;
}

function slotOfWeek(
  config: CalendarConfig,
  week: number,
  jumps: readonly LessonJump[],
): LessonSlot | null {
  const jump = jumps.filter(candidate => candidate.week <= week).at(-1);
  return slotOfIndex(jump ? slotIndex(jump) + week - jump.week : week - seasonStartWeek(config));
}

function slotOfIndex(index: number): LessonSlot | null {
  const position = index % LESSON_COUNT;
  const lesson = LESSON_IDS[position];
  if (index < 0 || !lesson) return null;
  return { season: Math.floor(index / LESSON_COUNT) + 1, lesson, lesson_no: position + 1 };
}

/** Settings come from other devices too: what is no jump is skipped. */
function soundJumps(list: unknown): LessonJump[] {
  if (!Array.isArray(list)) return [];
  return list
    .filter(
      (jump: Partial<LessonJump> | null | undefined): jump is LessonJump =>
        isWholeFrom1(jump?.week) &&
        isWholeFrom1(jump.season) &&
        isWholeFrom1(jump.lesson_no) &&
        jump.lesson_no <= LESSON_COUNT,
    )
    .map(({ week, season, lesson_no }) => ({ week, season, lesson_no }));
}

function latestPerWeek(jumps: readonly LessonJump[]): LessonJump[] {
  const byWeek = new Map(jumps.map(jump => [jump.week, jump]));
  return [...byWeek.values()].sort((a, b) => a.week - b.week);
}

export function isWholeFrom1(value: unknown): value is number {
  return Number.isInteger(value) && (value as number) >= 1;
}
