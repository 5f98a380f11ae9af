/*
 * Draws the boat, the goat and the oars once, and returns for each a `pose` that only moves what
 * is there. Splashes work the other way: their drops are made anew for each frame, so the caller
 * must clear the group first. In every drawing, later shapes cover earlier ones.
 */
import { shade } from '../../../rules/media/palette.ts';
import { between, DEGREE, distance, type Point } from '../../../rules/media/point.ts';
import { circle, ellipse, line, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, place, rounded, set } from '../../stage/stage.ts';

export function boat(parent: Element) {
  const g = outlined(parent);
  path(g, 'M-168 -64 H168 C156 -10 120 18 70 18 H-70 C-120 18 -156 -10 -168 -64 Z', C.wood);
  const band = 'M-140 -8 H140 C122 9 98 18 70 18 H-70 C-98 18 -122 9 -140 -8 Z';
  path(g, band, shade(C.wood, 0.18), { stroke: 'none' });
  line(g, 'M-154 -33 H154', shade(C.wood, 0.14), 3);
  rect(g, [-170, -69, 340, 10, 5], shade(C.wood, 0.28));
  return { g, pose: (x: number, y: number, k: number, rot = 0) => place(g, x, y, k, rot) };
}

/** It faces right. */
export function goat(parent: Element) {
  const g = outlined(parent, 3);
  const grey = shade(C.white, 0.14);
  // White on sand and water needs an edge.
  const edge = { stroke: shade(C.white, 0.25), 'stroke-width': 1.2 };
  // The legs come first so that the belly hides their tops. They end at y 0, so the goat is posed
  // by the ground under its feet.
  for (const x of [-26, -15, 9, 20]) rect(g, [x, -26, 7, 26, 3], grey);
  line(g, 'M-24.5 -2 h4 M-13.5 -2 h4 M10.5 -2 h4 M21.5 -2 h4', C['stone-dark'], 4);
  path(g, 'M-29 -45 Q-40 -48 -41 -59 Q-45 -42 -32 -36 Z', C.white, edge);
  ellipse(g, [0, -36, 34, 18], C.white, edge);
  const head = el(g, 'g');
  path(head, 'M3 -26 Q0 -40 -13 -41 Q-3 -35 -3 -23 Z', C['stone-dark']);
  path(head, 'M11 -8 L15 5 L19 -10 Z', grey);
  path(head, 'M-9 -2 L-2 -20 L11 -10 L5 4 Z', C.white, { stroke: 'none' });
  ellipse(head, [10, -17, 13, 11], C.white, edge);
  ellipse(head, [-3, -14, 4, 9], grey, { transform: 'rotate(25 -3 -14)' });
  circle(head, [13, -20, 2.2], C.hair, { stroke: 'none' });
  circle(head, [22, -16, 1.8], C.icing, { stroke: 'none' });
  return {
    g,
    /** `dizzy` turns the head, in degrees. */
    pose(x: number, y: number, k: number, { nod = 0, dizzy = 0 } = {}) {
      place(g, x, y, k);
      // The head turns about a point 10 above its own origin, apart from the body. A nod of 0.5
      // with no dizziness gives 6 degrees.
      set(head, 'transform', `translate(24 -40) rotate(${12 * nod + dizzy} 0 -10)`);
    },
  };
}

export function oar(parent: Element) {
  const g = el(parent, 'g');
  // Both lines get the same path; the wider, darker one shows as an edge of 2 on each side.
  const shafts = [line(g, '', shade(C.wood, 0.4), 9), line(g, '', C.wood, 5)];
  const blade = ellipse(g, [0, 0, 26, 10], C.wood, {
    stroke: shade(C.wood, 0.4),
    'stroke-width': 2,
  });
  return {
    /** It runs from the hand through the rowlock, and on by `length`. */
    pose(hand: Point, rowlock: Point, length: number) {
      // A share above 1 goes on past the rowlock. With the hand 50 away and a length of 150 it is
      // 4, so the end lies 200 from the hand. The two points must differ, as their distance is the
      // divisor.
      const end = between(hand, rowlock, 1 + length / distance(hand, rowlock));
      const d = `M${hand.map(rounded).join(' ')} L${end.map(rounded).join(' ')}`;
      for (const shaft of shafts) set(shaft, 'd', d);
      place(blade, ...end, 1, Math.atan2(end[1] - hand[1], end[0] - hand[0]) / DEGREE);
    },
  };
}

const SPLASH_SEC = 0.6;

/** Adds the drops of one splash to a group, which the caller empties. */
export function splashDrops(group: Element, t: number, when: number, [x, y]: Point): void {
  const age = t - when;
  if (age < 0 || age > SPLASH_SEC) return;
  for (const i of [0, 1, 2, 3, 4]) {
    // Odd drops start faster and peak near 70 after 0.3 seconds, even ones at 47.5 after 0.25.
    const rise = (380 + 80 * (i % 2)) * age - 760 * age ** 2;
    circle(group, [x + (i - 2) * 70 * age, y - rise, i % 2 ? 8 : 11], '#FFFFFF', {
      'fill-opacity': 0.9 * (1 - age / SPLASH_SEC),
    });
  }
}
