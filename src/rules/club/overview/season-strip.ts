import { groupedBy } from '../../../base/grouped-by.ts';
import { RELAY_NEXT } from '../../course/calendar/club-cycles.ts';
import { lessonSlot } from '../../course/calendar/lesson-slots.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import { type Team, teamInSession } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';
import { type ClassSlot, classSlotFor } from '../classes/class-lessons.ts';
import { type LessonFacts, packOfWeek } from '../classes/session-lessons.ts';
import type { SessionSplit } from './session-split.ts';

export interface SeasonLesson {
  lesson: LessonId;
  /** At which the class took it, which may have changed since; else its level now. */
  level: Track;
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
  if (!current) return LESSON_IDS.map(lesson => ({ lesson, level, state: 'LATER', sessions: [] }));
  // A class that still finishes the season before has not come to this one.
  const isBehind = now.pack !== undefined && RELAY_NEXT[now.pack] === packOfWeek(config, week);
  const next = isBehind && now.slot && now.slot.lesson_no > current.lesson_no ? null : now.slot;

  const levelIn = (session: ClassSession) => teamInSession(team, session).level;
  const lessonAt = (session: ClassSession): LessonId | undefined => {
    const { week_number } = session;
    const course = lessonSlot(config, week_number, levelIn(session));
    // Not by weeks: after a lesson jump a season is no longer twelve of them.
    if (course?.season !== current.season) return undefined;
    const { slot, pack } = classSlotFor(facts, teamInSession(team, session), session);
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
      const before = done?.filter(session => levelIn(session) === level) ?? [];
      return { lesson, level, state: before.length > 0 ? 'NOW_AGAIN' : 'NOW', sessions: before };
    }
    if (done) return { lesson, level: levelIn(done[0]!), state: 'DONE', sessions: done };
    if (coming) return { lesson, level, state: 'PLANNED', sessions: coming };
    const isPast = next !== null && lessonNumber(lesson) < next.lesson_no;
    return { lesson, level, state: isPast ? 'SKIPPED' : 'LATER', sessions: [] };
  });
}
