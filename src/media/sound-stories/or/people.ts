import type { Point } from '../../../rules/media/point.ts';
import { type ArmPose, mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { FaceName, Mouth } from '../../../rules/media/rig/faces.ts';
import { SIGN, type Side } from '../../../rules/media/rig/limb.ts';
import { walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, held, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { around, cue } from '../../stage/timeline.ts';

const FIRST_KNOCKS = ['k1', 'k3', 'k5'];

/** Grandma thanks Chika for this long; the rest of the line is Papa's. */
const THANKS_SEC = 1.6;

const SHADING: PlainArm = { to: 'forehead', dx: -2, hand: 'flat', handAngle: 100, elbow: 'out' };
const SHRUGGING: PlainArm = { a: 22, b: -72, hand: 'open' };
const POINTING: PlainArm = { a: 86, b: 0, hand: 'point' };
const HELD_HIGH: PlainArm = { a: 150, b: 10 };

function faceAt(t: number): FaceName {
  if (t >= cue('papa').at) return 'happy';
  const isStartled = FIRST_KNOCKS.some(name => t >= cue(name).at && t < cue(name).at + 0.8);
  return isStartled ? 'surprised' : 'smile';
}

function calling(t: number, from: number, to: number): Mouth | null {
  if (t < from || t > to) return null;
  return Math.sin(22 * t) > 0 ? 'a' : 'o';
}

/** She looks for the knocking everywhere but at the door. */
export function poseGrandma(grandma: Character, t: number): void {
  const first = cue('look1').at;
  const nobody = cue('none1').end;
  const second = cue('look2');
  const share = cue('share').at;
  const atWindow = riseFall(t, first + 1, first + 1.6, nobody, nobody + 0.5);
  const up = held(t, second.at + 0.2, second.end - 0.2, 0.6);
  const shrug = Math.max(around(t, 'none1', 0.2, 0.4), held(t, second.end - 1.2, second.end, 0.4));
  const arm = (from: ArmPose, side: Side) => {
    const thanking: PlainArm = {
      to: [4 * SIGN[side], -96],
      hand: 'flat',
      handAngle: 180 + 12 * SIGN[side],
      elbow: 'out',
    };
    return mixPose(mixPose(from, SHRUGGING, shrug), thanking, ramp(t, share, share + 0.6));
  };
  // The hand stays down after a shrug, or it would fly back to her brow for a moment.
  const shading = t < cue('none1').at ? atWindow : t < second.end - 0.8 ? up : 0;
  grandma.pose({
    x: 330,
    y: 640,
    k: 1.85,
    shrug: 0.6 * shrug,
    look: lerp(0.5, -0.8, atWindow) * (1 - up),
    gaze: atWindow > 0.3 ? [-1, -0.8] : up > 0.3 ? [0, -1] : null,
    headTilt: -10 * up,
    // Her eyes alone are too small to show that she looks up: she cranes and shades them too.
    squash: -0.5 * up,
    blink: blinkAt(t, 4.1, 2),
    face: shrug > 0.3 ? 'think' : faceAt(t),
    mouth: calling(t, share, share + THANKS_SEC),
    arms: { l: arm(mixPose(REST, SHADING, shading), 'l'), r: arm(REST, 'r') },
  });
}

/** `cob` is where she takes one out of the basket. */
export function poseChika(chika: Character, t: number, cob: Point): void {
  const point = cue('point').at;
  const papa = cue('papa').at;
  const share = cue('share').at;
  const or = cue('or1').at;
  // From her place the basket is beyond her reach, so she goes to it and back.
  // biome-ignore format: a table.
  const way = walkAt(t, 620, [[papa + 1.4, papa + 2.3, 720], [share + 0.8, share + 1.5, 650]]);
  const body = { ...way, y: 660, k: 2.4 };
  const pointing = mixPose(
    REST,
    POINTING,
    riseFall(t, point + 0.4, point + 1.2, papa + 0.4, papa + 1),
  );
  const reaching: PlainArm = { to: chika.toGrip(cob, body), elbow: 'down' };
  const taking = mixPose(pointing, reaching, ramp(t, share + 0.2, share + 0.7));
  chika.pose({
    ...body,
    look: lerp(-0.3, 0.6, ramp(t, 6.85, 7.15)),
    gaze: t >= 7 && t < papa ? [1, 0] : null,
    blink: blinkAt(t),
    face: faceAt(t),
    mouth: t >= or - 0.05 && t <= or + 1.3 ? 'o' : null,
    arms: { l: REST, r: mixPose(taking, HELD_HIGH, ramp(t, share + 0.8, share + 1.4)) },
  });
}

export function posePapa(papa: Character, t: number): void {
  const or = cue('or1').at;
  const greeted = cue('papa').at;
  const share = cue('share');
  const lifted = ramp(t, or + 0.9, or + 2.2);
  // A hand on each side of the basket, where it can be seen.
  const arm = (side: Side): PlainArm => ({
    to: [22 * SIGN[side], lerp(-54, -66, lifted)],
    elbow: 'out',
  });
  papa.pose({
    ...walkAt(t, 1046, [[greeted + 0.6, greeted + 2, 900]]),
    y: lerp(606, 632, ramp(t, greeted + 0.6, greeted + 2)),
    k: 2.3,
    look: -0.5,
    face: 'happy',
    blink: blinkAt(t, 4.2, 1),
    mouth: calling(t, share.at + THANKS_SEC, share.end),
    arms: { l: arm('l'), r: arm('r') },
  });
}
