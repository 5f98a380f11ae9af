import { circle, line } from '../../../src/media/stage/shapes.ts';
import { C } from '../../../src/media/stage/stage.ts';
import type { Point } from '../../../src/rules/media/point.ts';
import type { Moment } from './action.ts';

// What can't be seen otherwise: breath, hum and touch.

/** Air from the lips, to the right. */
export function breath(g: Element, { share, isSaying }: Moment, reach = 34, streams = 1): void {
  if (!isSaying) return;
  for (let i = 0; i < 3; i++) {
    const way = (share * streams + i / 3) % 1;
    const puff = [12 + reach * way, -118 + 3 * way * (i - 1), 1.6 + 2.6 * way] as const;
    circle(g, puff, C.white, { stroke: '#8FB6D9', 'stroke-width': 0.8, opacity: 1 - way ** 3 });
  }
}

/** Arcs that spread to the right of what hums or rings; to the left with `side` -1. */
export function waves(g: Element, [x, y]: Point, { share, isSaying }: Moment, side = 1): void {
  if (!isSaying) return;
  for (let i = 0; i < 3; i++) {
    const way = (4 * share + i / 3) % 1;
    const size = 3 + 7 * way;
    const d = `M${x + side * 16 * way} ${y - size} q${side * size} ${size} 0 ${2 * size}`;
    line(g, d, C.orange, 1.8, { opacity: 1 - way ** 2 });
  }
}

export function touch(g: Element, [x, y]: Point, { share }: Moment): void {
  const way = share / 0.4;
  if (way >= 1) return;
  const edge = { stroke: C.orange, 'stroke-width': 2, opacity: 1 - way };
  circle(g, [x, y, 6 + 10 * way], 'none', edge);
}

/** The way that a finger goes. */
export function trail(g: Element, d: string): void {
  line(g, d, C.orange, 1.4, { 'stroke-dasharray': '0.5 4' });
}
