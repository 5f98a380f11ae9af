/*
 * Draws a flower that holds both a closed bud and an open head, and blends from one to the other
 * by `open`. The stem and leaves stay as they are.
 */
import { type ColourName, shade } from '../../../rules/media/palette.ts';
import { prop } from '../../stage/props/prop.ts';
import { circle, ellipse, groundShadow, line, outlined, path } from '../../stage/shapes.ts';
import { C, el, place, STYLE, show } from '../../stage/stage.ts';

/** The middle of the open head, above the foot of the stem. */
export const FLOWER_HEAD_Y = -192;

export function flower(parent: Element, colour: ColourName) {
  const g = outlined(parent, 3);
  const green = STYLE.soft ? '#5AA244' : C.leaf;
  groundShadow(g, [0, 2, 30, 6]);
  line(g, 'M0 0 Q-14 -85 0 -170', green, 8);
  path(g, 'M-5 -44 Q-20 -92 -54 -88 Q-46 -46 -5 -44 Z', green);
  path(g, 'M-6 -80 Q10 -128 46 -122 Q36 -80 -6 -80 Z', shade(green, 0.1));

  const bud = el(g, 'g', { 'data-part': 'bud' });
  path(bud, 'M0 -166 C-26 -172 -22 -204 0 -220 C22 -204 26 -172 0 -166 Z', C[colour]);
  // Covers just the right half of the bud with a darker shade.
  path(bud, 'M0 -166 C10 -180 10 -200 0 -220 C22 -204 26 -172 0 -166 Z', shade(C[colour], 0.15));
  path(
    bud,
    'M0 -162 Q-20 -166 -20 -188 L-7 -177 L0 -190 L7 -177 L20 -188 Q20 -166 0 -162 Z',
    green,
  );

  const head = el(g, 'g', { 'data-part': 'head' });
  // The first three angles divide by 120 and get the darker fill; the other three are painted over
  // them in the plain colour.
  for (const angle of [0, 120, 240, 60, 180, 300]) {
    const fill = angle % 120 ? C[colour] : shade(C[colour], 0.1);
    ellipse(head, [0, -29, 17, 24], fill, { transform: `rotate(${angle})` });
  }
  circle(head, [0, 0, 16], C.yellow);
  circle(head, [-5, -5, 4.5], C.white, { 'fill-opacity': 0.5, stroke: 'none' });

  return prop<{ open?: number }>(g, ({ open = 0 }) => {
    // Between 0.05 and 0.5 both parts show, so the growing head covers the bud before it goes. At
    // 0.5 the head is at 0.65 of its size, turned by 10 degrees.
    show(bud, open < 0.5);
    show(head, open > 0.05);
    place(head, 0, FLOWER_HEAD_Y, 0.3 + 0.7 * open, 20 * open);
  });
}
