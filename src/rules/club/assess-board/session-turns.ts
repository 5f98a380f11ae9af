import { placedLongAgo } from '../../assessment/queue/placed-again.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import type { LessonFacts } from '../classes/session-lessons.ts';
import { isShowSession } from '../classes/show-families.ts';
import type { ClubChildren } from '../classes/taught-levels.ts';

interface TurnsClub extends ClubChildren, LessonFacts {
  readonly config: ClubConfig;
}

/** Whose turn it is to be placed again. On the show day the families are there, and a level can wait for another day. */
export function placedAgainIn(
  children: readonly Student[],
  club: TurnsClub,
  session: ClassSession,
): readonly Student[] {
  const longAgo = placedLongAgo(children, club.config, session);
  return longAgo.length > 0 && isShowSession(session, club) ? [] : longAgo;
}
