/*
 * Collects the messages that stop a block type from being stored, and splits card text into a
 * title and lines. General checks come first, then the name, then the card text; an empty list
 * means that the type can be stored.
 */
import type { BlockType } from '../../course/plan/block-types/block-type-record.ts';
import {
  CARD_LINE_MAX,
  CARD_TITLE_MAX,
  MAX_CARD_LINES,
} from '../../course/plan/block-types/card-lines.ts';
import { checkBlockType } from '../../course/plan/block-types/check-block-type.ts';
import {
  customCardProblems,
  unsafeCardWords,
  unsafeWordsText,
} from '../../course/plan/block-types/custom-cards.ts';
import { isCardScreen } from './type-edits.ts';

/** What keeps a type from being stored. */
export function blockTypeProblems(type: BlockType): string[] {
  // Card text is checked only for screens that show it, so leftover text under another kind blocks
  // nothing.
  return [
    ...checkBlockType(type),
    ...nameProblems(type.name),
    ...(isCardScreen(type.screen) ? cardProblems(type.screen_text ?? '') : []),
  ];
}

export function scopeWarning({ id, scope }: BlockType): string | null {
  if (id !== 'station_split' || scope !== 'EVERY') return null;
  return 'Every class together: no two rounds. It becomes one whole-class block of words and sentences from the whole-class lesson.';
}

export function parseCardText(text: string): { title: string; lines: string[] } {
  // Blank lines are kept, so that a line's position still matches what was typed.
  const [title = '', ...lines] = text.split('\n').map(line => line.trim());
  return { title, lines: lines.slice(0, MAX_CARD_LINES) };
}

function nameProblems(name: string): string[] {
  const problem = unsafeWordsText(unsafeCardWords(name));
  return problem ? [`Name: ${problem}`] : [];
}

function cardProblems(text: string): string[] {
  const { title, lines } = parseCardText(text);
  const problems: string[] = [];
  // Counted on the raw text, because the parsed lines are already cut to the maximum. Five lines
  // are one too many; line breaks at the end are forgiven.
  if (text.trimEnd().split('\n').length > 1 + MAX_CARD_LINES) {
    problems.push('Big screen: a title and up to three lines.');
  }
  if (title.length > CARD_TITLE_MAX) problems.push('Big screen: the title is up to 40 letters.');
  if (lines.some(line => line.length > CARD_LINE_MAX)) {
    problems.push('Big screen: each line is up to 60 letters.');
  }
  return [
    ...problems,
    ...customCardProblems({ card_title: title, card_lines: lines }, 'Big screen'),
  ];
}
