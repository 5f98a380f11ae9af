/*
 * Draws the story of the hat that the wind takes and the hen found under it. The scenery, people
 * and props are built once; the returned function then sets them all for a given time. Each frame
 * starts with `hatAt`, because both children reach for the spot it gives, and ends with the
 * camera. The hen's movements are worked out here but must keep time with the hat's path.
 */
import { shade } from '../../../rules/media/palette.ts';
import { walkAt } from '../../../rules/media/rig/walk.ts';
import { bump, lerp, ramp, riseFall, seg, wave } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { circle, groundShadow, line, outlined } from '../../stage/shapes.ts';
import { C, el, opacity, place, set, show } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { HAT_SIZE, HIDING_PLACE, hatAt } from './hat-path.ts';
import { poseChika, poseObi } from './people.ts';
import { hat, hen } from './props.ts';
import { questionMark } from './question-mark.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

// biome-ignore format: a table.
const BUSHES = [[1420, 598, 1.05], [1590, 600, 1.3], [1745, 604, 0.95]] as const;

/** The wind takes Chika's hat. It lies by the bushes, and moves: "e"? A hen is under it. */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, field);
}

function field(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 125],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[200, 185, 1.1, 8], [860, 140, 0.85, 5], [1500, 170, 0.9, 6], [520, 275, 0.5, 3, 0.85]],
  });
  hut(world).pose({ x: 165, y: 606, k: 0.85 });
  tree(world).pose({ x: 725, y: 600, k: 1.3 });
  for (const [x, y, k] of BUSHES) bush(world, x, y, k);
  const obi = makeCharacter(world, 'obi');
  const chika = makeCharacter(world, 'chika');
  // Made before the hat, so that the hat is painted over her.
  const drawHen = hidingHen(world);
  const newHat = hat(world);
  const drawGust = gust(world);
  const question = el(world, 'g');

  return t => {
    const { at, rot } = hatAt(t);
    newHat.pose(...at, HAT_SIZE, rot);
    poseChika(chika, t, at);
    poseObi(obi, t, at);
    drawHen(t);
    drawGust(t);
    // Read after `poseObi`, so that the question mark follows his head in this frame.
    const [x, y] = obi.at('headTop');
    questionMark(question, t, [x + 95, y + 20], cue('e1').at - 0.2, cue('e1').end + 0.6);

    const [sets, sees, give] = [cue('bush').at, cue('sees').at, cue('give').at];
    // Once the bushes are named the view slides right, from 11.8 to 14.1, and stays there. The
    // hiding place at 1440 comes into sight this way.
    const following = closeIn({ z: 1, fx: 1150, fy: 360 }, ramp(t, sets, sets + 2.3));
    const close = riseFall(t, sees, sees + 1, give, give + 0.9);
    // The close-up starts from `following`, so when it opens again, from 22.8 to 23.7, it returns
    // to the bushes and not to the first view.
    film(t, closeIn({ z: 1.3, fx: 1310, fy: 430 }, close, following));
  };
}

function bush(world: Element, x: number, y: number, k: number): void {
  const g = outlined(world);
  place(g, x, y, k);
  groundShadow(g, [0, 2, 88, 9]);
  circle(g, [0, -62, 56], C.leaf);
  circle(g, [-44, -36, 38], shade(C.leaf, 0.1));
  circle(g, [44, -36, 38], shade(C.leaf, 0.18));
}

function gust(world: Element): Draw {
  const swirls = 'M0 0 h130 a20 20 0 1 0 -18 -28 M-50 42 h230 M20 84 h110 a18 18 0 1 1 -16 26';
  const g = line(world, swirls, C.white, 7);
  // The fade ends at the same moment as the move, `wind` + 1.8, so the gust is never seen standing
  // still.
  return t => {
    const wind = cue('wind').at;
    place(g, lerp(-60, 900, seg(t, wind - 0.4, wind + 1.8)), 240);
    opacity(g, 0.9 * riseFall(t, wind - 0.4, wind - 0.1, wind + 1.3, wind + 1.8));
  };
}

function hidingHen(world: Element): Draw {
  // Mirrored, so that she runs away from the children.
  const mirror = el(world, 'g');
  const bird = hen(mirror);
  return t => {
    const [found, hop] = [cue('hen').at, cue('hop')];
    // The same span in which `hatAt` lifts the hat by 84, here from 20 to 20.7. Change both
    // together, or the hat parts from the hen.
    const risen = ramp(t, found + 0.2, found + 0.9);
    // Two stretches: the hop carries her to 1560 by 22.7, and after a pause of 0.2 she walks on to
    // 1660.
    const { x, walk } = walkAt(
      t,
      HIDING_PLACE[0],
      [
        [hop.at, hop.end, 1560],
        [hop.end + 0.2, hop.end + 1.4, 1660],
      ],
      18,
    );
    const leap = bump(t, hop.at, hop.dur);
    // Starts 0.2 after she stops walking. The lower half of the wave is cut to 0, which leaves a
    // rest between pecks.
    const peck = t > hop.end + 1.6 ? Math.max(0, wave(t - hop.end - 1.6, 1.4)) : 0;
    // Place and leap go on the outer group, since inside the mirror a growing x would take her
    // left.
    set(mirror, 'transform', `translate(${x} ${HIDING_PLACE[1] - 46 * leap}) scale(-1 1)`);
    // In the air `walk` is null, which holds her legs still. They show only once she has risen a
    // little.
    bird.pose({
      k: lerp(1, 1.9, risen),
      rot: -30 * peck,
      peck,
      flap: leap * Math.abs(wave(t, 4)),
      walk: leap > 0 ? null : walk,
      legs: risen > 0.1,
    });
    show(bird.g, risen > 0);
  };
}
