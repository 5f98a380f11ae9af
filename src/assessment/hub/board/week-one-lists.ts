/*
 * Words for the two halves and the label of a list, so that wave 2 gives a label starting with
 * `Second half`.
 */
import type { BaselineWave } from '../../../rules/model/class-session.ts';
import { seatLabel } from '../../../rules/model/seats.ts';

export const HALF_NAMES = { 1: 'First half', 2: 'Second half' } as const;

/** `First half · A2` */
export function listLabel({ wave, seat }: Pick<BaselineWave, 'wave' | 'seat'>): string {
  return `${HALF_NAMES[wave]} · ${seatLabel(seat)}`;
}
