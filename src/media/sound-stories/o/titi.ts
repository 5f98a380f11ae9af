/*
 * Works out Titi's whole pose from the time and the story's cues. Walk, crouch and stretch settle
 * her body first, because the arms aim at points in the scene through that body. Each arm starts
 * from its stride, and every later gesture is mixed over the one before, so the order of the mixes
 * decides which wins. Her reaches must keep time with `looseOrangeAt`, which moves the oranges by
 * the same cues.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { type ArmPose, mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import { crouch } from '../../../rules/media/rig/legs.ts';
import { strideArm, walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, ramp, riseFall } from '../../../rules/media/timing.ts';
import type { Character, CharacterPose } from '../../stage/character/character.ts';
import { cue, during, talking } from '../../stage/timeline.ts';
import { BACK_ON_THE_TABLE, GROUND, HAND_OVER, LYING, POPS, ROLLED_TO } from './places.ts';

/** Where she holds the big orange, in her body units. */
export const BEFORE_HER_CHEST: Point = [0, -86];

/**
 * Starts as orange 0 begins to fall, since `fallsAt(0)` is also `tip` + 1: here from 7.2 to about
 * 11.03 seconds.
 */
export function isSpilling(t: number): boolean {
  return t >= cue('tip').at + 1 && t <= cue('roll').end;
}

export function poseTiti(titi: Character, t: number): void {
  const help = cue('help').at;
  const under = cue('under').at;
  const got = cue('got').at;
  const gift = cue('gift').at;
  const sound = cue('o1');
  const { x, walk } = walkAt(
    t,
    -80,
    [
      [0.3, 3.4, 690],
      [under + 0.4, under + 1.6, 880],
      // Back again, or she would hide the table and all that is handed over it.
      [got + 0.9, got + 1.7, 755],
    ],
    70,
  );
  const underTheTable = riseFall(t, under + 1.6, under + 2.2, got + 0.4, got + 0.9);
  // The two crouches never overlap, so their sum stays within one crouch: the first ends at
  // `under` + 0.4, as she walks off, and the second begins at `under` + 1.6, as she arrives.
  const low = riseFall(t, help + 1, help + 1.7, under + 0.05, under + 0.4) + underTheTable;
  const stretching = riseFall(t, got - 0.8, got - 0.2, got, got + 0.6);
  const isSaying = t >= sound.at - 0.05 && t <= sound.at + 0.95;
  const hop = 4 * bump(t, sound.at - 0.1, sound.dur + 0.3);
  // Deeper than the usual crouch, from which her hands would not reach the ground.
  const legs = low > 0 ? { legs: crouch(1.15 * low).legs, lift: -27.5 * low } : { lift: hop };
  const body: CharacterPose = { x, y: GROUND, k: 2.4, walk, tilt: 9 * stretching, ...legs };
  const reach = (point: Point): PlainArm => ({
    to: titi.toGrip(point, body),
    hand: 'open',
    elbow: 'in',
  });

  const arms: Record<'l' | 'r', ArmPose> = { l: strideArm(walk, 'l'), r: strideArm(walk, 'r') };
  for (const [index, name] of POPS.entries()) {
    const pop = cue(name).at;
    // The first lies too far to her left for her right hand.
    const side = index === 0 ? 'l' : 'r';
    // The orange leaves at `pop`, while the hand is fully down. The pops are 0.9 apart and a reach
    // spans 0.85, so the right hand is free at 14.9 before it starts again at 14.95.
    const picking = riseFall(t, pop - 0.45, pop - 0.1, pop + 0.1, pop + 0.4);
    arms[side] = mixPose(arms[side], reach([ROLLED_TO[index]!, LYING - 18]), picking);
  }
  // Takes back the 14 and 10 that `looseOrangeAt` adds to her hand, so the orange she holds
  // arrives right on its place.
  const onTheTable: Point = [BACK_ON_THE_TABLE[0] - 14, BACK_ON_THE_TABLE[1] - 10];
  const fetching = reach(
    between([ROLLED_TO[3], LYING - 4], onTheTable, ramp(t, got + 0.3, got + 1.6)),
  );
  arms.r = mixPose(arms.r, fetching, riseFall(t, got - 0.8, got - 0.2, got + 1.8, got + 2.3));
  arms.r = mixPose(
    arms.r,
    reach([HAND_OVER[0] - 20, HAND_OVER[1] + 10]),
    ramp(t, gift + 0.8, gift + 1.4),
  );
  const holding = ramp(t, gift + 1.9, gift + 2.5);
  const rounded = ramp(t, sound.at - 0.5, sound.at - 0.05);

  // Surprise is tested before happiness, as the sound at 25.5 comes after `thanks` at 21 and would
  // otherwise never show on her face.
  titi.pose({
    ...body,
    look: 0.4 * (1 - holding),
    gaze: low > 0.5 ? [0.6, 0.8] : [0.8 * (1 - holding), 0],
    blink: blinkAt(t),
    face: isSpilling(t) || isSaying ? 'surprised' : t >= cue('thanks').at ? 'happy' : 'smile',
    mouth: during(t, 'round') ? 'o' : talking(t, 'got'),
    arms: {
      l: mixPose(arms.l, cupped(-1, rounded), holding),
      r: mixPose(arms.r, cupped(1, rounded), holding),
    },
  });
}

/** The action of the sound: with `rounded` at 1, arms and hands close in a ring round the orange. */
function cupped(side: -1 | 1, rounded: number): ArmPose {
  const [, y] = BEFORE_HER_CHEST;
  return mixPose(
    { to: [13 * side, y + 3], hand: 'open', handAngle: 180 + 20 * side, elbow: 'out' },
    { to: [3 * side, y + 14], hand: 'flat', handAngle: -62 * side, elbow: 'out' },
    rounded,
  );
}
