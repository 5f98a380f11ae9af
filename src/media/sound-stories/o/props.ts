import { shade } from '../../../rules/media/palette.ts';
import { prop } from '../../stage/props/prop.ts';
import {
  circle,
  ellipse,
  groundShadow,
  line,
  lineColour,
  outlined,
  path,
} from '../../stage/shapes.ts';
import { C, el, place, set, show } from '../../stage/stage.ts';

const BARE = { stroke: 'none' };

export interface OrangePose {
  x: number;
  y: number;
  r?: number;
  /** Degrees. The highlight does not turn with it. */
  spin?: number;
  show?: boolean;
}

/** Drawn about its middle. */
export function orange(parent: Element) {
  const g = outlined(parent, 1.2);
  // An edge of its own: oranges lie in heaps, and on ground of nearly their colour.
  circle(g, [0, 0, 10], C.orange, {
    stroke: lineColour(shade(C.orange, 0.22)),
    'stroke-width': 0.6,
  });
  const turning = el(g, 'g', BARE);
  path(turning, 'M8 -6 A10 10 0 0 1 -6 8 A13 13 0 0 0 8 -6 Z', shade(C.orange, 0.13));
  path(turning, 'M0 -8.6 Q2 -14 7.5 -12.2 Q5 -7.6 0 -8.6 Z', C.leaf);
  ellipse(g, [-4, -4.4, 2.4, 1.4], C.white, {
    ...BARE,
    'fill-opacity': 0.6,
    transform: 'rotate(-40 -4 -4.4)',
  });
  return {
    g,
    pose({ x, y, r = 26, spin = 0, show: isShown = true }: OrangePose) {
      place(g, x, y, r / 10);
      set(turning, 'transform', `rotate(${spin})`);
      show(g, isShown);
    },
  };
}

/** Two poles under a thatched roof. */
export function stall(parent: Element) {
  const g = outlined(parent);
  groundShadow(g, [0, 2, 200, 11]);
  line(g, 'M-170 0 V-300 M170 0 V-300', shade(C.wood, 0.25), 13);
  line(g, 'M-170 0 V-300 M170 0 V-300', C.wood, 10);
  path(g, 'M-210 -290 L-150 -360 H150 L210 -290 Z', C.thatch);
  path(g, 'M-210 -290 L-199.7 -302 H199.7 L210 -290 Z', '#000', { ...BARE, 'fill-opacity': 0.13 });
  line(g, 'M-178 -320 H178 M-161 -340 H161', lineColour(shade(C.thatch, 0.2)), 3);
  return prop(g);
}

// biome-ignore format: a table.
const HEAP = [[-17, -76], [17, -76], [-34, -52], [0, -56], [34, -52]] as const;

/** A basket full of oranges. */
export function basket(parent: Element) {
  const g = outlined(parent, 3);
  for (const [x, y] of HEAP) orange(g).pose({ x, y, r: 18 });
  drawBasket(g);
  return prop(g);
}

function drawBasket(g: Element): void {
  const darker = lineColour(shade(C.basket, 0.28));
  path(g, 'M-60 -50 H60 L48 0 H-48 Z', C.basket, { stroke: darker, 'stroke-width': 2.5 });
  line(g, 'M-54 -33 H54 M-50 -16 H50', darker, 2.5, { 'stroke-dasharray': '10 6' });
}

/** The same basket, empty. `rot` turns it about its lower left corner. */
export function tippingBasket(parent: Element) {
  const g = outlined(parent, 3);
  drawBasket(g);
  return {
    g,
    pose({ x, y, k = 1, rot = 0 }: { x: number; y: number; k?: number; rot?: number }) {
      set(g, 'transform', `translate(${x} ${y}) scale(${k}) rotate(${rot} -48 0)`);
    },
  };
}

/** Mama's small basket. It hangs from its origin. */
export function shoppingBasket(parent: Element) {
  const g = outlined(parent, 2);
  const darker = lineColour(shade(C.basket, 0.28));
  line(g, 'M-26 18 Q0 -18 26 18', C['wood-dark'], 3);
  path(g, 'M-28 18 H28 L22 46 H-22 Z', C.basket, { stroke: darker, 'stroke-width': 1.3 });
  line(g, 'M-23 32 H23', darker, 1.5, { 'stroke-dasharray': '5 3' });
  return { g, pose: (x: number, y: number, scale: number) => place(g, x, y, scale) };
}
