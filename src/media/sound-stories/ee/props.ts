/*
 * Draws the things used in the tooth-brushing story, and a bee picture for a word card. Shapes are
 * painted in the order of the calls, so later ones cover earlier ones. The brush and the cup come
 * back as props that can be posed on each frame, while the bucket is a plain group to be placed.
 */
import { shade } from '../../../rules/media/palette.ts';
import { DEGREE } from '../../../rules/media/point.ts';
import { define } from '../../stage/definitions.ts';
import { prop } from '../../stage/props/prop.ts';
import { circle, ellipse, line, lineColour, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, INK } from '../../stage/stage.ts';

/** It is held at its origin, and points left with its bristles up. */
export function toothbrush(parent: Element) {
  const g = outlined(parent, 3);
  rect(g, [-30, -6, 8, 5, 1], C.white, { stroke: lineColour(C.metal), 'stroke-width': 0.6 });
  // Drawn after the bristles, so the handle covers their lower edge.
  line(g, 'M7 0 H-29', C.teal, 4.2);
  return prop(g);
}

export function cup(parent: Element) {
  // The origin is the middle of the base, with the rim 21 above it, so posing the cup at a point
  // stands it there.
  const g = outlined(parent, 3);
  path(g, 'M-9 -21 H9 L7 0 H-7 Z', C.yellow);
  path(g, 'M4 -21 H9 L7 0 H3 Z', shade(C.yellow, 0.12), { stroke: 'none' });
  ellipse(g, [0, -21, 9, 2.2], C.glass);
  return prop(g);
}

export function bucket(parent: Element): SVGGElement {
  const g = outlined(parent, 3);
  path(g, 'M-34 -62 H34 L27 0 H-27 Z', C.bucket);
  path(g, 'M16 -62 H34 L27 0 H13 Z', C['bucket-rim'], { 'fill-opacity': 0.6, stroke: 'none' });
  ellipse(g, [0, -62, 34, 8], C['bucket-rim']);
  ellipse(g, [0, -62, 28, 5.5], C.glass);
  return g;
}

/** For a word card. It has outlines in both styles, like the word pictures beside it. */
export function beePicture(group: Element): void {
  const g = el(group, 'g', { stroke: INK, 'stroke-width': 5, 'stroke-linejoin': 'round' });
  const fine = { 'stroke-width': 4 };
  line(g, 'M110 390 Q104 330 120 280', C.leaf, 8);
  // Six petals, 60 degrees apart and 26 from the flower's middle. The first is centred on (146,
  // 260).
  for (let angle = 0; angle < 360; angle += 60) {
    circle(
      g,
      [120 + 26 * Math.cos(angle * DEGREE), 260 + 26 * Math.sin(angle * DEGREE), 20],
      C.pink,
      fine,
    );
  }
  circle(g, [120, 260, 16], C.amber, fine);
  line(g, 'M172 282 Q250 330 290 268', INK, 4, { 'stroke-dasharray': '10 12' });

  ellipse(g, [270, 120, 48, 30], C.glass, { transform: 'rotate(-30 270 120)' });
  ellipse(g, [330, 115, 48, 30], C.glass, { transform: 'rotate(30 330 115)' });
  // The sting starts at x 400 but the body reaches 405, so the body, painted later, hides its
  // base.
  path(g, 'M400 188 L434 200 L400 212 Z', C.iron, { 'stroke-width': 3 });
  const body = [307.5, 200, 97.5, 55] as const;
  // The stripes run from y 140 to 260 and the body only from 145 to 255, so they are clipped to
  // the same ellipse.
  const clip = define(g, 'clipPath');
  ellipse(clip.node, body, INK);
  ellipse(g, body, C.yellow);
  path(g, 'M262 140 h22 v120 h-22 Z M310 140 h22 v120 h-22 Z M358 140 h22 v120 h-22 Z', INK, {
    'clip-path': clip.url,
    stroke: 'none',
  });
  // The stripes cover the inner half of the body's outline, so it is drawn once more, without a
  // fill.
  ellipse(g, body, 'none');
  line(g, 'M194 162 Q186 128 164 124 M212 160 Q214 124 198 110', INK, 4);
  circle(g, [205, 195, 36], C.iron);
  circle(g, [192, 186, 8], C.white, { stroke: 'none' });
}
