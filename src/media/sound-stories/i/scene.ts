/*
 * Builds the market once and returns a function that redraws it for a given time. For each moment
 * the beats are worked out first, then the people are posed, and then the dish, dot, star and arcs
 * are placed from points on their bodies. That order matters, because those points follow the
 * latest pose. The camera comes last and depends on nothing but the time.
 */
import type { Point } from '../../../rules/media/point.ts';
import { back, lerp, ramp, riseFall, seg } from '../../../rules/media/timing.ts';
import { type Camera, closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { bench } from '../../stage/props/household.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { path } from '../../stage/shapes.ts';
import { C, el, place, show } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { beatsAt, DISH_HELD_OUT, ON_THE_HEAP } from './beats.ts';
import { callingAt, DISH_DEPTH, poseChika } from './chika.ts';
import { fingerDot, noiseArcs } from './marks.ts';
import { dish, fish, marketStall } from './props.ts';
import timing from './timing.ts';
import { FISH_SELLER, MAN, orangeStall, poseFishSeller, poseMan } from './traders.ts';

export const STYLE = 'soft';

// biome-ignore format: a table.
const OTHER_FISH: readonly Point[] = [[770, 463], [870, 463], [970, 463], [922, 436]];
const FISH_SIZE = 1.3;
const DISH_SIZE = 1.35;
const STAR = 'M0 -30 L8 -10 L29 -9 L13 5 L18 26 L0 14 L-18 26 L-13 5 L-29 -9 L-8 -10 Z';

/** Nobody hears Chika in the noisy market, until she holds up one finger: "i". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, market);
}

function market(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1185, 90],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[130, 170, 0.95, 5], [420, 110, 0.6, 3]],
  });
  // Later shapes are painted over earlier ones, so this runs from far to near: the benches cover
  // the sellers' legs, and the dish lies before Chika.
  const drawOrangeStall = orangeStall(world);
  marketStall(world, 350).pose(870, 626, 1.1);
  const seller = makeCharacter(world, FISH_SELLER);
  bench(world).pose({ x: 870, y: 636, k: 1.25 });
  for (const spot of OTHER_FISH) fish(world).pose(...spot, FISH_SIZE);
  const firstFish = fish(world);
  firstFish.pose(...ON_THE_HEAP, FISH_SIZE);
  const man = makeCharacter(world, MAN);
  const chika = makeCharacter(world, 'chika');
  const bowl = dish(world);
  // Inside the dish all along, so that it sinks behind the rim when it lands.
  const travellingFish = fish(bowl.inside);
  firstFish.g.dataset.prop = 'first-fish';
  travellingFish.g.dataset.prop = 'travelling-fish';
  const star = path(world, STAR, C.yellow, {
    stroke: C.orange,
    'stroke-width': 3,
    'stroke-linejoin': 'round',
  });
  // The arcs own the group they are given, so each speaker needs a separate one.
  const rings = el(world, 'g');
  const manArcs = el(world, 'g');
  const sellerArcs = el(world, 'g');
  const chikaArcs = el(world, 'g');
  const dot = el(world, 'g');

  return t => {
    const beats = beatsAt(t);
    const { noise, raised, liftsAt, landsAt, carried, fishAt } = beats;
    drawOrangeStall(t);
    poseFishSeller(seller, t, beats);
    poseMan(man, t, beats);
    poseChika(chika, t, beats);

    const [dishX, handY] = chika.handAt('l');
    const dishY = handY - DISH_DEPTH;
    bowl.pose(dishX, dishY, DISH_SIZE);
    // Until it lands, the fish keeps its path through the market, so the dish's own movement is
    // taken off. From then on the offset is measured from a fixed point and stays at about -4.4
    // upwards, so the fish rides along when she walks away. Nothing jumps at 24.3, for the dish is
    // then at DISH_HELD_OUT.
    const [fromX, fromY] = t < landsAt ? [dishX, dishY] : DISH_HELD_OUT;
    // Places inside the dish are scaled by DISH_SIZE, so they are divided by it here, and so is
    // the fish's size: 1.3 / 1.35 is about 0.96.
    const [x, y] = [(fishAt[0] - fromX) / DISH_SIZE, (fishAt[1] - fromY) / DISH_SIZE];
    travellingFish.pose(x, y, FISH_SIZE / DISH_SIZE, lerp(0, -14, carried));
    // The two fish change over at 23, when both have the same place, size and angle, so the swap
    // does not show.
    show(travellingFish.g, t >= liftsAt);
    show(firstFish.g, t < liftsAt);

    const idea = cue('idea');
    // The star pops up from 15.4 to 15.8 and shrinks away from about 16.87 to 17.27.
    const bright =
      back(seg(t, idea.at, idea.at + 0.4)) * (1 - ramp(t, idea.end + 0.2, idea.end + 0.6));
    const [headX, headY] = chika.at([0, -186]);
    show(star, t > idea.at && bright > 0);
    place(star, headX, headY, 1.2 * bright, 8 * Math.sin(5 * t));

    noiseArcs(manArcs, t, man.at([-20, -119]), -1, noise, 1.15, 0);
    noiseArcs(
      sellerArcs,
      t,
      seller.at([20, -119]),
      1,
      noise * (1 - ramp(t, cue('i1').at, cue('i1').at + 0.3)),
      1,
      0.5,
    );
    noiseArcs(chikaArcs, t, chika.at([34, -121]), 1, callingAt(t), 0.65, 0);
    // The dot is added anew at each draw; without this the old ones would pile up.
    dot.replaceChildren();
    // Raised 0.95 gives a dot of half size: it appears in the last tenth of the movement.
    fingerDot(dot, chika, seg(raised, 0.9, 1));
    const finger = chika.at([41, -150]);
    const hits = ['i1', 'i1b'].map(name => ({ at: finger, when: cue(name).at }));
    impactRings(rings, t, [...hits, { at: DISH_HELD_OUT, when: landsAt }], { size: 95 });

    film(t, cameraAt(t));
  };
}

/**
 * The three close-ups do not overlap: the first is over by about 13.1, the second runs from 17.5
 * to 22.7 and the third from 25.1 to 29. Each is laid over the result of the one before, so a
 * weight of 0 lets the earlier view through.
 */
function cameraAt(t: number): Camera {
  const call = cue('call2');
  const finger = cue('finger').at;
  const sees = cue('sees').at;
  const again = cue('i1b').at;
  const thanks = cue('thanks').at;
  const onTheCall = riseFall(t, call.at - 0.6, call.at + 0.2, call.end + 0.2, call.end + 1);
  const onTheFinger = riseFall(t, finger + 0.3, finger + 1.4, sees, sees + 0.9);
  const onTheThanks = riseFall(t, again - 0.9, again - 0.1, thanks + 1.2, thanks + 2);
  const first = closeIn({ z: 1.3, fx: 790, fy: 385 }, onTheCall);
  const second = closeIn({ z: 1.75, fx: 670, fy: 390 }, onTheFinger, first);
  return closeIn({ z: 1.5, fx: 670, fy: 410 }, onTheThanks, second);
}
