/*
 * Draws objects as reusable props, in the same pattern throughout: an outlined group, a ground
 * shadow, shapes from back to front, then prop so that the caller can pose it. They stand on y 0
 * and are centred on x 0, so scaling keeps them on the ground.
 */
import { shade } from '../../../rules/media/palette.ts';
import { type Prop, prop } from '../../stage/props/prop.ts';
import { circle, groundShadow, line, outlined, path, rect } from '../../stage/shapes.ts';
import { C } from '../../stage/stage.ts';

export function sack(parent: Element): Prop {
  const g = outlined(parent, 3);
  const seam = shade(C.sack, 0.3);
  // An edge of its own: sacking is nearly the colour of the yard.
  const edge = { stroke: seam, 'stroke-width': 2 };
  groundShadow(g, [0, 2, 58, 7]);
  path(g, 'M-13 -98 L-28 -124 Q-12 -117 0 -126 Q12 -117 28 -124 L13 -98 Z', C['sack-rim'], edge);
  path(g, 'M-15 -98 C-56 -76 -58 -20 -46 0 H46 C58 -20 56 -76 15 -98 Z', C.sack, edge);
  line(g, 'M-8 -88 Q-18 -76 -20 -62 M8 -88 Q16 -78 18 -68', seam, 2);
  // The tie covers -104 to -94, which hides the join of neck and body at -98.
  rect(g, [-19, -104, 38, 10, 5], C.soil);
  return prop(g);
}

export function net(parent: Element): Prop {
  const g = outlined(parent, 3);
  // Eight cords split the width of 140 into nine equal gaps: the first is at about -54.4 and the
  // last at 54.4. The edges need none, because the posts stand there.
  const down = Array.from({ length: 8 }, (_, i) => `M${-70 + (140 * (i + 1)) / 9} -140 V-20`);
  // Six cords, 24 apart, run from -140 to -20, matching the ends of the upright ones.
  const across = Array.from({ length: 6 }, (_, i) => `M-70 ${-140 + 24 * i} H70`);
  line(g, [...down, ...across].join(' '), C['cloud-dark'], 2);
  // The posts come last and cover the cord ends at -70 and 70.
  rect(g, [-75, -150, 10, 150, 3], C['wood-dark']);
  rect(g, [65, -150, 10, 150, 3], C['wood-dark']);
  return prop(g);
}

export function bell(parent: Element): Prop {
  const g = outlined(parent, 3);
  const darker = shade(C.amber, 0.25);
  groundShadow(g, [0, 2, 44, 6]);
  circle(g, [0, -92, 10], 'none', { stroke: darker, 'stroke-width': 6 });
  // The clapper comes before the body and rim, so only its lowest part, below -13, shows.
  circle(g, [0, -9, 9], C.soil);
  path(g, 'M-42 -16 C-22 -34 -34 -84 0 -84 C34 -84 22 -34 42 -16 Z', C.amber);
  rect(g, [-45, -22, 90, 9, 4.5], darker);
  line(g, 'M-18 -42 Q-18 -68 -7 -73', C.moon, 4);
  line(g, 'M-48 -78 Q-60 -60 -55 -42 M48 -78 Q60 -60 55 -42', darker, 4);
  return prop(g);
}

/** It faces right. */
export function bus(parent: Element): Prop {
  const g = outlined(parent, 4);
  groundShadow(g, [0, 2, 178, 10]);
  rect(g, [-170, -170, 340, 146, 24], C.yellow);
  rect(g, [-170, -78, 340, 16], C.red);
  // Windows are 48 wide and 58 apart, which leaves gaps of 10. The last ends at 70, clear of the
  // door at 86.
  for (const x of [-152, -94, -36, 22]) rect(g, [x, -148, 48, 52, 7], C.glass);
  rect(g, [86, -150, 56, 120, 7], shade(C.yellow, 0.22));
  rect(g, [93, -143, 42, 47, 5], C.glass);
  rect(g, [158, -58, 14, 16, 5], C.cream);
  for (const x of [-104, 44]) {
    circle(g, [x, -28, 28], C.tyre);
    circle(g, [x, -28, 12], C.metal);
  }
  return prop(g);
}

export function bag(parent: Element): Prop {
  const g = outlined(parent, 3);
  const darker = shade(C.red, 0.22);
  groundShadow(g, [0, 2, 52, 6]);
  // The handle ends at -84, inside the bag's top at -88, so the bag hides its ends.
  line(g, 'M-18 -84 C-18 -112 18 -112 18 -84', darker, 7);
  rect(g, [-44, -88, 88, 88, 14], C.red);
  path(g, 'M-44 -74 Q-44 -88 -30 -88 H30 Q44 -88 44 -74 V-58 Q0 -40 -44 -58 Z', darker);
  circle(g, [0, -55, 4.5], C.gold);
  rect(g, [-25, -37, 50, 27, 7], C.yellow);
  return prop(g);
}
