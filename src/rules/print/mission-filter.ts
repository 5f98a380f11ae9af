/*
 * Narrows the mission cards by lesson and track, and words the label of a lesson for such a
 * filter. The two fields work independently, and a card has to pass both.
 */
import {
  CARD_LESSONS,
  CARD_TRACKS,
  type CardTrack,
  type MissionCard,
  sortMissionCards,
} from '../course/cards/mission-cards.ts';
import type { ThemePackId } from '../model/club-constants.ts';
import { lessonCode } from '../model/lesson-codes.ts';
import { LESSON_IDS, type LessonId } from '../model/lesson-ids.ts';

/** An empty field lets every card through. */
export interface MissionFilter {
  readonly lesson: LessonId | '';
  readonly track: CardTrack | '';
}

/** The lessons that have a card on either track. */
export const LESSONS_WITH_CARDS = LESSON_IDS.filter(lesson =>
  CARD_TRACKS.some(track => CARD_LESSONS[track].includes(lesson)),
);

/**
 * The result comes sorted; with both fields empty it holds all the cards given.
 */
export function filterMissionCards(
  cards: readonly MissionCard[],
  { lesson, track }: MissionFilter,
): MissionCard[] {
  return sortMissionCards(cards).filter(
    card => (!lesson || card.lesson === lesson) && (!track || card.track === track),
  );
}

/**
 * With no track chosen, the label joins the lesson's codes on each card track with a slash.
 */
export function lessonFilterLabel(
  pack: ThemePackId,
  lesson: LessonId,
  chosen: MissionFilter['track'],
): string {
  return (chosen ? [chosen] : CARD_TRACKS)
    .map(track => lessonCode(pack, track, lesson))
    .join(' / ');
}
