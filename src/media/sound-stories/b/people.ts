/*
 * Poses Chidi and Grandma for the garden story from the time alone. For Chidi, free arm movement
 * is worked out first, the fists are laid over it, and pointing at the flowers goes on top of the
 * right arm.
 */
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import { blinkAt, bump, held, ramp, seg, wave } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { around, cue, during, talking } from '../../stage/timeline.ts';
import { poppingArms, poppingMouth } from './popping.ts';

/**
 * Each of these cues falls inside a stretch of `fists` below; a pop outside one would not show on
 * the hands.
 */
export const POPS = ['b1', 'b2', 'b3', 'b1b'];

const AT_THE_CHEEK: PlainArm = { to: 'cheek', dx: 3, hand: 'point', elbow: 'down' };
const CHEER: PlainArm = { a: 135, b: -15, hand: 'open' };
const AT_THE_FLOWERS: PlainArm = { a: 72, b: -8, hand: 'point' };

export function poseChidi(chidi: Character, t: number): void {
  const [buds, now, open, end] = [cue('buds'), cue('now'), cue('open'), cue('end').at];
  // The three stretches, about 4.7 to 7.2, 14.8 to 17.7 and 21.3 to 25, lie well apart, so their
  // sum still works as one share.
  const fists =
    held(t, buds.at + 0.8, buds.end - 0.3) +
    held(t, cue('sunup').end, open.at - 0.1) +
    held(t, cue('what').at + 0.4, end - 0.3);
  const impatient = held(t, now.at - 0.1, now.end - 0.3);
  const joy = ramp(t, end + 0.1, end + 0.5);
  // Each hop takes 0.55 seconds, and the sine is back at 0 after a whole number of them, so he
  // lands without a jerk: four hops from 7.7 end at 9.9.
  const hops = (from: number, count: number) =>
    Math.abs(Math.sin(Math.PI * count * seg(t, from, from + 0.55 * count)));
  const lift = 14 * hops(now.at, 4) + 22 * hops(end + 0.4, 3);
  const toGrandma = held(t, cue('wait').at, cue('wait').end);
  // During 'wait' this is 0.7 - 1.4 = -0.7, which turns him from the flowers to Grandma.
  const look = 0.7 * (1 - Math.min(1, fists + joy)) - 1.4 * toGrandma;

  const flapping: PlainArm = { ...CHEER, a: 115 + 22 * wave(t, 2.6) };
  const free = mixPose(mixPose(REST, flapping, impatient), CHEER, joy);
  const arms = poppingArms(t, POPS, fists, free);
  const isJoyful = during(t, 'open') || t > end;
  chidi.pose({
    x: 540,
    y: 610,
    k: 2.1,
    lift,
    legs: lift > 3 ? 'jump' : 'stand',
    look,
    gaze: [look, during(t, 'sunup', 0.2) ? -1 : 0],
    blink: blinkAt(t),
    face: isJoyful ? 'happy' : toGrandma > 0.5 ? 'sad' : 'smile',
    brows: impatient > 0.5 ? 'worried' : null,
    mouth: poppingMouth(t, POPS, fists) ?? talking(t, 'now'),
    arms: { l: arms.l, r: mixPose(arms.r, AT_THE_FLOWERS, held(t, open.at + 0.3, open.end - 0.3)) },
  });
}

export function poseGrandma(grandma: Character, t: number): void {
  const open = cue('open').at;
  // The mouth opens and shuts with the sign of a wave, only while 'wait' is spoken.
  grandma.pose({
    x: 250,
    y: 610,
    k: 2,
    look: 0.6,
    nod: bump(t, open + 0.4, 0.6) + bump(t, open + 1.1, 0.6),
    blink: blinkAt(t, 3.1, 0.9),
    face: t > open ? 'happy' : 'smile',
    mouth: during(t, 'wait') && wave(t, 3.5) > 0 ? 'a' : null,
    arms: { l: REST, r: mixPose(REST, AT_THE_CHEEK, around(t, 'wait', 0.4, 0.5)) },
  });
}
