import { lerp } from '../../rules/media/timing.ts';
import { H, place, W } from './stage.ts';

/** The zoom, and the stage point that comes to the middle of the picture. */
export interface Camera {
  readonly z: number;
  readonly fx: number;
  readonly fy: number;
}

export const WIDE: Camera = { z: 1, fx: W / 2, fy: H / 2 };

/** The camera on its way from `from` (weight 0) to `to` (weight 1). */
export function closeIn(to: Camera, weight: number, from = WIDE): Camera {
  return {
    z: lerp(from.z, to.z, weight),
    fx: lerp(from.fx, to.fx, weight),
    fy: lerp(from.fy, to.fy, weight),
  };
}

/** Shows a group as the camera sees it. The backdrop must be posed with the same camera. */
export function aim(group: Element, { z, fx, fy }: Camera): void {
  place(group, W / 2 - z * fx, H / 2 - z * fy, z);
}
