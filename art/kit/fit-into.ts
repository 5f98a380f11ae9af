import { between, type Point } from '../../src/rules/media/point.ts';
import type { Run } from './form.ts';
import { add } from './geometry.ts';
import { type Drawing, partsOf, put } from './pen.ts';

/** Scales a drawing to the largest size that fits `width` by `height`, with its middle on `middle`. */
export function fitInto(drawing: Drawing, middle: Point, width: number, height: number): Drawing {
  const points = partsOf(drawing).flatMap(({ form }) => form.flatMap(pointsAlong));
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  const [left, right, top, bottom] = [
    Math.min(...xs),
    Math.max(...xs),
    Math.min(...ys),
    Math.max(...ys),
  ];
  const k = Math.min(width / (right - left), height / (bottom - top));
  return put(drawing, {
    k,
    at: add(middle, [(-k * (left + right)) / 2, (-k * (top + bottom)) / 2]),
  });
}

/** The ends and middles of the curves; control points would lie too far out. */
function pointsAlong({ points }: Run): Point[] {
  return points.flatMap((point, i) => {
    if (i % 3 !== 0) return [];
    if (i === 0) return [point];
    const controls = between(points[i - 2]!, points[i - 1]!, 0.5);
    return [point, between(between(points[i - 3]!, point, 0.5), controls, 0.75)];
  });
}
