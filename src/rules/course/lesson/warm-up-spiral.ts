import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import {
  isPhonemeId,
  outlineSounds,
  phonemeCardLabel,
  type SoundTrack,
} from '../board/sound-cards.ts';
import { orderByFamily } from '../board/tricky-hints.ts';
import type { TrickyFamily } from '../words/lists/tricky-words.ts';
import type { Phoneme } from '../words/phonemes.ts';
import type { WholeClassContent } from './lesson-script.ts';
import { SPIRAL_TABLE, type SpiralPlan } from './spiral-table.ts';

/** What the warm-up block of a plan asks for. */
export interface WarmUpSignal {
  /** False shows this lesson's own cards only. */
  readonly spiral?: boolean;
  readonly add?: readonly string[];
  readonly remove?: readonly string[];
  readonly review?: readonly string[];
}

export interface SpiralBadge {
  readonly label: string;
  /** One for each card, in the order of the row. */
  readonly dots: readonly ('HISTORICAL' | 'LAST_WEEK' | 'TODAY' | 'EXTRA')[];
}

export const F2_CARDS_NOTE =
  'F2 cards ({cards}): younger children just do the action, no need to say the sound.';

/** Null for the show day, which has no spiral. */
export function spiralOfLesson(lesson: LessonId): SpiralPlan | null {
  return SPIRAL_TABLE[lessonNumber(lesson) - 1] ?? null;
}

export function spiralCardsOf(lesson: LessonId): string[] {
  const plan = spiralOfLesson(lesson);
  return plan ? [...plan.historical, ...plan.last_week, ...plan.today] : [];
}

/** The warm-up's row of cards: the spiral, then the tricky words, then what the plan changes. */
export function spiralFlashcards(
  lesson: LessonId,
  flashcards: readonly string[],
  signal?: WarmUpSignal | null,
  families?: readonly TrickyFamily[] | null,
): string[] {
  const spiral = signal?.spiral === false ? [] : spiralCardsOf(lesson);
  const row =
    spiral.length > 0
      ? [...spiral, ...flashcards.filter(card => !isPhonemeId(card))]
      : [...flashcards];

  const removed = signal?.remove ?? [];
  const cards = row.filter(card => !removed.includes(card));
  for (const card of [...(signal?.add ?? []), ...(signal?.review ?? [])]) {
    if (!cards.includes(card)) cards.push(card);
  }
  return families ? withWordsByFamily(cards, families) : cards;
}

/** The content itself when it shows a story or has no cards. */
export function withSpiral(
  content: WholeClassContent,
  lesson: LessonId,
  signal?: WarmUpSignal | null,
  families?: readonly TrickyFamily[] | null,
): WholeClassContent {
  if (content.story || content.flashcards.length === 0) return content;
  return { ...content, flashcards: spiralFlashcards(lesson, content.flashcards, signal, families) };
}

export function spiralBadge(lesson: LessonId, cards: readonly string[]): SpiralBadge | null {
  const plan = spiralOfLesson(lesson);
  if (!plan) return null;
  const historical = plan.historical.length;
  const lastWeek = historical + plan.last_week.length;
  const today = lastWeek + plan.today.length;
  return {
    label: `Spiral ${historical}+${plan.last_week.length}+${plan.today.length}`,
    dots: cards.map((_, position) => {
      if (position < historical) return 'HISTORICAL';
      if (position < lastWeek) return 'LAST_WEEK';
      return position < today ? 'TODAY' : 'EXTRA';
    }),
  };
}

/** For each card the Fundamental tracks whose card it is. */
export function cardOwners(
  lesson: LessonId,
  cards: readonly string[],
  options: {
    readonly spiral?: boolean;
    readonly extras?: readonly { readonly track: string; readonly sounds: readonly string[] }[];
  } = {},
): SoundTrack[][] {
  const plan = spiralOfLesson(lesson);
  const { spiral = true, extras = [] } = options;
  const owns = (track: SoundTrack, card: string) => {
    const isChosen = spiral
      ? plan?.tracks.get(card) === track
      : outlineSounds(track, lessonNumber(lesson)).includes(card);
    return isChosen || extras.some(extra => extra.track === track && extra.sounds.includes(card));
  };
  return cards.map(card => {
    if (!plan || !isPhonemeId(card)) return [];
    return (['B1', 'B2'] as const).filter(track => owns(track, card));
  });
}

/**
 * The row as the adults read it, with a note on the cards that are only for the older class. `own` are the sounds that
 * this class adds when it is at another lesson.
 */
export function warmUpCards(
  lesson: LessonId,
  flashcards: readonly string[],
  phonemes: readonly Phoneme[],
  signal?: WarmUpSignal | null,
  families?: readonly TrickyFamily[] | null,
  own: readonly string[] = [],
): { cards: string[]; note: string | null } {
  const label = (card: string) => (isPhonemeId(card) ? phonemeCardLabel(card, phonemes) : card);
  const tracks = signal?.spiral === false ? undefined : spiralOfLesson(lesson)?.tracks;
  const row = [...spiralFlashcards(lesson, flashcards, signal, families), ...own];
  const older = [
    ...spiralCardsOf(lesson).filter(card => tracks?.get(card) === 'B2'),
    ...own.filter(card => tracks?.get(card) !== 'B1'),
  ];
  const labels = (cards: readonly string[]) => [...new Set(cards.map(label))];
  return {
    cards: labels(row),
    note: older.length > 0 ? F2_CARDS_NOTE.replace('{cards}', labels(older).join(', ')) : null,
  };
}

/** Only words move: the sound card `i` is no word of the family of `I`. */
function withWordsByFamily(cards: readonly string[], families: readonly TrickyFamily[]): string[] {
  const words = orderByFamily(
    cards.filter(card => !isPhonemeId(card)),
    families,
  ).values();
  return cards.map(card => (isPhonemeId(card) ? card : (words.next().value ?? card)));
}
