/*
 * Plays Titi's visit to the tomato plant: she walks in, taps, picks the fruit and leaves. Her
 * right arm is mixed in stages from swinging to tapping, picking and carrying, each timed from a
 * cue. She is posed before the fruit, because once picked it follows the position of her hand.
 */
import { shade } from '../../../rules/media/palette.ts';
import type { Point } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm } from '../../../rules/media/rig/arms.ts';
import { walkAt } from '../../../rules/media/rig/walk.ts';
import { blinkAt, bump, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Draw, Span } from '../../stage/kit.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { line } from '../../stage/shapes.ts';
import { C, el } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { tomato, tomatoPlant } from './props.ts';
import { tapFinger, tapMouth, tapPulse } from './tapping.ts';

const TAPS = ['g1', 'g2'];
const HANGING_AT: Point = [700, 420];
/**
 * On the upper right of the fruit's skin, given its foot at `HANGING_AT` and its scale of 1.5.
 */
const TAPPED: Point = [722, 380];

/** Titi taps a tomato to hear if it is ripe, picks it and runs home. */
export function garden(group: SVGGElement, [opens, closes]: Span): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 125],
    // biome-ignore format: a table.
    clouds: [[220, 170, 1, 6], [880, 140, 0.8, 4]],
  });
  tomatoPlant(world);
  line(world, 'M702 364 Q745 336 786 374', shade(C.green, 0.2), 5);
  const titi = makeCharacter(world, 'titi');
  const fruit = tomato(world);
  const rings = el(world, 'g');

  return t => {
    const first = cue('g1').at;
    const ripe = cue('ripe').at;
    const pick = cue('pick').at;
    // biome-ignore format: a table.
    const way = walkAt(t, -60, [[opens, first - 0.2, 600], [pick + 1.6, closes, -160]], 90);
    const body = { ...way, y: 610, k: 2.4 };
    // While she stands there may be no walk phase; 0 then keeps the arm at its middle angle.
    const swing = Math.sin(way.walk ?? 0);
    const swinging = { a: 14 + 14 * swing, b: 8 };

    const tapping = riseFall(t, first - 0.8, first - 0.2, ripe + 0.6, ripe + 1.2);
    const finger = tapFinger(titi.toGrip(TAPPED, body), tapPulse(t, TAPS));
    const picking: PlainArm = { to: titi.toGrip([700, 418], body), elbow: 'down' };
    // The tapping has faded by 1.2 seconds after the ripe cue, at 18.5, before the picking starts
    // at 19.2, so the arm passes through its swinging pose in between.
    const atThePlant = mixPose(
      mixPose(swinging, finger, tapping),
      picking,
      ramp(t, pick, pick + 0.6),
    );
    // Done at 20.6, just before she sets off at 20.8.
    const carried = ramp(t, pick + 0.8, pick + 1.4);
    titi.pose({
      ...body,
      look: 0.4 * tapping - 0.6 * carried,
      gaze: tapping > 0.5 ? [0.6, 0.4] : null,
      blink: blinkAt(t),
      face: t >= ripe ? 'happy' : 'smile',
      mouth: tapMouth(t, TAPS),
      arms: { l: swinging, r: mixPose(atThePlant, { a: 30 + 18 * swing, b: 70 }, carried) },
    });

    const hand = titi.handAt('r');
    // The fruit changes over when the picking arm has fully arrived. Her hand is then aimed at
    // [700, 418], and the added 2 gives the hanging place, so the fruit doesn't jump.
    const at: Point = t < pick + 0.6 ? HANGING_AT : [hand[0], hand[1] + 2];
    fruit.pose(...at, lerp(1.5, 1.2, carried), 1 + 0.2 * bump(t, ripe, 0.5));
    impactRings(
      rings,
      t,
      TAPS.map(name => ({ at: TAPPED, when: cue(name).at })),
      { size: 46 },
    );
    film(t);
  };
}
