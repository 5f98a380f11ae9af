import { capitalised } from '../../../../base/capitalised.ts';
export const GAME_TYPE_NAMES = {
  STAND_UP: 'Stand up when you hear it',
  BINGO_3X3: 'Bingo (3 × 3)',
  REAL_OR_ALIEN: 'Real word or alien word?',
  STAND_OR_SQUAT: 'Stand or squat',
  WORD_CHAIN_SPINNER: 'Word chain spinner',
  TRICKY_WORD_BOMB: 'Tricky word bomb',
  SOUND_TRAIL_42: 'Sound trail (42 sounds)',
  COPY_MY_VOICE: 'Copy my voice',
  JUMP_LEFT_RIGHT: 'Jump left or right',
} as const;

/** A game that the list does not know reads as its own id: `ROUND_ROBIN` is "Round robin". */
export function gameTypeLabel(type: string): string {
  if (Object.hasOwn(GAME_TYPE_NAMES, type)) {
    return GAME_TYPE_NAMES[type as keyof typeof GAME_TYPE_NAMES];
  }
  return capitalised(type.toLowerCase().replaceAll('_', ' '));
}
