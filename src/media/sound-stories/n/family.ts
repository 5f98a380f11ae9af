/*
 * Works out, for a time t, how Ada and Grandma are posed and how restless Nedu is. The small
 * functions give the spans and strengths of humming, singing and rattling. The poses use them and
 * so does the scene, which keeps notes, buzz, rattle and bubbles in step with the figures.
 */
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { blinkAt, bump, riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { around, cue, during } from '../../stage/timeline.ts';

const CLICKS = ['k1', 'k2', 'k3'];
const WIDE: PlainArm = { a: 125, b: 30, hand: 'open' };
/** The action of the sound. A little low, or the fingertip would lie on the eye. */
const AT_THE_NOSE: PlainArm = { to: 'nose', dx: 3, dy: 2.5, hand: 'point', elbow: 'down' };

/** The recorded sound is a tenth of a second: too short to be seen. */
export function isHumming(t: number): boolean {
  // Each span opens 0.05 seconds early. The cues at 21.8 and 24.7 give 21.75 to 22.8 and 24.65 to
  // 25.6, with a pause between.
  const within = (name: string, span: number) =>
    t >= cue(name).at - 0.05 && t <= cue(name).at + span;
  return within('n1', 1) || within('n1b', 0.9);
}

export function isSinging(t: number): boolean {
  return during(t, 'la', 0.05);
}

/** How far Ada has raised the rattle, and how hard she jerks it. */
export function rattlingAt(t: number): { raised: number; jerk: number } {
  const awake = cue('awake').at;
  // The rattle is fully up at 11.6, before the first jerk opens at 11.78. Clicks are 0.35 apart
  // and a jerk lasts 0.24, so the arm comes back between them.
  return {
    raised: riseFall(t, cue('rattle').at + 0.4, cue('k1').at - 0.3, awake + 0.3, awake + 0.9),
    jerk: Math.max(...CLICKS.map(name => bump(t, cue(name).at - 0.12, 0.24))),
  };
}

export function neduAt(t: number): { fuss: number; awake: number } {
  const loud = cue('loud');
  const hum = cue('n1').at;
  const kicking = riseFall(t, loud.at, loud.at + 0.4, loud.end, loud.end + 0.8);
  // The strongest cause counts, but kicking is added to the fading end of the song, which is why
  // the result is capped at 1. The last term peaks at 0.25, below the 0.3 above which the basket
  // shows a wail, so by itself it leaves him smiling.
  const fuss = Math.max(
    around(t, 'la', 0.2, 1.4) + 0.6 * kicking,
    ...CLICKS.map(name => bump(t, cue(name).at - 0.1, 0.6)),
    t < hum ? 0.25 * (0.5 + 0.5 * Math.sin(1.3 * t)) : 0,
  );
  // His eyes shut briefly from 22.4 to 22.55, before they close for good at 23.4.
  const isDrowsy = t >= hum + 0.6 && t <= hum + 0.75;
  return { fuss: Math.min(1, fuss), awake: isDrowsy || t >= asleepAt() ? 0 : 1 };
}

export function asleepAt(): number {
  return cue('n1').at + 1.6;
}

export function poseAda(ada: Character, t: number): void {
  const la = cue('la');
  const hum = cue('hum').at;
  const night = cue('night').at;
  const { raised, jerk } = rattlingAt(t);
  const open = mixPose(
    REST,
    WIDE,
    riseFall(t, cue('sing').at + 0.8, la.at, la.end + 0.2, la.end + 0.8),
  );
  // The right arm is mixed in layers, song, rattle, then finger, and a later layer covers the
  // earlier ones.
  const rattling = mixPose(open, { a: 95 + 25 * jerk, b: 60 - 20 * jerk }, raised);
  const humming = isHumming(t);
  ada.pose({
    x: 480,
    y: 640,
    k: 2.4,
    look: 0.5,
    gaze: [0.8, 0.4],
    blink: blinkAt(t),
    lift: isSinging(t) ? 8 * Math.abs(Math.sin(9 * t)) : 0,
    headTilt: humming ? 6 * Math.sin(3 * (t - cue('n1').at)) : 0,
    face: adasFace(t),
    mouth: humming ? 'l' : isSinging(t) ? (Math.sin(18 * t) > 0 ? 'a' : 'o') : null,
    arms: {
      l: open,
      r: mixPose(
        rattling,
        AT_THE_NOSE,
        riseFall(t, hum + 1.4, hum + 2.2, night + 0.2, night + 0.8),
      ),
    },
  });
}

function adasFace(t: number): FaceName {
  if (isSinging(t) || isHumming(t) || t > cue('night').at) return 'happy';
  return t >= cue('awake').at && t <= cue('gm').at + 1 ? 'sad' : 'smile';
}

export function poseGrandma(grandma: Character, t: number): void {
  const loud = cue('loud');
  const advice = cue('gm');
  // Grandma shows the same finger pose that Ada takes later, so a change to it moves both.
  const showing = riseFall(t, advice.at + 0.6, advice.at + 1.2, advice.end + 0.2, advice.end + 0.8);
  grandma.pose({
    x: 965,
    y: 640,
    k: 2.2,
    look: -0.5,
    gaze: [-0.8, 0.3],
    blink: blinkAt(t, 4, 1),
    face: t > cue('night').at ? 'happy' : t >= loud.at && t <= loud.end + 0.5 ? 'think' : 'smile',
    mouth: during(t, 'gm', 0.02) && Math.sin(14 * t) > -0.2 ? 'a' : null,
    arms: {
      l: { to: [-3, -74], elbow: 'down' },
      r: mixPose({ to: [3, -76], elbow: 'down' }, AT_THE_NOSE, showing),
    },
  });
}
