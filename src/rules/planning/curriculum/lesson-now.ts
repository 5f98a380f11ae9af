import { nextOpenSession } from '../../club/sessions/session-days.ts';
import { clubSkinForWeek } from '../../course/calendar/club-cycles.ts';
import { type LessonSlots, trackSlots } from '../../course/calendar/lesson-sets.ts';
import { type CalendarConfig, wholeClassSlot } from '../../course/calendar/lesson-slots.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';

export interface LessonNow {
  readonly lesson: LessonId;
  /** Counts runs of twelve lessons, from 1. */
  readonly season: number;
  readonly week: number;
  readonly from: 'SESSION' | 'WEEK';
  readonly tracks: LessonSlots;
}

/** Three seasons: by then every pack has had its turn. */
const WEEKS_AHEAD = 36;

/** The lesson of the next open session, else that of the week. */
export function lessonAt(
  sessions: readonly ClassSession[],
  config: CalendarConfig,
  today: string,
  clubWeek: number | null,
): LessonNow | null {
  const lessonIn = (week: number | null, from: LessonNow['from']): LessonNow | null => {
    if (week === null) return null;
    const slot = wholeClassSlot(config, week);
    if (!slot) return null;
    const { lesson, season } = slot;
    return { lesson, season, week, from, tracks: trackSlots(config, week) };
  };
  const sessionWeek = nextOpenSession(sessions, today)?.week_number ?? null;
  return lessonIn(sessionWeek, 'SESSION') ?? lessonIn(clubWeek, 'WEEK');
}

/** The week nearest to `near` in which the lesson is taught from this pack; the earlier of two. */
export function nearestWeekOfLesson(
  config: CalendarConfig,
  lesson: LessonId,
  pack: ThemePackId,
  written: readonly ThemePackId[],
  near: number,
): number | null {
  let nearest: number | null = null;
  for (let week = 1; week <= Math.max(near, 1) + WEEKS_AHEAD; week++) {
    if (wholeClassSlot(config, week)?.lesson !== lesson) continue;
    if (clubSkinForWeek(config, week, written) !== pack) continue;
    if (nearest === null || Math.abs(week - near) < Math.abs(nearest - near)) nearest = week;
  }
  return nearest;
}
