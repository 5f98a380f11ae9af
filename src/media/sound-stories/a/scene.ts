/*
 * Plays the story in one yard. The set-up makes every prop once, and the function it returns
 * redraws them for a given time from the cues and beats. Within a frame Ada is posed first,
 * because the broom hangs from her hand and the dust follows the broom. The mango falls by its own
 * cues, and the camera move comes last.
 */
import { shade } from '../../../rules/media/palette.ts';
import { between, DEGREE, type Point } from '../../../rules/media/point.ts';
import { bump, lerp, ramp, riseFall, seg } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { impactRings, motionLines } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { marksOf } from '../../stage/marks.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { circle, ellipse, outlined } from '../../stage/shapes.ts';
import { C, el, place, rounded, set } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { poseAda } from './ada.ts';
import { type Beats, beatsAt, POKES } from './beats.ts';
import { broom, mango } from './props.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

// biome-ignore format: a table.
const HANGING: readonly Point[] = [[900, 220], [985, 300], [1035, 240]];
const LEANING: Point = [600, 470];

/** Ada pokes a mango out of the tree. When it lands she jumps back: "a"! */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, yard);
}

function yard(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 125],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[200, 185, 1.1, 8], [860, 140, 0.85, 5], [520, 275, 0.5, 3, 0.85]],
  });
  hut(world).pose({ x: 180, y: 610, k: 0.9 });
  tree(world).pose({ x: 900, y: 610, k: 1.45 });
  // These stay on the tree and are posed just once; the one that falls is a separate mango.
  for (const spot of HANGING) mango(world).pose(...spot, 1.3);
  const drawDust = dust(world);
  // Creation order is paint order here: the broom goes behind Ada, and the falling mango in front
  // of her.
  const yardBroom = broom(world);
  const ada = makeCharacter(world, 'ada');
  const bigMango = mango(world);
  const drawLeaves = fallingLeaves(world);
  const rings = el(world, 'g');
  const lines = el(world, 'g');

  return t => {
    const beats = beatsAt(t);
    poseAda(ada, t, beats);
    // Read the hand after poseAda, or the broom would trail her by a frame.
    const hand = ada.handAt('r');
    const { at, rot } = broomAt(t, beats, hand);
    yardBroom.pose(...at, 2, rot);
    // The dust starts at the bristle tips. They are 70 long and drawn at scale 2, hence 140, and
    // the angle mirrors the one in broomAt. With sway at 1 it is 22 degrees, about 52 to the side
    // of her hand.
    drawDust(
      t,
      hand[0] + 140 * Math.sin((8 + 14 * beats.sway) * DEGREE),
      t < 1 ? 0 : beats.sweeping,
    );

    const fall = cue('fall').at;
    const thud = cue('thud').at;
    // Squaring makes the fall speed up: halfway through the time, y is 195 + 0.25 * 393, about
    // 293. The bump then adds a small bounce of 10 after the thud.
    const y = lerp(195, 588, seg(t, fall, thud) ** 2) - 10 * bump(t, thud, 0.25);
    // The pokes shake it while it hangs, and after the thud it keeps a tilt of 20.
    bigMango.pose(800, y, 1.8, t > thud ? 20 : 16 * beats.pokes * Math.sin(38 * t));
    motionLines(lines, [800, y - 50], -90, t > fall && t < thud ? 1 : 0, { len: 40 });
    impactRings(rings, t, [{ at: [800, 600], when: thud }], { size: 90 });
    drawLeaves(t);

    const again = cue('a1b').at;
    const laugh = cue('laugh').at;
    // The close-up is complete 0.4 before the second sound and opens out again only once the laugh
    // has begun.
    const close = riseFall(t, again - 1.2, again - 0.4, laugh + 0.3, laugh + 1);
    film(t, closeIn({ z: 1.7, fx: 560, fy: 400 }, close));
  };
}

/**
 * The broom leans, is held, or falls. With both weights at 0 it stands at LEANING, turned by -10;
 * raising it turns it to 180, bristles up. The fall starts from the hand at 180, so there is no
 * jump as long as broomUp has reached 1 by then.
 */
function broomAt(t: number, beats: Beats, hand: Point): { at: Point; rot: number } {
  const { hasLanded, sweeping, sway, broomUp } = beats;
  if (hasLanded) {
    const thud = cue('thud').at;
    const fallen = ramp(t, thud - 0.05, thud + 0.35);
    return { at: between(hand, [590, 598], fallen), rot: lerp(180, 278, fallen) };
  }
  return {
    at: between(LEANING, hand, Math.max(sweeping, broomUp)),
    rot: lerp(lerp(-10, -8 - 14 * sway, sweeping), 180, broomUp),
  };
}

function dust(world: Element) {
  const group = outlined(world, 2);
  // Darker than the yard, or it would not show against it.
  const colour = shade(C.yard, 0.14);
  const makePuff = () => circle(group, [0, 0, 0], colour);
  return (t: number, tipX: number, amount: number) => {
    marksOf(group, amount === 0 ? 0 : 3, makePuff).forEach((puff, i) => {
      // The three puffs are a third of a cycle apart. Each fades to nothing as its age nears 1, so
      // its return to the start isn't seen.
      const age = (1.6 * t + i / 3) % 1;
      // i - 1 gives -1, 0 and 1, so one puff drifts left, one rises straight and one drifts right.
      set(puff, 'cx', rounded(tipX + 30 * age * (i - 1)));
      set(puff, 'cy', rounded(606 - 20 * age));
      set(puff, 'r', rounded(6 + 8 * age));
      set(puff, 'fill-opacity', rounded(0.8 * (1 - age) * amount));
    });
  };
}

const LEAVES_A_POKE = 4;

function fallingLeaves(world: Element): Draw {
  const group = outlined(world, 2);
  const colour = C.leaf;
  const makeLeaf = () => ellipse(group, [0, 0, 10, 4.5], colour);
  return t => {
    // The poke number is stored before the filter. It feeds the sway, so a leaf keeps its path
    // when an earlier poke's leaves drop out of the list.
    const falls = POKES.map((name, poke) => ({ poke, age: t - cue(name).at })).filter(
      ({ age }) => age >= 0 && age <= 1.1,
    );
    marksOf(group, LEAVES_A_POKE * falls.length, makeLeaf).forEach((leaf, index) => {
      // Leaves are shared out in fours: with two falls, index 5 is leaf 1 of the second. The count
      // passed to marksOf keeps this lookup inside the list.
      const { poke, age } = falls[Math.floor(index / LEAVES_A_POKE)]!;
      const i = index % LEAVES_A_POKE;
      const x = 765 + 24 * i + 10 * Math.sin(7 * age + i + poke);
      place(leaf, x, 235 + 240 * age + 12 * i, 1, 160 * age + 40 * i);
      // Opacity reaches 0 at 1.1, the filter's age limit, so leaves vanish without a pop. Change
      // both numbers together.
      set(leaf, 'fill-opacity', rounded(1 - age / 1.1));
    });
  };
}
