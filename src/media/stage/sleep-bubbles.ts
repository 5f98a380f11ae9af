import type { Point } from '../../rules/media/point.ts';
import { circle } from './shapes.ts';

/** Three bubbles that rise above a sleeper, `since` seconds after dozing off. It empties the group. */
export function sleepBubbles(group: Element, since: number, [x, y]: Point): void {
  group.replaceChildren();
  if (since <= 0) return;
  for (const index of [0, 1, 2]) {
    const risen = (0.5 * since + index / 3) % 1;
    circle(group, [x + 40 * risen + 6 * index, y - 80 * risen, 5 + 7 * risen], '#FFFFFF', {
      // White alone is lost in the pale sky above the horizon.
      stroke: '#7FA3C7',
      'stroke-width': 2,
      opacity: 0.85 * (1 - risen) * Math.min(1, 2 * since),
    });
  }
}
