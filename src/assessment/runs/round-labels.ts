import { WAVE_LABELS, WAVE_NAMES } from '../../rules/assessment/big/wave-texts.ts';

/** The usual weeks are those of the first cycle. */
export function roundLabels(cycleNo: number) {
  return cycleNo === 1 ? WAVE_LABELS : WAVE_NAMES;
}
