import { DEGREE, type Point } from '../point.ts';
import { lerp } from '../timing.ts';
import { along, SIGN, type Side } from './limb.ts';

/** Degrees from straight down, positive outward. A thigh that points at the watcher looks shorter. */
export type Leg = readonly [thigh: number, knee: number, thighScale: number];

export type Legs = Readonly<Record<Side, Leg>>;

export const LEG_POSES = {
  stand: [5, -5, 1],
  apart: [14, -12, 1],
  jump: [22, -50, 0.8],
  /** On a seat: the body stays at its height. For the ground, see `crouch`. */
  sit: [62, -70, 0.55],
} as const satisfies Record<string, Leg>;

export type LegsName = keyof typeof LEG_POSES | 'walk';

const THIGH = 21;
const SHIN = 19;

/** The pose fields of a crouch, from standing (0) to squatting (1). Its legs stop a walk. */
export function crouch(weight: number): { legs: Legs; lift: number } {
  const leg: Leg = [lerp(5, 62, weight), lerp(-5, -125, weight), lerp(1, 0.95, weight)];
  return { legs: { l: leg, r: leg }, lift: -22 * weight };
}

export function legOf(side: Side, legs: LegsName | Legs = 'walk', walk?: number | null): Leg {
  if (typeof legs === 'object') return legs[side];
  if (legs !== 'walk') return LEG_POSES[legs] ?? LEG_POSES.stand;
  const swing = -SIGN[side] * Math.sin(walk ?? 0);
  const raised = Math.max(0, swing);
  return [5 + 12 * swing, -5 - 25 * raised, 1 - 0.2 * raised];
}

export function legJoints(
  side: Side,
  [thigh, bend, thighScale]: Leg,
): { hip: Point; knee: Point; ankle: Point } {
  const sign = SIGN[side];
  const hip: Point = [7 * sign, -44];
  const knee = along(hip, sign * thigh * DEGREE, THIGH * thighScale);
  return { hip, knee, ankle: along(knee, sign * (thigh + bend) * DEGREE, SHIN) };
}
