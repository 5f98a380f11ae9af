/*
 * Checks the geometry of the figure: arms solved from angles or targets, mixes of poses, legs, and
 * the way from body units to the stage and back. The expected numbers follow from the bone lengths
 * and landmark offsets, so a change to those moves them too.
 */
import { describe, expect, it } from 'vitest';
import { distance, type Point } from '../point.ts';
import { type ArmPose, mixPose, type PlainArm, REST, solveArm } from './arms.ts';
import { bodyOf, bodyPoint, bodyPointOn, type Landmark, stagePoint } from './body.ts';
import { crouch, LEG_POSES, legJoints, legOf } from './legs.ts';

/**
 * Mixes differ between the two: a soft body turns its joints, while the other leads the fingertip
 * along a straight line when a pose has a target.
 */
const SOFT = bodyOf({}, 1, true);
const LINE = bodyOf({}, 1, false);
const near = (point: readonly number[]) => point.map(value => expect.closeTo(value, 1));

describe('an arm', () => {
  it('swings outward on both sides, and the elbow bends it back', () => {
    // From the shoulder at (15, -104) the upper arm goes 24 sideways to (39, -104), then the
    // forearm 23 and the fist 5 straight down.
    expect(solveArm(SOFT, 'r', { a: 90, b: 90 }).tip).toEqual(near([39, -76]));
    expect(solveArm(SOFT, 'l', { a: 90, b: 90 }).tip).toEqual(near([-39, -76]));
  });

  it.each<PlainArm>([
    { to: 'nose', hand: 'point', elbow: 'down' },
    { to: 'lips', hand: 'point', handRot: 30 },
    { to: 'ear', dx: 5, dy: 2, hand: 'open' },
    { to: [9, -118], hand: 'flat', handAngle: 180, elbow: 'down' },
    { to: [20, -140], hand: 'up' },
    { to: 'belly', elbow: 'in' },
  ])('puts its fingertip on the target and keeps its bones: %j', pose => {
    for (const side of ['l', 'r'] as const) {
      const { shoulder, elbow, wrist, tip } = solveArm(SOFT, side, pose);
      const [x, y] = bodyPoint(SOFT, pose.to!, side);
      // Landmarks are mirrored for the left side, but `dx` is not: it is added as it stands on
      // both.
      expect(tip).toEqual(near([x + (pose.dx ?? 0), y + (pose.dy ?? 0)]));
      expect([distance(shoulder, elbow), distance(elbow, wrist)]).toEqual(near([24, 23]));
    }
  });

  it('points straight at what it cannot reach, and survives its own shoulder as a target', () => {
    expect(solveArm(SOFT, 'r', { to: [300, -104] }).tip).toEqual(near([67, -104]));
    // The distance to the target is 0 or close to it here; the solver raises it to a least span,
    // so that it does not divide by zero.
    for (const hand of ['fist', 'point', 'up'] as const) {
      expect(solveArm(SOFT, 'r', { to: 'shoulder', hand }).tip.every(Number.isFinite)).toBe(true);
    }
  });

  it('takes the elbow that is asked for', () => {
    const elbow = (side: 'l' | 'r', to: Point, way: PlainArm['elbow']) =>
      solveArm(SOFT, side, { to, elbow: way }).elbow;
    expect(elbow('r', [45, -104], 'down')[1]).toBeGreaterThan(-104);
    expect(elbow('r', [45, -104], 'up')[1]).toBeLessThan(-104);
    // This target lies straight below the left shoulder, so the two possible elbows differ in x,
    // and outward means the smaller x.
    expect(elbow('l', [-15, -74], 'out')[0]).toBeLessThan(-15);
    expect(elbow('l', [-15, -74], 'in')[0]).toBeGreaterThan(-15);
  });

  it.each([SOFT, LINE])('moves from one pose to the next without a jump (soft: $soft)', body => {
    // The goal is itself a mix, so this covers mixes of mixes, and the steps at both ends, where
    // `mixPose` hands back a plain input pose.
    const goal: ArmPose = mixPose({ to: 'ear', hand: 'open' }, { a: 140, hand: 'open' }, 0.2);
    const tips = Array.from({ length: 101 }, (_, step) => {
      return solveArm(body, 'r', mixPose(REST, goal, step / 100)).tip;
    });
    expect(Math.max(...tips.slice(1).map((tip, step) => distance(tip, tips[step]!)))).toBeLessThan(
      4,
    );
  });

  it('changes its hand half way, and goes behind at once', () => {
    const at = (weight: number) =>
      solveArm(SOFT, 'r', mixPose(REST, { a: 90, hand: 'open', behind: true }, weight));
    // At 0 the mix is REST itself. Any weight above that takes `behind` from the second pose,
    // while the hand waits for 0.5.
    expect([0, 0.49, 0.5].map(weight => [at(weight).hand, at(weight).behind])).toEqual([
      ['fist', false],
      ['fist', true],
      ['open', true],
    ]);
  });
});

it('legs step in turn, unless the pose names them', () => {
  expect(legOf('l', undefined, 0)).toEqual(near(LEG_POSES.stand));
  expect(legOf('l', undefined, Math.PI / 2)).toEqual([17, -30, 0.8]);
  // The other leg swings back by 12 degrees from 5 to -7; its knee bends no further, as just the
  // forward leg is raised.
  expect(legOf('r', undefined, Math.PI / 2)).toEqual([-7, -5, 1]);
  expect(legOf('l', 'sit', Math.PI / 2)).toEqual(LEG_POSES.sit);
  expect(bodyOf({ walk: Math.PI / 2 }, 1, true).lift).toBe(2.5);
});

it('a full crouch keeps the feet on the ground', () => {
  const { legs, lift } = crouch(1);
  const standing = legJoints('r', LEG_POSES.stand).ankle[1];
  // Lift is subtracted, as `stagePoint` does it: the bent legs end about 22 units higher, and the
  // lift of -22 brings them down again.
  expect(legJoints('r', legs.r).ankle[1] - lift).toBeCloseTo(standing, 0);
});

it('landmarks follow the place, size, lift and tilt of the body', () => {
  const body = bodyOf({ x: 100, y: 600, k: 2, lift: 10 }, 1.25, true);
  const ear = (side: 'l' | 'r') => stagePoint(body, bodyPoint(body, 'ear', side));
  // The scale is 2 × 1.25 = 2.5. The ear lies 19 × 1.22 = 23.18 from the middle, which puts it
  // 57.95 to either side of 100.
  expect([ear('l'), ear('r')]).toEqual([near([42.05, 256.65]), near([157.95, 256.65])]);
  const leaning = bodyOf({ x: 100, y: 600, k: 2, lift: 10, tilt: 90 }, 1, true);
  // The lift makes it (0, -100), the tilt turns that to (100, 0), and the scale of 2 adds 200 to
  // x.
  expect(stagePoint(leaning, [0, -90])).toEqual(near([300, 600]));
  expect(bodyPointOn(leaning, [300, 600])).toEqual(near([0, -90]));
  expect(() => bodyPoint(body, 'tail' as Landmark, 'r')).toThrow('unknown landmark tail');
});
