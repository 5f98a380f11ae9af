/*
 * Works out how Titi stands, moves and looks at a time t. The spans for laying down the rattle,
 * singing and humming are shared with the scene, so that rattle, notes and buzz keep step with
 * her. The pose is built by turning t into weights, and blending one arm pose over another by
 * them.
 */
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { FaceName, Mouth } from '../../../rules/media/rig/faces.ts';
import { crouch } from '../../../rules/media/rig/legs.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue } from '../../stage/timeline.ts';

/** The action of the sound. */
export const FINGER_ON_LIPS: PlainArm = {
  to: 'lips',
  dx: 1,
  dy: 1,
  hand: 'point',
  handAngle: 170,
  elbow: 'down',
};

export const HUM_SEC = 4.8;

const CLICKS = ['k1', 'k2', 'k3'];
const CARRYING: PlainArm = { a: 24, b: -55 };
const WIDE: PlainArm = { a: 95, b: -25, hand: 'open' };

/** When she lets go of the rattle. */
export function laidDownAt(): number {
  return cue('still').end + 0.2;
}

export function songSpan(): readonly [from: number, to: number] {
  return [cue('loud').at + 0.5, cue('mama').at];
}

export function isHumming(t: number): boolean {
  return t >= cue('m1').at && t <= cue('m1').at + HUM_SEC;
}

/** From -1 to 1: the rattle's swing. */
export function shakeAt(t: number): number {
  // Each bump is 0.3 seconds long and opens 0.15 early, so the click at 7.4 falls in the middle of
  // one from 7.25 to 7.55. The small wobble belongs to the time before the clicks.
  const clicks = Math.max(...CLICKS.map(name => bump(t, cue(name).at - 0.15, 0.3)));
  return clicks + 0.3 * held(t, cue('shake').at + 0.4, cue('k1').at - 0.5) * Math.sin(16 * t);
}

export function poseTiti(titi: Character, t: number): void {
  const help = cue('help').at;
  const touch = cue('touch').at;
  const hum = cue('m1').at;
  const down = laidDownAt();
  const [sings, stops] = songSpan();
  const { x, walk } = walkAt(t, 215, [[help, help + 1.7, 405]]);
  const shaking = held(t, cue('shake').at, cue('still').at, 0.4);
  const stooping = riseFall(t, down - 0.5, down - 0.05, down + 0.1, down + 0.6);
  const singing = held(t, sings - 0.2, stops, 0.4);
  const atLips = held(t, touch + 1.2, hum + HUM_SEC + 0.4, 0.7);
  const swaying = held(t, hum, hum + HUM_SEC - 0.35);
  const swing = shakeAt(t);

  const withRattle = mixPose(CARRYING, { a: 62 + 8 * swing, b: -50 + 25 * swing }, shaking);
  // The arm under the stoop switches from rattle to rest at about 9.72. Stooping is at 1 from 9.67
  // to 9.82, which hides the jump, so keep the switch inside that span.
  const puttingDown = mixPose(t < down ? withRattle : REST, { a: 24, b: 0 }, stooping);
  titi.pose({
    x,
    y: 632,
    k: 2.3,
    walk,
    ...(stooping > 0 ? crouch(stooping) : {}),
    squash: -0.3 * singing * Math.abs(Math.sin(5 * t)),
    headTilt: 7 * swaying * Math.sin(3 * (t - hum)),
    look: 0.7 - 0.5 * atLips,
    gaze: t > stops && t < touch ? [1, -0.2] : [1, 0.6],
    blink: blinkAt(t),
    face: faceAt(t),
    mouth: mouthAt(t),
    arms: {
      l: mixPose(strideArm(walk, 'l'), WIDE, singing),
      r: mixPose(mixPose(puttingDown, WIDE, singing), FINGER_ON_LIPS, atLips),
    },
  });
}

function faceAt(t: number): FaceName {
  const [sings, stops] = songSpan();
  // The limits rise with time and the first that fits wins: at 14 seconds the song is over (13.6)
  // and 'surprised' lasts until 14.8.
  if (t < cue('help').at) return 'sad';
  if (t < cue('still').at) return 'smile';
  if (t < sings) return 'sad';
  if (t < stops) return 'happy';
  if (t < stops + 1.2) return 'surprised';
  if (t < cue('m1').at) return 'calm';
  return isHumming(t) || t > cue('sleep').at + 1.8 ? 'happy' : 'smile';
}

function mouthAt(t: number): Mouth | null {
  const [sings, stops] = songSpan();
  if (t > sings && t < stops) return Math.sin(7 * t) > -0.6 ? 'a' : 'o';
  // Her lips close at 17.9, well before the hum at 21.2, and stay closed until it ends at 26.0.
  return t > cue('touch').at + 0.6 && t <= cue('m1').at + HUM_SEC ? 'm' : null;
}
