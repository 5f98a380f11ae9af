/*
 * Works out the poses of the three characters from the story time alone, so a frame can be drawn
 * in any order. Cue times become shares from 0 to 1, and these shares blend arm poses, turn heads
 * and choose faces. Ada and Grandma share the cue 'hello': Grandma mouths it for the first 1.5
 * seconds and Ada after that.
 */
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, lerp, ramp, seg, wave } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue, talking } from '../../stage/timeline.ts';
import { roadAt } from './props.ts';
import { slowWave, soundMouth, wavingArm } from './waving.ts';

const CUPPED_LEFT: PlainArm = {
  to: 'mouth',
  dx: -19,
  dy: -8,
  hand: 'flat',
  handAngle: 180,
  elbow: 'out',
};
/**
 * Only dx changes sign, which puts this hand as far to the other side of the mouth.
 */
const CUPPED_RIGHT: PlainArm = { ...CUPPED_LEFT, dx: 19 };
const WELCOME: PlainArm = { a: 42, b: -30, hand: 'open' };

// Those who wave give back how strongly, for the lines beside the hand.

export function poseAda(ada: Character, t: number): number {
  const [fast, call, hello] = [cue('fast'), cue('call').at, cue('hello').at];
  const sound = cue('ai1').at;
  // The fast wave runs from 6.9 to about 9.7 and the call from 10.4 to 12.6, so the arms are free
  // before they cup the mouth.
  const hurried = held(t, fast.at - 0.1, fast.end - 0.8);
  const calling = held(t, call - 0.2, call + 2);
  const slow = held(t, sound - 0.7, hello - 0.3, 0.5);
  const welcome = ramp(t, hello + 0.2, hello + 0.7);
  const isSad = t > call + 2.2 && t < cue('mama').at + 0.6;
  const toMama = held(t, cue('mama').at, sound - 0.8);
  const lift =
    10 * (bump(t, cue('far').at, 0.4) + bump(t, hello + 1.2, 0.4) + bump(t, hello + 1.7, 0.4));

  // Later blends win: with `slow` at 1 the fast wave no longer shows. The call and then the
  // welcome are laid over this in the same way.
  const waving = mixPose(mixPose(REST, wavingArm(0.7 * wave(t, 3.2)), hurried), slowWave(t), slow);
  const right = mixPose(waving, CUPPED_RIGHT, calling);
  const left = mixPose(REST, CUPPED_LEFT, calling);
  ada.pose({
    x: 540,
    y: 636,
    k: 1.65,
    lift,
    tilt: 4 * calling,
    nod: isSad ? 0.6 : 0,
    look: 0.8 - 1.6 * toMama,
    gaze: [0.8 - 1.6 * toMama, isSad ? 0.8 : 0],
    blink: blinkAt(t),
    face: isSad ? 'sad' : t > cue('sees').at ? 'happy' : 'smile',
    mouth: soundMouth(t) ?? (calling > 0.6 ? 'a' : t > hello + 1.5 ? talking(t, 'hello') : null),
    arms: { l: mixPose(left, WELCOME, welcome), r: mixPose(right, WELCOME, welcome) },
  });
  // The stronger of the two waves, so lines show for the fast one as well.
  return Math.max(hurried, slow);
}

export function poseMama(mama: Character, t: number): void {
  const { at, end } = cue('mama');
  // She walks in from 11.8 to 14.2 and arrives as her line begins.
  const { x, walk } = walkAt(t, -110, [[at - 2.4, at, 320]]);
  mama.pose({
    x,
    y: 622,
    k: 1.6,
    walk,
    look: 0.7,
    blink: blinkAt(t, 4.1, 1.3),
    face: t > cue('sees').at ? 'happy' : 'smile',
    mouth: talking(t, 'mama'),
    arms: {
      l: strideArm(walk, 'l'),
      r: mixPose(strideArm(walk, 'r'), slowWave(t), held(t, at + 0.5, end - 0.3, 0.5)),
    },
  });
}

export function poseGrandma(grandma: Character, t: number): number {
  const [sound, sees, hello] = [cue('ai1'), cue('sees').at, cue('hello').at];
  const plodding = seg(t, 0, sound.at + 0.3);
  const hurrying = ramp(t, sees + 0.8, hello);
  // The shares add up to 1. Grandma stops at 0.28 of the road at 18.2, then covers the rest
  // between 21 and 25.4.
  const share = 0.28 * plodding + 0.72 * hurrying;
  const [x, y] = roadAt(share);
  // She stops at 26π and 36π, both whole turns, so the stride is at the same phase as at the
  // start.
  const walk = Math.PI * (26 * plodding + 10 * hurrying);
  const noticed = ramp(t, sound.end, sound.end + 0.6);
  const waving = held(t, sees - 0.2, hello, 0.5);
  const welcome = ramp(t, hello + 0.3, hello + 0.9);
  // The mouth stays null before 'sees', since soundMouth would otherwise move it for 'ai1', which
  // is Ada's call.
  grandma.pose({
    x,
    y,
    k: lerp(0.62, 1.55, share),
    walk,
    nod: 0.8 * (1 - noticed),
    look: -0.8 * noticed,
    gaze: [-noticed, 1 - noticed],
    blink: blinkAt(t, 3.1, 0.9),
    face: t > sees ? 'happy' : noticed > 0.5 ? 'smile' : 'calm',
    mouth: t < sees ? null : (soundMouth(t) ?? (t < hello + 1.5 ? talking(t, 'hello') : null)),
    arms: {
      l: mixPose(mixPose(strideArm(walk, 'l'), slowWave(t), waving), WELCOME, welcome),
      r: mixPose(strideArm(walk, 'r'), WELCOME, welcome),
    },
  });
  return waving;
}
