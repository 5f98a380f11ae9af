import { clamp } from '../../../base/clamp.ts';
import { between, DEGREE, distance, type Point } from '../point.ts';
import { lerp } from '../timing.ts';
import { type Body, bodyPoint, type Landmark } from './body.ts';
import { along, directionOf, SIGN, type Side } from './limb.ts';

/** From the wrist to the fingertip. */
export const HAND_LENGTHS = { fist: 5, open: 7, flat: 13, point: 17, up: 5, pinch: 4 } as const;

export type Hand = keyof typeof HAND_LENGTHS;

/** By angles, or, with `to`, by the point that the fingertip reaches. Angles are degrees. */
export interface PlainArm {
  /** The upper arm, from hanging, positive away from the body. */
  readonly a?: number;
  /** The bend of the elbow, back toward the body. */
  readonly b?: number;
  readonly to?: Landmark | Point;
  readonly dx?: number;
  readonly dy?: number;
  readonly elbow?: 'out' | 'in' | 'up' | 'down';
  readonly hand?: Hand;
  /** A fixed direction of the hand: 0 is down, 90 to the right. */
  readonly handAngle?: number;
  /** A turn of the hand against the forearm. */
  readonly handRot?: number;
  readonly behind?: boolean;
}

interface MixedArm {
  readonly first: ArmPose;
  readonly second: ArmPose;
  readonly weight: number;
}

export type ArmPose = PlainArm | MixedArm;

export interface SolvedArm {
  readonly shoulder: Point;
  readonly elbow: Point;
  readonly wrist: Point;
  readonly tip: Point;
  readonly handDirection: number;
  readonly hand: Hand;
  readonly behind: boolean;
}

/** How the stories hold an arm that does nothing. */
export const REST: PlainArm = { a: 10, b: 0 };

/** An arm that a pose does not name. */
export const HANGING: PlainArm = { a: 12, b: 0 };

const UPPER_ARM = 24;
const FOREARM = 23;

/** An arm on its way from one pose to another. Mixes can be mixed again. */
export function mixPose(first: ArmPose, second: ArmPose, weight: number): ArmPose {
  if (weight <= 0) return first;
  return weight >= 1 ? second : { first, second, weight };
}

export function solveArm(body: Body, side: Side, pose: ArmPose): SolvedArm {
  if ('weight' in pose) return solveMix(body, side, pose);
  const shoulder = bodyPoint(body, 'shoulder', side);
  const { hand = 'fist', behind = false } = pose;
  const { elbow, wrist } = pose.to
    ? reach(shoulder, bodyPoint(body, pose.to, side), side, pose)
    : swing(shoulder, side, pose);
  const handDirection =
    fixedDirection(pose) ?? directionOf(elbow, wrist) + (pose.handRot ?? 0) * DEGREE;
  const tip = along(wrist, handDirection, HAND_LENGTHS[hand]);
  return { shoulder, elbow, wrist, tip, handDirection, hand, behind };
}

type Joints = Pick<SolvedArm, 'elbow' | 'wrist'>;

function swing(shoulder: Point, side: Side, { a = 10, b = 0 }: PlainArm): Joints {
  const elbow = along(shoulder, SIGN[side] * a * DEGREE, UPPER_ARM);
  return { elbow, wrist: along(elbow, SIGN[side] * (a - b) * DEGREE, FOREARM) };
}

function fixedDirection({ hand, handAngle }: PlainArm): number | null {
  if (handAngle !== undefined) return handAngle * DEGREE;
  return hand === 'up' ? Math.PI : null;
}

function reach(shoulder: Point, point: Point, side: Side, pose: PlainArm): Joints {
  const { dx = 0, dy = 0, hand = 'fist', handRot = 0, elbow: way = 'out' } = pose;
  const target: Point = [point[0] + dx, point[1] + dy];
  const fixed = fixedDirection(pose);
  // A hand with a direction of its own decides where the wrist must be. Any other is one stiff piece
  // with the forearm: solved as such, a finger meets the nose however close that is to the shoulder.
  const goal = fixed === null ? target : along(target, fixed, -HAND_LENGTHS[hand]);
  const piece = along([0, FOREARM], handRot * DEGREE, fixed === null ? HAND_LENGTHS[hand] : 0);
  const length = distance([0, 0], piece);

  const span = clamp(
    distance(shoulder, goal),
    Math.abs(UPPER_ARM - length) + 0.5,
    UPPER_ARM + length - 0.01,
  );
  const base = directionOf(shoulder, goal);
  const angle = Math.acos((UPPER_ARM ** 2 + span ** 2 - length ** 2) / (2 * UPPER_ARM * span));
  const one = along(shoulder, base + angle, UPPER_ARM);
  const other = along(shoulder, base - angle, UPPER_ARM);
  const outward = SIGN[side] * (one[0] - other[0]);
  const lead = { down: one[1] - other[1], up: other[1] - one[1], out: outward, in: -outward }[way];
  const elbow = lead >= 0 ? one : other;
  const forearm = directionOf(elbow, along(shoulder, base, span)) - directionOf([0, 0], piece);
  return { elbow, wrist: along(elbow, forearm, FOREARM) };
}

function solveMix(body: Body, side: Side, mix: MixedArm): SolvedArm {
  const from = solveArm(body, side, mix.first);
  const to = solveArm(body, side, mix.second);
  const mixed = body.soft
    ? mixJoints(from, to, mix.weight)
    : solveArm(body, side, mixLinePose(mix, between(from.tip, to.tip, mix.weight)));
  return { ...mixed, hand: (mix.weight < 0.5 ? from : to).hand, behind: to.behind };
}

/** Turning the joints moves the hand in an arc, and the elbow never flips. */
function mixJoints(from: SolvedArm, to: SolvedArm, weight: number): SolvedArm {
  const [first, second] = [anglesOf(from), anglesOf(to)];
  const upper = first.upper + shortTurn(second.upper - first.upper) * weight;
  const fore = upper + lerp(first.elbow, second.elbow, weight);
  const handDirection = fore + lerp(first.wrist, second.wrist, weight);
  const elbow = along(from.shoulder, upper, UPPER_ARM);
  const wrist = along(elbow, fore, lerp(first.forearm, second.forearm, weight));
  const tip = along(wrist, handDirection, lerp(first.hand, second.hand, weight));
  return { ...to, elbow, wrist, tip, handDirection };
}

function anglesOf({ shoulder, elbow, wrist, tip, handDirection }: SolvedArm) {
  const upper = directionOf(shoulder, elbow);
  const fore = directionOf(elbow, wrist);
  return {
    upper,
    elbow: shortTurn(fore - upper),
    wrist: shortTurn(handDirection - fore),
    forearm: distance(elbow, wrist),
    hand: distance(wrist, tip),
  };
}

function shortTurn(angle: number): number {
  return Math.atan2(Math.sin(angle), Math.cos(angle));
}

function mixLinePose(mix: MixedArm, tip: Point): PlainArm {
  const { first, second, weight } = mix;
  if (hasAngles(first) && hasAngles(second)) {
    const b = lerp(first.b ?? 0, second.b ?? 0, weight);
    return { ...second, a: lerp(first.a, second.a, weight), b };
  }
  const { hand, handAngle, handRot } = dominant(second);
  return { to: tip, hand, handAngle, handRot, elbow: dominant(mix).elbow };
}

function hasAngles(pose: ArmPose): pose is PlainArm & { a: number } {
  return !('weight' in pose) && !pose.to && pose.a !== undefined;
}

function dominant(pose: ArmPose): PlainArm {
  return 'weight' in pose ? dominant(pose.weight < 0.5 ? pose.first : pose.second) : pose;
}
