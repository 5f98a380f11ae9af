import { shade } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import { bump } from '../../../rules/media/timing.ts';
import { marksOf } from '../../stage/marks.ts';
import { ellipse, groundShadow, line, outlined, path } from '../../stage/shapes.ts';
import { C, place, rounded, set, text, UI } from '../../stage/stage.ts';

const BARE = { stroke: 'none' };
const CROWN = 'M0 -35 L-13 -34 L-6 -30 L-8 -24 L0 -28 L8 -24 L6 -30 L13 -34 Z';

/** It stands on its pose point. */
export function tomato(parent: Element) {
  const g = outlined(parent, 3);
  ellipse(g, [0, -17, 21, 17], C.red);
  path(g, 'M18 -25.5 A21 17 0 0 1 -8 -1.3 Q18 -4 18 -25.5 Z', shade(C.red, 0.14), BARE);
  ellipse(g, [-11, -21, 4, 2.6], C.white, {
    ...BARE,
    'fill-opacity': 0.6,
    transform: 'rotate(-35 -11 -21)',
  });
  path(g, CROWN, C.leaf, { 'stroke-width': 2 });
  line(g, 'M0 -33 q0 -4 3 -6', C.leaf, 3);
  return { g, pose: (x: number, y: number, k: number, grow = 1) => place(g, x, y, k * grow) };
}

// biome-ignore format: a table.
const LEAVES = [[735, 545, -28], [828, 505, 24], [738, 445, -18], [826, 392, 28], [772, 345, 0]] as const;
// biome-ignore format: a table.
const UNRIPE = [[742, 492], [826, 448]] as const;

/** Drawn where it stands in the garden. */
export function tomatoPlant(parent: Element): void {
  const g = outlined(parent, 3);
  const stem = shade(C.green, 0.2);
  ellipse(g, [805, 614, 84, 12], C.soil, BARE);
  groundShadow(g, [810, 617, 96, 12]);
  line(g, 'M840 612 V300', C['wood-dark'], 8);
  line(g, 'M780 612 Q806 470 782 330', stem, 13);
  line(g, 'M790 478 Q760 462 742 480 M792 436 Q814 422 826 436', stem, 4);
  for (const [x, y, turn] of LEAVES) {
    const turned = { transform: `rotate(${turn} ${x} ${y})` };
    ellipse(g, [x, y, 44, 17], C.leaf, turned);
    line(g, `M${x - 32} ${y} h64`, C.green, 2, { ...turned, 'stroke-opacity': 0.6 });
  }
  // Stalks, or the leaves on the left would hang in the air.
  line(g, 'M772 526 L792 520 M778 432 L793 428', stem, 5);
  for (const [x, y] of UNRIPE) {
    ellipse(g, [x, y, 15, 13], C.green, { stroke: stem, 'stroke-width': 2 });
    ellipse(g, [x - 6, y - 4, 3.4, 2.2], C.white, { ...BARE, 'fill-opacity': 0.55 });
  }
}

/** The number `n`, which pops up at the time `since`. It empties its group. */
export function countBadge(
  group: Element,
  t: number,
  n: number,
  since: number,
  at: Point,
  size = 70,
): void {
  for (const figure of marksOf(group, t < since ? 0 : 1, makeFigure)) {
    if (figure.textContent !== String(n)) figure.textContent = String(n);
    set(figure, 'x', at[0]);
    set(figure, 'y', at[1]);
    set(figure, 'font-size', rounded(size * (1 + 0.4 * bump(t, since, 0.3))));
  }
}

function makeFigure(group: Element) {
  return text(group, '', {
    stroke: UI.card,
    'stroke-width': 8,
    'paint-order': 'stroke',
    // Or the font is loaded anew at every size that the camera passes through.
    'text-rendering': 'geometricPrecision',
  });
}
