/*
 * Draws the arrival: the bicycle is pushed up to Grandma, who waves and gives her thanks. Scenery
 * and figures are made once, and each draw poses them from the time. The walk and the wave have
 * fixed seconds while the thanks follow their cue, so a change of timing must look after both.
 */
import { mixPose, REST } from '../../../rules/media/rig/arms.ts';
import { blinkAt, held, lerp, ramp } from '../../../rules/media/timing.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { Draw } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { cue } from '../../stage/timeline.ts';
import { pushedBicycle, swingingArm } from './pushed-bicycle.ts';

/** Grandma gets her mangoes. */
export function arrival(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 125],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[260, 190, 1, 6], [820, 150, 0.8, 4]],
  });
  hut(world).pose({ x: 1050, y: 610 });
  const ada = pushedBicycle(world);
  const grandma = makeCharacter(world, 'grandma');

  return t => {
    const thanks = cue('thanks');
    // Cuts the soft edges of the span to a yes or no, for Ada's face and Grandma's mouth.
    const isThanking = held(t, thanks.at, thanks.end + 0.3) > 0.3;
    const walked = ramp(t, 26.4, 28.7);
    // Five whole strides over the way of 420, tied to the way itself, so the legs stop when the
    // bicycle does.
    const walk = 2 * Math.PI * 5 * walked;
    const face = isThanking ? 'happy' : 'smile';
    ada.pose(lerp(220, 640, walked), 0, { walk, face, blink: blinkAt(t) }, swingingArm(walk));

    // The arm swings between 136 and 164, and is raised from 28.3, shortly before the walk ends at
    // 28.7.
    const waving = { a: 150 + 14 * Math.sin(9 * t), b: -8, hand: 'open' } as const;
    grandma.pose({
      x: 930,
      y: 610,
      k: 2.4,
      face: 'happy',
      blink: blinkAt(t, 3.1, 0.9),
      mouth: isThanking && Math.sin(14 * t) > 0 ? 'a' : null,
      arms: { l: REST, r: mixPose(REST, waving, ramp(t, 28.3, 28.9)) },
    });
    film(t);
  };
}
