/*
 * Poses Titi and Grandma for a given time, and provides the two timings that the lamp's light
 * shares with them: when the flame catches and how high it is held. The poses are pure functions
 * of `t` and the cues, built by mixing or adding weights that rise and fall around the spoken
 * lines. Frames can therefore be drawn in whatever order.
 */
import type { Point } from '../../../rules/media/point.ts';
import { type Hand, mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, held, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { around, cue, during, talking } from '../../stage/timeline.ts';

const GROUND = 630;

/** The action of the sound: an arm that rises slowly, from 0 to 1. */
export function lift(weight: number, hand: Hand = 'open', top = 168): PlainArm {
  // A weight of 0 is a slightly bent arm with `a` at 20, not `REST`, so callers mix the two to get
  // from one to the other.
  return { a: lerp(20, top, weight), b: lerp(25, 4, weight), hand };
}

/** How high Titi holds the lamp, from 0 to 1. */
export function liftedAt(t: number): number {
  const first = cue('l1').at;
  const what = cue('what').at;
  const again = cue('l1b').at;
  // The first lift is complete at 16.7, before this dip starts at 20.2. The height thus goes from
  // 1 down to 1/3 and is back at 1 by 24.2, without falling below 0.
  const lowered = riseFall(t, what + 0.2, what + 1.2, again - 0.2, again + 1.2);
  return ramp(t, first - 0.2, first + 1.8) - (2 / 3) * lowered;
}

/** When the flame catches. */
export function catchesAt(): number {
  return cue('light').at + 1.1;
}

export function poseTiti(titi: Character, t: number): void {
  const light = cue('light').at;
  const low = cue('low').at;
  const pot = cue('pot').at;
  const idea = cue('idea').at;
  const home = cue('home').at;
  // Each leg holds its start, its end and the x it leads to. The legs are in order of time and do
  // not overlap.
  const { x, walk, heading } = walkAt(t, 470, [
    [low + 0.1, low + 1.3, 640],
    [low + 1.4, low + 2.1, 570],
    [low + 2.2, pot + 0.1, 740],
    [idea - 0.2, idea + 0.8, 630],
  ]);
  const toGrandma = riseFall(t, light - 0.6, light + 0.1, catchesAt() + 0.6, low);
  // The peering has died out at 3.6, just when the turn to Grandma begins, so the two do not pull
  // against each other in the sum below.
  const peering = Math.sin(2.2 * t) * (1 - ramp(t, light - 1, light - 0.4));
  const atThePot = held(t, pot - 0.1, idea - 0.5);
  const listening = held(t, idea + 0.5, cue('l1').at - 0.7);
  const atTheHen = ramp(t, cue('l1').at - 0.3, cue('l1').at + 0.5);
  const look = peering + heading - toGrandma + atThePot - listening + 0.8 * atTheHen;
  // Even at 0 the arm keeps a weight of 0.16, which puts `a` at 20 + 0.16 * 112, about 38. At 1 it
  // reaches 132.
  const lifted = liftedAt(t);
  // Not straight up: the lamp would hang before her face.
  const carrying = lift(lerp(0.16, 1, lifted), 'fist', 132);
  const rejoicing = riseFall(
    t,
    cue('see').at,
    cue('see').at + 0.4,
    cue('see').end - 0.6,
    cue('see').end,
  );

  titi.pose({
    x,
    y: GROUND,
    k: 2.3,
    walk,
    look,
    gaze: [look, lerp(0.7, -1, lifted * (1 - ramp(t, home + 1, home + 2.2)))],
    blink: blinkAt(t),
    face: titisFace(t),
    mouth: during(t, 'l1', 0.1) || during(t, 'l1b', 0.1) ? 'l' : null,
    arms: {
      l: mixPose(strideArm(walk, 'l'), { a: 24, b: -125, hand: 'open' }, rejoicing),
      r: mixPose(carrying, { to: [-27, -88], elbow: 'down' }, toGrandma),
    },
  });
}

/**
 * The order of the tests matters: each one counts on the earlier ones having failed, and the
 * surprise must come before `see`, whose time it overlaps.
 */
function titisFace(t: number): FaceName {
  const see = cue('see').at;
  if (t < catchesAt()) return 'sad';
  if (t < cue('low').at + 0.4) return 'smile';
  if (t < cue('idea').at + 1.2) return 'sad';
  if (t > see - 0.2 && t < see + 1) return 'surprised';
  return during(t, 'see') || t > cue('home').at + 2.2 ? 'happy' : 'smile';
}

export function poseGrandma(grandma: Character, t: number, wick: Point): void {
  const light = cue('light').at;
  const pot = cue('pot').at;
  const { x, walk } = walkAt(t, 275, [[pot, pot + 1.6, 405]], 36);
  // The same body serves the pose and `toBody`. With different values the finger would miss the
  // wick.
  const body = { x, y: GROUND - 6, k: 2, walk };
  // She reaches the wick at 5.1 and stays until 5.5, so her finger is there when the flame catches
  // at 5.3.
  const reaching = riseFall(t, light + 0.2, light + 0.9, catchesAt() + 0.2, catchesAt() + 0.8);
  const toTheWick: PlainArm = {
    to: grandma.toBody(wick, body),
    dx: -5,
    hand: 'point',
    elbow: 'down',
  };
  const pointingUp: PlainArm = { a: 128, b: -38, hand: 'point' };
  grandma.pose({
    ...body,
    look: 0.7,
    gaze: [1, lerp(0.6 * reaching, -0.7, liftedAt(t))],
    blink: blinkAt(t, 4, 1),
    face: t < catchesAt() ? 'calm' : t > cue('see').at + 0.4 ? 'happy' : 'smile',
    mouth: talking(t, 'idea'),
    arms: {
      l: strideArm(walk, 'l'),
      r: mixPose(mixPose(REST, toTheWick, reaching), pointingUp, around(t, 'idea', 0.3, 0.5)),
    },
  });
}
