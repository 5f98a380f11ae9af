/*
 * Draws the frog, its log and the stream as SVG shapes. Shapes are made once, in back-to-front
 * order, and later calls only change attributes on them. The frog's pose also stores where its
 * throat now is, which throat() hands to callers, so pose must run first in a frame. The stream
 * gives back a function of time that moves only its ripples.
 */
import type { Point } from '../../../rules/media/point.ts';
import type { Draw } from '../../stage/kit.ts';
import { type Prop, prop } from '../../stage/props/prop.ts';
import { circle, ellipse, line, lineColour, outlined, path } from '../../stage/shapes.ts';
import { C, el, INK, place, rounded, STYLE, set } from '../../stage/stage.ts';

interface FrogMoves {
  hop?: number;
  /** How far the throat is blown up, from 0 to 1. */
  puff?: number;
}

export interface Frog extends Prop<FrogMoves> {
  /** The stage point of the throat, as last posed. */
  throat(): Point;
}

const LEG_GREEN = '#4E9A44';

/** It faces left. */
export function frog(parent: Element): Frog {
  const g = outlined(parent);
  g.setAttribute('data-prop', 'frog');
  const body = el(g, 'g');
  // The sac has no size until the first pose. It is drawn before the body, which hides its inner
  // side.
  const sac = ellipse(body, [0, 0, 0, 0], C.cream);
  for (const x of [-34, -12]) circle(body, [x, -60, 11], C.green);
  path(
    body,
    'M-52 -38 Q-50 -58 -22 -58 Q22 -58 40 -24 Q50 0 24 0 H-14 Q-34 -4 -36 -24 Q-52 -26 -52 -38 Z',
    C.green,
  );
  if (STYLE.soft) {
    path(body, 'M-36 -24 Q-6 -28 6 0 H-14 Q-34 -4 -36 -24 Z', '#C9E7A8');
    ellipse(body, [10, -42, 13, 4.5], C.white, {
      'fill-opacity': 0.35,
      transform: 'rotate(28 10 -42)',
    });
  }
  ellipse(body, [24, -16, 21, 15], LEG_GREEN);
  ellipse(body, [14, -3, 23, 4.5], LEG_GREEN);
  line(body, 'M-14 -22 L-18 -3 H-29', lineColour(LEG_GREEN), STYLE.soft ? 7 : 4);
  for (const x of [-34, -12]) {
    circle(body, [x, -60, 6.5], C.white, { stroke: 'none' });
    circle(body, [x - 1.5, -60, 3], INK, { stroke: 'none' });
  }
  line(body, 'M-49 -38 Q-32 -28 -14 -39', lineColour('#2E6B2A'), 2.6);

  // This matches a pose at the origin with no hop, so throat() has an answer even before the first
  // pose.
  let throat: Point = [-42, -20];
  const handle = prop<FrogMoves>(g, ({ x = 0, y = 0, k = 1, hop = 0, puff = 0 }) => {
    // A hop moves the body inside its group, so it has to be added here and scaled by k. At x 915,
    // y 577, k 1.25 and hop 0, the throat is at 862.5, 552.
    throat = [x - 42 * k, y + (-20 - 24 * hop) * k];
    place(body, 0, -24 * hop);
    // As puff goes from 0 to 1 the sac grows from 10 by 7 to 24 by 19, while its centre slides 4
    // left and 4 down, so it swells outwards from the chin.
    set(sac, 'cx', -38 - 4 * puff);
    set(sac, 'cy', -20 + 4 * puff);
    set(sac, 'rx', 10 + 14 * puff);
    set(sac, 'ry', 7 + 12 * puff);
  });
  // The closure reads the variable at the time of the call, so it gives the newest point and not a
  // copy from when the frog was made.
  return { ...handle, throat: () => throat } as Frog;
}

/** Its top lies 60 above the origin. */
export function log(parent: Element): Prop {
  const g = outlined(parent);
  path(g, 'M-120 -60 H100 Q120 -60 120 -30 Q120 0 100 0 H-120 Z', C.wood);
  if (STYLE.soft)
    path(g, 'M-120 -60 H100 Q113 -60 117 -46 H-120 Z', C['wood-light'], { 'fill-opacity': 0.6 });
  ellipse(g, [-120, -30, 18, 30], C['wood-light'], { stroke: lineColour(C.wood) });
  ellipse(g, [-120, -30, 8, 14], 'none', { stroke: lineColour(C.wood), 'stroke-width': 2.5 });
  line(g, 'M-80 -35 H10 M-20 -18 H86', lineColour(C['wood-dark']), 3, {
    'stroke-opacity': STYLE.soft ? 0.5 : 1,
  });
  return prop(g);
}

/** Water across the whole stage. It covers what the parent holds already. */
export function stream(parent: Element, surface: number): Draw {
  const g = el(parent, 'g', { stroke: 'none', 'data-prop': 'stream' });
  // The band runs far past both sides and the bottom, so no edge shows. Each T mirrors the curve
  // before it, which makes crests and dips take turns.
  const band = (y: number) =>
    `M-400 ${y} H0 Q160 ${y - 8} 320 ${y} T640 ${y} T960 ${y} T1280 ${y} H1700 V900 H-400 Z`;
  path(g, band(surface + 8), '#9AD3E8');
  path(g, band(surface + 22), C.water);
  const ripples = line(g, '', C.white, 4, { 'stroke-opacity': 0.6 });
  return t => {
    const marks = Array.from({ length: 7 }, (_, mark) => {
      // Marks drift right at 18 a second and wrap from 1440 back to -160. A mark is 80 long, so
      // both ends of the jump lie outside the 0 to 1280 width.
      const x = ((230 * mark + 18 * t) % 1600) - 160;
      return `M${rounded(x)} ${surface + 40 + 26 * (mark % 2)} q20 -6 40 0 q20 6 40 0`;
    });
    set(ripples, 'd', marks.join(' '));
  };
}
