/*
 * Holds the folding steps of the little book and the text for daily reading time at home. The
 * steps are a fixed list, walked by position.
 */
import { clampDailyCap } from '../../model/device-defaults.ts';

/** From a sheet of A4 to a little book of eight pages. */
export const FOLD_STEPS = [
  { id: 'HALF_LONG', text: 'Fold it in half, the long way. Open it.', mark: 'CREASE' },
  { id: 'EIGHT_BOXES', text: 'Fold it into 8 boxes. Open it.', mark: 'CREASE' },
  { id: 'HALF_SHORT', text: 'Fold it in half, the short way.', mark: 'CREASE' },
  {
    id: 'CUT_MIDDLE',
    text: 'Cut from the folded edge to the middle. Stop at the dot!',
    mark: 'SCISSORS',
  },
  {
    id: 'MAKE_BOOK',
    text: 'Open it. Fold it the long way. Push the ends in. Fold your book. Write your name.',
    mark: 'BOOK',
  },
] as const;
export type FoldStep = (typeof FOLD_STEPS)[number];

const LEAST_HOME_MINUTES = 10;

/** Null beyond either end. */
export function stepFold(position: number, delta: number): number | null {
  // Looking past the list gives undefined, so position 4 with delta 1 returns null, as does 0 with
  // -1.
  return FOLD_STEPS[position + delta] ? position + delta : null;
}

export function homeMinutesText(cap?: unknown): string {
  const most = clampDailyCap(cap);
  // A cap equal to the least shows one number, to avoid "10–10".
  return `${most === LEAST_HOME_MINUTES ? most : `${LEAST_HOME_MINUTES}–${most}`} min a day`;
}
