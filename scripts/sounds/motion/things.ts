/*
 * Draws the props that the actions place around a child, from a few flat shapes each. The
 * functions append to the group they are given and keep nothing, so the caller must empty it
 * before the next frame. Props that turn are drawn around their own origin inside a placed group,
 * and the rest add the point to their coordinates. Within a prop, later shapes cover earlier ones.
 */
import { circle, ellipse, line, path, rect } from '../../../src/media/stage/shapes.ts';
import { C, el, place } from '../../../src/media/stage/stage.ts';
import type { Point } from '../../../src/rules/media/point.ts';

// The things of the actions, in body units.

function placed(parent: Element, [x, y]: Point, turn = 0): SVGGElement {
  // The turn is about the given point, so a shape's own origin decides what it hangs from or
  // stands on.
  const g = el(parent, 'g');
  place(g, x, y, 1, turn);
  return g;
}

export function table(g: Element, top: number): void {
  for (const x of [-56, 50]) rect(g, [x, top, 6, 60], C['wood-dark']);
  rect(g, [-64, top, 128, 7, 3], C.wood);
}

function flame(parent: Element, at: Point, lean: number): void {
  // The origin is the foot of the flame, so leaning moves the tip and leaves the foot still.
  const g = placed(parent, at, lean);
  path(g, 'M0 0 C-8 -2 -4 -9 0 -15 C4 -9 8 -2 0 0 Z', C.fire);
  ellipse(g, [0, -3.6, 2, 3], C.flame);
}

export function drop(g: Element, [x, y]: Point, colour: string): void {
  path(g, `M${x} ${y - 4} q5 7 0 7 q-5 0 0 -7 Z`, colour);
}

export function boat(g: Element): void {
  path(g, 'M-66 -64 Q0 -54 66 -64 Q58 -34 40 -28 H-40 Q-58 -34 -66 -64 Z', C.clay);
  // Ten waves of 20 run from -100 to 100. The water is drawn after the hull and hides the part
  // below its surface at about -40.
  path(g, `M-100 -40 ${'q10 -6 20 0 '.repeat(10)} V0 H-100 Z`, C.water);
}

/** From the hand through the rowlock. */
export function oar(parent: Element, hand: Point, side: number): void {
  // Aims the oar, drawn along the x axis, at the point (54, -62) on its side. From a hand at (26,
  // -80) that is 28 across and 18 down, about 33 degrees.
  const turn = (Math.atan2(-62 - hand[1], 54 * side - hand[0]) * 180) / Math.PI;
  const g = placed(parent, hand, turn);
  line(g, 'M3 0 H56', C['wood-dark'], 3);
  ellipse(g, [60, 0, 11, 4.5], C['wood-dark']);
}

export function door(g: Element, [x, y]: Point): void {
  // The point is the middle of the doorstep: with y at -6 the frame reaches up to -144.
  rect(g, [x - 27, y - 138, 54, 138], C['wood-dark']);
  rect(g, [x - 22, y - 133, 44, 133], C.wood);
  circle(g, [x - 15, y - 66, 3], C.amber);
}

/** Hot soup steams in its bowl. */
export function spoon(parent: Element, at: Point, curl: number): void {
  const g = placed(parent, at);
  line(g, 'M4 4 L-10 -10', C.iron, 2.6);
  ellipse(g, [-15, -13, 8, 4], C.iron);
  ellipse(g, [-15, -14.5, 6.5, 2.2], C.fire);
  // The sign of `curl` bends the steam one way or the other, and 0 makes it straight.
  for (const x of [-18, -12]) line(g, `M${x} -20 q${3 * curl} -4 0 -8 t0 -8`, C.white, 1.8);
}

export function steeringWheel(g: Element, [x, y]: Point): void {
  circle(g, [x, y, 21], 'none', { stroke: C.iron, 'stroke-width': 5 });
  line(g, `M${x - 20} ${y} H${x + 20} M${x} ${y} V${y + 20}`, C.iron, 4);
}

/** It shines to the left. */
export function torch(parent: Element, at: Point, light: number): void {
  const g = placed(parent, at);
  // With `light` at 0 the beam is fully transparent; at 1 it is still only 0.6 opaque.
  path(g, 'M0 -5 L-36 -12 V8 L0 5 Z', C.flame, { opacity: 0.6 * light });
  path(g, 'M0 -7 L8 -4 H26 V4 H8 L0 7 Z', C.iron);
}

export function mosquito(g: Element, [x, y]: Point, flap: number): void {
  // A flap from -1 to 1 keeps the wing's radius between 1.5 and 3.5. Below -2.5 the radius would
  // be negative.
  for (const side of [-1, 1]) ellipse(g, [x + 3 * side, y - 3.5, 3, 2.5 + flap], C.glass);
  ellipse(g, [x, y, 4, 1.7], C.iron);
  line(g, `M${x - 9} ${y + 1} l5 -1 m2 1 l-1 4 m3 -4 v4 m2 -4 l1 4`, C.iron, 0.6);
}

export function bell(parent: Element, at: Point, turn: number): void {
  const g = placed(parent, at, turn);
  // The clapper comes first, so the bell hides its upper part. The origin is the top of the bell,
  // from which it swings.
  circle(g, [0, 26, 3.5], C.iron);
  path(g, 'M0 0 Q11 1 11 14 Q11 20 17 25 H-17 Q-11 20 -11 14 Q-11 1 0 0 Z', C.amber);
}

export function moon(parent: Element, at: Point): void {
  const g = placed(parent, at);
  // The second arc comes back with a smaller radius and bends the same way as the outer edge,
  // which leaves a crescent.
  path(g, 'M3 -10 A10.4 10.4 0 1 0 10 4 A9 9 0 0 1 3 -10 Z', C.amber);
}

export function okra(g: Element, [x, y]: Point): void {
  path(g, `M${x} ${y - 6} h16 q12 1 18 6 h-34 Z`, C.leaf);
  // The pod lies to the right of the point and the cut slices to its left, all resting on `y`.
  for (const dx of [-7, -15]) {
    circle(g, [x + dx, y - 3.2, 3.2], C.leaf);
    circle(g, [x + dx, y - 3.2, 1.7], C.cream);
  }
}

export function swaddledBaby(parent: Element, at: Point, turn: number): void {
  const g = placed(parent, at, turn);
  ellipse(g, [3, 0, 22, 9.5], C.white);
  circle(g, [-17, -3, 10.5], C.lilac);
  circle(g, [-17, -3, 8], C.skin);
  line(g, 'M-22 -4 q1.7 1.7 3.4 0 M-15.5 -4 q1.7 1.7 3.4 0 M-18.5 1 h3', C.hair, 0.9);
}

export function crown(parent: Element, at: Point): void {
  const g = placed(parent, at);
  path(g, 'M-18 0 L-21 -17 L-10 -9 L0 -20 L10 -9 L21 -17 L18 0 Z', C.amber);
  for (const x of [-10, 0, 10]) circle(g, [x, -4, 2], C['royal-red']);
}

export function hotPot(parent: Element, at: Point, curl: number): void {
  const g = placed(parent, at);
  path(g, 'M-16 0 H16 Q24 26 0 28 Q-24 26 -16 0 Z', C.iron);
  rect(g, [-19, -2, 38, 4, 2], C.metal);
  for (const x of [0, 10]) line(g, `M${x} -6 q${4 * curl} -5 0 -10 t0 -10`, C.white, 2.2);
  // The flames stand at 38 and reach up 15, to 23, so they lick over the pot's bottom at 28.
  for (const x of [-10, 0, 10]) flame(g, [x, 38], 8 * curl);
}
