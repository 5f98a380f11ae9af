/*
 * Sets the yard and runs the story in it. `yard` builds the layers from back to front, and its
 * draw function poses everything from the time `t`. Obi must be posed first, since the sticks
 * follow his left hand and the puff starts at his mouth and flies to his right hand.
 * `fetchedSticks` moves the wood from the pile to the fire, and `cameraAt` picks the close-up.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { held, lerp, ramp, riseFall, seg } from '../../../rules/media/timing.ts';
import { type Camera, closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { airPuffs, impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el, opacity } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { cookingPot } from './cooking-pot.ts';
import { cookingMama } from './mama.ts';
import { BY_THE_POT, pickUpTime, poseObi } from './obi.ts';
import { firewood } from './props.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/** The two on top of the pile: where each lies, how high Obi carries it, and where it lands. */
const FETCHED = [
  { pile: [170, 582], lying: 6, above: 6, fire: [710, 600], turns: [-4, 10] },
  { pile: [160, 568], lying: -8, above: 22, fire: [740, 592], turns: [4, -10] },
] as const;

/** Obi feeds the fire until the lid of the pot goes "p", and feels the same puff on his hand. */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, yard);
}

function yard(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [980, 120],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[200, 170, 1, 7], [700, 120, 0.8, 5], [460, 290, 0.45, 3, 0.8]],
  });
  hut(world).pose({ x: 1140, y: 610, k: 0.95 });
  tree(world).pose({ x: 110, y: 610, k: 1.2 });
  // These two never move. They are the bottom of the pile, and the two fetched sticks start on top
  // of them.
  firewood(world).pose(150, 598, 1.1, -4);
  firewood(world).pose(180, 606, 1.1, 3);
  const obi = makeCharacter(world, 'obi');
  const drawMama = cookingMama(world);
  const drawPot = cookingPot(world);
  // Made after the pot, so that the sticks fall in front of the hearth.
  const drawSticks = fetchedSticks(world);
  const breath = el(world, 'g');
  const rings = el(world, 'g');

  return t => {
    poseObi(obi, t);
    drawMama(t);
    drawSticks(t, obi.handAt('l'));
    drawPot(t);

    const puff = cue('p4').at;
    const mouth = obi.at('mouth');
    const [handX] = obi.handAt('r');
    // The puff flies towards the hand and stops 10 short of it. The minimum of 10 keeps it going
    // forwards even when the hand is close to the mouth or behind it.
    const dir: Point = [Math.max(10, handX - mouth[0] - 10), -4];
    airPuffs(breath, t, {
      from: [mouth[0] + 6, mouth[1]],
      dir,
      t0: puff,
      t1: puff + 0.1,
      every: 0.05,
      life: 0.45,
      size: 7,
    });
    // The ring takes its height from the mouth, not from the hand, so that it meets the nearly
    // level puff.
    impactRings(rings, t, [{ at: [handX + 6, mouth[1]], when: puff }], { size: 34 });
    film(t, cameraAt(t));
  };
}

function fetchedSticks(world: Element) {
  const sticks = FETCHED.map(way => ({ ...way, stick: firewood(world) }));
  return (t: number, hand: Point) => {
    const flare = cue('flare').at;
    const lifted = ramp(t, pickUpTime(), pickUpTime() + 0.3);
    const thrown = ramp(t, flare - 0.35, flare);
    for (const { stick, pile, lying, above, fire, turns } of sticks) {
      // Two blends in a row: from the pile to the hand, then from there to the fire. While
      // `lifted` is 0 the hand has no say, and once `thrown` is 1 neither has it, so the stick
      // never jumps. The first one turns from 6 to -4 to 10 degrees on its way.
      const carried = between(pile, [hand[0] + 15, hand[1] - above], lifted);
      const rot = lerp(lerp(lying, turns[0], lifted), turns[1], thrown);
      stick.pose(...between(carried, fire, thrown), 1.1, rot);
      // The sticks land just as the fire flares, and fade within 0.3 s.
      opacity(stick.g, 1 - seg(t, flare, flare + 0.3));
    }
  };
}

function cameraAt(t: number): Camera {
  const hand = cue('hand').at;
  const felt = cue('feel').end;
  const onFire = held(t, cue('small').at - 0.2, cue('wood').at - 0.2, 0.8);
  const onObi = riseFall(t, hand + 0.8, hand + 1.8, felt - 0.2, felt + 0.6);
  // Any closer, and either the caption would cover the fire or Obi's head would be cut off.
  const fire = closeIn({ z: 1.55, fx: 650, fy: 455 }, onFire);
  // The second close-up starts from the camera of the first, so one function serves both. Their
  // times are far apart: the first is over before Obi fetches the wood, the second begins 0.8 s
  // into "hand".
  return closeIn({ z: 1.9, fx: BY_THE_POT + 60, fy: 350 }, onObi, fire);
}
