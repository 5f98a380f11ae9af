/*
 * Draws the props of the road scene and the snail for a word card. The road's shape and Grandma's
 * walk both come from roadAt, so she stays on the road if its curve changes. The fence and basket
 * are drawn in their own units and then placed by scale.
 */
import { shade } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import {
  circle,
  ellipse,
  groundShadow,
  line,
  lineColour,
  outlined,
  path,
  rect,
} from '../../stage/shapes.ts';
import { C, INK, place } from '../../stage/stage.ts';

/** The middle of the road: at 0 far away, at 1 by Ada's gate. */
export function roadAt(share: number): Point {
  // Share 0 gives (1170, 594), 0.5 gives (927.5, 617) and 1 gives (760, 640). The squared term
  // bends the road.
  return [1170 - 560 * share + 150 * share ** 2, 594 + 46 * share];
}

export function road(parent: Element): void {
  // Runs from -0.1 to 2.9, so the road goes on beyond both ends of the walk.
  const shares = Array.from({ length: 25 }, (_, index) => index / 8 - 0.1);
  const edge = (side: number) =>
    shares.map(share => {
      const [x, y] = roadAt(share);
      return `${x + side * (70 + 75 * share)} ${y}`;
    });
  // The second edge is reversed so that the outline runs up one side and back down the other
  // without crossing itself.
  path(parent, `M${[...edge(-1), ...edge(1).reverse()].join(' L')} Z`, '#F8E6BE');
}

export function fence(parent: Element, from: number, to: number, ground: number, k: number): void {
  const g = outlined(parent, 3);
  place(g, from, ground, k);
  // Divided by k because the group is scaled: 20 to 420 at 1.15 is about 348 units, which gives 11
  // pickets 34 apart.
  const width = (to - from) / k;
  groundShadow(g, [width / 2, 1, width / 2 + 14, 5]);
  for (const y of [-58, -28]) rect(g, [0, y, width, 9], C['wood-dark']);
  const pickets = Array.from({ length: Math.floor(width / 34) + 1 }, (_, index) => {
    return `M${34 * index - 8} 0 v-70 l10 -12 l10 12 v70 Z`;
  });
  path(g, pickets.join(' '), C.wood);
}

export function orangeBasket(parent: Element) {
  const g = outlined(parent, 3);
  for (const x of [-9, 9]) circle(g, [x, -25, 9], shade(C.orange, 0.08));
  for (const x of [-18, 0, 18]) circle(g, [x, -14, 9], C.orange);
  // Drawn after the oranges to hide their lower parts, so they seem to sit inside.
  path(g, 'M-33 -12 H33 Q28 2 16 2 H-16 Q-28 2 -33 -12 Z', C.basket);
  line(g, 'M-33 -12 H33 M-25 -5 H25', shade(C.basket, 0.25), 2.2);
  return { pose: (x: number, y: number, k: number, rot = 0) => place(g, x, y, k, rot) };
}

/** For a word card. */
export function snailPicture(group: Element): void {
  const g = outlined(group, 5);
  ellipse(g, [260, 326, 225, 34], C.grass);
  line(g, 'M112 172 L88 108 M138 170 L152 104', lineColour(C.khaki), 9);
  path(
    g,
    'M84 200 Q84 156 124 156 Q164 156 166 204 Q170 262 230 268 L440 304 Q452 322 420 322 H150 Q84 316 84 200 Z',
    C.khaki,
  );
  for (const [x, y] of [
    [88, 104],
    [152, 100],
  ] as const) {
    circle(g, [x, y, 16], C.white, { stroke: shade(C.khaki), 'stroke-width': 4 });
    circle(g, [x - 3, y, 7], INK);
  }
  line(g, 'M100 208 Q120 228 142 208', INK, 5);
  circle(g, [290, 196, 104], C.clay);
  // Each of the first four arcs is a half circle that ends farther out: x goes 290, 318, 254, 354,
  // 218, within the shell's 186 to 394.
  const spiral =
    'M290 196 a14 14 0 0 1 28 0 a32 32 0 0 1 -64 0 a50 50 0 0 1 100 0 a68 68 0 0 1 -136 0 a80 80 0 0 1 112 -72';
  line(g, spiral, lineColour(shade(C.clay, 0.35)), 8);
}
