import { buddyTracks } from '../../course/buddies/buddy-pairing.ts';
import {
  type CatchupText,
  type ReturneeHelper,
  returneeCatchupText,
  returneeHelpers,
} from '../../course/buddies/returnee-helpers.ts';
import { sessionReturnees } from '../../course/buddies/returnees.ts';
import { todaysBuddyPlan } from '../../course/buddies/todays-buddy-plan.ts';
import { type CalendarConfig, sessionLessonSlot } from '../../course/calendar/lesson-slots.ts';
import { previousLessonReview } from '../../course/lesson/review-words.ts';
import type { SeasonPack } from '../../course/lesson/season-pack.ts';
import { CHECKER_LEXICON } from '../../course/words/lists/phonics-lexicon.ts';
import { PHONEMES } from '../../course/words/phonemes.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { TRACKS } from '../../model/tracks.ts';
import { othersThan } from '../sessions/attendance.ts';

export interface ReturneeFacts {
  /** May be newer than its copy in `sessions`, and is used in its place. */
  readonly current: ClassSession;
  readonly students: readonly Student[];
  readonly sessions: readonly ClassSession[];
  readonly config: CalendarConfig;
}

export interface ReturneeRow extends ReturneeHelper {
  /** Null when there is no earlier lesson. */
  readonly text: CatchupText | null;
}

/** The children who are back after a week away, with where they sit and what they missed. */
export function returneeRows(
  { current, students, sessions, config }: ReturneeFacts,
  season: Pick<SeasonPack, 'pack' | 'lessons'>,
): ReturneeRow[] {
  const active = students.filter(child => child.active);
  const tracks = buddyTracks(active);
  const known = [...othersThan(current, sessions), current];
  const ids = sessionReturnees(current, known).filter(id => tracks.has(id));
  if (ids.length === 0) return [];

  const kits = new Map(
    TRACKS.map(track => {
      const slot = sessionLessonSlot(config, current, track);
      const kit = slot && previousLessonReview(track, slot.lesson, season.lessons, CHECKER_LEXICON);
      return [track, kit];
    }),
  );
  const plan = todaysBuddyPlan(current, active, known);
  return returneeHelpers(ids, plan, tracks, track => kits.get(track) ?? null).map(row => ({
    ...row,
    text: row.kit && returneeCatchupText(row.kit, PHONEMES, season.pack),
  }));
}
