/*
 * Holds the plane geometry for the drawings: directions, reading points from text, placing and
 * convex hulls. y grows downwards, as on the page.
 */
import { DEGREE, type Point } from '../../src/rules/media/point.ts';

export const add = (a: Point, b: Point): Point => [a[0] + b[0], a[1] + b[1]];

export const times = <T>(count: number, make: (index: number) => T): T[] =>
  Array.from({ length: count }, (_, index) => make(index));

/** Directions are degrees: 0 down, 90 forwards (right), 180 up, -90 backwards. */
export const go = (from: Point, direction: number, length: number): Point => [
  from[0] + length * Math.sin(direction * DEGREE),
  from[1] + length * Math.cos(direction * DEGREE),
];

/**
 * The reverse of `go`: x comes first in `atan2` because 0 is down, so a step to the right gives
 * 90.
 */
export const heading = (from: Point, to: Point) =>
  Math.atan2(to[0] - from[0], to[1] - from[1]) / DEGREE;

/** Reads "x y x y …". */
export function pointsOf(text: string): Point[] {
  // A minus sign starts a new number, so "-26-46" is one point. Letters are skipped, which lets
  // path text through, and exponents are read because computed numbers may be printed as 1e-15.
  const numbers = text.match(/-?\d*\.?\d+(?:e-?\d+)?/g) ?? [];
  if (numbers.length % 2 === 1) throw new Error(`a point lacks its y in "${text}"`);
  const points: Point[] = [];
  for (let i = 0; i < numbers.length; i += 2)
    points.push([Number(numbers[i]), Number(numbers[i + 1])]);
  return points;
}

/** Turned clockwise by `rot` degrees, then mirrored, scaled by `k` and moved to `at`. */
export interface Placing {
  at?: Point;
  k?: number;
  rot?: number;
  flip?: boolean;
}

export function placing({
  at = [0, 0],
  k = 1,
  rot = 0,
  flip = false,
}: Placing): (point: Point) => Point {
  const [sin, cos] = [Math.sin(rot * DEGREE), Math.cos(rot * DEGREE)];
  const [x, y] = at;
  // Just x changes sign, and after the turn, so a flipped drawing mirrors the turned one.
  const kx = flip ? -k : k;
  return p => [x + (p[0] * cos - p[1] * sin) * kx, y + (p[0] * sin + p[1] * cos) * k];
}

/** The smallest convex polygon round the points. */
export function hull(points: readonly Point[]): Point[] {
  const sorted = [...points].sort((a, b) => a[0] - b[0] || a[1] - b[1]);
  // Also true for points in a straight line, so points in the middle of an edge are dropped.
  const turnsBack = (o: Point, a: Point, b: Point) =>
    (a[0] - o[0]) * (b[1] - o[1]) <= (a[1] - o[1]) * (b[0] - o[0]);
  const half = (list: Point[]) => {
    const kept: Point[] = [];
    for (const p of list) {
      while (kept.length > 1 && turnsBack(kept.at(-2)!, kept.at(-1)!, p)) kept.pop();
      kept.push(p);
    }
    // The last point of each half is the first of the other, so it is left out here.
    return kept.slice(0, -1);
  };
  return [...half(sorted), ...half([...sorted].reverse())];
}
