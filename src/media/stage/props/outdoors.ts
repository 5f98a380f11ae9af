/*
 * Draws a sun and a tree, each in a group of its own, and hands them back as props that are placed
 * about their origin. Shapes are appended once in painting order, so a later one covers an earlier
 * one. Only the sun has a part that moves inside its group; the tree changes by placement alone.
 * The style is read while drawing and not at each pose, so it must be set before either is called.
 */
import { shade } from '../../../rules/media/palette.ts';
import { DEGREE, type Point } from '../../../rules/media/point.ts';
import { circle, groundShadow, line, lineColour, outlined, path } from '../shapes.ts';
import { C, el, STYLE, set } from '../stage.ts';
import { type Prop, prop } from './prop.ts';

/** The disc's middle lies 60 above the origin. `spin` turns the rays, in degrees. */
export function sun(parent: Element): Prop<{ spin?: number }> {
  const g = outlined(parent);
  const rays = el(g, 'g');
  for (let angle = 0; angle < 360; angle += 30) {
    // A point at radius `r` about the disc's middle. At angle 0 the ray runs from "62 -60" to "82
    // -60", which leaves a gap of 14 around the disc of radius 48.
    const at = (r: number) =>
      `${r * Math.cos(angle * DEGREE)} ${r * Math.sin(angle * DEGREE) - 60}`;
    line(rays, `M${at(62)} L${at(82)}`, lineColour(C.amber), 5);
  }
  circle(g, [0, -60, 48], C.yellow);
  // The centre 0 -60 must match the disc's, or the rays would swing around the origin. A pose
  // without `spin` turns them back to 0.
  return prop(g, ({ spin = 0 }) => set(rays, 'transform', `rotate(${spin} 0 -60)`));
}

const CROWN =
  'M-120 -170 Q-150 -250 -80 -280 Q-60 -350 10 -340 Q80 -350 100 -280 Q160 -250 120 -170 Z';
const CROWN_SHADE =
  'M-120 -170 Q-86 -176 -66 -196 Q-30 -178 4 -198 Q50 -184 76 -212 Q116 -208 132.5 -236 Q137.5 -205 120 -170 Z';
const CROWN_LIGHTS =
  'M-106 -226 q10 12 22 2 M-36 -304 q10 12 22 2 M32 -298 q10 12 22 2 M-44 -228 q10 12 22 2 M22 -240 q10 12 22 2';
// biome-ignore format: a table.
const FROND_TIPS: readonly Point[] = [[-150, -340], [-160, -250], [150, -350], [170, -260], [10, -390]];

export function tree(parent: Element, { palm = false } = {}): Prop {
  const g = outlined(parent);
  groundShadow(g, [4, 2, palm ? 44 : 84, 9]);
  if (palm) {
    // The upright frond has no width but that of its edge.
    const edge = { stroke: lineColour(C.leaf), 'stroke-width': STYLE.soft ? 9 : 4 };
    path(g, 'M-12 0 Q-4 -150 6 -300 L20 -300 Q12 -150 14 0 Z', C.wood);
    for (const [x, y] of FROND_TIPS) {
      // Both edges of a frond bend at the x halfway between its root at 12 and its tip, one 30
      // higher than the other, which gives the blade its width. For the tip -150, -340 that is x
      // -69, at y -380 and -350.
      const middle = (x + 12) / 2;
      path(
        g,
        `M12 -300 Q${middle} ${y - 40} ${x} ${y} Q${middle} ${y - 10} 12 -300 Z`,
        C.leaf,
        edge,
      );
    }
  } else {
    path(g, 'M-16 0 L-10 -170 H10 L16 0 Z', C['wood-dark']);
    path(g, CROWN, C.leaf);
    if (STYLE.soft) {
      path(g, CROWN_SHADE, shade(C.leaf, 0.13));
      line(g, CROWN_LIGHTS, C.green, 4, { 'stroke-opacity': 0.55 });
    }
  }
  return prop(g);
}
