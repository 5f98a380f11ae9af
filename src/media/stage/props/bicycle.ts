/*
 * Draws a bicycle and returns a prop whose pose turns the spokes and flattens the back tyre. The
 * wheels are drawn first, so the frame and what sits on it lie over them. Each pose also records
 * where the valve has come to, so pose first and ask for the valve afterwards.
 */
import type { ColourName } from '../../../rules/media/palette.ts';
import { DEGREE, type Point } from '../../../rules/media/point.ts';
import { circle, line, lineColour, outlined, path } from '../shapes.ts';
import { C, el, INK, rounded, STYLE, scaleAbout, set } from '../stage.ts';
import { type Prop, prop } from './prop.ts';

interface Moves {
  /** The turn of the spokes in degrees. */
  roll?: number;
  /** How flat the back tyre is, from 0 to 1. */
  flat?: number;
}

export interface Bicycle extends Prop<Moves> {
  /** The stage point of the back tyre's valve, as last posed. */
  valve(): Point;
}

const FRAME =
  'M-55 -34 L-8 -34 L22 -78 L-30 -78 Z M-8 -34 L-34 -88 M22 -78 L55 -34 M22 -78 L16 -100';
const DARK = '#2B2D42';
const AXLE_Y = -34;

/** It faces right. */
export function bicycle(parent: Element, { color = 'red' }: { color?: ColourName } = {}): Bicycle {
  const g = outlined(parent);
  const wheels = [wheel(g, -55), wheel(g, 55)] as const;
  if (!STYLE.soft) line(g, FRAME, INK, 10);
  line(g, FRAME, C[color], STYLE.soft ? 8 : 5.5);
  path(g, 'M-46 -91 Q-34 -96 -22 -91', DARK, { stroke: lineColour(DARK), 'stroke-width': 6 });
  line(g, 'M6 -102 Q16 -106 28 -100', lineColour(DARK), 5);

  let valve: Point = [-77, -16];
  const handle = prop<Moves>(g, ({ x = 0, y = 0, k = 1, roll = 0, flat = 0 }) => {
    // Follows place and scale but not roll or flat: x 200, y 300 and k 0.5 give (161.5, 292). A
    // new array is made each time, so a point handed out earlier does not change.
    valve = [x - 77 * k, y - 16 * k];
    for (const { spokes, hubX } of wheels) {
      // Only the spokes turn, about their own hub. Turning the whole wheel would turn the squash
      // of a flat tyre with it.
      set(spokes, 'transform', `rotate(${rounded(roll)} ${hubX} ${AXLE_Y})`);
    }
    // Scaled about y = -4, the foot of the tyre's circle, so a flat tyre sinks toward the ground.
    // Fully flat, it is 1.12 times as wide and 0.7 times as high.
    scaleAbout(wheels[0].group, -55, -4, 1 + 0.12 * flat, 1 - 0.3 * flat);
  });
  return { ...handle, valve: () => valve } as Bicycle;
}

function wheel(parent: Element, hubX: number) {
  const group = el(parent, 'g');
  const tyre = [hubX, AXLE_Y, 30] as const;
  if (!STYLE.soft) circle(group, tyre, 'none', { stroke: INK, 'stroke-width': 11 });
  circle(group, tyre, 'none', { stroke: C.tyre, 'stroke-width': STYLE.soft ? 10 : 6 });
  circle(group, [hubX, AXLE_Y, STYLE.soft ? 25.3 : 24], '#F7F7F7', { 'stroke-width': 2 });
  // Four diameters give eight spokes, joined in one path so that a single transform turns them.
  const diameters = [0, 45, 90, 135].map(angle => {
    const [dx, dy] = [24 * Math.cos(angle * DEGREE), 24 * Math.sin(angle * DEGREE)];
    return `M${hubX - dx} ${AXLE_Y - dy} L${hubX + dx} ${AXLE_Y + dy}`;
  });
  const spokes = line(group, diameters.join(' '), '#9AA0AE', 2);
  circle(group, [hubX, AXLE_Y, 4], lineColour(DARK));
  return { group, spokes, hubX };
}
