import { isOneOf } from '../../../../base/fields.ts';

/** The whole-class games of the lesson screen, in the order in which the screen offers them. */
export const CLASS_GAME_IDS = [
  'TRAP_BUSTER',
  'BASKET',
  'LETTER_JUMP',
  'FLIP',
  'MIND_MAP',
  'CORRECT_NEXT',
] as const;
export type ClassGameId = (typeof CLASS_GAME_IDS)[number];

export function isClassGameId(value: unknown): value is ClassGameId {
  return isOneOf(CLASS_GAME_IDS, value);
}
