/*
 * Works out the poses of the two figures at a given moment of the tooth-brushing story. Each pose
 * is derived afresh from the time and the cue times, and nothing is kept here between frames.
 * poseAda also hands back how far she is brushing and where the cup is, so that the scene can put
 * the brush, the foam and the cup where her hands and mouth expect them.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { type ArmPose, mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, held, lerp, ramp, riseFall, wave } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { around, cue, talking } from '../../stage/timeline.ts';

/** The action of the sound: a wide smile, with the arms open. */
export const OPEN_ARM: PlainArm = { a: 60, b: -10, hand: 'open' };
/** The clip of the sound is short; the smile stays this long. */
export const SMILE_SEC = 1.5;

const HOLDING_BRUSH: PlainArm = { a: 16, b: -62 };
const AT_HER_TEETH: PlainArm = { to: 'mouth', dx: -9, dy: 2, hand: 'point', elbow: 'down' };
const SHRUG: PlainArm = { a: 28, b: -80, hand: 'open' };
const TOGETHER: PlainArm = { to: [0, -98], hand: 'flat', elbow: 'down' };
/** On the end of the bench. */
const CUP_SPOT: Point = [488, 497];

/**
 * Both ends count. The ee1 clip lasts 0.136 s from 22.2, but this holds from 22.2 to 23.7, so the
 * smile outlives the sound.
 */
function isSmilingWide(t: number, name: string): boolean {
  const age = t - cue(name).at;
  return age >= 0 && age <= SMILE_SEC;
}

/** Gives how far the brush is at her mouth, and where the cup is. */
export function poseAda(ada: Character, t: number): { brushing: number; cupAt: Point } {
  const [asks, tiny, again, scrub] = [
    cue('show').at,
    cue('tiny').at,
    cue('again').at,
    cue('scrub2'),
  ];
  const sound = cue('ee1').at;
  const body = { x: 580, y: 610, k: 2.3 };
  // 1 is at the mouth and 0 is away. It falls from 6.6 to 7.2, returns from 14.8 to 15.4 and falls
  // again from 18.6 to 19.2. The two falls never overlap, so the result stays between 0 and 1.
  const brushing =
    1 -
    riseFall(t, asks, asks + 0.6, again + 0.3, again + 0.9) -
    ramp(t, scrub.end, scrub.end + 0.6);
  const stroke = 4 * lerp(wave(t, 2.2), wave(t, 4.5), around(t, 'scrub2', 0.2, 0.2));
  const atHerMouth: PlainArm = { to: 'mouth', dx: 28 + stroke, dy: 3, elbow: 'down' };
  const opened = ramp(t, sound - 0.25, sound + 0.2);

  // The cup lands at 21.95, the very moment `opened` starts to rise, so the hand leaves it only
  // once it is down.
  const cupAt = between([468, 455], CUP_SPOT, ramp(t, sound - 1, sound - 0.25));
  const holdingCup: PlainArm = {
    to: ada.toGrip([cupAt[0] + 12, cupAt[1] - 18], body),
    elbow: 'down',
  };
  const isWide = isSmilingWide(t, 'ee1') || isSmilingWide(t, 'ee1b');
  const isShy = t > tiny - 0.3 && t < again;
  // Beaming also covers 19.8 to 22.2, ahead of the sound. The mouth tests it first, so it wins
  // over brushing and closed lips.
  const isBeaming = isWide || (t > cue('wide').at + 1 && t < sound);
  ada.pose({
    ...body,
    look: 0.6 * held(t, asks, again) + 0.5 * around(t, 'clean'),
    headTilt: -5 * held(t, tiny - 0.3, again - 0.4),
    blink: blinkAt(t),
    eyes: isWide ? 'happy' : null,
    mouth: isBeaming ? 'ee' : brushing > 0.6 ? 's' : isShy ? 'closed' : null,
    arms: {
      l: mixPose(holdingCup, OPEN_ARM, opened),
      r: mixPose(
        mixPose(HOLDING_BRUSH, atHerMouth, brushing),
        { ...OPEN_ARM, hand: 'fist' },
        opened,
      ),
    },
  });
  return { brushing, cupAt };
}

export function poseMama(mama: Character, t: number): void {
  const [asks, clean] = [cue('show'), cue('clean').at];
  // She walks from x 1370 to 860 between 4 and 6.5 s, and so stands still before her cue at 6.6.
  const { x, walk } = walkAt(t, 1370, [[asks.at - 2.6, asks.at - 0.1, 860]], 60);
  const shrug = around(t, 'cantsee', 0.2, 0.4);
  const pleased = ramp(t, clean - 0.2, clean + 0.4);
  // The outer mix wins: with `pleased` at 1 the hands are together, whatever the shrug or stride.
  const arm = (base: ArmPose) => mixPose(mixPose(base, SHRUG, shrug), TOGETHER, pleased);
  const pointing = held(t, asks.at + 0.4, asks.end);
  mama.pose({
    x,
    y: 610,
    k: 2.1,
    walk,
    shrug,
    look: -0.6,
    gaze: [-0.8, 0.4],
    blink: blinkAt(t, 4.1, 1.3),
    face: pleased > 0.3 ? 'happy' : shrug > 0.3 ? 'calm' : 'smile',
    brows: shrug > 0.3 ? 'up' : null,
    mouth: isSmilingWide(t, 'ee1b') ? 'ee' : (talking(t, 'show') ?? talking(t, 'clean')),
    arms: {
      l: arm(mixPose(strideArm(walk, 'l'), AT_HER_TEETH, pointing)),
      r: arm(strideArm(walk, 'r')),
    },
  });
}
