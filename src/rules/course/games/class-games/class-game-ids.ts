import { isOneOf } from '../../../../base/fields.ts';
import type { PHASE_BUTTON_LABELS } from './game-cues.ts';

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

export type GamePhase = keyof typeof PHASE_BUTTON_LABELS;

/** Each round of a game runs through them in this order. */
export const GAME_PHASES: Readonly<Record<ClassGameId, readonly GamePhase[]>> = {
  TRAP_BUSTER: ['READY', 'LISTEN', 'REVEAL'],
  BASKET: ['WHEEL', 'SPIN', 'LANDED'],
  LETTER_JUMP: ['CLUE', 'JUMP', 'ANSWER'],
  FLIP: ['PLAY', 'DONE'],
  MIND_MAP: ['PLAY', 'DONE'],
  CORRECT_NEXT: ['PLAY', 'DONE'],
};
