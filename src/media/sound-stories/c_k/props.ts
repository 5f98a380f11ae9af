/*
 * Builds a doorway, a cat and a basket once as SVG shapes and hands back pose functions that move
 * the shapes already made. The doorway and the cat take optional moves that fall back to a rest
 * value, while the basket is only placed and scaled. The cat's head, legs and tail lie outside its
 * trunk's group, so each pose computes where they join the trunk.
 */
import { shade } from '../../../rules/media/palette.ts';
import { DEGREE, type Point } from '../../../rules/media/point.ts';
import { lerp } from '../../../rules/media/timing.ts';
import { prop } from '../../stage/props/prop.ts';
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
import { C, el, place, set } from '../../stage/stage.ts';

/** Whoever is drawn into `mid`, in the doorway's own units, stands behind the door. */
export function doorway(parent: Element) {
  const g = outlined(parent, 5);
  rect(g, [-80, -270, 160, 270], shade(C['mud-wall'], 0.1));
  rect(g, [-66, -256, 132, 256], '#3B2A1E');
  // SVG paints in document order, so this group has to be made after the dark opening and before
  // the leaf.
  const mid = el(g, 'g');
  const leaf = el(g, 'g', { 'data-part': 'door' });
  rect(leaf, [-66, -256, 132, 256], C['wood-dark']);
  line(leaf, 'M-64 -170 H64 M-64 -85 H64', lineColour(shade(C['wood-dark'], 0.3)), 3);
  circle(leaf, [-48, -112, 7], C.gold);
  const handle = prop<{ open?: number; knock?: number }>(g, ({ open = 0, knock = 0 }) => {
    const hinge = 66 + 2.5 * knock;
    // Works from right to left: the leaf's right edge goes to 0, the leaf is narrowed there, and
    // the edge goes back to the hinge. Fully open, the scale is 0.18, so 132 shrinks to 23.76 and
    // the free edge stands at 66 - 23.76 = 42.24. DOOR_EDGE in strolling-cat.ts counts on that 42.
    set(leaf, 'transform', `translate(${hinge} 0) scale(${1 - 0.82 * open} 1) translate(-66 0)`);
  });
  return { ...handle, mid };
}

interface CatMoves {
  /** The phase of the stride; null while it stands. */
  walk?: number | null;
  sit?: number;
  /** From -1 (to the left of the picture) to 1. */
  look?: number;
  /** The phase of the tail's wave. */
  tail?: number;
  mew?: number;
}

/** It faces left. */
export function cat(parent: Element) {
  const g = outlined(parent, 3);
  const darker = shade(C.cat, 0.2);
  groundShadow(g, [0, 2, 48, 6]);
  const tailLine = line(g, '', darker, 9);
  const farLegs = line(g, '', darker, 9);
  const nearLegs = line(g, '', C.cat, 9.5);
  const trunk = el(g, 'g');
  ellipse(trunk, [-24, 0, 40, 19], C.cat);
  line(trunk, 'M-30 -17 q3 7 0 13 M-17 -17 q3 7 0 13 M-4 -14 q3 6 0 11', darker, 3.5);
  const poseHead = catHead(g, darker);

  return prop<CatMoves>(g, ({ walk = null, sit = 0, look = 0, tail = 0, mew = 0 }) => {
    const hip: Point = [24, -36 + 20 * sit];
    const [cos, sin] = [Math.cos(32 * sit * DEGREE), Math.sin(32 * sit * DEGREE)];
    // The trunk's shift and turn done in numbers, so it must agree with the place call below. The
    // head's joint goes from [-38, -54] standing to about [-19, -64] sitting.
    const onTrunk = (x: number, y: number): Point => [
      hip[0] + x * cos - y * sin,
      hip[1] + x * sin + y * cos,
    ];
    place(trunk, ...hip, 1, 32 * sit);
    poseHead(onTrunk(-62, -18), look, mew);

    const [shoulderX, shoulderY] = onTrunk(-46, 4);
    // One path holds the front and hind leg of one side, whose feet step opposite ways. The far
    // side gets a phase half a turn later, so diagonal pairs move together. As the cat sits, the
    // hip sinks and the hind foot slides 18 forward.
    const legs = (dx: number, phase: number) => {
      const step = walk === null ? 0 : 10 * Math.sin(walk + phase);
      const front = `M${shoulderX + dx} ${shoulderY} L${shoulderX + dx + step} -4 h-4`;
      const knee = `${24 + dx - step / 2 + 6 * sit} ${lerp(-18, -5, sit)}`;
      return `${front} M${22 + dx} ${hip[1]} L${knee} L${24 + dx - step - 18 * sit} -4 h-4`;
    };
    set(nearLegs, 'd', legs(-3, 0));
    set(farLegs, 'd', legs(8, Math.PI));

    const tip = `${lerp(54, 60, sit) + 10 * Math.sin(tail)} ${lerp(-84, -40, sit)}`;
    set(
      tailLine,
      'd',
      `M${onTrunk(10, -4).join(' ')} Q${lerp(62, 76, sit)} ${lerp(-44, 0, sit)} ${tip}`,
    );
  });
}

function catHead(parent: Element, darker: string) {
  const g = el(parent, 'g');
  const ink = lineColour('#3B2015');
  path(g, 'M-19 -5 L-18 -29 L-3 -16 Z M19 -5 L18 -29 L3 -16 Z', darker);
  ellipse(g, [0, 0, 21, 18], C.cat);
  const face = el(g, 'g', { stroke: 'none' });
  ellipse(face, [0, 7, 10, 8], C.cream);
  for (const x of [-8, 8]) ellipse(face, [x, -3, 2.6, 3.4], ink);
  // An ellipse with a radius of 0 is not drawn, so the mouth stays shut until mew rises above 0.
  const mouth = ellipse(face, [0, 10, 3.6, 0], C.mouth);
  path(face, 'M-3 2.5 H3 L0 6 Z', C.pink);
  line(
    face,
    'M-4 8 Q-1 9 0 6 Q1 9 4 8 M-11 5 L-25 2 M-11 8 L-25 10 M11 5 L25 2 M11 8 L25 10',
    ink,
    1,
  );
  return (at: Point, look: number, mew: number) => {
    place(g, ...at, 1, 8 * look);
    place(face, 5 * look, 0);
    set(mouth, 'ry', 5 * mew);
  };
}

/** The top of the basket's handle, above its foot. */
export const BASKET_HANDLE_Y = -66;

/** A basket with a cake in it. */
export function basket(parent: Element) {
  const g = outlined(parent, 3);
  const darker = shade(C.basket, 0.28);
  // The curve's middle is at (-24 - 240 - 240 - 24) / 8 = -66, which is BASKET_HANDLE_Y. Change
  // the two together, or Ada's hand will miss the handle.
  line(g, 'M-28 -24 C-30 -80 30 -80 28 -24', darker, 4);
  rect(g, [-21, -44, 42, 24, 4], C.cake);
  path(
    g,
    'M-21 -36 V-42 Q-21 -47 -15 -47 H15 Q21 -47 21 -42 V-36 q-5.25 6 -10.5 0 q-5.25 6 -10.5 0 q-5.25 6 -10.5 0 q-5.25 6 -10.5 0 Z',
    C.icing,
  );
  circle(g, [0, -51, 4.5], C.red);
  path(g, 'M-31 -24 H31 L25 -4 Q24 0 19 0 H-19 Q-24 0 -25 -4 Z', C.basket);
  line(g, 'M-27 -15 H27 M-24 -7 H24', darker, 2, { 'stroke-dasharray': '6 4' });
  rect(g, [-33, -27, 66, 6, 3], darker);
  return { g, pose: (x: number, y: number, k: number) => place(g, x, y, k) };
}
