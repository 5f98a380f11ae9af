import { groupedBy } from '../../../base/grouped-by.ts';
import { type CalendarConfig, lessonSlot } from '../../course/calendar/lesson-slots.ts';
import { hasBegun } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Team } from '../../model/team.ts';
import { type ClassSlot, classSlotHad } from '../classes/class-lessons.ts';
import { type LessonFacts, packOfWeek } from '../classes/session-lessons.ts';
import type { SessionSplit } from './session-split.ts';

export interface SeasonLesson {
  lesson: LessonId;
  state: 'NOW' | 'NOW_AGAIN' | 'DONE' | 'PLANNED' | 'SKIPPED' | 'LATER';
  /** Those that taught it, or will. */
  sessions: ClassSession[];
}

export const SEASON_STATE_LABELS = {
  NOW: 'Now',
  NOW_AGAIN: 'Now (again)',
  SKIPPED: 'Skipped',
} as const;

/** How the twelve lessons of the season that a class is in stand for it. */
export function seasonLessonStrip(input: {
  facts: LessonFacts;
  team: Team;
  /** The week of the next session. */
  week: number;
  /** The lesson that the class takes there. */
  now: ClassSlot;
  sessions: SessionSplit;
}): SeasonLesson[] {
  const { facts, team, week, now, sessions } = input;
  if (!lessonSlot(facts.config, week, team.level)) {
    return LESSON_IDS.map(lesson => ({ lesson, state: 'LATER', sessions: [] }));
  }
  const next = now.slot;
  const isInStep = seasonOfClass(facts.config, week, now) === packOfWeek(facts.config, week);
  const ofCalendar = isInStep ? lessonsOfCalendar(input) : null;
  const ofOwnSeason = lessonsOfOwnSeason(input);
  // A class that is ahead, or a whole year behind, took this season's lessons in another one of the calendar.
  const lessonAt: LessonAt = session => ofCalendar?.(session) ?? ofOwnSeason(session);
  const taught = groupedBy(sessions.done.filter(hasBegun), lessonAt);
  const planned = groupedBy(
    sessions.coming.flatMap(entry => (entry.kind === 'SESSION' ? [entry.session] : [])),
    lessonAt,
  );

  return LESSON_IDS.map((lesson): SeasonLesson => {
    const done = taught.get(lesson);
    const coming = planned.get(lesson);
    if (lesson === next?.lesson) {
      return { lesson, state: done ? 'NOW_AGAIN' : 'NOW', sessions: done ?? [] };
    }
    if (done) return { lesson, state: 'DONE', sessions: done };
    if (coming) return { lesson, state: 'PLANNED', sessions: coming };
    const isPast = next !== null && lessonNumber(lesson) < next.lesson_no;
    return { lesson, state: isPast ? 'SKIPPED' : 'LATER', sessions: [] };
  });
}

/** After holidays a class may be months behind the calendar. */
export function seasonOfClass(config: CalendarConfig, week: number, now: ClassSlot): ThemePackId {
  return now.pack ?? packOfWeek(config, week);
}

type LessonAt = (session: ClassSession) => LessonId | undefined;
type OfClass = Parameters<typeof seasonLessonStrip>[0];

function lessonsOfCalendar({ facts, team, week }: OfClass): LessonAt {
  const { config } = facts;
  const season = lessonSlot(config, week, team.level)?.season;
  return session => {
    const { week_number } = session;
    const course = lessonSlot(config, week_number, team.level);
    // Not by weeks: after a lesson jump a season is no longer twelve of them.
    if (course?.season !== season) return undefined;
    const { slot, pack = packOfWeek(config, week_number) } = classSlotHad(facts, team, session);
    // A class that is behind or ahead had a lesson of another season.
    return pack === packOfWeek(config, week_number) ? slot?.lesson : undefined;
  };
}

/**
 * Since the class came to its season. The seasons take turns: before that it took both of the others, while
 * a single lesson picked from another one ends nothing.
 */
function lessonsOfOwnSeason({ facts, team, now, sessions }: OfClass): LessonAt {
  const slotAt = (session: ClassSession) => classSlotHad(facts, team, session);
  const others = new Set<ThemePackId>();
  const before = sessions.done.find(session => {
    const { pack } = slotAt(session);
    if (pack && pack !== now.pack) others.add(pack);
    return others.size > 1;
  });
  return session => {
    if (before && session.session_date <= before.session_date) return undefined;
    const { slot, pack } = slotAt(session);
    return pack === now.pack ? slot?.lesson : undefined;
  };
}
