/*
 * Works out Obi's whole pose from the time `t`: where he walks, how he bends, what his arms do and
 * what his face shows. `poseObi` turns the cues into weights between 0 and 1 and blends the arm
 * poses by them, one over the other, so a later blend wins over an earlier one. Nothing is
 * remembered between frames, so the story can be sought to any time. The scene shares `pickUpTime`
 * and `BY_THE_POT`, which keeps sticks and camera in step with him.
 */
import { mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import type { FacePose, Mouth } from '../../../rules/media/rig/faces.ts';
import { crouch } from '../../../rules/media/rig/legs.ts';
import { SIGN, type Side } from '../../../rules/media/rig/limb.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue, talking } from '../../stage/timeline.ts';

/** Where he stands once the fire is fed: near enough to point at the lid, and clear of its steam. */
export const BY_THE_POT = 520;

const AT_THE_CHIN: PlainArm = { to: 'chin', dx: 4, dy: 3, elbow: 'down' };
const ACROSS: PlainArm = { to: [-10, -66], elbow: 'out' };
const DOWN_TO_THE_PILE: PlainArm = { a: -4, b: 0 };
/** Beside his face, not on it: children must see the lips, and the puff needs a way to go. */
const BEFORE_THE_LIPS: PlainArm = { to: [31, -121], hand: 'flat', handAngle: 180, elbow: 'down' };

/** The moment at which he has the sticks in his hand. */
export function pickUpTime(): number {
  // With "wood" at 13.9 this is 15.35. The walk, the bend, the gaze and the lifting of the sticks
  // all hang on it.
  return cue('wood').at + 1.45;
}

export function poseObi(obi: Character, t: number): void {
  const wait = cue('wait').at;
  const small = cue('small').at;
  const wood = cue('wood').at;
  const flare = cue('flare').at;
  const hand = cue('hand').at;
  const felt = cue('feel').end;
  const ready = cue('ready').at;
  const picked = pickUpTime();

  // biome-ignore format: a table.
  const way = walkAt(t, 470, [[wood, picked - 0.35, 285], [picked + 0.35, flare - 0.3, BY_THE_POT]]);
  // The bend fills the gap between the two walks, from 0.35 s before the pick-up to 0.35 s after
  // it, so he stands still while he is down.
  const bent = bump(t, picked - 0.35, 0.7);
  // The legs of `crouch` must come after `way` to replace its own. While he isn't bent, `false` is
  // spread, which adds nothing, and the walk keeps its legs.
  const body = { ...way, y: 610, k: 2.4, tilt: -16 * bent, ...(bent > 0 && crouch(bent)) };

  const thinking = riseFall(t, wait, wait + 0.6, small - 0.3, small);
  const carrying = riseFall(t, picked, picked + 0.35, flare - 0.1, flare + 0.3);
  const arm = (side: Side, thought: PlainArm) => {
    const swinging = strideArm(way.walk, side);
    // Only the left hand reaches down, and it is the hand that the scene hangs the sticks on.
    const free = mixPose(
      mixPose(swinging, thought, thinking),
      DOWN_TO_THE_PILE,
      side === 'l' ? bent : 0,
    );
    return mixPose(free, { to: [6 * SIGN[side], -80], elbow: 'out' }, carrying);
  };
  const feeling = riseFall(t, hand + 1.6, hand + 2.4, felt + 0.2, felt + 0.8);
  // The target is a point on the stage, so it must be converted with the same `body` that is posed
  // below, or the finger would miss the lid.
  const pointing: PlainArm = { to: obi.toBody([680, 385], body), hand: 'point', elbow: 'down' };
  const right = mixPose(arm('r', AT_THE_CHIN), BEFORE_THE_LIPS, feeling);

  const fetching = held(t, wood - 0.1, picked + 0.1, 0.25);

  obi.pose({
    ...body,
    ...expressionAt(t),
    look: lerp(0.5, -0.6, fetching),
    blink: blinkAt(t),
    mouth: talking(t, 'ready') ?? puffMouth(t, ['p4']),
    arms: { l: arm('l', ACROSS), r: mixPose(right, pointing, ramp(t, ready + 0.2, ready + 0.7)) },
  });
}

/**
 * The first match wins. Each span ends where the next may begin, so no moment falls between two;
 * from the pick-up until "feel" the last line applies.
 */
function expressionAt(t: number): FacePose {
  const small = cue('small');
  if (t >= cue('feel').at) return { face: 'happy' };
  if (t >= cue('wood').at && t < pickUpTime()) return { gaze: [-0.8, 0.6] };
  if (t >= small.at && t < cue('wood').at) {
    return { face: t <= small.end ? 'surprised' : 'smile', gaze: [0.8, 0.9] };
  }
  if (t >= cue('wait').at && t < small.at) return { face: 'think', gaze: [0.8, 0.4] };
  return { gaze: [0.6, 0.2] };
}

/** The lips are pressed together, and then burst open. */
function puffMouth(t: number, names: readonly string[]): Mouth | null {
  for (const name of names) {
    const { at, dur } = cue(name);
    // For "p4" at 24 the lips close at 23.78, open at 24 and stay so until 24.25, as the cue's own
    // 0.095 s would be too short to see.
    if (t >= at - 0.22 && t <= at + Math.max(dur, 0.25)) return t < at ? 'm' : 'u';
  }
  return null;
}
