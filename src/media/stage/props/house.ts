/*
 * Draws a hut and a door that stand on y = 0, painted from back to front. The hut is fixed once
 * built and adds no pose values of its own. The door keeps its leaf in a separate group, so its
 * pose moves the leaf while wall and opening stay still.
 */
import { type ColourName, shade } from '../../../rules/media/palette.ts';
import { circle, groundShadow, line, lineColour, outlined, path, rect } from '../shapes.ts';
import { C, el, STYLE, set } from '../stage.ts';
import { type Prop, prop } from './prop.ts';

export function hut(parent: Element, { roof = 'wall-top' }: { roof?: ColourName } = {}): Prop {
  const g = outlined(parent, 5);
  const wall = C['mud-wall'];
  groundShadow(g, [18, 2, 188, 15], 0.14);
  rect(g, [-150, -280, 300, 280], wall);
  path(g, 'M-172 -270 L0 -392 L172 -270 Z', C[roof]);
  rect(g, [-120, -210, 60, 55], C.cream);
  if (STYLE.soft) {
    // Ends at 150, flush with the wall. Wall and roof are both darker on the right, as if lit from
    // the left.
    rect(g, [92, -270, 58, 270], shade(wall, 0.12));
    rect(g, [-150, -272, 300, 16], '#000', { 'fill-opacity': 0.13 });
    if (C[roof]) path(g, 'M0 -392 L172 -270 L58 -270 Z', shade(C[roof], 0.16));
    line(g, 'M-142 -291 L0 -392 L142 -291', '#FFFFFF', 5, { 'stroke-opacity': 0.3 });
    line(g, 'M-90 -210 V-155 M-120 -183 H-60', shade(wall, 0.2), 5);
    rect(g, [-150, -26, 300, 26], shade(wall, 0.2), { 'fill-opacity': 0.55 });
  }
  rect(g, [-30, -140, 70, 140], C['wood-dark']);
  if (STYLE.soft) circle(g, [26, -70, 5], C.gold);
  return prop(g);
}

/** `open` folds the leaf toward its hinge on the left; `knock` shakes it. */
export function door(parent: Element): Prop<{ open?: number; knock?: number }> {
  const g = outlined(parent, 5);
  rect(g, [-80, -270, 160, 270], C['mud-wall']);
  // The same rectangle as the leaf, so this dark opening appears only as the leaf narrows or
  // shifts.
  rect(g, [-66, -256, 132, 256], '#3B2A1E');
  const leaf = el(g, 'g');
  rect(leaf, [-66, -256, 132, 256], C['wood-dark']);
  line(leaf, 'M-66 -170 H66 M-66 -85 H66', lineColour(shade(C['wood-dark'], 0.3)), 3);
  circle(leaf, [46, -128, 7], C.gold);
  return prop(g, ({ open = 0, knock = 0 }) => {
    const hinge = -66 + 2.5 * knock;
    // Read from right to left: the leaf's left edge moves to 0, the width shrinks, and the edge
    // returns to the hinge. With open 1 and no knock the leaf spans -66 to -39.6; with both 0 it
    // stays as drawn.
    set(leaf, 'transform', `translate(${hinge} 0) scale(${1 - 0.8 * open} 1) translate(66 0)`);
  });
}
