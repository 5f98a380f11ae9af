import { groupedBy } from '../../base/grouped-by.ts';
import { classOfChild } from '../club/classes/child-lesson.ts';
import { areGroupsTogether, hasGroupLessons } from '../club/classes/group-rounds.ts';
import {
  type ClubDate,
  hadNoLessonOnDay,
  type LessonFacts,
  lessonsOfTracks,
} from '../club/classes/session-lessons.ts';
import { planClassesOf } from '../club/classes/taught-levels.ts';
import { withGroupsOfToday } from '../club/classes/team-members.ts';
import { CARD_LESSONS, type CardTrack } from '../course/cards/mission-cards.ts';
import { isGroupBlock, isLeftOut } from '../course/plan/lessons/block-lessons.ts';
import type { Student } from '../model/student.ts';
import type { Team } from '../model/team.ts';
import { lessonTrackOf } from '../model/tiers.ts';

interface CardsOfDay extends LessonFacts {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  readonly session: ClubDate;
  /** The cards are also the practice of families whom no link reaches. */
  readonly isHomeOnPaper: boolean;
}

/** How many children of each level work with a mission card that day. */
export function missionCardCounts(day: CardsOfDay): Record<CardTrack, number> {
  const { config, session, isHomeOnPaper } = day;
  const { club_plan: plan } = session;
  const hasTables = isHomeOnPaper || !areGroupsTogether(config, plan?.blocks ?? []);
  if (!hasGroupLessons(plan) || !hasTables) return { INT: 0, ADV: 0 };
  const hasGroups = plan?.blocks.some(block => block.enabled && isGroupBlock(block));
  const together = childrenTogether(day);
  const lessons = lessonsOfTracks(day, planClassesOf(day), session);
  const countOf = (track: CardTrack) => {
    // All of a level work with the card of its first class.
    const lesson = lessons[track];
    if (!lesson || !CARD_LESSONS[track].includes(lesson.lesson)) return 0;
    const withCards = together.filter(([child]) => {
      if (lessonTrackOf(child!) !== track) return false;
      const cls = classOfChild(child!, day, session);
      return cls !== null && !(plan && hasGroups && isLeftOut(plan, cls));
    });
    return withCards.flat().length;
  };
  return { INT: countOf('INT'), ADV: countOf('ADV') };
}

/**
 * Whether children take home a little book. Fundamental lessons have one where the others have a card, and it may be
 * folded on a day without a lesson, too.
 */
export function hasLittleBooks(day: CardsOfDay): boolean {
  const { session, isHomeOnPaper } = day;
  const isFolded = session.club_plan?.blocks.some(
    ({ enabled, block_type }) => enabled && block_type === 'fold_and_bookbank',
  );
  if (!isFolded && !isHomeOnPaper) return false;
  return childrenTogether(day).some(([child]) => {
    const cls = classOfChild(child!, day, session);
    if (cls?.level !== 'B1' && cls?.level !== 'B2') return false;
    return isFolded || !hadNoLessonOnDay(day, cls, session);
  });
}

/** One look at the plans for all who take the same lesson: a large club has hundreds of children. */
function childrenTogether({ students, teams }: CardsOfDay): Student[][] {
  const active = withGroupsOfToday(students, teams).filter(child => child.active);
  return [...groupedBy(active, child => `${child.team_id} ${lessonTrackOf(child)}`).values()];
}
