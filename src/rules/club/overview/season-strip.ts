import { groupedBy } from '../../../base/grouped-by.ts';
import { RELAY_NEXT } from '../../course/calendar/club-cycles.ts';
import { lessonSlot } from '../../course/calendar/lesson-slots.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';
import { classSlotFor, packOfWeek } from '../classes/class-lessons.ts';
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

/** How the twelve lessons of the current season stand for a class. */
export function seasonLessonStrip(input: {
  config: ClubConfig;
  level: Track;
  /** The week of the next session. */
  week: number | null;
  sessions: SessionSplit;
  team?: Team;
  all: readonly ClassSession[];
}): SeasonLesson[] {
  const { config, level, week, sessions, team, all } = input;
  const current = week === null ? null : lessonSlot(config, week, level);
  if (!current) return LESSON_IDS.map(lesson => ({ lesson, state: 'LATER', sessions: [] }));

  const lessonAt = (session: ClassSession): LessonId | undefined => {
    const { week_number } = session;
    const course = lessonSlot(config, week_number, level);
    // Not by weeks: after a lesson jump a season is no longer twelve of them.
    if (course?.season !== current.season) return undefined;
    if (!team) return course.lesson;
    const context = { config, data: { sessions: all } };
    const { slot, pack } = classSlotFor(context, team, week_number, session);
    // A class that is behind finishes the season before: its L12 is not this season's.
    const isPackBefore = pack && RELAY_NEXT[pack] === packOfWeek(config, week_number);
    return isPackBefore && slot && slot.lesson_no > course.lesson_no ? undefined : slot?.lesson;
  };
  const taught = groupedBy(sessions.done, lessonAt);
  const planned = groupedBy(
    sessions.coming.flatMap(entry => (entry.kind === 'SESSION' ? [entry.session] : [])),
    lessonAt,
  );

  return LESSON_IDS.map((lesson): SeasonLesson => {
    const done = taught.get(lesson);
    const coming = planned.get(lesson);
    if (lesson === current.lesson) {
      return { lesson, state: done ? 'NOW_AGAIN' : 'NOW', sessions: done ?? [] };
    }
    if (done) return { lesson, state: 'DONE', sessions: done };
    if (coming) return { lesson, state: 'PLANNED', sessions: coming };
    const isPast = lessonNumber(lesson) < current.lesson_no;
    return { lesson, state: isPast ? 'SKIPPED' : 'LATER', sessions: [] };
  });
}
