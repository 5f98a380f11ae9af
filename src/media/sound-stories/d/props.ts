import { shade } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import { circle, line, lineColour, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, INK, place, STYLE, set, show, UI } from '../../stage/stage.ts';

const BARE = { stroke: 'none' };

/** About 60 across, drawn about its middle: a `book`, a `pen`, or for any other kind a bag. */
export function icon(parent: Element, kind: string): SVGGElement {
  const g = outlined(parent, 4);
  if (kind === 'book') {
    rect(g, [-22, -24, 45, 54, 4], C.cream, { stroke: lineColour(C.khaki), 'stroke-width': 1.5 });
    rect(g, [-24, -30, 48, 54, 4], C.teal);
    rect(g, [-24, -30, 10, 60, 4], shade(C.teal, 0.28));
    rect(g, [-7, -19, 24, 16, 2], C.white);
    line(g, 'M-2 -14 H12 M-2 -8 H8', C.teal, 2);
  } else if (kind === 'pen') {
    drawPen(el(g, 'g', { transform: 'rotate(-45) scale(1.15)' }));
  } else {
    line(g, 'M-13 -14 C-14 -36 14 -36 13 -14', shade(C.orange, 0.2), 6);
    drawBag(el(g, 'g', { transform: 'translate(0 6) scale(1.85)', 'stroke-width': 2.2 }));
  }
  return g;
}

/** It lies level, with its tip to the left. */
function drawPen(g: Element): void {
  // Cream is lost on a white card without an edge.
  path(g, 'M-19 -6 L-33 0 L-19 6 Z', C.cream, { stroke: lineColour(C.khaki), 'stroke-width': 1.2 });
  path(g, 'M-28 -2.4 L-34 0 L-28 2.4 Z', C.navy, BARE);
  rect(g, [-20, -6.5, 40, 13], C.red);
  line(g, 'M-16 -3 H10', C.white, 2, { 'stroke-opacity': 0.45 });
  rect(g, [15, -7.5, 18, 15, 4], C.navy);
}

function drawBag(g: Element): void {
  rect(g, [-15, -14, 30, 27, 6], C.orange);
  path(g, 'M-15 -8 Q-15 -14 -9 -14 H9 Q15 -14 15 -8 V-5 Q0 0 -15 -5 Z', shade(C.orange, 0.12));
  rect(g, [-9, 1.5, 18, 8.5, 2.5], C.amber);
  circle(g, [0, -3.5, 1.8], C.cream, BARE);
}

/** A school bag on a strap that runs from a shoulder. */
export function satchel(parent: Element) {
  const g = outlined(parent, 2);
  const strap = line(g, '', shade(C.orange, 0.2), 6);
  const bag = el(g, 'g');
  drawBag(bag);
  return {
    g,
    pose(strapFrom: Point, [x, y]: Point, scale: number) {
      set(strap, 'd', `M${strapFrom[0]} ${strapFrom[1]} L${x} ${y - 14 * scale}`);
      place(bag, x, y, scale);
    },
  };
}

export function iconCard(group: Element): void {
  if (STYLE.soft) rect(group, [-50, -45, 104, 104, 20], '#000', { 'fill-opacity': 0.14 });
  rect(
    group,
    [-52, -52, 104, 104, 20],
    UI.card,
    STYLE.soft ? {} : { stroke: INK, 'stroke-width': 4 },
  );
}

export function tickMark(parent: Element): SVGGElement {
  const g = el(parent, 'g');
  const tick = 'M-17 0 L-5 13 L19 -17';
  line(g, tick, lineColour(C.white), 17);
  line(g, tick, C.green, 10);
  return g;
}

/** Drawn about its middle. Unturned, its tip points to the left, 34 away. */
export function schoolPen(parent: Element) {
  const g = outlined(parent, 3);
  drawPen(g);
  return {
    g,
    pose(x: number, y: number, scale: number, rotation: number, visible: boolean) {
      place(g, x, y, scale, rotation);
      show(g, visible);
    },
  };
}

/** A child's drawing of the sun over hills. */
export function drawingSheet(parent: Element) {
  const g = outlined(parent, 3);
  rect(g, [-32, -24, 64, 48, 3], C.white, { stroke: lineColour(C.zinc), 'stroke-width': 1.5 });
  circle(g, [-13, -9, 6], C.yellow, BARE);
  line(g, 'M-13 -20 v2 M-24 -9 h2 M-4 -9 h2 M-21 -17 l1.5 1.5 M-5 -17 l-1.5 1.5', C.amber, 1.8);
  line(g, 'M-27 18 Q-14 -2 -1 16 Q13 -10 27 18', C.leaf, 3);
  return {
    g,
    pose: (x: number, y: number, scale: number, rotation: number) =>
      place(g, x, y, scale, rotation),
  };
}
