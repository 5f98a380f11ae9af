import { groupedBy } from '../../../base/grouped-by.ts';
import { RELAY_NEXT } from '../../course/calendar/club-cycles.ts';
import { lessonSlot } from '../../course/calendar/lesson-slots.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Team } from '../../model/team.ts';
import { type ClassSlot, classSlotFor } from '../classes/class-lessons.ts';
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

/** How the twelve lessons of the current season stand for a class. */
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
  const { config } = facts;
  const { level } = team;
  const current = lessonSlot(config, week, level);
  if (!current) return LESSON_IDS.map(lesson => ({ lesson, state: 'LATER', sessions: [] }));
  // A class that still finishes the season before has not come to this one.
  const isBehind = now.pack !== undefined && RELAY_NEXT[now.pack] === packOfWeek(config, week);
  const next = isBehind && now.slot && now.slot.lesson_no > current.lesson_no ? null : now.slot;

  const lessonAt = (session: ClassSession): LessonId | undefined => {
    const { week_number } = session;
    const course = lessonSlot(config, week_number, level);
    // Not by weeks: after a lesson jump a season is no longer twelve of them.
    if (course?.season !== current.season) return undefined;
    const { slot, pack } = classSlotFor(facts, team, session);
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
    if (lesson === next?.lesson) {
      return { lesson, state: done ? 'NOW_AGAIN' : 'NOW', sessions: done ?? [] };
    }
    if (done) return { lesson, state: 'DONE', sessions: done };
    if (coming) return { lesson, state: 'PLANNED', sessions: coming };
    const isPast = next !== null && lessonNumber(lesson) < next.lesson_no;
    return { lesson, state: isPast ? 'SKIPPED' : 'LATER', sessions: [] };
  });
}
