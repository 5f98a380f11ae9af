/*
 * Works out where the joints of a posed figure lie, with the middle of the hips as (0, 0) and y
 * growing downwards. The trunk is turned first, since neck, skull and shoulders follow it. The
 * legs come next, because their lowest point tells how high the hips are. The arms are last: a
 * goal may depend on the skull or on that height.
 */
import { DEGREE, distance, type Point } from '../../../src/rules/media/point.ts';
import { add, go, heading, type Placing, placing } from '../geometry.ts';
import type { Arm, Hand, Pose, Reach } from './poses.ts';

// biome-ignore format: a table
export const BUILDS = {
  child: { torso: 86, chest: 30, hips: 30, neck: 46, upper: 43, lower: 39, arm: 9.5, thigh: 52, shin: 50, leg: 13, extremity: 1 },
  woman: { torso: 128, chest: 42, hips: 45, neck: 50, upper: 64, lower: 58, arm: 12.5, thigh: 88, shin: 84, leg: 17, extremity: 1.15 },
  man: { torso: 142, chest: 47, hips: 41, neck: 53, upper: 68, lower: 62, arm: 14, thigh: 92, shin: 88, leg: 18, extremity: 1.28 },
};

/**
 * The numbers in the table widen to `number`, so the child's row serves as the type for the other
 * builds.
 */
export type Build = (typeof BUILDS)['child'];

export interface LegJoints {
  hip: Point;
  knee: Point;
  ankle: Point;
  thigh: number;
  shin: number;
  toes: number;
  /** The heel is up and the toes lie flat on the ground. */
  onToes: boolean;
}

export interface ArmJoints {
  shoulder: Point;
  elbow: Point;
  wrist: Point;
  upper: number;
  /** The direction of the hand. */
  way: number;
  hand: Hand;
  thumbDown: boolean;
}

/** Measured from the middle of the hips. */
export interface Skeleton {
  lean: number;
  /** From the upright trunk to the leaning one. */
  trunk: (point: Point) => Point;
  neck: Point;
  skull: Placing;
  legs: [near: LegJoints, far: LegJoints];
  arms: [near: ArmJoints, far: ArmJoints];
  /** Of the hips above the ground. */
  height: number;
}

const LONGEST_STRETCH = 1.33;

export function skeleton(b: Build, pose: Pose): Skeleton {
  const lean = pose.lean ?? 0;
  const trunk = placing({ rot: lean });
  const neck = trunk([0, -b.torso]);
  const nod = lean + (pose.tilt ?? 0);
  // At 178 instead of 180 the head sits slightly forward of the neck's line, even without a nod.
  const skull = { at: go(neck, 178 - nod, b.neck), rot: nod };
  const legs: Skeleton['legs'] = [legJoints(b, pose, 0), legJoints(b, pose, 1)];
  // Found before `lift` is added, so that a jump raises the hips without moving the ground the
  // feet are compared with.
  const ground = lowestPoint(b, legs, pose);
  const height = ground + (pose.lift ?? 0);
  for (const leg of legs)
    leg.onToes = isBent(leg, pose) && ground - ballOf(b, leg)[1] < 14 * b.extremity;

  // `to` is scaled by the upper arm: for a woman 64 / 43 makes [52, 46] about [77, 68]. `at`
  // counts from the ground, and adding the height turns it into a distance from the hips.
  function goalOf(reach: Reach): Point {
    if ('toFace' in reach) return placing(skull)(reach.toFace);
    if ('at' in reach) return add(reach.at, [0, height]);
    return placing({ at: neck, k: b.upper / BUILDS.child.upper })(reach.to);
  }

  function armJoints(arm: Arm, side: 1 | -1): ArmJoints {
    const shoulder = trunk([side * (b.chest - b.arm * 0.8), -b.torso + b.arm * 1.5 + 8]);
    if ('hand' in arm) return reaching(b, shoulder, goalOf(arm), arm);
    const [upper, lower, hand, turn = 0] = arm;
    // Hands that lie on crossed legs come towards us, and would else hang to the floor.
    const isOnKnee = pose.crossed === true && hand === 'rest' && Math.abs(lower) < 40;
    // The upper arm gets the square root, so the forearm shortens more: a child's 43 and 39 become
    // about 34 and 24.
    const short = isOnKnee ? 0.62 : 1;
    const elbow = go(shoulder, upper, b.upper * Math.sqrt(short));
    const way = lower + turn;
    // The far hand turns over sooner than the near one, at -30 instead of -60; `turn` counts in
    // both.
    const thumbDown = side === 1 ? way < -30 || isOnKnee : way < -60;
    return {
      shoulder,
      elbow,
      wrist: go(elbow, lower, b.lower * short),
      upper,
      way,
      hand,
      thumbDown,
    };
  }

  return {
    lean,
    trunk,
    neck,
    skull,
    legs,
    height,
    arms: [armJoints(pose.near, -1), armJoints(pose.far, 1)],
  };
}

function legJoints(b: Build, pose: Pose, side: 0 | 1): LegJoints {
  const [thigh, shin, toes = 0] = pose.legs[side];
  const hip: Point = [(side ? 1 : -1) * b.hips * 0.44, 0];
  const knee = go(hip, thigh, b.thigh * (pose.crossed ? 0.85 : 1));
  const ankle = go(knee, shin, b.shin * (pose.crossed ? 1.3 : 1));
  return { hip, knee, ankle, thigh, shin, toes, onToes: false };
}

/**
 * A foot in the air never bends, and neither does one turned far over, such as the 150 of `kneel`.
 */
const isBent = ({ toes }: LegJoints, { lift }: Pose) => !lift && toes > 12 && toes < 75;

/** Where a foot bends when its heel is up, at the height of the sole. */
const ballOf = (b: Build, { ankle, toes }: LegJoints) =>
  placing({ at: ankle, rot: toes, k: b.extremity })([15, 14]);

/** Sole, knee or seat: whatever is lowest rests on the ground. */
function lowestPoint(b: Build, legs: LegJoints[], pose: Pose): number {
  const ys = legs.flatMap(leg => {
    const { knee, ankle, toes } = leg;
    if (isBent(leg, pose)) return [ballOf(b, leg)[1], knee[1] + b.leg];
    const foot = placing({ at: ankle, rot: toes, k: b.extremity });
    return [foot([-12, 14])[1], foot([32, 14])[1], knee[1] + b.leg];
  });
  // The seat, at b.leg + 3, is the least this can be before the 5 for crossed legs is taken off.
  return Math.max(b.leg + 3, ...ys) - (pose.crossed ? 5 : 0);
}

function reaching(b: Build, shoulder: Point, goal: Point, reach: Reach): ArmJoints {
  // With `upper` given, the wrist lands exactly on the goal and the forearm takes whatever length
  // that leaves. Otherwise `bentArm` keeps the proportions of the arm.
  const { elbow, wrist } =
    reach.upper === undefined
      ? bentArm(b, shoulder, goal, reach.bend ?? 1)
      : { elbow: go(shoulder, reach.upper, b.upper), wrist: goal };
  const way = reach.way ?? heading(elbow, wrist);
  const thumbDown = reach.thumbDown ?? way < -60;
  return {
    shoulder,
    elbow,
    wrist,
    upper: heading(shoulder, elbow),
    way,
    hand: reach.hand,
    thumbDown,
  };
}

function bentArm(b: Build, shoulder: Point, goal: Point, bend: number) {
  // A goal nearer than the difference of the two lengths would leave no triangle to solve.
  const far = Math.max(distance(shoulder, goal), b.upper - b.lower + 1);
  // The 1.03 leaves a slight bend in a stretched arm. A child's arm of 82 with a goal at 100 grows
  // by 1.26 to 103; with a goal at 120 it stops at 1.33, about 109, and the wrist falls short.
  const stretch = Math.min(LONGEST_STRETCH, Math.max(1, (1.03 * far) / (b.upper + b.lower)));
  const [upper, lower] = [b.upper * stretch, b.lower * stretch];
  // Taking off 0.1 keeps the cosine below 1 when the arm is at full length, so `acos` gives a
  // number.
  const span = Math.min(far, upper + lower - 0.1);
  const spread = Math.acos((upper ** 2 + span ** 2 - lower ** 2) / (2 * upper * span));
  // The law of cosines gave the angle at the shoulder, in radians. With bend 1 it is subtracted,
  // so the elbow of an arm that reaches right drops below the line to the goal.
  const elbow = go(shoulder, heading(shoulder, goal) - (bend * spread) / DEGREE, upper);
  return { elbow, wrist: go(elbow, heading(elbow, goal), lower) };
}
