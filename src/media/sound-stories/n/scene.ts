/*
 * Builds the evening yard once and returns the function that redraws it for a time t. Poses and
 * strengths come from family.ts, while the rattle, buzz and notes are hung here on Ada's hand,
 * nose and mouth, so she must be posed before those points are read. Dusk and the camera run on
 * the same cues as the figures.
 */
import { ramp, riseFall } from '../../../rules/media/timing.ts';
import type { Camera } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { verticalGradient } from '../../stage/definitions.ts';
import { buzzLine } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { mat } from '../../stage/props/household.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { ovals } from '../../stage/scenery/merged-shapes.ts';
import { rect } from '../../stage/shapes.ts';
import { sleepBubbles } from '../../stage/sleep-bubbles.ts';
import { el, H, opacity, show, W } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import {
  asleepAt,
  isHumming,
  isSinging,
  neduAt,
  poseAda,
  poseGrandma,
  rattlingAt,
} from './family.ts';
import { babyBasket, musicNotes, rattle } from './props.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

// biome-ignore format: a table.
const STARS = [
  [120, 90, 6.8], [330, 60, 5.1], [560, 110, 5.95], [840, 70, 6.8], [990, 140, 5.1], [1210, 80, 5.95],
] as const;

/** Baby Nedu will not sleep, until Ada touches her nose and hums: "n". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, yard);
}

function yard(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    theme: 'sunset',
    sun: [1060, 470],
    // biome-ignore format: a table.
    clouds: [[220, 170, 0.95, 6], [760, 130, 0.7, 4], [470, 280, 0.42, 3, 0.75]],
  });
  const stars = starrySky(group);
  // The stars were added at the end of the group, so they are moved to just before the world. Left
  // at the end, their dark tint would lie over the figures.
  world.before(stars);
  hut(world).pose({ x: 190, y: 610, k: 0.95 });
  tree(world, { palm: true }).pose({ x: 1180, y: 610, k: 1.1 });
  mat(world).pose({ x: 720, y: 640, k: 1.1 });
  const grandma = makeCharacter(world, 'grandma');
  const ada = makeCharacter(world, 'ada');
  // Made between Ada and the basket, so the rattle is painted over her but behind Nedu.
  const toy = rattle(world);
  const nedu = babyBasket(world);
  const buzz = el(world, 'g');
  const notes = el(world, 'g');
  const bubbles = el(world, 'g');

  return t => {
    poseGrandma(grandma, t);
    poseAda(ada, t);
    nedu.pose({ x: 720, y: 628, k: 1.7, t, ...neduAt(t) });

    const { raised, jerk } = rattlingAt(t);
    const [handX, handY] = ada.handAt('r');
    // Hidden up to 0.05 of the raise, and at full size from 0.35 on. A full jerk turns it from 20
    // to -10 degrees.
    show(toy.g, raised > 0.05);
    // It grows out of her hand instead of being there all at once.
    toy.pose(handX, handY + 8, 1.4 * ramp(raised, 0, 0.35), 20 - 30 * jerk);

    const [noseX, noseY] = ada.at('nose');
    buzzLine(buzz, t, {
      on: isHumming(t),
      at: [noseX - 80, noseY],
      len: 46,
      angle: 90,
      amp: 7,
      zig: 5,
    });
    // Song and hum both bring notes, but the last argument is true for the song alone: three large
    // notes, against two small ones.
    const [mouthX, mouthY] = ada.at('mouth');
    musicNotes(notes, t, [mouthX + 40, mouthY - 30], isSinging(t) || isHumming(t), isSinging(t));
    sleepBubbles(bubbles, t - asleepAt(), [660, 458]);

    const dusk = ramp(t, cue('eyes').at, cue('night').at + 1);
    show(stars, dusk > 0);
    opacity(stars, dusk);
    film(t, cameraAt(t));
  };
}

/** The sky darkens behind the stars, which would not show on the sunset's yellow. */
function starrySky(parent: Element): SVGGElement {
  const g = el(parent, 'g', { 'data-layer': 'stars' });
  // The last two hex digits are opacity, about 85%, 44% and 13%, so the sunset still shows through
  // at the weak end.
  rect(g, [0, 0, W, H], verticalGradient(g, 0, H, ['#2B2A6BD9', '#4B3A8070', '#4B3A8022']));
  ovals(g, STARS, '#FFF8DC');
  return g;
}

function cameraAt(t: number): Camera {
  const loud = cue('loud');
  const hum = cue('hum').at;
  const night = cue('night').at;
  // The two close-ups do not overlap: the first is gone by about 11.0 and the second starts at
  // 19.4. That is why their shares can be added; together they would zoom to 1.95 instead of 1.45
  // or 1.5.
  const onNedu = riseFall(t, loud.at - 0.2, loud.at + 0.6, loud.end, loud.end + 0.8);
  const onAda = riseFall(t, hum + 0.8, hum + 1.8, night + 0.2, night + 1.2);
  // Any closer, and Grandma's head would be cut off.
  return {
    z: 1 + 0.45 * onNedu + 0.5 * onAda,
    fx: 640 + 80 * onNedu + 40 * onAda,
    fy: 360 + 60 * onNedu + 55 * onAda,
  };
}
