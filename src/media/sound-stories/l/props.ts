import { shade } from '../../../rules/media/palette.ts';
import { prop } from '../../stage/props/prop.ts';
import { ovals } from '../../stage/scenery/merged-shapes.ts';
import { circle, line, lineColour, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, scaleAbout, set, show } from '../../stage/stage.ts';

const BARE = { stroke: 'none' };

/** A white hen that faces left. She stands on her origin and is about 90 high. */
export function hen(parent: Element) {
  const g = outlined(parent, 3);
  const edge = { stroke: lineColour(shade(C.cream, 0.2)), 'stroke-width': 1.5 };
  line(g, 'M-7 -18 V-1 M-15 0 H-3 M8 -18 V-1 M0 0 H12', C.orange, 3.5);
  // biome-ignore format: a table.
  ovals(g, [[-32, -83, 5], [-25, -87, 5.5], [-18, -83, 5], [-37, -59, 3.5, 6]], C.red);
  path(g, 'M-37 -74 L-50 -68 L-37 -63 Z', C.amber);
  const body =
    'M-38 -70 C-38 -86 -14 -86 -12 -70 C-10 -56 2 -52 16 -55 C24 -58 26 -72 33 -76 Q39 -72 37 -65 Q46 -66 44 -56 Q50 -52 43 -44 C38 -24 22 -14 0 -14 C-24 -14 -38 -30 -35 -52 Q-38 -60 -38 -70 Z';
  path(g, body, C.white, edge);
  circle(g, [-29, -72, 2.4], C.hair, BARE);
  const feathers =
    'M-14 -44 Q4 -52 30 -42 Q28 -36 22 -36 Q22 -29 14 -30 Q10 -23 0 -26 Q-14 -30 -14 -44 Z';
  const wing = path(g, feathers, C.cream, edge);
  return prop<{ flap?: number }>(g, ({ flap = 0 }) => {
    set(wing, 'transform', `rotate(${-50 * flap} -12 -42)`);
  });
}

/** How far the middle of a lamp's flame lies below its handle. */
export const FLAME_DEPTH = 39;

/** A hurricane lamp. It hangs from its origin. `lit` is the size of the flame, from 0 to 1. */
export function lamp(parent: Element) {
  const g = outlined(parent, 2);
  line(g, 'M-14 27 C-20 -8 20 -8 14 27', C.metal, 2);
  line(g, 'M-8 20 Q-16 21 -16 30 V52 M8 20 Q16 21 16 30 V52', shade(C.red, 0.2), 2.6);
  path(g, 'M-7 24 C-15 34 -14 44 -8 50 H8 C14 44 15 34 7 24 Z', C.glass, { 'fill-opacity': 0.7 });
  line(g, 'M0 49 V45', C.iron, 2);
  const flame = el(g, 'g', BARE);
  path(flame, 'M0 27 C9 38 8 47 0 47 C-8 47 -9 38 0 27 Z', C.fire);
  path(flame, 'M0 34 C5 41 4.5 47 0 47 C-4.5 47 -5 41 0 34 Z', C.flame);
  path(g, 'M-5 14 H5 L10 25 H-10 Z', C.metal);
  rect(g, [-18, 50, 36, 12, 4], C.red);
  return prop<{ lit?: number }>(g, ({ lit = 0 }) => {
    show(flame, lit > 0);
    scaleAbout(flame, 0, 47, lit);
  });
}
