/*
 * Turns the joints that `skeleton` found into drawings of legs, sleeves and arms, in the colours
 * and clothes of a `Who`. Hands and feet are outlined about the wrist or ankle, then placed there
 * with the build's `extremity` as their scale. Skin is joined into one outline before it is
 * painted, and clothes come after it, so the order in a returned list is the order of the layers.
 * Directions are in degrees: 0 is down, 90 right, 180 up.
 */
import { between, DEGREE, type Point } from '../../../src/rules/media/point.ts';
import { bone, box, type Form, form, join, oval, type Path, putForm, rounded } from '../form.ts';
import { go, heading, placing } from '../geometry.ts';
import { cover, type Drawing, mark, put, shape } from '../pen.ts';
import type { Who } from './cast.ts';
import type { Hand } from './poses.ts';
import type { ArmJoints, Build, LegJoints } from './skeleton.ts';

/**
 * Starts 5 along its own direction, so that its root is hidden in the palm.
 */
const finger = (way: number, length: number, from: Point = [10, 0]) =>
  bone(go(from, way, 5), go(from, way, length), 3.4, 3);

const FIST = 'M-2-7C6-14 22-14 24-4C27 6 20 13 10 12C4 12 0 9-2 7Z';

/** Hands point right from the wrist, thumb up: the outline and the lines between the fingers. */
const HANDS: Record<Hand, [outline: Path, creases?: Path]> = {
  open: [
    join(
      oval(10, 0, 11, 10),
      finger(176, 19, [7, 0]),
      finger(124, 24),
      finger(97, 26),
      finger(70, 24),
      finger(42, 20),
    ),
  ],
  rest: [
    'M-2-7C4-9 8-10 12-15C17-20 22-16 18-9C30-10 35-4 33 3C31 11 10 14-2 7Z',
    'M23-2L32-2M22 4L30 5',
  ],
  fist: [FIST, 'M7-5Q14-3 17-9M17 1L24 0M16 6L22 7'],
  // The finger lies at the very edge, three curled beside it: in the middle it is a rude gesture.
  point: [
    join(FIST, bone([12, -9], [39, -11], 4.2, 3.6)),
    'M5-6Q15-5 16 4M18-3L24-3M19 2L24 2M17 7L22 7',
  ],
};

const FOOT = 'M-9-6C-10 2-14 6-12 11L28 11C34 9 32 2 24 0C16-2 10-5 8-10Z';

const TUCKED_FOOT = 'M-4-7C8-4 18-8 27-8C36-7 35 11 26 12C16 13 6 14-4 8Z';

/** A drawing, such as a sock or a boot, stands where the sole is. */
export type Shoe = 'slipper' | 'bare' | Drawing;

/** With the heel up, the foot bends here and the toes stay flat. */
const BALL: Point = [15, 5];
const RAISED_HEEL = 'M-9-6C-10 2-14 6-12 11L15 11Q22 8 20 0C16-2 10-5 8-10Z';

const SLIPPER = [shape('red', box(-13, 11, 45, 2.5, 0)), mark('M4 9L13-1L20 9', 3.4, 'red')];
/**
 * Ends at x 16, just past the ball at 15; `dressedLeg` adds the front of the sole as a piece of
 * its own, which can stay level.
 */
const SLIPPER_BENT = [shape('red', box(-13, 11, 29, 2.5, 0)), mark('M4 9L13-1L20 9', 3.4, 'red')];

/**
 * The corners lie r to each side of the line, so both ends are cut straight across, like a hem.
 */
function tube(from: Point, to: Point, r: number): Form {
  const way = heading(from, to);
  return rounded(
    [go(from, way + 90, r), go(to, way + 90, r), go(to, way - 90, r), go(from, way - 90, r)],
    0,
  );
}

/** A tucked foot lies on its side, pointing to the right (1) or to the left (-1). */
export function dressedLeg(
  who: Who,
  b: Build,
  joints: LegJoints,
  shoe: Shoe,
  tucked?: 1 | -1,
): Drawing {
  const { hip, knee, ankle, toes } = joints;
  const foot = { at: ankle, rot: toes, k: b.extremity, flip: tucked === -1 };
  // Starts from the ball of the turned foot but has no rotation of its own, which keeps the toes
  // level.
  const toesFrom = { at: placing(foot)(BALL), k: b.extremity };
  const isBare = shoe === 'slipper' || shoe === 'bare';
  // Only a bare or slippered foot bends at the ball; inside any other shoe it stays in one piece.
  const sole = tucked
    ? putForm(TUCKED_FOOT, foot)
    : joints.onToes && isBare
      ? join(putForm(RAISED_HEEL, foot), putForm(bone([0, 0], [13, 1], 6, 4.5), toesFrom))
      : putForm(FOOT, foot);
  const hasTrousers = who.wears === 'trousers' || who.wears === 'gown';
  // Trousers hide the upper leg, so the skin starts at 0.8 of the shin while the cloth ends at
  // 0.92. On a child's shin of 50 that is 40 and 46: the overlap of 6 leaves no gap at the hem.
  const skin = hasTrousers
    ? bone(between(knee, ankle, 0.8), ankle, b.leg * 0.6)
    : join(
        bone(hip, knee, b.leg * 1.1, b.leg * 0.86),
        bone(knee, ankle, b.leg * 0.86, b.leg * 0.56, 4),
      );
  const wide = b.leg + 3;
  const cloth = who.bottom ?? who.top;
  const toeLines = mark(tucked ? 'M25 1L31 0M25 6L31 6' : 'M24 5L25 10M18 5L19 10', 1.6);
  const worn =
    tucked || shoe === 'bare'
      ? toeLines
      : shoe === 'slipper'
        ? joints.onToes
          ? SLIPPER_BENT
          : SLIPPER
        : put(shoe, { at: [0, 13] });
  return [
    shape(who.skin, join(skin, sole)),
    put(worn, foot),
    joints.onToes && shoe === 'slipper' && put(shape('red', box(-2, 6, 20, 2.5, 0)), toesFrom),
    who.wears === 'shorts' &&
      shape(cloth, join(oval(...hip, wide), tube(hip, between(hip, knee, 0.8), wide))),
    hasTrousers &&
      shape(
        cloth,
        join(bone(hip, knee, wide + 1, wide - 3), tube(knee, between(knee, ankle, 0.92), wide - 3)),
        { shade: 7 },
      ),
  ];
}

/**
 * Each side curves from shoulder to cuff around a control point that lies `swell` further out than
 * the rim. With a child's arm of 9.5, a puffed sleeve has its rim at 14.5 and that point at 22.5;
 * a plain one has 12.5 and 13.5.
 */
export function sleeve(b: Build, { shoulder, elbow, upper }: ArmJoints, isPuffed = false) {
  const cuff = between(shoulder, elbow, 0.5);
  const [root, rim] = [b.arm + 2, b.arm + (isPuffed ? 5 : 3)];
  const swell = isPuffed ? 8 : 1;
  // The seam is the lower part of the cloth's own edge, so no line crosses the shoulder.
  const edgeFrom = (t: number, grow: number) => {
    // Splits the curve at t and keeps the part towards the cuff: 0 keeps it whole, 0.3 drops the
    // first stretch below the shoulder.
    const side = (s: number) => {
      const out = (p: Point, r: number) => go(p, upper + 90 * s, r + grow);
      const [top, bulge, end] = [
        out(shoulder, root),
        out(between(shoulder, cuff, 0.55), rim + swell),
        out(cuff, rim),
      ];
      return {
        top: between(between(top, bulge, t), between(bulge, end, t), t),
        bulge: between(bulge, end, t),
        end,
      };
    };
    const [left, right] = [side(1), side(-1)];
    return `M${left.top}Q${left.bulge} ${left.end}Q${go(cuff, upper, 5 + grow)} ${right.end}Q${right.bulge} ${right.top}`;
  };
  // Z closes the cloth across the shoulder, where the seam stays open.
  return { cuff, cloth: form(`${edgeFrom(0, 0)}Z`), seam: edgeFrom(0.3, 1.3) };
}

export function dressedArm(who: Who, b: Build, joints: ArmJoints, held: Drawing): Drawing {
  const { shoulder, elbow, wrist, way, hand, thumbDown } = joints;
  const [outline, creases] = HANDS[hand];
  // Hands are drawn pointing right, so a way of 90 needs no rotation. A mirrored hand gets rot 0
  // at -90, and so points left with its thumb still up.
  const where = {
    at: wrist,
    k: b.extremity,
    flip: thumbDown,
    rot: thumbDown ? 90 + way : 90 - way,
  };
  const { cuff, cloth, seam } = sleeve(b, joints, who.puffed);
  const limb = join(
    bone(between(shoulder, cuff, 0.9), elbow, b.arm * 0.95, b.arm * 0.88),
    bone(elbow, wrist, b.arm * 0.88, b.arm * 0.68, 2),
    putForm(outline, where),
  );
  // True when the forearm turns more than about 125 degrees away from the upper arm. The cosine
  // treats directions a full turn apart as the same, so 190 and -170 need no special care.
  const swingsAcross = Math.cos((heading(elbow, wrist) - joints.upper) * DEGREE) < -0.57;
  const cuffed = [cover(who.top, cloth), mark(seam, 2.8)];
  return [
    put(held, { at: go(wrist, way, 13 * b.extremity) }),
    shape(who.skin, limb),
    cuffed,
    // A forearm that is folded back lies over its own sleeve.
    swingsAcross &&
      shape(
        who.skin,
        join(bone(elbow, wrist, b.arm * 0.88, b.arm * 0.68, 2), putForm(outline, where)),
      ),
    creases !== undefined && put(mark(creases, 1.7), where),
  ];
}
