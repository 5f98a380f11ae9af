/*
 * Draws the big leaf that gets picked and the plant it grows on. Both use the same two blade
 * outlines, in different greens, so the picked leaf matches those left behind.
 */
import { groundShadow, line, outlined, path, rect } from '../../stage/shapes.ts';
import { el, place } from '../../stage/stage.ts';

const BLADE = 'M0 -14 C-34 -26 -30 -68 0 -92 C30 -68 34 -26 0 -14 Z';
/**
 * Repeats the right-hand curve of BLADE exactly; change both together, or the darker half will
 * miss the edge.
 */
const RIGHT_HALF = 'M0 -14 V-92 C30 -68 34 -26 0 -14 Z';

/** It is held at the foot of its stalk. */
export function bigLeaf(parent: Element) {
  const g = outlined(parent, 3);
  rect(g, [-2, -16, 4, 16, 2], '#4E8A3A');
  path(g, BLADE, '#6DB54E');
  path(g, RIGHT_HALF, '#5AA244', { stroke: 'none' });
  line(g, 'M0 -14 V-90', '#A6D98A', 2.5);
  return { g, pose: (x: number, y: number, k: number, rot = 0) => place(g, x, y, k, rot) };
}

/** Where the leaves grow from, above the plant's foot. */
export const PLANT_CROWN_Y = -136;

// biome-ignore format: a table.
const LEAVES = [[-58, 1.3], [62, 1.35], [-12, 1.5], [28, 1.2]] as const;

export function leafPlant(parent: Element): SVGGElement {
  const g = outlined(parent, 3);
  groundShadow(g, [2, 2, 52, 8]);
  path(g, 'M-14 0 L-8 -140 H8 L14 0 Z', '#9CB45A');
  path(g, 'M4 0 L2 -140 H8 L14 0 Z', '#86A04A', { stroke: 'none' });
  // Later rows are painted over earlier ones.
  for (const [rot, k] of LEAVES) {
    const leaf = el(g, 'g');
    place(leaf, 0, PLANT_CROWN_Y, k, rot);
    for (const [d, fill] of [
      [BLADE, '#5AA244'],
      [RIGHT_HALF, '#4C9238'],
    ] as const) {
      // Moves the blade's base from y -14 to the origin, so each leaf turns about the crown.
      path(leaf, d, fill, { transform: 'translate(0 14)' });
    }
  }
  return g;
}
