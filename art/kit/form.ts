import { between, distance, type Point } from '../../src/rules/media/point.ts';
import { go, heading, type Placing, placing, pointsOf, times } from './geometry.ts';

/** Cubic curves: the first point, then three points for each curve. */
export interface Run {
  points: Point[];
  closed?: boolean;
}

export type Form = readonly Run[];

/** Path text with absolute M, L, Q, C and Z, or a form. */
export type Path = string | Form;

export function form(path: Path): Form {
  if (typeof path !== 'string') return path;
  if (/[^MLQCZe\d\s.,-]/.test(path))
    throw new Error(`only M, L, Q, C, Z and numbers are known: "${path}"`);
  const runs: Run[] = [];
  for (const piece of path.match(/[MLQCZ][^MLQCZ]*/g) ?? []) {
    const command = piece[0];
    const given = pointsOf(piece);
    if (command === 'M') runs.push({ points: given.splice(0, 1), closed: false });
    const run = runs.at(-1)!;
    if (command === 'Z') run.closed = true;
    const step = command === 'C' ? 3 : command === 'Q' ? 2 : 1;
    if (given.length % step !== 0) throw new Error(`a curve lacks a point in "${piece}"`);
    for (let i = 0; i < given.length; i += step) {
      if (step === 3) run.points.push(given[i]!, given[i + 1]!, given[i + 2]!);
      else if (step === 2) bendTo(run.points, given[i]!, given[i + 1]!);
      else lineTo(run.points, given[i]!);
    }
  }
  return runs;
}

function lineTo(points: Point[], to: Point): void {
  points.push(points.at(-1)!, to, to);
}

function bendTo(points: Point[], control: Point, to: Point): void {
  points.push(between(points.at(-1)!, control, 2 / 3), between(to, control, 2 / 3), to);
}

/** Several forms under one outline. */
export const join = (...paths: Path[]): Form => paths.flatMap(form);

export const mapForm = (path: Path, move: (point: Point) => Point): Form =>
  form(path).map(run => ({ points: run.points.map(move), closed: run.closed }));

export const putForm = (path: Path, where: Placing) => mapForm(path, placing(where));

const CIRCLE = form(
  'M1 0C1 .55 .55 1 0 1C-.55 1 -1 .55 -1 0C-1 -.55 -.55 -1 0 -1C.55 -1 1 -.55 1 0Z',
);
/** Two curves are round enough for small things, and half the bytes. */
const SMALL_CIRCLE = form('M-1 0C-1 -1.333 1 -1.333 1 0C1 1.333 -1 1.333 -1 0Z');

export function oval(x: number, y: number, rx: number, ry = rx): Form {
  const circle = Math.max(rx, ry) < 10 ? SMALL_CIRCLE : CIRCLE;
  return mapForm(circle, p => [x + p[0] * rx, y + p[1] * ry]);
}

/** A box round the form; curves lie well within it. */
export function extentOf(runs: Form) {
  const points = runs.flatMap(run => run.points);
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  return [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)] as const;
}

/** Like ovals at "x y x y …". */
export const ovals = (middles: string, rx: number, ry = rx): Form =>
  pointsOf(middles).flatMap(([x, y]) => oval(x, y, rx, ry));

/** A polygon whose corners are cut round by r. */
export function rounded(corners: readonly Point[], r: number): Form {
  const towards = (p: Point, q: Point) => between(p, q, Math.min(0.5, r / distance(p, q)));
  const points: Point[] = [];
  corners.forEach((corner, i) => {
    const start = towards(corner, corners.at(i - 1)!);
    if (i === 0) points.push(start);
    else lineTo(points, start);
    if (r > 0) bendTo(points, corner, towards(corner, corners[(i + 1) % corners.length]!));
  });
  return [{ points, closed: true }];
}

export const box = (x: number, y: number, width: number, height: number, r = 4): Form =>
  rounded(
    [
      [x, y],
      [x + width, y],
      [x + width, y + height],
      [x, y + height],
    ],
    r,
  );

/** An oval with a bumpy edge: hair, leaves, clouds, wool. */
export function fluff(
  x: number,
  y: number,
  rx: number,
  ry: number,
  bumps: number,
  depth = 0.16,
): Form {
  const at = (i: number, r: number): Point => {
    const [u, v] = go([0, 0], (360 * (i + 0.16 * Math.sin((i % bumps) * 2.4))) / bumps, r);
    return [x + u * rx, y + v * ry];
  };
  const points = [at(0, 1)];
  for (let i = 0; i < bumps; i++) bendTo(points, at(i + 0.5, 1 + depth * 1.6), at(i + 1, 1));
  return [{ points, closed: true }];
}

/** A piece of a limb: tapered, a little swollen, with round ends. */
export function bone(a: Point, b: Point, ra: number, rb = ra, swell = 0): Form {
  const along = heading(a, b);
  const side = (p: Point, s: number, r: number) => go(p, along + 90 * s, r);
  const points = [side(a, 1, ra)];
  for (const [end, s, r] of [
    [b, 1, rb],
    [a, -1, ra],
  ] as const) {
    const [near, far] = [side(end, s, r), side(end, -s, r)];
    if (swell === 0) lineTo(points, near);
    else bendTo(points, side(between(a, b, 0.4), s, (ra + rb) / 2 + swell), near);
    points.push(go(near, along, 1.33 * r * s), go(far, along, 1.33 * r * s), far);
  }
  return [{ points, closed: true }];
}

/** Bones from point to point along "x y x y …", tapering from `first` to `last`: tails, twigs, thin legs. */
export function chain(joints: string, first: number, last = first): Form {
  const points = pointsOf(joints);
  const r = (i: number) => first + ((last - first) * i) / (points.length - 1);
  return points.slice(1).flatMap((to, i) => bone(points[i]!, to, r(i), r(i + 1)));
}

/** `count` short lines round (0, 0), from one radius to another, spread over the directions given. */
export function rays(
  count: number,
  inner: number,
  outer: number,
  first = 0,
  last = 360 - 360 / count,
): string {
  const way = (i: number) => first + ((last - first) * i) / (count - 1);
  return times(count, i => `M${go([0, 0], way(i), inner)}L${go([0, 0], way(i), outer)}`).join('');
}
