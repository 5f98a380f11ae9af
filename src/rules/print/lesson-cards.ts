import { type ClubChildren, levelsWithoutChildren } from '../club/classes/taught-levels.ts';
import { isFirstUse, keptPapersOf } from '../course/cards/kept-papers.ts';
import {
  CARD_TRACKS,
  type CardTrack,
  findMissionCard,
  type MissionCard,
  missionCardKey,
  parseCardNumber,
} from '../course/cards/mission-cards.ts';
import type { MissionSheet } from '../course/cards/mission-sheets.ts';
import {
  BOOKMARK_TITLES,
  type BookmarkId,
  stationCardName,
} from '../course/cards/reading-bookmarks.ts';
import { screenOf } from '../course/lesson/lesson-script.ts';
import { type LessonsBySlot, lessonIdsByTrack } from '../course/plan/lessons/lessons-by-slot.ts';
import type { LessonId } from '../model/lesson-ids.ts';
import { shortLevelName } from '../model/levels.ts';
import { quickCardPagesText, quickCardSounds } from './quick-card-sounds.ts';

/** A card or bookmark that the children of a level work with, and what its print page is asked for. */
export interface LessonCard {
  /** Left out where several levels share it. */
  readonly level?: CardTrack;
  readonly name: string;
  readonly query:
    | { readonly card: string }
    | { readonly bookmark: BookmarkId }
    | { readonly sheet: MissionSheet['id'] }
    | { readonly part: 'sounds' };
  /** Which of the cards the lesson takes, for a club that copies them by hand or prints only their pages. */
  readonly sounds?: string;
}

/** Of the things that a card asks for, those that are printed themselves. */
const PRINTED_THINGS: Readonly<Record<string, LessonCard['query']>> = {
  'Pause, Prompt, Praise bookmark': { bookmark: 'PAUSE_PROMPT_PRAISE' },
  'One-minute reading record': { sheet: 'FLUENCY_RECORD' },
  'Storyboard sheet': { sheet: 'STORYBOARD' },
};

/** The other papers that a card asks for. */
export function papersWithCard(card: MissionCard | null): Pick<LessonCard, 'name' | 'query'>[] {
  return (card?.materials ?? []).flatMap(name => {
    const query = PRINTED_THINGS[name];
    return query ? [{ name, query }] : [];
  });
}

/** What has to be printed for the group rounds; what the children made themselves does not. */
export function lessonCards(
  lessons: LessonsBySlot,
  children: ClubChildren,
  missionCards: readonly MissionCard[],
): LessonCard[] {
  const absent = levelsWithoutChildren(children);
  const ids = lessonIdsByTrack(lessons);
  const sounds = quickCardSounds(ids, children);
  const quick: LessonCard[] = sounds
    ? [
        {
          name: 'Quick cards',
          query: { part: 'sounds' },
          sounds: `${sounds}, on ${quickCardPagesText(ids, children)}`,
        },
      ]
    : [];
  const atTables = CARD_TRACKS.flatMap((track): LessonCard[] => {
    const lesson = lessons[track];
    const station = lesson && !absent.includes(track) && screenOf(lesson, 'P3');
    if (!station) return [];
    const { card_id } = station.big_screen_ui.right[track];
    const name = `${stationCardName(card_id)} (${shortLevelName(track)})`;
    const number = parseCardNumber(card_id);
    if (number) {
      const papers = papersWithCard(findMissionCard(missionCards, track, card_id));
      const sheets = papers.map(paper => ({
        ...paper,
        level: track,
        name: `${paper.name} (${shortLevelName(track)}${whoNeeds(paper.name, track, lesson.lesson_id)})`,
      }));
      return [{ level: track, name, query: { card: missionCardKey(track, number) } }, ...sheets];
    }
    return isBookmark(card_id) ? [{ level: track, name, query: { bookmark: card_id } }] : [];
  });
  return [...quick, ...atTables];
}

/** What is left where nobody works at a table. */
export function withoutTables(cards: readonly LessonCard[]): LessonCard[] {
  return cards.filter(({ level }) => !level);
}

/** Children write their later tries on the sheet that they have. */
function whoNeeds(material: string, track: CardTrack, lesson: LessonId): string {
  const isInUse = keptPapersOf(track, lesson).some(
    paper => paper.material === material && !isFirstUse(paper, lesson),
  );
  return isInUse ? ', only for a child without one' : '';
}

function isBookmark(reference: string): reference is BookmarkId {
  return Object.hasOwn(BOOKMARK_TITLES, reference);
}
