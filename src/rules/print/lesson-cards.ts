import { type ClubChildren, levelsWithoutChildren } from '../club/classes/taught-levels.ts';
import { quickCardsOf } from '../course/board/quick-cards.ts';
import { CARD_TRACKS, missionCardKey, parseCardNumber } from '../course/cards/mission-cards.ts';
import { BOOKMARK_TITLES, stationCardName } from '../course/cards/reading-bookmarks.ts';
import { screenOf } from '../course/lesson/lesson-script.ts';
import type { LessonsBySlot } from '../course/plan/lessons/lessons-by-slot.ts';
import { shortLevelName } from '../model/levels.ts';

/** A card or bookmark that the children of a level work with, and what its print page is asked for. */
export interface LessonCard {
  readonly name: string;
  readonly query: { readonly card: string } | { readonly part: 'strips' | 'sounds' };
}

/** What has to be printed for the group rounds; what the children made themselves does not. */
export function lessonCards(lessons: LessonsBySlot, children: ClubChildren): LessonCard[] {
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
    if (number) return [{ name, query: { card: missionCardKey(track, number) } }];
    return Object.hasOwn(BOOKMARK_TITLES, card_id) ? [{ name, query: { part: 'strips' } }] : [];
  });
  return [...quick, ...atTables];
}
