/*
 * Works out where Obi is and how he holds himself at any time of the story. `obisWay` gives his
 * place and step, which the caller passes to `poseObi`; that builds the body first, then aims the
 * arms from it, and sets everything in one call to `pose`. Nothing is kept between calls, but the
 * cue times are read afresh in each, so the story's timeline must be set beforehand. The hand
 * takes its moments from `cupBeats`, as the cup does, and the two stay together only while both
 * use it.
 */
import type { Point } from '../../../rules/media/point.ts';
import { type ArmPose, mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import { crouch } from '../../../rules/media/rig/legs.ts';
import { SIGN, type Side } from '../../../rules/media/rig/limb.ts';
import { type Walking, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, held, ramp, riseFall, seg } from '../../../rules/media/timing.ts';
import type { Character, CharacterPose } from '../../stage/character/character.ts';
import { around, cue } from '../../stage/timeline.ts';
import { cupBeats, GROUND, LOST_CUP, ON_THE_TABLE } from './beats.ts';

const SOUNDS = ['u1', 'u1b'];
const PLACES = ['table', 'hut', 'tree'];
/**
 * Ends both the first walk and the playing, so he stops hopping and waving as he comes to a halt.
 */
const ARRIVES = 2.9;

const ON_THE_BELLY: PlainArm = { to: 'belly', hand: 'open', elbow: 'out' };
const SHADING: PlainArm = { to: 'forehead', dx: -2, hand: 'flat', handAngle: 100, elbow: 'out' };
const HOLDING: PlainArm = { to: [30, -86], elbow: 'down' };
const AT_THE_MOUTH: PlainArm = { to: 'mouth', dx: 19, dy: 10, elbow: 'down' };

/** In from his play, to the table, the hut and the tree, back to Mama, and at last to the cup. */
export function obisWay(t: number): Walking {
  const table = cue('table').at;
  const hut = cue('hut').at;
  const tree = cue('tree').at;
  const ask = cue('ask').at;
  const look = cue('look').at;
  // Each row holds a start, an end and the x to reach, and the rows must follow one another in
  // time. With the `table` cue at 6.4 he walks from 6.6 to 7.8 and stops at 620.
  return walkAt(
    t,
    -80,
    [
      [0.3, ARRIVES, 430],
      [table + 0.2, table + 1.4, 620],
      [hut, hut + 1.4, 300],
      [tree, tree + 1.5, 980],
      [ask + 0.2, ask + 1.5, 560],
      [look + 1.6, look + 2.4, 650],
    ],
    70,
  );
}

export function poseObi(obi: Character, t: number, way: Walking): void {
  const look = cue('look').at;
  const got = cue('got').at;
  const thirsty = cue('thirsty').at;
  const playing = 1 - ramp(t, ARRIVES - 0.3, ARRIVES);
  const shrug = Math.max(...SOUNDS.map(name => around(t, name, 0.35, 0.9)));
  // A crouch alone leaves his hand well above the cup, so he leans over too.
  const down = riseFall(t, look + 2.4, look + 2.8, got + 0.2, got + 0.7);
  const shake = headShake(t);
  // Finished before the arms, because `reach` needs the very body that is posed below; with
  // another tilt or squash the hand would miss its point. The crouch is spread last and only while
  // he is down, so that at other times the legs are left to the walk.
  const body: CharacterPose = {
    ...way,
    y: GROUND,
    k: 2.6,
    lift: 10 * playing * Math.abs(Math.sin(6.5 * t)),
    tilt: 12 * down,
    squash: 0.7 * down,
    ...(down > 0 && crouch(down)),
  };

  const arm = (side: Side) => {
    const waving = { a: 30 + 25 * SIGN[side] * Math.sin(13 * t), b: 70 };
    return mixPose(mixPose(REST, waving, playing), shruggingArm(side), shrug);
  };
  const reach = (point: Point): PlainArm => ({ to: obi.toGrip(point, body), elbow: 'down' });
  const { lifted, drinking, putDown, letGo } = cupBeats(t);
  // Blended from top to bottom, each pose over the result so far, so the order matters. `lifted`
  // stays at 1, which brings the hand back to `HOLDING` when `drinking` falls to 0. The 46 and 26
  // are the heights of the hand above the foot of the cup, and match those in the scene.
  const rightArm: [ArmPose, number][] = [
    [ON_THE_BELLY, held(t, thirsty + 0.3, thirsty + 1.9, 0.5)],
    [reach([LOST_CUP[0], LOST_CUP[1] - 46]), ramp(t, got - 0.6, got - 0.1)],
    [HOLDING, lifted],
    [AT_THE_MOUTH, drinking],
    [reach([ON_THE_TABLE[0], ON_THE_TABLE[1] - 26]), putDown],
    [REST, letGo],
  ];

  const expression = expressionAt(t, way);
  obi.pose({
    ...body,
    ...expression,
    shrug: 0.6 * shrug,
    look: (expression.look ?? 0) + shake,
    // The face alone moves too little for a "no" to be seen from the back of a room.
    headX: 5 * shake,
    headTilt: -8 * shrug,
    blink: blinkAt(t),
    arms: {
      l: mixPose(arm('l'), SHADING, held(t, cue('table').at, cue('tree').end - 0.2, 0.5)),
      r: rightArm.reduce((from, [to, weight]) => mixPose(from, to, weight), arm('r')),
    },
  });
}

/** The action of the sound. */
function shruggingArm(side: Side): PlainArm {
  return { to: [50 * SIGN[side], -96], hand: 'open', handAngle: 130 * SIGN[side], elbow: 'down' };
}

/** With the "No." that ends each question. */
function headShake(t: number): number {
  const strengths = PLACES.map(name => {
    const { end } = cue(name);
    return seg(t, end - 0.7, end + 0.1) * (1 - seg(t, end + 0.1, end + 0.3));
  });
  // The factor 4 brings the shake to full strength as soon as the strongest weight reaches a
  // quarter, so it sets in quickly.
  return 0.7 * Math.sin(14 * t) * Math.min(1, 4 * Math.max(...strengths));
}

/**
 * The first match wins, and the latest parts of the story are tested first: from `got` on he is
 * happy, although the test for `look` would hold too.
 */
function expressionAt(t: number, { x, walk }: Walking): CharacterPose {
  if (t >= cue('got').at) return { face: 'happy' };
  if (t >= cue('look').at + 1.2) return { look: 0.4, gaze: [0.8, 0.4] };
  // The sound lasts only 0.145 s, but the mouth keeps its shape for 0.9 s so that it can be seen.
  if (SOUNDS.some(name => t >= cue(name).at - 0.05 && t <= cue(name).at + 0.85)) {
    return { face: 'think', mouth: 'u', brows: 'up' };
  }
  if (t > cue('thirsty').at + 0.3 && t < cue('table').at) return { face: 'sad' };
  if (t < cue('table').at || t >= cue('ask').at) return {};
  // Standing still, he looks to the side on which he has stopped: at the hut, 300 is less than 600
  // and gives -0.4; at the tree, 980 gives 0.4.
  return walk === null
    ? { face: 'think', look: 0.4 * Math.sign(x - 600), gaze: [0, -0.3] }
    : { face: 'think' };
}
