/*
 * Turns a time t into one full pose each for Ada and Grandma in the frog story. Gestures are timed
 * from cues, so moving a cue moves them with it. An arm is built in layers: it starts from the
 * walking swing, and each gesture is mixed over the one before. Nothing is kept here between
 * calls, so a pose follows from t and the cues alone.
 */
import { type ArmPose, mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { crouch } from '../../../rules/media/rig/legs.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, ramp, wave } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { around, cue, during, talking } from '../../stage/timeline.ts';

/** The action of the sound: a hand on the throat feels it move. */
export const ON_THE_THROAT: PlainArm = {
  to: 'throat',
  dx: 3,
  // Any higher, and her fingers would hide the mouth that the children copy.
  dy: 17,
  hand: 'open',
  handAngle: 215,
  elbow: 'down',
};

const AT_THE_FROG: PlainArm = { a: 70, b: -6, hand: 'point' };
const ON_THE_KNEE: PlainArm = { to: [0, -58], elbow: 'out' };
const HUSH: PlainArm = { to: 'lips', dy: -4, hand: 'up', elbow: 'down' };

export function poseAda(ada: Character, t: number): void {
  const [look, run, jump] = [cue('look').at, cue('run').at, cue('jump').at];
  const [wait, tries] = [cue('wait').at, cue('try').at];
  // Each row is a start, an end and the x to reach. With run at 6.5 and jump at 9.9, the second
  // walk lasts from 7.5 to 10 and takes her from 350 to 680.
  const { x, walk } = walkAt(
    t,
    70,
    [
      [0.3, 3.8, 350],
      [run + 1, jump + 0.1, 680],
    ],
    44,
  );
  const running = held(t, run + 1, jump - 0.3);
  // This ramps up from 14.7 to 15.6 and has no way down, so she stays seated to the end.
  const sitting = ramp(t, wait + 1.2, wait + 2.1);
  const waving: PlainArm = { a: 120, b: -30 + 22 * wave(t, 2.6), hand: 'open' };
  const pointing = mixPose(strideArm(walk, 'r'), AT_THE_FROG, held(t, look + 0.2, look + 1.3));
  // The wave goes over the pointing, then the seated arm and the hand on the throat go over both.
  // A later layer at full weight hides those beneath it, so the order decides which gesture wins.
  const greeting = mixPose(pointing, waving, held(t, run, jump));
  const seated = (arm: ArmPose, dx: number) => mixPose(arm, { ...ON_THE_KNEE, dx }, sitting);
  const toGrandma = held(t, wait, wait + 1.3);
  const feeling = held(t, tries + 0.2, cue('good').at, 0.6);
  ada.pose({
    x,
    y: 606,
    k: 2,
    walk,
    tilt: 6 * running,
    lift: 7 * running * Math.abs(Math.sin(walk ?? 0)),
    // A crouch's legs would stop the walk, even at no depth.
    ...(sitting > 0 && crouch(sitting)),
    look: 0.7 - 1.4 * toGrandma - 0.4 * feeling,
    gaze: [0.8 - 1.6 * toGrandma, 0.6 * (1 - toGrandma) * ramp(t, look, look + 0.4)],
    nod: 0.4 * bump(t, cue('a1').at, 0.22),
    blink: blinkAt(t),
    face: faceAt(t),
    mouth: during(t, 'a1', 0.05) ? 'u' : t > run + 1.3 ? talking(t, 'run') : null,
    arms: {
      l: seated(strideArm(walk, 'l'), -18),
      r: mixPose(seated(greeting, 18), ON_THE_THROAT, feeling),
    },
  });
}

function faceAt(t: number): FaceName {
  const returns = cue('back').at + 0.4;
  // The tests run from the latest cue back to the earliest, because each is also true for all
  // later times. With back at 16.8, she is sad from 11.2 to 17.2, surprised until 18.7, then
  // smiles until f3.
  if (t > cue('f3').at) return 'happy';
  if (t > returns) return t < returns + 1.5 ? 'surprised' : 'smile';
  if (t > cue('gone').at) return 'sad';
  return t > cue('jump').at ? 'surprised' : 'smile';
}

export function poseGrandma(grandma: Character, t: number): void {
  const [gone, wait, good] = [cue('gone').at, cue('wait').at, cue('good').at];
  // She starts left of the stage and walks in during the same seconds as Ada. Her second walk ends
  // 0.1 before the wait line, so she stands still to hush.
  const { x, walk } = walkAt(t, -90, [
    [0.3, 3.8, 180],
    [gone, wait - 0.1, 410],
  ]);
  const hushing = around(t, 'wait', 0.3, 0.6);
  grandma.pose({
    x,
    y: 604,
    k: 1.95,
    walk,
    look: 0.6,
    gaze: [0.8, 0.4],
    nod: bump(t, good + 0.2, 0.6) + bump(t, good + 0.9, 0.6),
    blink: blinkAt(t, 3.1, 0.9),
    face: t > good ? 'happy' : 'smile',
    mouth: hushing > 0.6 ? 'oo' : talking(t, 'good'),
    arms: { l: strideArm(walk, 'l'), r: mixPose(strideArm(walk, 'r'), HUSH, hushing) },
  });
}
