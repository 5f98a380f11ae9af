import { between, type Point } from '../../../../src/rules/media/point.ts';
import { form } from '../../../kit/form.ts';
import { heading, times } from '../../../kit/geometry.ts';

/** Evenly many places on each curve of an open path, with the direction that it runs in there. */
export function stepsAlong(path: string, perCurve: number): { at: Point; way: number }[] {
  const { points } = form(path)[0]!;
  const curves = (points.length - 1) / 3;
  const pointAt = (curve: number, t: number) => {
    let row = points.slice(curve * 3, curve * 3 + 4);
    while (row.length > 1) row = row.slice(1).map((p, i) => between(row[i]!, p, t));
    return row[0]!;
  };
  return times(curves * perCurve + 1, i => {
    const curve = Math.min(curves - 1, Math.floor(i / perCurve));
    const t = i / perCurve - curve;
    return { at: pointAt(curve, t), way: heading(pointAt(curve, t), pointAt(curve, t + 0.01)) };
  });
}
