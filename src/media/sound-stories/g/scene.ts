/*
 * Sets up the riverbank once, then redraws the frog story for any time t. The order of creation is
 * the order of layers: the log and frog come before the stream, so the water can hide the frog,
 * and the people and sound rings come after it. Within a frame, the poses run before the rings and
 * the camera, because the rings start from places on the posed figures.
 */
import { held } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { poseAda, poseGrandma } from './people.ts';
import { log, stream } from './props.ts';
import { CROAKS, SURFACE, shyFrog, waterMarks } from './shy-frog.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/** Ada scares a frog away. She sits still, it comes back, and they say "g" to each other. */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, bank);
}

function bank(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 125],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[220, 170, 1, 7], [860, 135, 0.8, 5], [560, 270, 0.5, 3, 0.85]],
  });
  tree(world).pose({ x: 150, y: 596, k: 1.3 });
  tree(world, { palm: true }).pose({ x: 1190, y: 598, k: 0.95 });
  log(world).pose({ x: 920, y: 635 });
  const animal = shyFrog(world);
  const drawStream = stream(world, SURFACE);
  const drawMarks = waterMarks(world);
  const grandma = makeCharacter(world, 'grandma');
  const ada = makeCharacter(world, 'ada');
  const rings = el(world, 'g');

  return t => {
    animal.pose(t);
    drawStream(t);
    drawMarks(t);
    poseGrandma(grandma, t);
    poseAda(ada, t);
    // This must follow animal.pose, which updates the throat point. Each croak's ring then starts
    // at the throat as it is in this frame.
    const croaks = CROAKS.map(name => ({ at: animal.throat(), when: cue(name).at }));
    impactRings(rings, t, [...croaks, { at: ada.at([0, -100]), when: cue('a1').at }], { size: 60 });

    const [look, returns, tries, good] = [
      cue('look'),
      cue('back').at,
      cue('try').at,
      cue('good').at,
    ];
    // The two holds are far apart, from 4.4 to 6.11 and from 17.6 to 22.7, so their sum still
    // works as one weight.
    const onFrog =
      held(t, look.at + 1.2, look.end - 0.2, 0.6) + held(t, returns + 0.8, tries - 0.2, 0.8);
    const onAda = held(t, tries - 0.2, good, 0.8);
    // The frog's close-up is the view that Ada's close-up starts from. Her hold begins at 22.7,
    // just as the frog's ends, so the camera can go from one to the other.
    film(
      t,
      closeIn({ z: 1.35, fx: 720, fy: 435 }, onAda, closeIn({ z: 1.55, fx: 900, fy: 480 }, onFrog)),
    );
  };
}
