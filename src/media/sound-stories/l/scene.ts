/*
 * Draws the night scene in the yard, with the lamp's flame as the point that the rest depends on.
 * In each frame Titi is posed first, her hand gives the place of the lamp, and the flame below it
 * is then used by Grandma's reach, the hole in the darkness and the rings.
 */
import type { Point } from '../../../rules/media/point.ts';
import { ramp, riseFall } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { pot } from '../../stage/props/household.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { night } from './night.ts';
import { FLAME_DEPTH, lamp } from './props.ts';
import { roost } from './roost.ts';
import { catchesAt, liftedAt, poseGrandma, poseTiti } from './searchers.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

const LAMP_SIZE = 1.7;

/** Titi finds her hen in the dark by lifting the lamp slowly: "l". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, yard);
}

function yard(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    theme: 'lilac',
    // biome-ignore format: a table.
    clouds: [[380, 170, 0.9, 4], [700, 110, 0.6, 3]],
  });
  // The hen lands before the pot, so the pot comes first.
  pot(world).pose({ x: 900, y: 626, k: 0.75 });
  const drawRoost = roost(world);
  // The night covers what was added before it, the pot and the roost. The people and the lamp come
  // after it and keep their full colours.
  const drawNight = night(world);
  const grandma = makeCharacter(world, 'grandma');
  const titi = makeCharacter(world, 'titi');
  const light = lamp(world);
  const rings = el(world, 'g');

  return t => {
    poseTiti(titi, t);
    const [x, y] = titi.handAt('r');
    // The depth is measured on an unscaled lamp, so it grows with the lamp: 39 * 1.7 = 66.3 below
    // the hand.
    const flame: Point = [x, y + FLAME_DEPTH * LAMP_SIZE];
    const lit = ramp(t, catchesAt(), catchesAt() + 0.4);
    // The flicker of 6 percent goes to the flame alone, so the light on the yard stays steady.
    light.pose({ x, y, k: LAMP_SIZE, lit: lit * (1 + 0.06 * Math.sin(17 * t)) });
    poseGrandma(grandma, t, flame);
    drawRoost(t);
    drawNight(flame, lit, liftedAt(t));
    impactRings(rings, t, [{ at: flame, when: catchesAt() }], { size: 60 });

    const what = cue('what').at;
    const home = cue('home').at;
    film(
      t,
      closeIn(
        { z: 1.55, fx: 705, fy: 410 },
        riseFall(t, what + 0.3, what + 1.3, home + 0.2, home + 1.2),
      ),
    );
  };
}
