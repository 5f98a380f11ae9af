/*
 * Poses Chidi, and the stick with which he drives the tyre, for a given time. The tyre's state
 * comes in from outside and the moments from instants(), so the boy, stick and tyre keep together
 * after a seek too. Each draw finds his place and bend first, then the arm that these call for,
 * and last the stick, which starts from the hand as posed.
 */
import { between, DEGREE } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { crouch } from '../../../rules/media/rig/legs.ts';
import { type Walking, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { line } from '../../stage/shapes.ts';
import { C, place } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { GROUND, instants, isSad, type TyreState } from './beats.ts';
import { rollingHand } from './rolling-hands.ts';

const K = 2.1;
/**
 * The whole length: with 13 behind the fist, 127 reach ahead of it.
 */
const STICK_LENGTH = 140;
/** How much of the stick lies behind his fist. */
const BUTT = 13;
/** He holds the sound for longer than its clip. */
const R_SEC = 1.4;

export function chidiWithStick(world: Element) {
  const chidi = makeCharacter(world, 'chidi');
  const stick = line(world, `M${-BUTT} 0 h${STICK_LENGTH}`, C['wood-dark'], 7);

  return (t: number, tyre: TyreState) => {
    const { tries, away } = instants();
    const [first, second] = tries;
    const r = cue('r1').at;
    const advice = cue('papa').at;
    const isRunning = t >= away;
    // On the run he keeps 200 behind the tyre. It sets off from 880, which puts him at 680, where
    // his last walk ended, so he does not jump.
    const way = isRunning ? { x: tyre.x - 200, walk: 13 * (t - away) } : wayAt(t);

    // He bends to hook the fallen tyre with the stick, and deeper to pick the stick up too.
    const bent =
      0.6 * held(t, first.raised - 0.25, first.raised, 0.25) +
      held(t, second.raised - 0.45, second.raised - 0.05, 0.35);
    const body = { ...way, y: GROUND, k: K, tilt: 14 * bent, ...(bent > 0 && crouch(bent)) };
    // How far the stick is at the tyre, from 0 to 1. The spans lie apart, near 4.1 to 4.8, 9.85 to
    // 10.8 and from 19.5 on, so their sum does not pass 1.
    const pushing =
      held(t, first.rolls - 0.5, first.rolls + 0.2, 0.25) +
      held(t, first.raised - 0.25, second.rolls + 0.2, 0.25) +
      ramp(t, second.raised - 0.1, second.raised + 0.2);
    const shove = Math.max(...[first.rolls, second.rolls, away].map(at => bump(t, at - 0.3, 0.6)));
    const [x, y] = between([way.x + 71.4, 501.4], [way.x + (40 + 8 * shove) * K, 472], pushing);
    const holding: PlainArm = { to: chidi.toGrip([x, y + 95 * bent], body), elbow: 'down' };
    const pumping = { a: 30 + 25 * Math.sin(way.walk ?? 0), b: 50 };
    const free = mixPose(REST, pumping, ramp(t, away, away + 0.3));
    const rolling = riseFall(t, r - 0.5, r, r + R_SEC + 0.1, r + R_SEC + 0.5);
    // From 13.7 to 17.1 he turns to Papa, who stands to the left of him.
    const listening = held(t, advice + 0.6, r - 0.5, 0.25);

    chidi.pose({
      ...body,
      look: lerp(0.55, -0.7, listening),
      gaze: listening > 0.5 ? [-1, 0] : null,
      blink: blinkAt(t),
      face: faceAt(t, rolling),
      mouth: ['r1', 'r2'].some(name => t > cue(name).at - 0.05 && t < cue(name).at + R_SEC)
        ? 'er'
        : null,
      arms: {
        l: mixPose(free, rollingHand('l', t), rolling),
        r: mixPose(holding, rollingHand('r', t), rolling),
      },
    });

    // Asked for only after the pose, because the stick must start from the hand of this frame.
    const hand = chidi.handAt('r');
    // The 82 is the tyre's radius on the stage, and 0.28 is its height when it lies flat; both
    // must agree with scene.ts and props.ts. Flat, the hub is about 23 above the ground.
    const hubY = GROUND - 82 * lerp(1, 0.28, tyre.flat);
    const toHub = Math.atan2(hubY - hand[1], tyre.x - 4 - hand[0]) / DEGREE;
    // The stick is down by 17.35, before his fists circle fully, and is back in his hand at 19.65.
    const dropped = riseFall(t, r - 0.55, r - 0.25, second.raised - 0.15, second.raised + 0.05);
    place(
      stick,
      ...between(hand, [way.x + 62, 652], dropped),
      1,
      lerp(lerp(68, toHub, pushing), 2, dropped),
    );
  };
}

/**
 * Each stop is 200 behind the tyre: 400, 540 and 680 for a tyre at 600, 740 and 880.
 */
function wayAt(t: number): Walking {
  const [first] = instants().tries;
  return walkAt(t, 400, [
    [cue('again').at - 0.1, first.raised - 0.25, 540],
    [cue('fall2').end, cue('papa').at + 1, 680],
  ]);
}

/**
 * Sadness is asked about first and lasts until 13.7, so he looks thoughtful from then until 17.1,
 * although Papa starts at 13.1.
 */
function faceAt(t: number, rolling: number): FaceName {
  if (isSad(t)) return 'sad';
  if (t >= cue('go').at || rolling > 0.3) return 'happy';
  return t > cue('papa').at && t < cue('r1').at - 0.5 ? 'think' : 'smile';
}
