import { palette } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import { lerp } from '../../../rules/media/timing.ts';
import { line } from '../../stage/shapes.ts';

export const TURN_SEC = 0.8;

const TURN = 2 * Math.PI;

/**
 * In radians, 0 at the ground. It turns until `hit` and lies still until `start`. Then it takes the
 * time of one turn to get up to speed, which brings it half way round, and lies still from `stop`.
 */
export function ropeAngle(t: number, hit: number, start: number, stop: number): number {
  if (t < hit) return (TURN * (t - hit)) / TURN_SEC;
  const turns = Math.max(0, Math.min(t, stop) - start) / TURN_SEC;
  return TURN * (turns < 1 ? (turns * turns) / 2 : turns - 0.5);
}

/** The rope between two hands. It rises in the group `front` and falls in `back`, and empties both. */
export function jumpRope(
  back: Element,
  front: Element,
  p: Point,
  q: Point,
  angle: number,
  low: number,
  high: number,
): void {
  back.replaceChildren();
  front.replaceChildren();
  const middle = lerp(high, low, (1 + Math.cos(angle)) / 2);
  const d = `M${p[0]} ${p[1]} Q${(p[0] + q[0]) / 2} ${2 * middle - (p[1] + q[1]) / 2} ${q[0]} ${q[1]}`;
  // The slack keeps a rope that lies still in front, whichever way its angle was rounded.
  line(Math.sin(angle) >= -1e-9 ? front : back, d, palette.red, 7);
}
