import { childNameFinder } from '../../model/named-children.ts';
import { findProjectorUnsafeWords, LEVEL_NAME_PATTERNS } from '../../model/projector-words.ts';

/** The games' own stories tell of them, and the class goes on telling. */
const STORY_HEROES: readonly string[] = ['ada', 'obi'];

/** What an adult hears whose note is not taken. */
export const NOTE_REFUSALS = {
  FULL: 'There is no room for this one.',
  /** A remote control hears neither the one nor the other reason. */
  UNANSWERED: 'There is no room for this one. Or is a child’s name in it?',
  WORDS: 'No names, levels or scores, please.',
} as const;

/**
 * Tells whether the big screen takes what children say and an adult types in a game. "He scored a
 * goal" tells no result, and "The water level rose" no level: such words count beside a figure only.
 */
export function noteReader(childNames: readonly string[]): (text: string) => boolean {
  const namesIn = childNameFinder(childNames);
  return text =>
    !LEVEL_NAME_PATTERNS.some(pattern => pattern.test(text)) &&
    !(/\d/.test(text) && findProjectorUnsafeWords(text).length > 0) &&
    namesIn(text).every(name => STORY_HEROES.includes(name.toLowerCase()));
}
