/*
 * Builds a market stall, three figures and the oranges once, in painting order, and returns the
 * function that redraws them for a time t. In each frame the figures are posed first, since the
 * loose oranges, the gift and Mama's basket take their places from the hands. The heap, the loose
 * oranges and the shopping are separate shapes, and times shared between them decide which are
 * seen.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { ramp, riseFall } from '../../../rules/media/timing.ts';
import type { Camera } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { bench } from '../../stage/props/household.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { path, rect } from '../../stage/shapes.ts';
import { C, el, scaleAbout } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { BASKET, GROUND, LYING, ORANGE, POPS, ROLLED_TO } from './places.ts';
import { orange, shoppingBasket, stall, tippingBasket } from './props.ts';
import { FLIGHT_SEC, fallsAt, looseOrangeAt, SMALL_ORANGE, spiltAt } from './spill.ts';
import timing from './timing.ts';
import { BEFORE_HER_CHEST, poseTiti } from './titi.ts';
import { givingAt, heldOutAt, poseMama, poseSeller, SELLER } from './women.ts';

export const STYLE = 'soft';

/** Titi gathers a seller's spilt oranges and gets the roundest one: "o". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, market);
}

function market(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    theme: 'warm',
    sun: [1135, 120],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[200, 170, 1, 7], [700, 120, 0.75, 5], [480, 280, 0.5, 3, 0.85]],
  });
  hut(world).pose({ x: 140, y: 610, k: 0.85 });
  // A group of its own keeps the stretch apart from the stall's own placing. The stretch is about
  // a point on the ground, so the poles keep their feet there while the roof's lower edge goes
  // from 290 above it to about 429.
  const raised = el(world, 'g');
  stall(raised).pose({ x: 1010, y: GROUND });
  // At its own height the roof would sit behind the seller's face.
  scaleAbout(raised, 1010, GROUND, 1.1, 1.48);
  const seller = makeCharacter(world, SELLER);
  table(world);
  const drawHeap = heap(world);
  const mama = makeCharacter(world, 'mama');
  const drawShopping = shopping(world);
  const titi = makeCharacter(world, 'titi');
  const loose = ROLLED_TO.map(() => orange(world));
  const bigOrange = orange(world);
  const rings = el(world, 'g');

  return t => {
    poseSeller(seller, t);
    poseMama(mama, t);
    poseTiti(titi, t);
    drawHeap(t);
    drawShopping(t, mama.handAt('r'));
    for (const [index, fruit] of loose.entries()) {
      const pose = looseOrangeAt(t, index, mama.handAt('r'), titi.handAt('r'));
      fruit.pose(t < fallsAt(index) ? { ...pose, show: false } : pose);
    }

    const gift = cue('gift').at;
    const [[sellerX, sellerY], [titiX, titiY]] = [seller.handAt('l'), titi.handAt('r')];
    // The gift goes from hand to hand, then to Titi's chest. The first move ends 1.8 seconds after
    // the cue and the second starts at 1.9. Both hands are read anew in each frame, so the orange
    // follows them as they move.
    const passed = between(
      [sellerX - 24, sellerY - 10],
      [titiX + 20, titiY - 10],
      ramp(t, gift + 1.4, gift + 1.8),
    );
    const [x, y] = between(passed, titi.at(BEFORE_HER_CHEST), ramp(t, gift + 1.9, gift + 2.5));
    // It grows as it comes up from behind the table.
    const grown = t > gift + 1 ? 1 : ramp(givingAt(t), 0.05, 0.5);
    // From one second after the cue the size stays at 1, so the orange cannot shrink if givingAt
    // falls again.
    bigOrange.pose({ x, y, r: 30 * grown, show: grown > 0 });

    // Three pops and 'got' make four moments, paired by index with the four places in ROLLED_TO; a
    // fifth would find no place.
    const found = [...POPS.map(name => cue(name).at - 0.05), cue('got').at - 0.2];
    const hits = found.map((when, index) => ({ when, at: [ROLLED_TO[index]!, LYING] as const }));
    impactRings(rings, t, hits, { size: 50 });
    film(t, cameraAt(t));
  };
}

function table(world: Element): void {
  bench(world).pose({ x: 1010, y: GROUND, k: 1.35 });
  rect(world, [837.2, 483.9, 345.6, 62.1, 6], C.teal);
  const stripes = [0, 1, 2, 3, 4, 5].map(index => `M${851.2 + 58 * index} 495.9 h26 v40.5 h-26 Z`);
  path(world, stripes.join(' '), C.yellow, { 'fill-opacity': 0.9 });
}

/** The seller's basket. Its oranges lie behind its front; from their fall on, others stand in for them. */
function heap(world: Element): Draw {
  const [x, y] = BASKET;
  // This one does not roll away: it hides while the basket lies over and is back once it stands.
  const fifth = orange(world);
  const heaped = ROLLED_TO.map(() => orange(world));
  const basket = tippingBasket(world);
  return t => {
    const tip = cue('tip').at;
    const help = cue('help').at;
    // The basket's left side leans out 12 over a height of 50, about 13.5 degrees. Turning it 76.5
    // to the left makes 90, so that side lies flat on the table. It is set upright again between
    // 0.3 and 1.1 seconds after 'help'.
    const tipped = riseFall(t, tip + 0.9, tip + 1.3, help + 0.3, help + 1.1);
    // Far enough to lie on its side: short of that it would balance on one corner.
    basket.pose({ x, y, rot: -76.5 * tipped });
    fifth.pose({ x: x + 4, y: y - 46, r: ORANGE, show: tipped < 0.4 });
    for (const [index, fruit] of heaped.entries()) {
      fruit.pose({ ...spiltAt(0, index), show: t < fallsAt(index) });
    }
  };
}

/** Mama's basket. The oranges sink out of sight in it as she lowers her arm. */
function shopping(world: Element) {
  const inside = el(world, 'g', { 'data-prop': 'shopping' });
  const picked = POPS.map(name => ({ name, fruit: orange(inside) }));
  const basket = shoppingBasket(world);
  return (t: number, [x, y]: Point) => {
    const heldOut = heldOutAt(t);
    basket.pose(x, y, 2);
    for (const [index, { name, fruit }] of picked.entries()) {
      // With the arm held out, the middle orange is 22 below the hand and the basket's rim 36 (18
      // at scale 2), so it looks over the rim. With the arm down it sinks 32 more, behind the
      // front.
      fruit.pose({
        x: x + 22 * (index - 1),
        y: y + (index === 1 ? 22 : 30) + 32 * (1 - heldOut),
        r: SMALL_ORANGE,
        show: t >= cue(name).at + FLIGHT_SEC && heldOut > 0.05,
      });
    }
  };
}

function cameraAt(t: number): Camera {
  const look = cue('look').at;
  const roll = cue('roll').at;
  const help = cue('help').at;
  const under = cue('under').at;
  const sound = cue('o1').at;
  const last = cue('round').end;
  const pile = riseFall(t, look + 0.2, look + 1.2, roll + 0.2, roll + 1.2);
  const picking = riseFall(t, help + 0.4, help + 1.4, under + 0.4, under + 1.4);
  // Unlike the other shares this one does not fall again, so Titi's close-up is added to it: with
  // both at 1 and the rest at 0, the zoom is 1.6 about (768, 420), and afterwards 1.25 about (840,
  // 440).
  const table = ramp(t, cue('got').at + 1.4, cue('gift').at + 0.4);
  const titi = riseFall(t, sound - 0.8, sound - 0.1, last, last + 0.6);
  // Every close-up keeps all three in the picture.
  return {
    z: 1 + 0.4 * pile + 0.3 * picking + 0.25 * table + 0.35 * titi,
    fx: 640 + 190 * pile + 70 * picking + 200 * table - 72 * titi,
    fy: 360 + 80 * pile + 110 * picking + 80 * table - 20 * titi,
  };
}
