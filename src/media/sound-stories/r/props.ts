/*
 * Draws a tyre once and gives a function that poses it. Its own origin is the point where it
 * touches the ground, with the hub one radius above, so squashing and leaning leave that point in
 * place.
 */
import { DEGREE } from '../../../rules/media/point.ts';
import { lerp } from '../../../rules/media/timing.ts';
import { circle, line } from '../../stage/shapes.ts';
import { C, el, INK, STYLE, set } from '../../stage/stage.ts';

export const TYRE_RADIUS = 41;

export function tyre(parent: Element) {
  const g = el(parent, 'g');
  const ring = (r: number, stroke: string, width: number, opacity?: number) =>
    circle(g, [0, -TYRE_RADIUS, r], 'none', {
      stroke,
      'stroke-width': width,
      'stroke-opacity': opacity,
    });
  // The ink ring spans 25 to 43 and the tyre over it 28 to 40, which leaves an outline of 3 on
  // both sides.
  if (!STYLE.soft) ring(34, INK, 18);
  ring(34, C.tyre, STYLE.soft ? 14 : 12);
  if (STYLE.soft) ring(27, '#000', 2, 0.35);
  const marks = [0, 60, 120, 180, 240, 300].map(angle => {
    const at = (r: number) =>
      `${r * Math.cos(angle * DEGREE)} ${r * Math.sin(angle * DEGREE) - TYRE_RADIUS}`;
    return `M${at(29)} L${at(39)}`;
  });
  const tread = line(g, marks.join(' '), '#9AA0AE', 3);
  return {
    /** At `flat` 1 it lies on the ground. `tilt` leans it about the point on which it stands. */
    pose(x: number, y: number, k: number, spin: number, flat = 0, tilt = 0) {
      const height = k * lerp(1, 0.28, flat);
      // Applied from right to left: squashed first, then leaned, then moved.
      set(g, 'transform', `translate(${x} ${y}) rotate(${tilt}) scale(${k} ${height})`);
      // Only the tread turns, since plain rings look the same at every angle.
      set(tread, 'transform', `rotate(${spin} 0 ${-TYRE_RADIUS})`);
    },
  };
}
