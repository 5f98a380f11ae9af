import { isMergeLesson, LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import { shortLevelName } from '../../model/levels.ts';
import { otherFundamental, type Track } from '../../model/tracks.ts';
import type { Phoneme } from '../words/phonemes.ts';
import { compareSounds, outlineSounds, phonemeCardLabel, type SoundTrack } from './sound-cards.ts';

/** The lesson that each track is on; a track without an entry follows the whole class. */
export type TrackLessons = Readonly<Partial<Record<Track, LessonId | null>>>;

/** The paper cards of one class: at the big screen or in the offline corner. */
export interface QuickCardList {
  readonly track: SoundTrack;
  readonly where: keyof typeof QUICK_CARD_WHERE;
  readonly cards: readonly string[];
}

export const QUICK_CARD_WHERE = {
  SCREEN: 'On the screen',
  OFFLINE: 'Offline corner, paper cards',
} as const;

export const QUICK_CARDS_HOW =
  'A2: start the offline corner with the paper quick cards, about one minute. Hold up each card; the children say the sound and do the action, no teaching.';

const CARDS_IN_A_LESSON = 8;
const CARDS_WITHOUT_NEW_SOUNDS = 12;

/** For each track the cards of every lesson: last week's sounds and those unseen for longest. */
export const QUICK_CARDS: Readonly<Record<SoundTrack, readonly (readonly string[])[]>> = {
  B1: quickCardsOfCourse('B1'),
  B2: quickCardsOfCourse('B2'),
};

export function quickCardsOf(track: SoundTrack, lesson: LessonId): readonly string[] {
  return QUICK_CARDS[track][lessonNumber(lesson) - 1] ?? [];
}

/** The class at the screen first, then the other Fundamental class; each on its own lesson. */
export function quickCardLists(
  trackAtScreen: SoundTrack,
  lesson: LessonId,
  phonemes: readonly Phoneme[],
  lessonsByTrack: TrackLessons = {},
): QuickCardList[] {
  return stationPlaces(trackAtScreen)
    .map(({ track, where }) => ({
      track,
      where,
      cards: quickCardsOf(track, lessonsByTrack[track] ?? lesson).map(id =>
        phonemeCardLabel(id, phonemes),
      ),
    }))
    .filter(({ cards }) => cards.length > 0);
}

export function quickCardLine({ track, where, cards }: QuickCardList): string {
  return `${QUICK_CARD_WHERE[where]} (${shortLevelName(track)}): ${cards.join(', ')}`;
}

/** Where the two Fundamental classes work while one of them is at the screen. */
export function stationPlaces(trackAtScreen: SoundTrack) {
  return [
    { track: trackAtScreen, where: 'SCREEN' },
    { track: otherFundamental(trackAtScreen), where: 'OFFLINE' },
  ] as const;
}

function quickCardsOfCourse(track: SoundTrack): string[][] {
  /** The lesson in which a sound was last taught or carded. */
  const seen = new Map<string, number>();
  return LESSON_IDS.map((lesson, index) => {
    const lessonNo = index + 1;
    const cards = cardsOfLesson(track, lesson, seen);
    for (const sound of [...cards, ...outlineSounds(track, lessonNo)]) seen.set(sound, lessonNo);
    return cards;
  });
}

function cardsOfLesson(
  track: SoundTrack,
  lesson: LessonId,
  seen: ReadonlyMap<string, number>,
): string[] {
  const lessonNo = lessonNumber(lesson);
  if (lessonNo === 1 || lessonNo === LESSON_IDS.length) return [];
  const isReview = outlineSounds(track, lessonNo).length === 0 || isMergeLesson(lesson);
  const count = isReview ? CARDS_WITHOUT_NEW_SOUNDS : CARDS_IN_A_LESSON;
  const lastWeek = outlineSounds(track, lessonNo - 1);
  const older = [...seen]
    .filter(([sound]) => !lastWeek.includes(sound))
    .sort(([a, seenA], [b, seenB]) => seenA - seenB || compareSounds(a, b))
    .map(([sound]) => sound);
  return [...lastWeek, ...older].slice(0, Math.max(count, lastWeek.length)).sort(compareSounds);
}
