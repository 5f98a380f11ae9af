import type { StoryLayerId, StoryPage } from '../../course/lesson/lesson-script.ts';

/** One titled part of a lesson's page. */
export type LevelSection = {
  /** Unique within the page. */
  readonly key: string;
  readonly title: string;
} & (
  | {
      readonly kind: 'LINES';
      readonly items: readonly string[];
      /** The children read these lines. */
      readonly kid: boolean;
    }
  | {
      readonly kind: 'WORDS';
      readonly items: readonly string[];
      /** Each word leads to the next. */
      readonly chain: boolean;
    }
  | { readonly kind: 'CARD'; readonly items: readonly string[]; readonly card_key: string }
  | {
      readonly kind: 'BOOK';
      readonly pages: readonly { readonly text: string; readonly picture: string | null }[];
    }
  | { readonly kind: 'STORY'; readonly pages: readonly StoryPage[] }
  | { readonly kind: 'QA'; readonly items: readonly QaItem[] }
);

export interface QaItem {
  readonly layer: StoryLayerId;
  /** The full name of the level that is asked. */
  readonly team: string;
  readonly question: string;
  readonly answer: string | null;
}

export function linesSection(
  key: string,
  title: string,
  items: readonly string[],
  kid = false,
): LevelSection {
  return { kind: 'LINES', key, title, items: items.filter(Boolean), kid };
}

export function wordsSection(
  key: string,
  title: string,
  items: readonly string[],
  chain = false,
): LevelSection {
  return { kind: 'WORDS', key, title, items, chain };
}
