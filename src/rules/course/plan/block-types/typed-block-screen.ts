import { isFields } from '../../../../base/fields.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import { TYPED_BLOCK } from './block-catalogue.ts';
import { changedPlace } from './block-type-effects.ts';
import {
  type BlockField,
  type BlockType,
  type BookChoice,
  MAIN_FIELD,
  type SettingValue,
} from './block-type-record.ts';
import {
  blockSettingValue,
  blockTypeOf,
  isBuiltinEdited,
  type TypesConfig,
} from './block-types.ts';
import { customCardProblems, unsafeCardWords } from './custom-cards.ts';

/** What the big screen shows for a block whose type the club edited or made. */
export type BlockScreen =
  | { readonly kind: 'BOOK'; readonly book: BookChoice; readonly title: string }
  | { readonly kind: 'WORDS'; readonly words: readonly string[]; readonly title: string }
  | { readonly kind: 'CARD'; readonly card: ScreenCard };

export interface ScreenCard {
  readonly quiet: boolean;
  readonly title: string;
  readonly lines: readonly string[];
}

/** Null: the built-in screen of the block's type applies. */
export function typedBlockScreen(config: TypesConfig, block: PlanBlock): BlockScreen | null {
  if (block.block_type !== TYPED_BLOCK && !isBuiltinEdited(config, block.block_type)) return null;
  const type = blockTypeOf(config, block);
  const title = safeTitle(type.name);
  switch (type.screen) {
    case 'BOOK':
      return { kind: 'BOOK', book: bookOf(type, block), title };
    case 'WORDS': {
      const words = wordsOf(type, block);
      return words.length > 0 ? { kind: 'WORDS', words, title } : card(type, false, type.name);
    }
    case 'CARD':
    case 'QUIET': {
      const text = cardText(type);
      return card(type, type.screen === 'QUIET', text.title, text.lines);
    }
    case 'NONE':
      return card(type, true, type.name);
    case 'APP':
      return changedPlace(type) === 'AWAY' ? card(type, true, awayTitle(block)) : null;
  }
}

/** Whether the club has a ready-made block show a card and nothing else: the block's keys do nothing there. */
export function isOnlyCard(config: TypesConfig, block: PlanBlock): boolean {
  return block.block_type !== TYPED_BLOCK && typedBlockScreen(config, block)?.kind === 'CARD';
}

/**
 * A sentence for each text that the big screen won't show of a card that the club has set down for the block's type; null
 * where the block's own card applies. The editor of types knows no children, and new ones join later.
 */
export function typeCardProblems(
  config: TypesConfig,
  block: PlanBlock,
  childNames: readonly string[],
): string[] | null {
  const screen = typedBlockScreen(config, block);
  if (screen?.kind !== 'CARD') return null;
  const { title, lines } = screen.card;
  const { name } = blockTypeOf(config, block);
  return customCardProblems({ card_title: title, card_lines: lines }, name, childNames);
}

/** Ends the sentence "The big screen shows …"; null when it shows nothing. */
export function screenSummary(type: BlockType): string | null {
  switch (type.screen) {
    case 'BOOK':
      return 'the chosen book, page by page.';
    case 'WORDS':
      return 'the words, one at a time.';
    case 'QUIET':
      return `a quiet card “${cardText(type).title}”.`;
    case 'NONE':
      return null;
    default:
      return `a big card “${cardText(type).title}”.`;
  }
}

function cardText({ name, screen_text = '' }: BlockType): { title: string; lines: string[] } {
  const [title = '', ...lines] = screen_text.split('\n').map(line => line.trim());
  return { title: title || name, lines: lines.slice(0, 3) };
}

/** Children read the screen: no card may show a score, a level or a ranking. */
function card(
  type: BlockType,
  quiet: boolean,
  title: string,
  lines: readonly string[] = [],
): BlockScreen {
  const shown = lines.filter(line => line && isSafe(line));
  return {
    kind: 'CARD',
    card: { quiet, title: safeTitle(title) || safeTitle(type.name), lines: shown },
  };
}

function bookOf(type: BlockType, block: PlanBlock): BookChoice {
  const book = bookOfMain(type, block) ?? firstSettingOf('BOOK', type, block);
  const isOfShelf = isFields(book) && book.src === 'LIBRARY' && typeof book.story_id === 'string';
  return isOfShelf ? (book as BookChoice) : { src: 'LESSON' };
}

function bookOfMain(type: BlockType, block: PlanBlock): SettingValue | undefined {
  if (type.main.kind !== 'BOOK') return undefined;
  return type.main.app ? block.content?.book : blockSettingValue(type, block, MAIN_FIELD);
}

function wordsOf(type: BlockType, block: PlanBlock): string[] {
  const words = firstSettingOf('SOUNDS', type, block);
  if (!Array.isArray(words)) return [];
  return words.map((word: string) => word.trim()).filter(word => word && isSafe(word));
}

/** Settings that the application reads lie in the block's content, the others among its values. */
function firstSettingOf(
  kind: BlockField['kind'],
  type: BlockType,
  block: PlanBlock,
): SettingValue | undefined {
  const field = type.fields.find(candidate => candidate.kind === kind);
  if (!field?.app) return field && blockSettingValue(type, block, field.id);
  const content = (block.content ?? {}) as Readonly<Record<string, SettingValue>>;
  return content[field.id] ?? field.value;
}

function awayTitle({ block_type }: PlanBlock): string {
  const isReading = block_type === 'storytelling' || block_type === 'buddy_reading';
  return isReading ? 'Reading away from the screen' : 'Away from the screen';
}

function safeTitle(text: string): string {
  return isSafe(text) ? text : '';
}

function isSafe(text: string): boolean {
  return unsafeCardWords(text).length === 0;
}
