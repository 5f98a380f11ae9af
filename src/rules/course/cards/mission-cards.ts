import type { ThemePackId } from '../../model/club-constants.ts';
import { lessonCode, packLessonCode } from '../../model/lesson-codes.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';

/*
 * Mission cards are printed tasks that pairs of Intermediate and Advanced children check themselves:
 * the task on the front, the answers on the back.
 */

export const CARD_TRACKS = ['INT', 'ADV'] as const;
export type CardTrack = (typeof CARD_TRACKS)[number];

/** The lessons that have a card of their own. */
export const CARD_LESSONS: Readonly<Record<CardTrack, readonly LessonId[]>> = {
  INT: LESSON_IDS.slice(0, 11),
  ADV: LESSON_IDS.slice(1, 10),
};

/** What every printed face is made of. */
export interface CardFace {
  readonly title: string;
  readonly task_line: string;
  readonly minutes: number;
  readonly materials: readonly string[];
  /** Begins with the steps. */
  readonly front: readonly CardBlock[];
  readonly back: readonly CardBlock[];
  /** For a pair that finishes early. */
  readonly next: string;
  readonly rule_note: readonly string[];
  readonly rule_note_side: 'front' | 'back';
  readonly igbo_prompt: IgboPrompt;
  readonly needs_review: true;
}

export interface MissionCard extends CardFace {
  readonly track: CardTrack;
  /** `1A` in Season A, `B01` and `C01` in the others. */
  readonly number: string;
  readonly lesson: LessonId;
  readonly kind: MissionCardKind;
  /** For A3; never printed. */
  readonly teacher_note?: string;
}

/** A card for children who finish early. */
export interface ExtraCard extends CardFace {
  readonly id: string;
  readonly for_line: string;
  readonly for_band: Track;
  readonly teacher_line: string;
}

export interface IgboPrompt {
  readonly igbo: string;
  readonly en: string;
}

export const CARD_KIND_NAMES = {
  SLIDE: 'Slide card (blends)',
  MAGIC_E: 'Magic e arc card',
  SPELLING_FAMILY: 'Spelling family wall',
  SPOT_THE_MISTAKE: 'Spot-the-mistake reading',
  MIND_MAP: 'Mind map and writing',
  BINGO: 'Tricky words bingo',
  GRAMMAR_COLOUR: 'Grammar colouring',
  READING_BUDDY: 'Reading buddy training',
  SOFT_C_G: 'Soft c and soft g',
  WORD_PARTS: 'Word parts',
  SUMMARY: 'Close-the-book summary',
} as const;
export type MissionCardKind = keyof typeof CARD_KIND_NAMES;

/** One piece of a face, printed in list order. */
export type CardBlock =
  | { readonly kind: 'STEPS' | 'QUESTIONS'; readonly items: readonly string[] }
  | { readonly kind: 'SLIDE'; readonly words: readonly SlideWord[] }
  | { readonly kind: 'MAGIC_E'; readonly words: readonly MagicEWord[] }
  | { readonly kind: 'WORDS'; readonly label: string; readonly words: readonly string[] }
  | { readonly kind: 'WARMUP'; readonly words: readonly string[] }
  | { readonly kind: 'COLUMNS'; readonly label: string; readonly columns: readonly WordColumn[] }
  | {
      readonly kind: 'PASSAGE';
      readonly title: string;
      readonly decodable: boolean;
      readonly lines: readonly string[];
      readonly mended?: MendedLines;
    }
  | {
      readonly kind: 'SENTENCES';
      readonly label: string;
      readonly items: readonly string[];
      readonly mended?: MendedLines;
    }
  | { readonly kind: 'ANSWERS'; readonly label: string; readonly items: readonly string[] }
  | { readonly kind: 'MIND_MAP'; readonly centre: string; readonly branches: readonly string[] }
  | { readonly kind: 'BINGO'; readonly size: number; readonly words: readonly string[] }
  | { readonly kind: 'BOXES'; readonly label: string; readonly boxes: readonly string[] }
  | { readonly kind: 'ACTION'; readonly action: string; readonly tense?: string }
  | {
      readonly kind: 'TABLE';
      readonly label: string;
      readonly headings: readonly string[];
      /** An empty cell is a blank for the child to fill. */
      readonly rows: readonly (readonly string[])[];
    }
  | { readonly kind: 'NOTE'; readonly text: string };

/**
 * The lines as they should be, where the card prints faults or gaps on purpose. Whoever has no card to check
 * with reads these.
 */
type MendedLines = readonly string[];

/** A word with the letter groups that are read as one. */
export interface SlideWord {
  readonly word: string;
  readonly glue: readonly string[];
}

export interface MagicEWord {
  readonly word: string;
  /** The shorter word that the e changes. */
  readonly from?: string;
}

export interface WordColumn {
  readonly heading: string;
  readonly words: readonly string[];
}

export function missionCardKey(track: CardTrack, number: string): string {
  return `${track}-${number}`;
}

export function cardLabel({ number }: Pick<MissionCard, 'number'>): string {
  return `#${number}`;
}

export function cardLessonCode(card: Pick<MissionCard, 'track' | 'number' | 'lesson'>): string {
  return lessonCode(seasonOfCardNumber(card.number), card.track, card.lesson);
}

/** On the card itself, which children hold: without the level. */
export function cardFaceCode({ number, lesson }: Pick<MissionCard, 'number' | 'lesson'>): string {
  return packLessonCode(seasonOfCardNumber(number), lesson);
}

/** The pack that a card number belongs to; numbers never repeat between packs. */
export function seasonOfCardNumber(number: string): ThemePackId {
  switch (number.charAt(0).toUpperCase()) {
    case 'B':
      return 'SEASON_B';
    case 'C':
      return 'SEASON_C';
    default:
      return 'SEASON_A';
  }
}

/** Reads `#1a` as `1A`; null for a bookmark, a task name and anything else that is no card. */
export function parseCardNumber(reference: string): string | null {
  const match = /^#?\s*(\d{1,2}A|[BC]\d{2})$/i.exec(reference.trim());
  return match?.[1]?.toUpperCase() ?? null;
}

/** The card that a lesson's station names. */
export function findMissionCard(
  cards: readonly MissionCard[],
  track: CardTrack,
  reference: string,
): MissionCard | null {
  const number = parseCardNumber(reference);
  return cards.find(card => card.track === track && card.number === number) ?? null;
}

export function findCardByKey(cards: readonly MissionCard[], key: string): MissionCard | null {
  return cards.find(({ track, number }) => missionCardKey(track, number) === key) ?? null;
}

export function findExtraCard<Card extends { readonly id: string }>(
  cards: readonly Card[],
  id: string,
): Card | null {
  return cards.find(card => card.id === id) ?? null;
}

export function isExtraCard(card: MissionCard | ExtraCard): card is ExtraCard {
  return 'id' in card;
}

export function sortMissionCards(cards: readonly MissionCard[]): MissionCard[] {
  return [...cards].sort(
    (a, b) =>
      lessonNumber(a.lesson) - lessonNumber(b.lesson) ||
      CARD_TRACKS.indexOf(a.track) - CARD_TRACKS.indexOf(b.track),
  );
}
