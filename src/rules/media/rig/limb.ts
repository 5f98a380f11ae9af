import type { Point } from '../point.ts';

// Limbs hang, so their directions are radians from straight down, positive toward +x.

/** As the watcher sees it: `r` is on the right of the picture. */
export type Side = 'l' | 'r';

export const SIGN: Readonly<Record<Side, -1 | 1>> = { l: -1, r: 1 };

export function along(from: Point, direction: number, length: number): Point {
  return [from[0] + length * Math.sin(direction), from[1] + length * Math.cos(direction)];
}

export function directionOf(from: Point, to: Point): number {
  return Math.atan2(to[0] - from[0], to[1] - from[1]);
}
