import { type ClubChildren, levelsWithoutChildren } from '../club/classes/taught-levels.ts';
import { quickCardsOf } from '../course/board/quick-cards.ts';
import {
  CARD_TRACKS,
  findMissionCard,
  type MissionCard,
  missionCardKey,
  parseCardNumber,
} from '../course/cards/mission-cards.ts';
import { BOOKMARK_TITLES, stationCardName } from '../course/cards/reading-bookmarks.ts';
import { screenOf } from '../course/lesson/lesson-script.ts';
import type { LessonsBySlot } from '../course/plan/lessons/lessons-by-slot.ts';
import { shortLevelName } from '../model/levels.ts';

/** A card or bookmark that the children of a level work with, and what its print page is asked for. */
export interface LessonCard {
  readonly name: string;
  readonly query: { readonly card: string } | { readonly part: 'strips' | 'sheets' | 'sounds' };
}

/** Of the things that a card asks for, those that are printed themselves. */
const PRINTED_THINGS: readonly (readonly [RegExp, 'strips' | 'sheets'])[] = [
  [/ bookmark$/, 'strips'],
  [/ (record|sheet)$/, 'sheets'],
];

/** What has to be printed for the group rounds; what the children made themselves does not. */
export function lessonCards(
  lessons: LessonsBySlot,
  children: ClubChildren,
  missionCards: readonly MissionCard[],
): LessonCard[] {
  const absent = levelsWithoutChildren(children);
  const hasQuickCards = (['B1', 'B2'] as const).some(track => {
    const lesson = lessons[track];
    return lesson && !absent.includes(track) && quickCardsOf(track, lesson.lesson_id).length > 0;
  });
  const quick: LessonCard[] = hasQuickCards
    ? [{ name: 'Quick cards', query: { part: 'sounds' } }]
    : [];
  const atTables = CARD_TRACKS.flatMap((track): LessonCard[] => {
    const lesson = lessons[track];
    const station = lesson && !absent.includes(track) && screenOf(lesson, 'P3');
    if (!station) return [];
    const { card_id } = station.big_screen_ui.right[track];
    const name = `${stationCardName(card_id)} (${shortLevelName(track)})`;
    const number = parseCardNumber(card_id);
    if (number) {
      const materials = findMissionCard(missionCards, track, card_id)?.materials ?? [];
      const sheets = materials.flatMap((thing): LessonCard[] => {
        const part = PRINTED_THINGS.find(([words]) => words.test(thing))?.[1];
        return part ? [{ name: `${thing} (${shortLevelName(track)})`, query: { part } }] : [];
      });
      return [{ name, query: { card: missionCardKey(track, number) } }, ...sheets];
    }
    return Object.hasOwn(BOOKMARK_TITLES, card_id) ? [{ name, query: { part: 'strips' } }] : [];
  });
  return [...quick, ...atTables];
}
