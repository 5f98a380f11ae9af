import { JOLLY_GROUPS } from '../../words/phonemes.ts';
import type { PhonicsLexicon } from '../../words/week-words.ts';
import type { GameBoards } from '../boards/game-boards.ts';

/** The sounds that a class works on in a week. */
export interface WeekSounds {
  readonly new_phonemes: readonly string[];
  readonly review_phonemes: readonly string[];
}

/** What the rounds of the class games are made from. */
export interface ClassGameContent {
  /** Null when the class follows no phonics course this week. */
  readonly pack: WeekSounds | null;
  readonly catalog: Partial<Pick<PhonicsLexicon, 'phonemes' | 'words' | 'contrast_packs'>>;
  readonly boards: GameBoards;
  readonly pictured_words: readonly string[];
}

/** The week's new sounds; in a review week those under review. */
export function focusSounds(pack: WeekSounds | null): readonly string[] {
  if (!pack) return [];
  return pack.new_phonemes.length > 0 ? pack.new_phonemes : pack.review_phonemes;
}

/** Every sound that the class has met by this week, in the order in which sounds are taught. */
export function soundsUpToPack(pack: WeekSounds | null): string[] {
  return pack ? soundsUpTo([...pack.new_phonemes, ...pack.review_phonemes]) : [];
}

/** Every sound up to the latest of the given ones. */
export function soundsUpTo(sounds: readonly string[]): string[] {
  const order = JOLLY_GROUPS.flat();
  return order.slice(0, order.findLastIndex(id => sounds.includes(id)) + 1);
}

/** `count` items from the given place on, starting over at the end; none from an empty list. */
export function takeCyclic<Item>(list: readonly Item[], count: number, offset = 0): Item[] {
  if (list.length === 0) return [];
  return Array.from({ length: count }, (_, k) => list[(offset + k) % list.length]!);
}
