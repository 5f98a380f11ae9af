/** x runs to the right, y downward. */
export type Point = readonly [x: number, y: number];

/** One degree in radians. */
export const DEGREE = Math.PI / 180;

export function distance(from: Point, to: Point): number {
  return Math.hypot(to[0] - from[0], to[1] - from[1]);
}

export function between(from: Point, to: Point, share: number): Point {
  return [from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share];
}
