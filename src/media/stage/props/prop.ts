import { place } from '../stage.ts';

export interface Placement {
  x?: number;
  y?: number;
  k?: number;
  /** Degrees, clockwise. */
  rot?: number;
}

/** A thing on the stage. It is drawn about the point on which it stands. */
export interface Prop<Moves = unknown> {
  readonly g: SVGGElement;
  pose(pose: Placement & Moves): this;
}

/** The handle of a drawn group. `move` sets its own parts, each of them at every pose. */
export function prop<Moves = unknown>(
  g: SVGGElement,
  move?: (pose: Placement & Moves) => void,
): Prop<Moves> {
  return {
    g,
    pose(pose) {
      place(g, pose.x ?? 0, pose.y ?? 0, pose.k, pose.rot);
      move?.(pose);
      return this;
    },
  };
}
