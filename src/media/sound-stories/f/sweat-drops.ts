import type { Point } from '../../../rules/media/point.ts';
import { marksOf } from '../../stage/marks.ts';
import { path } from '../../stage/shapes.ts';
import { C, opacity, place } from '../../stage/stage.ts';

// biome-ignore format: a table.
const DROPS = [[-26, -10, 0], [24, -14, 0.5], [-20, 6, 0.25]] as const;
const TEARDROP = 'M0 -6 Q4.5 2 0 3 Q-4.5 2 0 -6 Z';

/** Drops that slide down round the middle of a head. Like every effect it empties its group. */
export function sweatDrops(
  group: Element,
  t: number,
  [x, y]: Point,
  k: number,
  amount: number,
): void {
  marksOf(group, amount > 0.02 ? DROPS.length : 0, makeDrop).forEach((drop, index) => {
    const [dx, dy, phase] = DROPS[index]!;
    const slid = 10 * ((0.8 * t + phase) % 1);
    place(drop, x + dx * k, y + (dy + slid) * k, 0.9 * k);
    opacity(drop, amount);
  });
}

function makeDrop(group: Element) {
  const edge = { stroke: C.water, 'stroke-width': 1.5, 'stroke-linejoin': 'round' };
  return path(group, TEARDROP, C.water, edge);
}
