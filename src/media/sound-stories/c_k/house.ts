/*
 * Draws the fixed outside of a house in stage units, painted back to front, and exports the two
 * places that other drawings have to line up with.
 */
import { shade } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import { pot } from '../../stage/props/household.ts';
import { groundShadow, line, outlined, path, rect } from '../../stage/shapes.ts';
import { C } from '../../stage/stage.ts';

/**
 * The doorway is 160 wide in its own units, so at k 1.6 it covers 256 of the wall, from x 772 to
 * 1028.
 */
export const DOOR = { x: 900, y: 610, k: 1.6 };
export const KITCHEN_WINDOW: Point = [1140, 370];

/** Grandma's house, without its doorway. A pot stands behind the bars of the kitchen window. */
export function house(parent: Element): void {
  const g = outlined(parent, 5);
  const wall = C['mud-wall'];
  groundShadow(g, [1000, 612, 300, 15], 0.14);
  rect(g, [730, 150, 520, 460], wall);
  rect(g, [1214, 150, 36, 460], shade(wall, 0.12));
  rect(g, [730, 582, 520, 28], shade(wall, 0.2), { 'fill-opacity': 0.55 });
  path(g, 'M696 162 L800 46 H1180 L1276 162 Z', C['wall-top']);
  path(g, 'M1130 46 H1180 L1276 162 H1190 Z', shade(C['wall-top'], 0.16));

  const [x, y] = KITCHEN_WINDOW;
  rect(g, [x - 66, y - 70, 132, 124], shade(wall, 0.25));
  rect(g, [x - 58, y - 62, 116, 108], C.gold);
  // Placed at the lower edge of the gold opening, y - 62 + 108 = y + 46, and painted before the
  // bars so that they cross it.
  pot(g).pose({ x, y: y + 46, k: 0.46 });
  line(g, `M${x - 20} ${y - 60} v104 M${x + 20} ${y - 60} v104`, C['wood-dark'], 4);
}
