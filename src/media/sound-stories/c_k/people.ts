/*
 * Poses the two people of the doorstep story for second t, working from t and the cue times and
 * keeping no state between frames. poseAda also works out where the basket is and returns it, and
 * that same point has to be passed to poseGrandma, whose hands are aimed at it. Both read the two
 * shares of the hand-over from one helper, so giving and taking stay in step.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, lerp, ramp, wave } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue, during, talking } from '../../stage/timeline.ts';
import { DOOR } from './house.ts';
import { knockAt, knockingArm } from './knocking.ts';
import { BASKET_HANDLE_Y } from './props.ts';

export const SOFT_KNOCKS = ['s1', 's2'];
export const LOUD_KNOCKS = ['n1', 'n2', 'n3'];
export const KNOCK_SPOT: Point = [814, 388];
export const BASKET_SIZE = 1.35;

const SOUNDS = ['k1', 'k2', 'k3'];
const ON_THE_CHIN: PlainArm = { to: 'chin', dx: 3, hand: 'point', elbow: 'down' };
const OFFERED: Point = [776, 474];
const TAKEN: Point = [878, 490];

/** The hand-over: Ada holds the basket out, then Grandma takes it. */
function handOverAt(t: number) {
  const hello = cue('hello').at;
  return { offered: ramp(t, hello + 0.9, hello + 1.6), taken: ramp(t, hello + 2.2, hello + 2.9) };
}

/** Gives where the basket is. */
export function poseAda(ada: Character, t: number): Point {
  const [far, fist, open] = [cue('far').at, cue('fist').at, cue('open').at];
  const { offered, taken } = handOverAt(t);
  const { x, walk } = walkAt(t, -70, [[0.3, 3.6, 692]], 64);
  const lift = 12 * (bump(t, open + 1.5, 0.45) + bump(t, open + 2.1, 0.45));
  const body = { x, y: 612, k: 2, walk, lift };

  // Three places in turn: beside her as she walks, OFFERED, then TAKEN. The nested blends don't
  // disturb each other, because offered is full at hello + 1.6 and taken leaves 0 only at hello +
  // 2.2. The factor 2 on lift matches her k, so the basket jumps as high as she does.
  const basketAt = between(between([x - 74, 578 - 2 * lift], OFFERED, offered), TAKEN, taken);
  const holding = (offset: Point): PlainArm => ({
    to: ada.toGrip(
      [basketAt[0] + BASKET_SIZE * offset[0], basketAt[1] + BASKET_SIZE * offset[1]],
      body,
    ),
    elbow: 'out',
  });

  const spot = ada.toGrip(KNOCK_SPOT, body);
  const softly = held(t, cue('soft').at + 0.4, cue('s2').end + 0.3, 0.5);
  const thinking = held(t, far + 1.4, fist - 0.2);
  const firmly = held(t, fist + 0.1, open - 0.4, 0.5);
  const timid = mixPose(
    strideArm(walk, 'r'),
    knockingArm(spot, knockAt(t, SOFT_KNOCKS), 15),
    softly,
  );
  const bold = knockingArm(spot, knockAt(t, LOUD_KNOCKS), 22);
  // The outer mix wins, so thinking covers the soft knock and the firm fist covers both. With the
  // present cues the windows are 13.6 to 15.2 for thinking and 15.5 to 20.7 for the fist.
  const right = mixPose(mixPose(timid, ON_THE_CHIN, thinking), bold, firmly);

  ada.pose({
    ...body,
    look: 0.7,
    gaze: thinking > 0.5 ? null : [0.8, 0.8 * held(t, cue('cat').at + 0.8, cue('mew').end + 0.4)],
    blink: blinkAt(t),
    face: faceAt(t, thinking),
    mouth: SOUNDS.some(name => during(t, name, 0.05)) ? 'u' : null,
    arms: {
      l: mixPose(holding(between([0, BASKET_HANDLE_Y], [-30, -14], offered)), REST, taken),
      r: mixPose(mixPose(right, holding([4, 4]), offered), REST, taken),
    },
  });
  return basketAt;
}

function faceAt(t: number, thinking: number): FaceName {
  if (thinking > 0.5) return 'think';
  if (during(t, 'none', 0.4) || (t > cue('far').at && t < cue('fist').at)) return 'sad';
  return t > cue('open').at + 1 ? 'happy' : 'smile';
}

/** She is drawn inside the doorway, so in its units. */
export function poseGrandma(grandma: Character, t: number, basketAt: Point): void {
  const hello = cue('hello').at;
  const body = { x: -14, y: -4, k: 1.15 };
  // Undoes the doorway's shift and scale, so that her hand meets a basket drawn in stage units.
  // For TAKEN and dx 50, x is (928 - 900) / 1.6 = 17.5 and y is (460 - 610) / 1.6 = -93.75.
  const holding = (dx: number): PlainArm => {
    const inDoorway: Point = [
      (basketAt[0] + dx - DOOR.x) / DOOR.k,
      (basketAt[1] - 30 - DOOR.y) / DOOR.k,
    ];
    return { to: grandma.toGrip(inDoorway, body), elbow: 'out' };
  };
  const waving: PlainArm = { a: 105, b: -60 + 20 * wave(t, 1.8), hand: 'open' };
  const greeting = mixPose(REST, waving, held(t, hello - 0.4, hello + 1.1));
  // Her left hand reaches the basket at hello + 2.2, just as it starts to move. Its dx then runs
  // from 40 to -50 while the basket goes from x 776 to 878, so the hand hardly moves on the stage
  // (816 to 828) and the basket slides past it.
  grandma.pose({
    ...body,
    look: -0.6,
    face: 'happy',
    mouth: talking(t, 'hello'),
    arms: {
      l: mixPose(
        greeting,
        holding(lerp(40, -50, handOverAt(t).taken)),
        ramp(t, hello + 1.6, hello + 2.2),
      ),
      r: mixPose(REST, holding(50), ramp(t, hello + 1.8, hello + 2.5)),
    },
  });
}
