/*
 * Draws open or shut eyes for any list of x positions, joining the same part of each eye into one
 * path. Shut kinds return early as a single bent line, so the gaze moves only open eyes.
 */
import type { Point } from '../../../src/rules/media/point.ts';
import { join, oval, type Path } from '../form.ts';
import { cover, type Drawing, mark, shape, solid } from '../pen.ts';

export type EyeKind = 'open' | 'wide' | 'happy' | 'closed';

/** One eye at each x; drawn part by part, so that a pair costs hardly more than one. */
export function eyesAt(
  kind: EyeKind,
  xs: number[],
  y: number,
  [gx, gy]: Point = [0.5, -0.2],
  r = 9.5,
): Drawing {
  const each = (make: (x: number) => Path) => join(...xs.map(make));
  const shut = (bend: number) =>
    mark(
      each(x => `M${x - r} ${y + 2}Q${x} ${y + bend} ${x + r} ${y + 2}`),
      3.4,
    );
  if (kind === 'happy') return shut(-1.2 * r);
  if (kind === 'closed') return shut(1.1 * r);
  const [size, pupil] = kind === 'wide' ? [r * 1.14, r * 0.66] : [r, r * 0.79];
  // The pupil may move by the room left in the white: with r 9.5 that is 9.5 - 7.5 = 2, so a gaze
  // of 1 along x just touches the edge.
  const [dx, py] = [gx * (size - pupil), y + gy * 1.12 * (size - pupil)];
  const lid = y - size * 1.48;
  return [
    shape(
      'white',
      each(x => oval(x, y, size, size * 1.12)),
      { width: 2.2 },
    ),
    solid(each(x => oval(x + dx, py, pupil, pupil * 1.12))),
    cover(
      'white',
      each(x => oval(x + dx + pupil * 0.3, py - pupil * 0.42, pupil * 0.27)),
    ),
    mark(
      each(x => `M${x - size} ${y - 1}C${x - size} ${lid} ${x + size} ${lid} ${x + size} ${y - 1}`),
      2.8,
    ),
  ];
}
