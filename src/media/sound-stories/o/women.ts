/*
 * Poses Mama and the seller from the time and the story's cues, keeping nothing between frames.
 * Each holds something out along a curve of its own, `heldOutAt` or `givingAt`, which is exported
 * so that other code can follow the same movement. Both take the moment of surprise from
 * `isSpilling`, so their faces change together with Titi's.
 */
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue, talking } from '../../stage/timeline.ts';
import { GROUND, HAND_OVER, TABLE_TOP } from './places.ts';
import { isSpilling } from './titi.ts';

export const SELLER = {
  kind: 'woman',
  hair: 'wrap',
  top: 'green',
  bottom: 'orange',
  wrap: 'orange',
} as const;

/** How far Mama holds her basket out. */
export function heldOutAt(t: number): number {
  // The basket is fully out from 12.3 to 16.8, which covers all three flights into it: the first
  // leaves at 13.6 and the last lands at 15.9.
  const help = cue('help').at;
  const under = cue('under').at;
  return riseFall(t, help + 0.4, help + 1, under + 0.6, under + 1.2);
}

/** How far the seller holds the big orange out. */
export function givingAt(t: number): number {
  const gift = cue('gift').at;
  return riseFall(t, gift + 0.2, gift + 1, gift + 1.8, gift + 2.4);
}

export function poseMama(mama: Character, t: number): void {
  // Same times and same distance, 770, as Titi's first walk, so Mama starts and stops 240 behind
  // her.
  const { x, walk } = walkAt(t, -320, [[0.3, 3.4, 450]], 90);
  mama.pose({
    x,
    y: GROUND,
    k: 2,
    walk,
    look: 0.5,
    gaze: [1, 0.3],
    nod: 0.5 * bump(t, cue('round').at + 0.2, 0.6),
    blink: blinkAt(t, 4.1, 1.3),
    face: isSpilling(t) ? 'surprised' : 'smile',
    arms: {
      l: strideArm(walk, 'l'),
      r: mixPose({ a: 18, b: 40 }, { to: [34, -78], elbow: 'down' }, heldOutAt(t)),
    },
  });
}

export function poseSeller(seller: Character, t: number): void {
  const help = cue('help').at;
  const body = { x: 1066, y: GROUND, k: 2 };
  const righting: PlainArm = { to: seller.toBody([980, TABLE_TOP - 30], body), elbow: 'down' };
  const giving: PlainArm = {
    to: seller.toBody([HAND_OVER[0] + 22, HAND_OVER[1] + 10], body),
    hand: 'open',
    elbow: 'down',
  };
  // One arm serves both gestures. Righting is over at `help` + 1.7, long before giving begins at
  // `gift` + 0.2, so neither pulls at the other.
  const arm = mixPose(REST, righting, riseFall(t, help, help + 0.5, help + 1.2, help + 1.7));
  seller.pose({
    ...body,
    look: -0.5,
    gaze: [-1, 0.3],
    nod: 0.5 * bump(t, cue('thanks').at + 0.2, 0.6),
    blink: blinkAt(t, 4.3, 0.7),
    face: isSpilling(t) ? 'surprised' : t >= cue('got').at ? 'happy' : 'smile',
    mouth: talking(t, 'thanks') ?? talking(t, 'gift'),
    arms: { l: mixPose(arm, giving, givingAt(t)), r: REST },
  });
}
