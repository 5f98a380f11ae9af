/*
 * Sets up the scene at the gate once and returns a function that draws it at a given time. In each
 * frame the characters are posed first, because the wave lines and the basket are placed from
 * their hands and head. The camera comes last, from cue times only.
 */
import { riseFall } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { poseAda, poseGrandma, poseMama } from './people.ts';
import { fence, orangeBasket, road } from './props.ts';
import timing from './timing.ts';
import { waveLines } from './waving.ts';

export const STYLE = 'soft';

/** Grandma is far up the road and misses a fast wave and a call. A big slow wave does it: "ai"! */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, gate);
}

function gate(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1130, 118],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[220, 170, 1, 7], [860, 130, 0.8, 5], [560, 270, 0.45, 3, 0.85]],
  });
  road(world);
  tree(world, { palm: true }).pose({ x: 870, y: 594, k: 0.45 });
  hut(world).pose({ x: 200, y: 604, k: 0.85 });
  const mama = makeCharacter(world, 'mama');
  // Made after Mama and before Grandma and Ada, so Mama stands behind the fence and the others in
  // front.
  fence(world, 20, 420, 640, 1.15);
  const grandma = makeCharacter(world, 'grandma');
  const oranges = orangeBasket(world);
  const ada = makeCharacter(world, 'ada');
  const adaLines = el(world, 'g');
  const grandmaLines = el(world, 'g');

  return t => {
    poseMama(mama, t);
    // The argument is worked out before waveLines runs, so Grandma is already posed when her hand
    // is read.
    waveLines(grandmaLines, grandma, 'l', poseGrandma(grandma, t));
    const [x, y] = grandma.at('headTop');
    const k = grandma.scale();
    // The offsets grow with her scale, which keeps the basket on the same spot of her head as she
    // comes nearer.
    oranges.pose(x - 8.5 * k, y - 7 * k, k);
    waveLines(adaLines, ada, 'r', poseAda(ada, t));

    const [far, fast, sound, sees] = [cue('far').at, cue('fast').at, cue('ai1').at, cue('sees').at];
    const upTheRoad = closeIn(
      { z: 2.3, fx: 1080, fy: 510 },
      riseFall(t, far, far + 1.2, fast - 1, fast),
    );
    // The first close shot is over at 7 and this one starts at 16.9, so the two don't mix. While
    // it is 0, closeIn leaves the view up the road as it is.
    const close = riseFall(t, sound - 1, sound - 0.2, sees + 0.3, sees + 1.2);
    film(t, closeIn({ z: 1.55, fx: 680, fy: 470 }, close, upTheRoad));
  };
}
