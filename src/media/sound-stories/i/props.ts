import { shade } from '../../../rules/media/palette.ts';
import { ovalsPath } from '../../stage/scenery/merged-shapes.ts';
import { circle, ellipse, groundShadow, line, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, place } from '../../stage/stage.ts';

const BARE = { stroke: 'none' };
const CHALK = '#F4F4EE';
const SLATE = '#2F5D4A';
const FIN = '#6C8CA3';

/** A chalkboard on an easel. What is drawn into `chalk` lies on the slate, in chalk. */
export function board(parent: Element) {
  const g = outlined(parent);
  groundShadow(g, [0, 3, 120, 10]);
  line(g, 'M0 -130 V-14', shade(C['wood-dark'], 0.2), 10);
  line(g, 'M-62 -130 L-92 0 M62 -130 L92 0', C['wood-dark'], 12);
  rect(g, [-122, -342, 244, 224, 8], C.wood);
  rect(g, [-110, -330, 220, 200, 3], SLATE);
  const chalk = el(g, 'g', { stroke: CHALK, fill: CHALK });
  return { g, chalk, pose: (x: number, y: number, scale: number) => place(g, x, y, scale) };
}

/** It faces right, and is drawn about its middle. */
export function fish(parent: Element) {
  const g = outlined(parent, 3);
  path(g, 'M-20 0 L-37 -14 Q-32 0 -37 14 Z M-8 -10 Q-2 -22 12 -12 Z', FIN);
  // An edge of its own: fish lie side by side, and before a pale sky.
  path(g, 'M-24 0 Q-4 -17 16 -13 Q30 -10 36 0 Q30 10 16 13 Q-4 17 -24 0 Z', C.fish, {
    stroke: FIN,
    'stroke-width': 1.5,
  });
  path(g, 'M-18 3.5 Q8 7 33 3 Q27 10 16 12.2 Q-2 15 -18 3.5 Z', '#DDE9EE', BARE);
  line(g, 'M16 -8 Q11 0 16 8', FIN, 1.6);
  circle(g, [24, -3, 2.6], '#22303A', BARE);
  return {
    g,
    pose: (x: number, y: number, scale: number, rotation = 0) => place(g, x, y, scale, rotation),
  };
}

/** An enamel dish, drawn about the middle of its rim. What it holds goes into `inside`. */
export function dish(parent: Element) {
  const g = outlined(parent, 3);
  ellipse(g, [0, 0, 36.5, 6], C.zinc, { stroke: C.coral, 'stroke-width': 3 });
  const inside = el(g, 'g');
  path(g, 'M-36.5 0 A36.5 6 0 0 0 36.5 0 Q33 22 16 25 H-16 Q-33 22 -36.5 0 Z', C.white);
  path(g, 'M-33.8 10 Q0 19 33.8 10 L31 15 Q0 24 -31 15 Z', C.pink, BARE);
  line(g, 'M-36.5 0 A36.5 6 0 0 0 36.5 0', C.coral, 3);
  return {
    g,
    inside,
    pose: (x: number, y: number, scale: number, rotation = 0) => place(g, x, y, scale, rotation),
  };
}

const STRIPES = 9;
const RIDGE_Y = -490;
const EAVES_Y = -430;

/** Two posts `width` apart under a striped awning. */
export function marketStall(parent: Element, width: number) {
  const g = outlined(parent);
  const half = width / 2;
  groundShadow(g, [0, 2, half + 30, 10]);
  line(g, `M${-half} 0 V${EAVES_Y} M${half} 0 V${EAVES_Y}`, C['wood-dark'], 12);
  const step = (width + 60) / STRIPES;
  const stripe = (index: number) => {
    const left = -half - 30 + index * step;
    const right = left + step;
    const cloth = `M${0.86 * left} ${RIDGE_Y} H${0.86 * right} L${right} ${EAVES_Y} H${left} Z`;
    return `${cloth} ${ovalsPath([[left + step / 2, EAVES_Y, step / 2, 20]])}`;
  };
  const stripes = Array.from({ length: STRIPES }, (_, index) => stripe(index));
  // An edge all round: cream is the colour of the sky above the horizon.
  line(g, stripes.join(' '), shade(C.coral, 0.1), 4);
  for (const [turn, colour] of [C.coral, C.cream].entries()) {
    path(g, stripes.filter((_, index) => index % 2 === turn).join(' '), colour);
  }
  line(g, `M${-half - 29} ${EAVES_Y} H${half + 29}`, '#000', 3, { 'stroke-opacity': 0.1 });
  return { g, pose: (x: number, y: number, scale: number) => place(g, x, y, scale) };
}
