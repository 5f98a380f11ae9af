/*
 * Sets up the yard once, then draws the glasses story for any time t. Each frame first works out
 * where the book is, since both Ada's and Grandma's hands depend on it, then poses the three
 * people, and last adds the breath, the ring and the camera. The book is made after the people, so
 * it lies in front of them.
 */
import { between } from '../../../rules/media/point.ts';
import { held, ramp } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { airPuffs, impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { bench } from '../../stage/props/household.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { adaLift, poseAda, poseChidi } from './children.ts';
import { grandmaWithSpecs } from './grandma.ts';
import { openBook } from './props.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/** Rubbing won't clean Grandma's glasses. Breathing on them does: "h, h". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, storyTime);
}

function storyTime(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1150, 120],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[230, 170, 1, 7], [880, 130, 0.8, 5], [560, 270, 0.5, 3, 0.85]],
  });
  hut(world).pose({ x: 145, y: 602, k: 0.8 });
  tree(world).pose({ x: 1105, y: 604, k: 1.15 });
  bench(world).pose({ x: 385, y: 612, k: 0.7 });
  const chidi = makeCharacter(world, 'chidi');
  const grandma = grandmaWithSpecs(world);
  const ada = makeCharacter(world, 'ada');
  const book = openBook(world);
  const puffs = el(world, 'g');
  const rings = el(world, 'g');

  return t => {
    const [dirty, idea, wipe, read] = [
      cue('dirty').at,
      cue('idea'),
      cue('wipe').at,
      cue('read').at,
    ];
    // Ada's lift is in body units and her scale is 2.05, so doubling it keeps the book close to
    // her hands: a lift of 12 raises it from 490 to 466.
    const offered = between(
      [850, 490 - 2 * adaLift(t)],
      [770, 455],
      ramp(t, read - 0.2, read + 0.4),
    );
    // The handover is a chain: Ada holds the book out from 20 to 20.6, Grandma's hands reach it by
    // 20.7, and only then does it move to her while Ada lets go.
    const passed = ramp(t, read + 0.5, read + 1.1);
    const at = between(offered, [640, 420], passed);
    book.pose(...at, 1.5);
    poseChidi(chidi, t);
    grandma.pose(t, { at, taken: ramp(t, read, read + 0.5) });
    poseAda(ada, t, { at, given: passed });

    // From h2 on, the second breath takes over from the first, so one stream of puffs serves both.
    const said = cue(t < cue('h2').at ? 'h1' : 'h2').at;
    const [x, y] = grandma.at('mouth');
    const breath = { t0: said, t1: said + 0.25, every: 0.07, life: 0.5, size: 9 };
    airPuffs(puffs, t, { from: [x, y + 20], dir: [0, 40], ...breath });
    // The ring opens at 18.7, when the wiping is done and both faces turn happy. It is centred
    // where she holds the glasses before her.
    impactRings(rings, t, [{ at: grandma.at([0, -98]), when: wipe + 1.8 }], {
      size: 110,
      life: 0.6,
    });

    // The view is wide between the two holds, from 10.7 to about 14, so that Ada's idea can be
    // seen. It widens again before the book changes hands.
    const close = held(t, dirty, idea.at - 0.6, 0.8) + held(t, idea.end - 0.7, read - 0.8, 0.7);
    film(t, closeIn({ z: 1.85, fx: 640, fy: 325 }, close));
  };
}
