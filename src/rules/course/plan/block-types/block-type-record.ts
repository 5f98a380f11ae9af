import type { Phase } from '../../../model/club-constants.ts';
import type { WhoLeads } from '../classes/plan-classes.ts';
import type { LessonRef } from '../lessons/block-lessons.ts';

/** A block type as its editor shows it: built-in, the club's edit of a built-in one, or its own. */
export interface BlockType {
  /** A built-in type, or `bt-` and a suffix. */
  readonly id: string;
  readonly name: string;
  readonly about: string;
  readonly phase: Phase | null;
  readonly place: BlockPlace;
  readonly scope: BlockScope;
  readonly minutes: number;
  readonly min: number;
  readonly max: number;
  /** Null: nobody leads it. */
  readonly who: WhoLeads | null;
  readonly main: MainControl;
  readonly fields: readonly BlockField[];
  readonly screen: ScreenKind;
  /** The first line is the card's title, the next three its lines. */
  readonly screen_text?: string;
  readonly updated_at: string;
  /** A club's own type is gone; an edited built-in type is as it came. */
  readonly deleted_at?: string;
  /** The club took this built-in type off its list. */
  readonly removed_at?: string;
}

export const BLOCK_PLACES = ['SCREEN', 'AWAY', 'EITHER'] as const;
export type BlockPlace = (typeof BLOCK_PLACES)[number];

/** Every class at once, each class on its own, or either. */
export const BLOCK_SCOPES = ['EVERY', 'CLASS', 'EITHER'] as const;
export type BlockScope = (typeof BLOCK_SCOPES)[number];

/** What the big screen shows; `APP` is the built-in screen of a built-in type. */
export const SCREEN_KINDS = ['APP', 'CARD', 'BOOK', 'WORDS', 'QUIET', 'NONE'] as const;
export type ScreenKind = (typeof SCREEN_KINDS)[number];

/** The control on the plan's row. */
export interface MainControl {
  readonly kind: MainKind;
  readonly label: string;
  readonly options?: readonly string[];
  readonly renamed?: RenamedChoices;
  readonly value?: SettingValue;
  /** What in the application reads the value. */
  readonly app?: 'spiral' | 'book' | 'game' | 'card_title';
}

/** What choices are called now, by their earlier texts: plans keep the text that was picked. */
export type RenamedChoices = Readonly<Record<string, string>>;

export const MAIN_KINDS = ['NONE', 'LESSON', 'BOOK', 'CHOICE', 'TEXT'] as const;
export type MainKind = (typeof MAIN_KINDS)[number];

export interface BlockField {
  readonly id: string;
  readonly label: string;
  readonly kind: FieldKind;
  readonly options?: readonly string[];
  readonly renamed?: RenamedChoices;
  readonly value?: SettingValue;
  /** The application reads it itself: its value lies in a block's `content`, not its `values`. */
  readonly app?: true;
}

/** The kinds that an adult can choose from. */
export const FIELD_KINDS = [
  'TOGGLE',
  'CHOICE',
  'TEXT',
  'NUMBER',
  'LESSON',
  'BOOK',
  'SOUNDS',
] as const;
export type FieldKind = (typeof FIELD_KINDS)[number] | 'SEVERAL' | 'LINES';

/** The lesson's own story or a book of the story shelf. */
export type BookChoice =
  { readonly src: 'LESSON' } | { readonly src: 'LIBRARY'; readonly story_id: string };

export type SettingValue =
  boolean | string | number | readonly string[] | LessonRef | BookChoice | null;

/** The id under which the main control's value is kept among a block's settings. */
export const MAIN_FIELD = 'main';

/** A block of a built-in type that the club removed names this type. */
export const REMOVED_TYPE_PREFIX = 'bt-removed-';
export const CUSTOM_TYPE_PREFIX = 'bt-';
