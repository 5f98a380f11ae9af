import { clamp } from '../../../base/clamp.ts';
import { sum } from '../../../base/sum.ts';

/** Something whose minutes may change: its share of the time, and how short or long it may get. */
export interface FitItem {
  readonly weight: number;
  readonly min: number;
  readonly max: number;
}

/**
 * Shares the target out in whole minutes, as near to the weights as the limits allow. The target is
 * brought to a whole minute first: whole shares never add up to a fraction.
 */
export function fitMinutes(items: readonly FitItem[], target: number): number[] {
  const goal = Math.round(target);
  if (goal <= sum(items.map(({ min }) => min))) return items.map(({ min }) => min);
  if (goal >= sum(items.map(({ max }) => max))) return items.map(({ max }) => max);

  const totalWeight = sum(items.map(({ weight }) => weight));
  const shares = items.map(({ weight, min, max }) =>
    clamp(Math.round((weight * goal) / totalWeight), min, max),
  );
  const missing = goal - sum(shares);
  const step = Math.sign(missing);
  for (let left = Math.abs(missing); left > 0; left -= 1) {
    const rooms = items.map(({ min, max }, i) => {
      const share = shares[i] ?? 0;
      return step > 0 ? max - share : share - min;
    });
    const roomiest = rooms.indexOf(Math.max(...rooms));
    shares[roomiest] = (shares[roomiest] ?? 0) + step;
  }
  return shares;
}
