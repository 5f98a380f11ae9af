/*
 * Works out how Chika, Grandma and the leaf move at a given time in the hot yard. heatAt is the
 * shared source: both poses, the leaf's turn and the scene's sweat drops read it, so fanning and
 * cooling stay in step. The rest follows from cue times, with no state kept between frames.
 * Several blends are timed to finish just as another begins, so the offsets should be changed
 * together.
 */
import { clamp } from '../../../base/clamp.ts';
import { between, type Point } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, held, lerp, ramp, riseFall, wave } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue, during } from '../../stage/timeline.ts';

/** The action of the sound: a fan held beside the face. */
export const AT_THE_CHEEK: PlainArm = { to: 'cheek', dx: 26, dy: 14, elbow: 'down' };
/** Where the big leaf grows. */
export const STALK: Point = [205, 436];

const AT_HER_SIDE: Point = [46, -70];
const CARRYING: PlainArm = { to: AT_HER_SIDE, elbow: 'out' };
const SHRUG: PlainArm = { a: 28, b: -80, hand: 'open' };
const AT_THE_PLANT: PlainArm = { a: 88, b: -6, hand: 'point' };

/** How hard Chika fans Grandma and herself, and how hot each of them is. */
export function heatAt(t: number) {
  const [fanIt, you, end] = [cue('fanit').at, cue('you').at, cue('end').at];
  const [first, second] = [cue('f1').at, cue('f1b').at];
  // Grandma cools from 16.6 to 17.7, starting on the first "f". Chika heats up from 19.6 to 20.3
  // and cools from the second "f" at 23.7 until 24.9.
  return {
    fansGrandma: held(t, fanIt + 1, you - 0.5, 0.4),
    fansHerself: ramp(t, you + 1.5, you + 2.1),
    grandmaHot: 1 - ramp(t, first, first + 1.1),
    chikaHot: riseFall(t, you - 0.2, you + 0.5, second, end),
  };
}

/**
 * She walks to x 655, then to the plant at 272, then back to 735 beside Grandma, and stands still
 * between the legs.
 */
export function poseChika(chika: Character, t: number): void {
  const [help, gone, idea, pick] = [cue('help').at, cue('gone').at, cue('idea').at, cue('pick').at];
  const { x, walk, heading } = walkAt(
    t,
    830,
    [
      [help + 1.2, gone - 0.8, 655],
      [idea + 0.8, pick - 0.3, 272],
      [pick + 0.3, cue('fanit').at + 1.3, 735],
    ],
    56,
  );
  const body = { x, y: 622, k: 2.1, walk };
  const { fansGrandma, fansHerself, chikaHot } = heatAt(t);
  const shrug = held(t, gone - 0.1, idea - 0.5);
  const stalk = chika.toGrip(STALK, body);
  // Starts at the stalk and ends at her side at 13.4, bringing the leaf along, as the scene puts
  // it in this hand.
  const picking: PlainArm = {
    to: between(stalk, AT_HER_SIDE, ramp(t, pick + 0.05, pick + 0.7)),
    elbow: 'out',
  };
  const wagging: PlainArm = { to: [46 + 3 * wave(t, 2.4), -104], elbow: 'down' };

  const empty = mixPose(
    mixPose(strideArm(walk, 'r'), SHRUG, shrug),
    picking,
    ramp(t, pick - 0.5, pick - 0.05),
  );
  // The switch at 13.4 can't be seen: by then `picking` has reached the same place and elbow as
  // CARRYING, and the fanning has not begun.
  const laden =
    t < pick + 0.7
      ? empty
      : mixPose(mixPose(CARRYING, wagging, fansGrandma), AT_THE_CHEEK, fansHerself);
  const left = mixPose(strideArm(walk, 'l'), SHRUG, shrug);
  // 0.7 looks right and -0.7 left. She turns left for the search, back to Grandma after the pick,
  // and to the front (0) when it is her turn.
  const facing =
    0.7 - 1.4 * held(t, help + 1, pick + 0.1) - 0.7 * ramp(t, cue('you').at, cue('you').at + 0.4);
  const look = clamp(facing + 0.3 * heading, -1, 1);
  const isSaying = ['f1', 'f1b'].some(name => during(t, name, 0.05));
  chika.pose({
    ...body,
    shrug,
    look,
    gaze: [look, 0.9 * held(t, gone - 1, gone + 0.2)],
    blink: blinkAt(t),
    face:
      shrug > 0.3 || (chikaHot > 0.5 && fansHerself < 0.5)
        ? 'sad'
        : t > cue('end').at
          ? 'happy'
          : 'smile',
    brows: during(t, 'idea') ? 'up' : null,
    mouth: isSaying ? 'f' : null,
    arms: { l: mixPose(left, AT_THE_PLANT, held(t, idea - 0.1, idea + 1)), r: laden },
  });
}

/** The leaf's turn in degrees. Once picked it swings down past her knees, not across her face. */
export function leafTurn(t: number): number {
  const pick = cue('pick').at;
  const { fansGrandma, fansHerself } = heatAt(t);
  // -318 is the same angle as 42, but it makes the leaf turn 284 degrees backwards from -34
  // instead of 76 forwards.
  const carried = lerp(-34, 42 - 360, ramp(t, pick + 0.05, pick + 0.8));
  // The first wave has the same rate as the one in `wagging`, so leaf and hand beat together.
  return carried + fansGrandma * (20 * wave(t, 2.4) - 6) + fansHerself * (15 * wave(t, 2.8) - 26);
}

export function poseGrandma(grandma: Character, t: number): void {
  const fine = cue('fine').at;
  const { grandmaHot } = heatAt(t);
  const fanning: PlainArm = {
    ...AT_THE_CHEEK,
    dx: 20,
    dy: 0,
    hand: 'open',
    handAngle: 180 + 30 * wave(t, 2.2),
  };
  // She stops fanning herself from 15 to 15.6, once Chika's leaf is at work.
  const relieved = cue('fanit').at + 1.6;
  grandma.pose({
    x: 1040,
    y: 612,
    k: 2.05,
    look: -0.5,
    headTilt: 6 * grandmaHot,
    nod: bump(t, fine + 0.3, 0.6) + bump(t, fine + 1, 0.6),
    blink: blinkAt(t, 3.1, 0.9),
    face: grandmaHot > 0.6 ? 'sad' : 'happy',
    arms: { l: REST, r: mixPose(fanning, REST, ramp(t, relieved, relieved + 0.6)) },
  });
}
