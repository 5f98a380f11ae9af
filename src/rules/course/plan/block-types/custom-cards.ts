import { isFields } from '../../../../base/fields.ts';
import { childNameFinder } from '../../../model/named-children.ts';
import { findProjectorUnsafeWords, LEVEL_NAME_PATTERNS } from '../../../model/projector-words.ts';
import type { PlanBlock } from '../lesson-plan.ts';
import { QUIET_CARD_TITLE } from './block-catalogue.ts';
import type { BlockContent } from './block-settings.ts';

/** A card as the big screen shows it. */
export interface CardText {
  readonly title: string;
  readonly lines: readonly string[];
  /** How many of its texts were left out because of their words. */
  readonly hidden: number;
}

type CardContent = Pick<BlockContent, 'card_title' | 'card_lines'>;

export const CARD_TEXT_RULE =
  "Do not write children's scores, levels or rankings. Praise the whole class.";

/** On a card even a group's name tells the class who is ahead. */
const UNSAFE_ON_CARDS: readonly RegExp[] = [
  ...LEVEL_NAME_PATTERNS,
  new RegExp(
    `\\b(?:${[
      'rank\\w*',
      '(?:first|second|third|last)\\s+place',
      '1st|2nd|3rd',
      'winners?|champions?',
      'top\\s+(?:\\d+|three|five|ten)',
      'better\\s+than',
      'best\\s+(?:reader|pupil|student|child|boy|girl)s?',
      'most\\s+improved',
      'weakest|slowest',
    ].join('|')})\\b`,
    'i',
  ),
];

/** The words that keep a text off the big screen; none when it may be shown. */
export function unsafeCardWords(text: string): string[] {
  const found = UNSAFE_ON_CARDS.flatMap(pattern => pattern.exec(text)?.[0] ?? []);
  return [...new Set([...findProjectorUnsafeWords(text), ...found])];
}

/** Tells the adult who types a text which of its words keep it off the big screen, if any. */
export function unsafeWordsText(
  words: readonly string[],
  rule = 'no scores, levels or rankings',
): string | null {
  if (words.length === 0) return null;
  const quoted = words.map(word => `"${word}"`).join(', ');
  return `${quoted} cannot go on the big screen (${rule}).`;
}

/** A sentence for each text of a card that the big screen won't show. */
export function customCardProblems(
  { card_title = '', card_lines = [] }: CardContent = {},
  card = 'Custom card',
  childNames: readonly string[] = [],
): string[] {
  const texts = [
    { where: 'title', text: card_title },
    ...card_lines.map((text, i) => ({ where: `line ${i + 1}`, text })),
  ].filter(({ text }) => text !== '');
  // The planner asks for every row, and a large club has many names to prepare.
  if (texts.length === 0) return [];
  const namesIn = childNameFinder(childNames);
  return texts.flatMap(({ where, text }) => {
    const problem =
      unsafeWordsText(unsafeCardWords(text)) ??
      unsafeWordsText(namesIn(text), 'no children’s names');
    return problem ? `${card}, ${where}: ${problem}` : [];
  });
}

/** The same for the card of a block. */
export function blockCardProblems(
  { block_type, content }: Pick<PlanBlock, 'block_type' | 'content'>,
  childNames: readonly string[],
): string[] {
  const card = block_type === 'one_to_one_tests' ? 'Quiet card' : undefined;
  return customCardProblems(content, card, childNames);
}

/** The card without its unsafe texts. */
export function customCardText({ card_title = '', card_lines = [] }: CardContent = {}): CardText {
  const [title = '', ...lines] = [card_title, ...card_lines].map(text => text.trim());
  const isSafe = (text: string) => unsafeCardWords(text).length === 0;
  return {
    title: isSafe(title) ? title : '',
    lines: lines.filter(line => line !== '' && isSafe(line)),
    hidden: [title, ...lines].filter(text => !isSafe(text)).length,
  };
}

/** The card for the rest of the class; it has a title of its own when nobody wrote one. */
export function quietCardText(content?: CardContent): CardText {
  const card = customCardText(content);
  const isEmpty = card.title === '' && card.lines.length === 0 && card.hidden === 0;
  return isEmpty ? { ...card, title: QUIET_CARD_TITLE } : card;
}

/** Older plans carried pictures in their cards; they would swell every exchange between devices. */
export function stripCardImages<Value>(value: Value): Value {
  if (Array.isArray(value)) {
    const items = value.map(stripCardImages);
    return items.every((item, i) => item === value[i]) ? value : (items as Value);
  }
  if (!isFields(value)) return value;
  const entries = Object.entries(value);
  const kept = entries
    .filter(([key]) => key !== 'card_image')
    .map(([key, inner]) => [key, stripCardImages(inner)] as const);
  const isSame =
    kept.length === entries.length && kept.every(([key, inner]) => inner === value[key]);
  return isSame ? value : (Object.fromEntries(kept) as Value);
}
