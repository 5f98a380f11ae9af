/*
 * Poses Ada for one moment of the story. The timing comes from the named cues and from the shared
 * beats, which the broom and mango also use, so that they stay in step with her. Nothing is
 * remembered between calls: the whole pose follows from t.
 */
import { type ArmPose, mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { blinkAt, bump, lerp, ramp } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { around, cue, during } from '../../stage/timeline.ts';
import type { Beats } from './beats.ts';

/** The action of the sound: jump back with both hands open. */
export const WIDE_OPEN: PlainArm = { a: 125, b: 40, hand: 'open' };

const REACH_UP: PlainArm = { a: 172, b: 6, hand: 'open' };
const GRIP: PlainArm = { a: 166, b: 8 };
const GRIP_RAISED: PlainArm = { a: 178, b: 0 };
const SWEEP_LEFT: PlainArm = { to: [20, -74], elbow: 'down' };
const SWEEP_RIGHT: PlainArm = { to: [26, -62], elbow: 'down' };

export function poseAda(ada: Character, t: number, beats: Beats): void {
  const { hasLanded, sweeping, sway, broomUp, pokes } = beats;
  const thud = cue('thud').at;
  const laugh = cue('laugh').at;
  // This starts at the same moment as hasLanded turns true, thud - 0.05, so her jump back and the
  // broom's drop begin together.
  const landed = ramp(t, thud - 0.05, thud + 0.4);
  const jumps = bump(t, cue('j1').at - 0.1, 0.7) + bump(t, cue('j2').at - 0.1, 0.7);
  // Any higher, and her fingers would touch the mango that she can't reach.
  const lift = 22 * bump(t, thud - 0.05, 0.45) + 20 * jumps;
  // The maximum, not the sum, joins the two times her hands open, so an overlap can't push the
  // weight past the larger one.
  const open = Math.max(
    landed * (1 - ramp(t, thud + 1.3, thud + 1.9)),
    around(t, 'a1b', 0.35, 0.4),
  );
  const point = ramp(t, laugh + 0.2, laugh + 0.8);
  const looksUp = !hasLanded && t >= cue('look').at - 0.2;
  // Landing carries her back by 170, from 730 to 560. The same placement goes to toBody and to
  // pose, or she would point at the wrong spot.
  const body = { x: lerp(730, 560, landed) + 6 * sway, y: 610, k: 2 };

  const reaching = mixPose(REST, REACH_UP, 1.6 * jumps);
  const working = mixPose(reaching, mixPose(GRIP, GRIP_RAISED, pokes), broomUp);
  // Each later mix covers the earlier ones as its weight nears 1: reach, grip, sweep, rest, then
  // open hands. Changing the order changes which one wins.
  const arm = (sweep: ArmPose) =>
    mixPose(mixPose(mixPose(working, sweep, sweeping), REST, landed), WIDE_OPEN, open);
  // The target is close to where the mango comes to rest, 800, 588, turned from scene to body
  // coordinates.
  const pointing: PlainArm = { to: ada.toBody([790, 575], body), hand: 'point', elbow: 'down' };

  ada.pose({
    ...body,
    lift,
    legs: lift > 2 ? 'jump' : landed > 0 ? 'apart' : 'stand',
    blink: blinkAt(t),
    face: faceAt(t),
    mouth: during(t, 'a1', 0.05) || during(t, 'a1b', 0.05) ? 'a' : null,
    look: 0.5 * point + (looksUp ? 0.4 : 0),
    gaze: looksUp ? [0.4, -1] : null,
    arms: {
      l: arm(SWEEP_LEFT),
      r: point > 0 && open < 0.5 ? mixPose(REST, pointing, point) : arm(SWEEP_RIGHT),
    },
  });
}

/**
 * The first match wins, so surprise goes before thinking and laughing.
 */
function faceAt(t: number): FaceName {
  const look = cue('look').at;
  const thud = cue('thud').at;
  const isStartled = (t >= thud - 0.05 && t < thud + 1.4) || during(t, 'a1b', 0.15);
  if (isStartled || (t > look && t < look + 1.8)) return 'surprised';
  if (t > cue('high2').at && t < cue('idea').at) return 'think';
  return t > cue('laugh').at ? 'happy' : 'smile';
}
