import { type ArmPose, mixPose, REST } from '../../../rules/media/rig/arms.ts';
import type { Mouth } from '../../../rules/media/rig/faces.ts';
import { SIGN, type Side } from '../../../rules/media/rig/limb.ts';
import { blinkAt, held, ramp, riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue } from '../../stage/timeline.ts';
import { aboard, type Beats } from './beats.ts';

/** Low enough for the hull to hide legs and trousers, which don't bend. */
const SEATED = { legs: 'sit', lift: -26 } as const;

export function posePapa(papa: Character, t: number, beats: Beats): void {
  const advice = cue('papa');
  const isSpeaking = t > advice.at + 1 && t <= advice.end;
  // The forearm points up: held out, his hand would lie on Obi's oar.
  const gesture = { a: 70 + 8 * Math.sin(2 * t), b: -75, hand: 'open' } as const;
  const [x, y] = aboard(beats, -150, 566);
  papa.pose({
    ...SEATED,
    x,
    y,
    k: 1.55,
    tilt: 0.6 * beats.tilt,
    look: 0.45,
    blink: blinkAt(t, 4.2, 1),
    face: beats.rough > 0.4 ? 'surprised' : isSpeaking ? 'smile' : 'happy',
    mouth: isSpeaking && Math.sin(16 * t) > 0 ? 'o' : null,
    arms: { l: REST, r: mixPose(REST, gesture, held(t, advice.at + 0.8, advice.end)) },
  });
}

export function poseObi(obi: Character, t: number, beats: Beats): void {
  const advice = cue('papa');
  const listening = held(t, advice.at - 0.3, advice.end + 0.2, 0.2);
  const isDizzy = beats.rough > 0.4 || (t > cue('round').at && t < advice.at);
  const [x, y] = aboard(beats, 25, 566);
  obi.pose({
    ...SEATED,
    x,
    y,
    k: 1.9,
    tilt: beats.tilt,
    look: -0.5 * listening,
    gaze: [-listening, 0],
    blink: blinkAt(t),
    face: isDizzy ? 'surprised' : t > cue('oa1').at ? 'happy' : 'smile',
    mouth: oaMouth(t, 'oa1') ?? oaMouth(t, 'oa1b'),
    arms: { l: rowingArm(t, 'l'), r: rowingArm(t, 'r') },
  });
}

/** The lips close as the sound goes on, and for longer than its clip, so that children can see it. */
function oaMouth(t: number, name: string): Mouth | null {
  const age = t - cue(name).at;
  if (age < 0 || age > 0.9) return null;
  return age < 0.42 ? 'o' : 'oo';
}

/** First fast and one arm after the other, then slowly and both together until the boat is across. */
function rowingArm(t: number, side: Side): ArmPose {
  const stroke = (turns: number): ArmPose => {
    // Any nearer to his body, and the elbows would cross before his chest.
    const angle = 2 * Math.PI * turns;
    return {
      to: [SIGN[side] * (44 + 8 * Math.cos(angle)), -84 + 16 * Math.sin(angle)],
      elbow: 'down',
    };
  };
  const fast = cue('fast').at;
  const spun = cue('round').end;
  const oa = cue('oa1').at;
  const hurry = riseFall(t, fast + 0.3, fast + 0.8, spun - 0.2, spun + 0.4);
  const hurried = mixPose(stroke(0), stroke(1.7 * t + (side === 'r' ? 0.5 : 0)), hurry);
  const there = cue('there').at;
  const steady = riseFall(t, oa - 1, oa - 0.2, there + 0.2, there + 0.9);
  return mixPose(hurried, stroke(0.5 * (t - oa + 0.5)), steady);
}

const AT_EASE = { a: 14, b: 10 };

export function poseGrandma(grandma: Character, t: number): void {
  const there = cue('there').at;
  const thanks = cue('thanks');
  const swing = Math.sin(3.6 * t);
  const waving = { a: 140 + 10 * swing, b: -20 - 30 * swing, hand: 'open' } as const;
  const thanking = ramp(t, thanks.at, thanks.at + 0.5);
  grandma.pose({
    x: 1915,
    y: 600,
    k: 1.55,
    look: -0.5,
    face: 'happy',
    blink: blinkAt(t, 4, 2),
    mouth: t > thanks.at + 1 && t <= thanks.end && Math.sin(15 * t) > 0 ? 'o' : null,
    arms: {
      l: mixPose(AT_EASE, waving, ramp(t, there + 0.2, there + 0.8) * (1 - thanking)),
      r: mixPose(AT_EASE, { a: 60, b: 50, hand: 'open' }, thanking),
    },
  });
}
