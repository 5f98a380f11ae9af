/*
 * Poses two children for second t: Chika rummages in her satchel and shrugs, Chidi walks up with a
 * pen, and she stows it. The moves are timed as offsets from the cues, so they follow a cue that
 * is shifted, but the gaps between cues must leave room for them. The two poses don't read each
 * other; the hands meet because both aim at MEETING. The shares of the pen's way are functions of
 * their own, so the pen can be drawn in step with the hands.
 */
import { clamp } from '../../../base/clamp.ts';
import { between, type Point } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import type { FaceName } from '../../../rules/media/rig/faces.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, held, ramp, riseFall, seg } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue, during, talking } from '../../stage/timeline.ts';
import { nodAt } from './nod.ts';

export const ANSWERS = ['d1', 'd2', 'd3'];

/** Where the satchel hangs, in Chika's body units. */
export const HIP: Point = [19, -54];

/** Where the pen changes hands. */
const MEETING: Point = [772, 452];

const BESIDE_THE_BAG: PlainArm = { a: 28, b: 2 };
const SHRUG: PlainArm = { a: 42, b: -70, hand: 'open' };

/** How far the pen is on its way from Chika's outstretched hand into the satchel. */
export function stowedAt(t: number): number {
  const thanks = cue('thanks').at;
  return seg(t, thanks + 0.1, thanks + 1.1);
}

export function poseChika(chika: Character, t: number): void {
  const look = cue('look').at;
  const chidi = cue('chidi').at;
  const thanks = cue('thanks').at;
  const go = cue('go').at;
  const { x, walk, heading } = walkAt(t, 660, [[go + 1, go + 3.6, 1195]], 60);
  const body = { x, y: 634, k: 2.2, walk };

  const rummaging = riseFall(t, cue('q2').end, cue('q2').end + 0.4, look + 0.2, look + 0.6);
  const toTheLeft = held(t, look + 0.3, look + 1);
  const toTheRight = held(t, look + 1.1, look + 1.7);
  const shrug = held(t, look + 1.8, chidi);
  const watching = held(t, chidi + 0.2, thanks + 1);
  // Her hand starts out at chidi + 2.3, just before he arrives at chidi + 2.4. It lets go only
  // from thanks + 1.1, when stowedAt has reached 1.
  const taking = riseFall(t, chidi + 2.3, chidi + 2.8, thanks + 1.1, thanks + 1.5);
  const stowing = stowedAt(t);
  const waving = held(t, go + 0.2, go + 2.6);

  const inTheBag: PlainArm = { to: HIP, dx: 4 * Math.sin(11 * t), dy: -8 + 3 * Math.sin(7 * t) };
  // The pen's way has two legs. Up to a share of 0.55 the hand goes from MEETING to [25, -88],
  // which is 34 above the satchel's point, and from 0.6 to 1 it sinks to HIP, so the pen enters
  // from the top.
  const overTheBag = between(
    chika.toBody(MEETING, body),
    [HIP[0] + 6, HIP[1] - 34],
    ramp(stowing, 0, 0.55),
  );
  const withThePen: PlainArm = { to: between(overTheBag, HIP, seg(stowing, 0.6, 1)), elbow: 'out' };
  // At rest this is -0.7, and a full watching gives 2 - 0.7 = 1.3. That goes beyond 1, so the gaze
  // is clamped below while look gets the whole value.
  const turn = 2 * (toTheRight + watching) - toTheLeft + 1.6 * rummaging + 1.6 * heading - 0.7;
  const isDown = rummaging + toTheLeft + toTheRight > 0.5;

  // In each arm the outermost mix wins, so waving covers the shrug and taking the pen covers the
  // rummaging. The nod takes the larger of its two sources, so they don't add up.
  chika.pose({
    ...body,
    shrug,
    nod: Math.max(nodAt(t, ANSWERS), 0.6 * rummaging),
    tilt: 5 * (toTheRight - toTheLeft),
    look: turn,
    gaze: [clamp(turn, -1, 1), isDown ? 1 : 0],
    blink: blinkAt(t),
    face: faceAt(t),
    mouth: ANSWERS.some(name => during(t, name, 0.1)) ? 'l' : talking(t, 'thanks'),
    arms: {
      l: mixPose(
        mixPose(strideArm(walk, 'l'), SHRUG, shrug),
        { a: 118 + 14 * Math.sin(9 * t), b: -35, hand: 'open' },
        waving,
      ),
      r: mixPose(
        mixPose(mixPose(BESIDE_THE_BAG, inTheBag, rummaging), SHRUG, shrug),
        withThePen,
        taking,
      ),
    },
  });
}

/**
 * The tests run in story order and the first that holds decides, so the cues have to keep the
 * order oh, look, chidi, thanks, go. The change to 'sad' comes with the shrug, at look + 1.8.
 */
function faceAt(t: number): FaceName {
  const look = cue('look').at;
  const chidi = cue('chidi').at;
  if (t < cue('oh').at) return 'smile';
  if (t < look) return 'surprised';
  if (t < look + 1.8) return 'think';
  if (t < chidi + 0.3) return 'sad';
  if (t < chidi + 1.5) return 'surprised';
  return during(t, 'thanks', 0.2) || t > cue('go').at ? 'happy' : 'smile';
}

/** How far little Chidi has taken the pen off his sheet to hold it out. */
export function offeredAt(t: number): number {
  const chidi = cue('chidi').at;
  return ramp(t, chidi + 0.5, chidi + 1.1);
}

export function poseChidi(boy: Character, t: number): void {
  const chidi = cue('chidi').at;
  const thanks = cue('thanks').at;
  const { x, walk } = walkAt(
    t,
    1010,
    [
      [chidi + 1, chidi + 2.4, 868],
      [thanks + 1.4, thanks + 2.8, 1010],
    ],
    36,
  );
  const body = { x, y: 612, k: 2.2, walk };
  const isDrawing = t < chidi + 0.2;
  const drawing: PlainArm = {
    to: [-11 + 4 * Math.sin(8 * t), -88 + 2 * Math.sin(5 * t)],
    elbow: 'down',
  };
  // Aimed from x 868, where his walk ends, and not from where he is now. The arm thus keeps one
  // shape as he walks, and the hand comes to MEETING when he stops.
  const holdingOut: PlainArm = {
    to: boy.toBody(MEETING, { ...body, x: 868 }),
    dx: 6,
    elbow: 'down',
  };
  const lettingGo = ramp(t, thanks - 0.2, thanks + 0.3);

  // He looks surprised from chidi + 0.2 until he sets off at chidi + 1. His left arm is back to
  // its stride by thanks + 0.3, well before he walks off at thanks + 1.4.
  boy.pose({
    ...body,
    nod: 0.6 * (1 - ramp(t, chidi, chidi + 0.3)),
    look: -0.8 * ramp(t, chidi, chidi + 0.4),
    gaze: isDrawing ? [0.3, 1] : [-1, 0],
    blink: blinkAt(t, 3.1, 0.9),
    face: !isDrawing && t < chidi + 1 ? 'surprised' : t > thanks ? 'happy' : 'smile',
    arms: {
      l: mixPose(mixPose(drawing, holdingOut, offeredAt(t)), strideArm(walk, 'l'), lettingGo),
      r: { to: [35, -72], elbow: 'down' },
    },
  });
}
