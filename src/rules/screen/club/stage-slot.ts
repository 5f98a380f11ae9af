import type { BandRow } from '../../club/classes/band-rows.ts';
import { type BuddySeats, SAMPLE_BUDDY_SEATS } from '../../course/buddies/buddy-board.ts';
import type { QuickCheckSeats } from '../../course/buddies/quick-checks.ts';
import type { GameWords } from '../../course/games/club-game/dealt-game.ts';
import {
  type GroupPanel,
  SCREEN_LAYOUTS,
  type ScreenLayout,
  type ScriptAdult,
  type WholeClassContent,
} from '../../course/lesson/lesson-script.ts';
import { type SpiralBadge, spiralBadge, withSpiral } from '../../course/lesson/warm-up-spiral.ts';
import { type BlockView, isScreenId } from '../../course/plan/block-types/block-catalogue.ts';
import type { CardText } from '../../course/plan/block-types/custom-cards.ts';
import {
  type LessonIdsByTrack,
  lessonIdOfTrack,
} from '../../course/plan/lessons/lessons-by-slot.ts';
import type { AppliedBlock } from '../../course/plan/lessons/setting-effects.ts';
import { bigScreenPart, VIEW_NAMES } from '../../course/run/script-adults.ts';
import type { DeckStory } from '../../course/story/story-deck.ts';
import type { QuestionDeck } from '../../course/story/story-questions.ts';
import { TRICKY_FAMILIES } from '../../course/words/lists/tricky-words.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';

/*
 * What fills the stage, as plain data. The club screen and its preview each work one out; drawing
 * and steering it is the same for both.
 */

export interface WarmUpSlot {
  readonly kind: 'WARM_UP';
  readonly ui: WholeClassContent;
  readonly spiral: SpiralBadge | null;
  /** For each card, the classes whose sound it is. */
  readonly owners: readonly (readonly BandRow[])[];
}

/** A group at the big screen. What its board adds to the lesson's own tools stands in `split-board.ts`. */
export interface SplitSlot {
  readonly kind: 'SPLIT';
  readonly season: ThemePackId;
  readonly lesson: LessonId;
  readonly left: GroupPanel;
  readonly startTool?: number;
  readonly classes?: BandRow['classes'];
}

export interface BuddySlot {
  readonly kind: 'BUDDY';
  readonly seats: readonly BuddySeats[];
  readonly withA3?: boolean;
  /** With whom the youngest stay: A3, or whoever has those tasks. */
  readonly standsInForA3?: ScriptAdult;
  readonly checkin?: QuickCheckSeats<string> | null;
  readonly bands?: readonly BandRow[];
}

export interface GameSlot extends GameWords {
  readonly kind: 'GAME';
  readonly bands?: readonly BandRow[];
  readonly name?: string;
  readonly stars?: boolean;
}

export interface FoldSlot {
  readonly kind: 'FOLD';
  readonly guide: boolean;
  readonly reminder: string | null;
  readonly minutes?: string;
  readonly bookCircle?: boolean;
}

/** What the class reads in a break. */
export const BREAK_LINE = 'Break: drink water, look far away.';

export type StageSlot =
  | {
      readonly kind: 'CARD';
      readonly card: Pick<CardText, 'title' | 'lines'>;
      readonly quiet: boolean;
    }
  | { readonly kind: 'WORDS'; readonly words: readonly string[] }
  | { readonly kind: 'STORY'; readonly story: DeckStory }
  | WarmUpSlot
  | { readonly kind: 'CARDS'; readonly ui: WholeClassContent }
  | SplitSlot
  | BuddySlot
  | GameSlot
  | FoldSlot
  | { readonly kind: 'BREAK' }
  | { readonly kind: 'QUESTIONS'; readonly board: QuestionDeck; readonly bookCircle: boolean }
  | { readonly kind: 'EMPTY'; readonly title: string };

/**
 * A view as the lesson alone fills it, without classes or children; `lessonOfTrack` says which
 * lesson's cards and words a group gets. Null for a view that the lesson has nothing for.
 */
export function lessonSlotOf(
  content: AppliedBlock,
  view: BlockView,
  season: ThemePackId,
  lesson: LessonId,
  lessonIds: LessonIdsByTrack | null = null,
): StageSlot | null {
  const shown = bigScreenPart(content.lesson, view);
  switch (shown?.layout_mode) {
    case undefined:
      return null;
    case 'WHOLE_CLASS': {
      const { flashcards, story } = shown.big_screen_ui;
      if (story && flashcards.length === 0) return { kind: 'STORY', story };
      const ui = withSpiral(shown.big_screen_ui, lesson, content.signal, TRICKY_FAMILIES);
      if (view !== 'P1') return flashcards.length > 0 ? { kind: 'CARDS', ui } : null;
      return { kind: 'WARM_UP', ui, spiral: spiralBadge(lesson, ui.flashcards), owners: [] };
    }
    case 'SPLIT_STATION': {
      const { left } = shown.big_screen_ui;
      return {
        kind: 'SPLIT',
        season,
        lesson: lessonIdOfTrack(lessonIds, left.track, lesson),
        left,
      };
    }
    case 'BUDDY_ENGINE':
      return { kind: 'BUDDY', seats: SAMPLE_BUDDY_SEATS };
    case 'GAME_AND_FOLD': {
      const ui = shown.big_screen_ui;
      if (ui.part === 'GAME') return { kind: 'GAME', ui };
      const { guide, read_to_three } = content.fold;
      return { kind: 'FOLD', guide, reminder: read_to_three ? ui.reminder : null };
    }
  }
}

export function emptySlotOf(view: BlockView): StageSlot {
  return { kind: 'EMPTY', title: VIEW_NAMES[view] };
}

export function layoutOfView(view: BlockView): ScreenLayout {
  return isScreenId(view) ? SCREEN_LAYOUTS[view] : 'WHOLE_CLASS';
}
