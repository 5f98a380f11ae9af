/*
 * Builds the hot yard once and returns the function that draws it at a given time. Each frame
 * poses the figures first, then reads their hands, noses and mouths to place the leaf, sweat and
 * breath. Each effect has a group of its own, because an effect empties the group it is given. The
 * camera closes in for Chika's turn at the end.
 */
import { riseFall } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { airPuffs } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { bench } from '../../stage/props/household.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el, place } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { heatAt, leafTurn, poseChika, poseGrandma, STALK } from './people.ts';
import { bigLeaf, leafPlant, PLANT_CROWN_Y } from './props.ts';
import { sweatDrops } from './sweat-drops.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/** Grandma is hot and the fan is gone. Chika fans her with a big leaf: "f". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, hotYard);
}

function hotYard(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    theme: 'warm',
    sun: [640, 115],
    // biome-ignore format: a table.
    clouds: [[220, 190, 0.8, 4, 0.8], [1060, 160, 0.7, 3, 0.8]],
  });
  // Puts the crown, not the foot, at STALK: the foot is at 436 + 1.25 * 136 = 606, level with the
  // bench.
  place(leafPlant(world), STALK[0], STALK[1] - 1.25 * PLANT_CROWN_Y, 1.25);
  bench(world).pose({ x: 470, y: 606, k: 0.95 });
  const grandma = makeCharacter(world, 'grandma');
  const chika = makeCharacter(world, 'chika');
  const leaf = bigLeaf(world);
  const grandmaSweat = el(world, 'g');
  const chikaSweat = el(world, 'g');
  const breeze = el(world, 'g');
  const breath = el(world, 'g');

  return t => {
    poseGrandma(grandma, t);
    poseChika(chika, t);
    // The leaf passes from plant to hand at 12.7. The arm has reached the stalk by 12.65 and moves
    // off at 12.75, so the leaf doesn't jump.
    leaf.pose(...(t < cue('pick').at ? STALK : chika.handAt('r')), 1.7, leafTurn(t));

    const { grandmaHot, chikaHot } = heatAt(t);
    sweatDrops(grandmaSweat, t, grandma.at('nose'), grandma.scale(), grandmaHot);
    sweatDrops(chikaSweat, t, chika.at('nose'), chika.scale(), chikaHot);

    const [fanIt, you, end] = [cue('fanit').at, cue('you').at, cue('end').at];
    // Puffs start from 14.8 to 18.9, inside the time she fans Grandma.
    const fanned = { t0: fanIt + 1.4, t1: you - 0.9, every: 0.2, life: 0.7, size: 9 };
    airPuffs(breeze, t, { from: [895, 305], dir: [95, -28], ...fanned });
    // One group serves both sounds. The first puffs are over by about 17.8, so changing cue at
    // 19.8 cuts none short.
    const said = cue(t < you ? 'f1' : 'f1b').at;
    const [x, y] = chika.at('mouth');
    // She breathes out to the right, towards Grandma, and later to the left.
    const side = t < you ? 1 : -1;
    const blown = { t0: said, t1: said + 0.5, every: 0.1, life: 0.7, size: 9 };
    airPuffs(breath, t, { from: [x + 26 * side, y + 4], dir: [130 * side, 10], ...blown });

    film(
      t,
      closeIn({ z: 1.6, fx: 860, fy: 400 }, riseFall(t, you, you + 0.9, end + 0.4, end + 1.3)),
    );
  };
}
