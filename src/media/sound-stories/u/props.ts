/*
 * Draws a cup 40 units high with its foot at the origin, so a pose places the foot; the handle
 * comes first and lies under the body.
 */
import { type Prop, prop } from '../../stage/props/prop.ts';
import { line, lineColour, outlined, path } from '../../stage/shapes.ts';
import { C, STYLE } from '../../stage/stage.ts';

export function cup(parent: Element): Prop {
  const g = outlined(parent, 3);
  line(g, 'M16 -30 C33 -32 32 -9 14 -10', lineColour(C.red), 5);
  path(g, 'M-18 -40 H18 L14 0 H-14 Z', C.red);
  path(g, 'M-17.3 -33 H17.3 L16.7 -27 H-16.7 Z', C.white, { stroke: 'none' });
  if (STYLE.soft) path(g, 'M9 -40 H18 L14 0 H7 Z', '#000', { 'fill-opacity': 0.12 });
  return prop(g);
}
