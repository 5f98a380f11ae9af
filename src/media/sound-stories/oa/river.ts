/*
 * Draws the still water, banks, trees and hut once, and returns a function that redraws just the
 * ripples.
 */
import { shade } from '../../../rules/media/palette.ts';
import type { Draw } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { line, path, rect } from '../../stage/shapes.ts';
import { C, rounded, set } from '../../stage/stage.ts';

// biome-ignore format: a table.
const BANDS = [[476, 0], [546, 0.07], [646, 0.15]] as const;

const NEAR_SHORE = 'M120 470 C150 540 140 640 230 760';
const FAR_SHORE = 'M1820 470 C1790 520 1740 600 1700 760';

/** The water and both banks. What it returns lets the ripples drift. */
export function river(world: Element): Draw {
  // Each band is 500 high and overlaps the next, which covers it from its own top edge down.
  for (const [y, depth] of BANDS) rect(world, [-2000, y, 6000, 500], shade(C.water, depth));
  const ripples = line(world, '', C.white, 4, { 'stroke-opacity': 0.5 });
  line(world, `${NEAR_SHORE} ${FAR_SHORE}`, C.white, 12, {
    'stroke-opacity': 0.5,
    'stroke-linecap': 'butt',
  });
  // Painted after the ripples and the foam line, so the land hides whatever reaches over the
  // shore.
  path(world, `${NEAR_SHORE} H-900 V470 Z ${FAR_SHORE} H3400 V470 Z`, C.yard);
  tree(world, { palm: true }).pose({ x: 40, y: 560, k: 0.9 });
  hut(world).pose({ x: 2080, y: 560, k: 0.85 });
  tree(world).pose({ x: 2330, y: 560, k: 0.9 });

  return t => {
    const waves = Array.from({ length: 16 }, (_, i) => {
      // The second remainder keeps x from going negative as time grows: -300 becomes 2300, then
      // 2000. Ripples wrap from -300 to 2300, where the banks hide the jump.
      const x = ((((233 * i - 30 * t) % 2600) + 2600) % 2600) - 300;
      return `M${rounded(x)} ${516 + 52 * (i % 5)} q20 -10 40 0 t40 0`;
    });
    set(ripples, 'd', waves.join(' '));
  };
}
