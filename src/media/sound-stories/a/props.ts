import { shade } from '../../../rules/media/palette.ts';
import { ellipse, line, lineColour, outlined, path, rect } from '../../stage/shapes.ts';
import { C, place } from '../../stage/stage.ts';

const BARE = { stroke: 'none' };

/** A hand broom of palm ribs. It is held at its binding, and its bristles hang down from there. */
export function broom(parent: Element) {
  const g = outlined(parent, 3);
  const darker = shade(C.straw, 0.3);
  const bristles = 'M-5 0 H5 L17 67 L12 70 L9 67 L4 70 L0 67.5 L-4 70 L-9 67 L-12 70 L-17 67 Z';
  // An edge of its own: straw is nearly the colour of the yard.
  path(g, bristles, C.straw, { stroke: lineColour(darker), 'stroke-width': 1.5 });
  line(g, 'M-2.5 12 L-8.5 64 M0 12 V64 M2.5 12 L8.5 64', lineColour(darker), 1.3);
  rect(g, [-7, -2, 14, 13, 3], C.red);
  line(g, 'M-6 2.5 H6 M-6 6.5 H6', shade(C.red, 0.25), 1);
  return { g, pose: (x: number, y: number, k: number, rot = 0) => place(g, x, y, k, rot) };
}

/** Drawn about its middle. */
export function mango(parent: Element) {
  const g = outlined(parent, 3);
  const fruit =
    'M1 -16 C11 -17 16 -8 14.5 2 C13 12 4 18 -5 17.5 C-10 17 -10.5 12 -12 8 C-17 -3 -12 -15 1 -16 Z';
  path(g, fruit, C.amber);
  path(
    g,
    'M6 -14.5 C13 -12 15 -4 13.5 3 C12 10 7 15 0 16.8 C8 9 10.5 -4 6 -14.5 Z',
    C.orange,
    BARE,
  );
  ellipse(g, [-6, -6, 2.4, 4.6], C.white, {
    ...BARE,
    'fill-opacity': 0.5,
    transform: 'rotate(20 -6 -6)',
  });
  line(g, 'M1 -15 Q0 -19 -2 -21', C['wood-dark'], 2);
  path(g, 'M0 -18 Q6 -28 17 -22 Q9 -14 0 -18 Z', C.green);
  return { g, pose: (x: number, y: number, k: number, rot = 0) => place(g, x, y, k, rot) };
}
