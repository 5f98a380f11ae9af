/*
 * Draws the indoor set of the story and the corn in it. The backdrop is painted once and stays
 * still, while the cob and the basket hand back a group with a `pose` function, so that a scene
 * can move them at every frame. The basket is filled with cobs from `cornCob`, and their places
 * are fixed inside the basket's own group.
 */
import { shade } from '../../../rules/media/palette.ts';
import { circle, line, outlined, path, rect } from '../../stage/shapes.ts';
import { C, el, place } from '../../stage/stage.ts';

/** It reaches beyond the stage, so that no camera finds an edge. */
export function roomBackdrop(parent: Element): void {
  // Later shapes cover earlier ones, so wall, floor, view, window frame and sill must keep this
  // order. The wall ends and the floor begins at y 610, where the scene also puts its door.
  const g = el(parent, 'g');
  rect(g, [-400, -400, 2080, 1010], C['mud-wall']);
  rect(g, [-400, 520, 2080, 90], shade(C['mud-wall'], 0.08));
  rect(g, [-400, 610, 2080, 500], C['wood-light']);
  line(g, 'M-400 610 H1680', shade(C['wood-light'], 0.3), 6);
  line(g, 'M-400 660 H1680 M-400 720 H1680', shade(C['wood-light'], 0.14), 3);

  rect(g, [100, 150, 190, 140], C.sky);
  rect(g, [100, 240, 190, 50], C.grass);
  line(g, 'M236 226 V256', C['wood-dark'], 7);
  circle(g, [236, 226, 19], C.leaf);
  path(g, 'M124 198 a10 10 0 0 1 4 -19 a15 15 0 0 1 28 -3 a11 11 0 0 1 6 22 Z', C.white);
  line(g, 'M100 150 H290 V290 H100 Z', C.wood, 12);
  line(g, 'M195 150 V290 M100 220 H290', C.wood, 6);
  rect(g, [84, 292, 222, 14, 4], shade(C.wood));

  // Straw is nearly the colour of the wall.
  const weave = shade(C.straw, 0.3);
  line(g, 'M660 170 L686 150 L712 170', C['wood-dark'], 2.5);
  path(g, 'M640 170 A46 46 0 0 0 732 170 Z', C.straw, { stroke: weave, 'stroke-width': 3 });
  line(g, 'M655 170 A31 31 0 0 0 717 170 M670 170 A16 16 0 0 0 702 170', weave, 2.5);
  circle(g, [686, 150, 5], C['wood-dark']);
}

/** A cob stands on its base. It is drawn 100 high and scaled to `size`. */
export function cornCob(parent: Element, x: number, y: number, size: number, rot = 0) {
  const g = outlined(parent);
  path(g, 'M0 0 C-24 -20 -20 -84 0 -100 C20 -84 24 -20 0 0 Z', C.yellow);
  line(
    g,
    'M-13 -45 H13 M-12 -65 H12 M-7 -82 H7 M-4 -88 Q-7 -56 -4 -24 M4 -88 Q7 -56 4 -24',
    C.amber,
    3,
  );
  path(g, 'M2 2 Q-28 -10 -27 -75 Q-6 -44 2 2 Z', C.green);
  path(g, 'M-2 2 Q28 -10 27 -75 Q6 -44 -2 2 Z', shade(C.green, 0.14));
  // The parameters hide those of `cornCob`: a later call without `rot` stands the cob upright and
  // doesn't keep its first angle. A size of 70 gives a scale of 0.7.
  const pose = (x: number, y: number, size: number, rot = 0) => place(g, x, y, size / 100, rot);
  pose(x, y, size, rot);
  return { g, pose };
}

// biome-ignore format: a table.
const COBS = [[-26, -18], [-6, -6], [14, 8], [30, 20]] as const;

/**
 * The origin is the middle of the basket's bottom. The cobs come first, with their feet at -34, so
 * the straw, which reaches up to -40, hides their lowest 6 units.
 */
export function cornBasket(parent: Element) {
  const g = el(parent, 'g');
  for (const [x, rot] of COBS) cornCob(g, x, -34, 52, rot);
  const weave = shade(C.straw, 0.28);
  path(g, 'M-46 -40 H46 L36 0 H-36 Z', C.straw);
  line(g, 'M-42 -26 H42 M-38.5 -13 H38.5', weave, 2.5, { 'stroke-dasharray': '8 5' });
  line(g, 'M-46 -39 H46', weave, 5);
  return { g, pose: (x: number, y: number, k: number) => place(g, x, y, k) };
}
