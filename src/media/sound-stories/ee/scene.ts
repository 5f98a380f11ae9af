/*
 * Builds the washing place once, then redraws it for each time it is given. On a frame the figures
 * are posed first; the brush, cup, foam and stars are then placed from where the hand and mouths
 * have ended up, and the camera is set last. The foam keeps its own shapes and moves them, while
 * the stars are thrown away and made again.
 */
import type { Point } from '../../../rules/media/point.ts';
import { held, seg } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { bench } from '../../stage/props/household.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { ovalsPath } from '../../stage/scenery/merged-shapes.ts';
import { circle, path } from '../../stage/shapes.ts';
import { C, el, opacity, place } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { poseAda, poseMama, SMILE_SEC } from './people.ts';
import { bucket, cup, toothbrush } from './props.ts';
import { sparkles } from './sparkles.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/** A tiny smile shows Mama no teeth. A wide one does: "ee"! */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, washPlace);
}

function washPlace(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    theme: 'cream',
    sun: [300, 150],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[620, 150, 0.9, 6], [1000, 230, 0.6, 4, 0.9]],
  });
  tree(world).pose({ x: 165, y: 604, k: 1.15 });
  hut(world).pose({ x: 1115, y: 604, k: 0.9 });
  bench(world).pose({ x: 395, y: 610, k: 0.9 });
  // 497 is also the height of CUP_SPOT, so the bucket and the cup stand level on the bench.
  place(bucket(world), 335, 497, 1.3);
  const mama = makeCharacter(world, 'mama');
  const ada = makeCharacter(world, 'ada');
  // The cup and brush are added after the figures, so they are painted over the hands that hold
  // them.
  const rinsingCup = cup(world);
  const brush = toothbrush(world);
  const drawFoam = foam(world);
  const stars = el(world, 'g');

  return t => {
    poseMama(mama, t);
    // Must come before the reads of ada's scale, hand and mouth below, or the props would trail a
    // frame behind her.
    const { brushing, cupAt } = poseAda(ada, t);
    const k = ada.scale();
    const [x, y] = ada.handAt('r');
    // At the mouth the turn is 0 and the bristles point up; held away, it is 100 degrees.
    brush.pose({ x, y, k, rot: 100 * (1 - brushing) });
    rinsingCup.pose({ x: cupAt[0], y: cupAt[1], k });
    const mouth = ada.at('mouth');
    drawFoam(t, mouth, brushing);

    // sparkles only adds, and up to three calls share this group, so it is emptied once, before
    // them all.
    stars.replaceChildren();
    sparkles(stars, t, 'ee1', mouth, 72, 22, SMILE_SEC);
    for (const at of [mouth, mama.at('mouth')]) sparkles(stars, t, 'ee1b', at, 76, 22, SMILE_SEC);

    const [tiny, wide, clean] = [cue('tiny'), cue('wide').at, cue('clean').at];
    // Two close-ups, about 9.1 to 11.3 and 19.2 to 23.5. They are far enough apart for the sum to
    // act as one amount.
    const close = held(t, tiny.at - 0.6, tiny.end, 0.7) + held(t, wide + 0.4, clean, 0.8);
    film(t, closeIn({ z: 1.6, fx: 640, fy: 375 }, close));
  };
}

function foam(world: Element) {
  const look = { stroke: C.water, 'stroke-width': 2 };
  const lather = path(
    world,
    ovalsPath([
      [-15, 5, 5],
      [-9, 10, 4],
      [14, 9, 4.5],
    ]),
    C.white,
  );
  const bubbles = Array.from({ length: 6 }, () => circle(world, [0, 0, 9], C.white, look));
  return (t: number, [x, y]: Point, brushing: number) => {
    place(lather, x, y);
    // The lather shows only in the upper half of the move: 0.75 gives 0.5, while 0.5 or less gives
    // nothing.
    opacity(lather, 2 * brushing - 1);
    for (const [index, bubble] of bubbles.entries()) {
      // The bubbles start 0.2 s apart, from 17 to 18, and each lasts 1.3 s. Even ones drift left,
      // odd ones right.
      const born = cue('scrub2').at + 0.2 * index;
      const age = seg(t, born, born + 1.3);
      const side = index % 2 ? 1 : -1;
      place(
        bubble,
        x + side * (18 + (70 + 9 * index) * Math.sqrt(age)),
        y - 130 * age ** 1.5,
        0.6 + age,
      );
      // Stays full until two thirds of the life, then fades. Without the test, an unborn bubble
      // would get 3 and show at the mouth.
      opacity(bubble, age > 0 ? 3 * (1 - age) : 0);
    }
  };
}
