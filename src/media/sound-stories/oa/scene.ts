import { clamp } from '../../../base/clamp.ts';
import { shade } from '../../../rules/media/palette.ts';
import { between, type Point } from '../../../rules/media/point.ts';
import { SIGN } from '../../../rules/media/rig/limb.ts';
import { ramp, riseFall } from '../../../rules/media/timing.ts';
import { type Camera, closeIn, WIDE } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { ellipse } from '../../stage/shapes.ts';
import { C, el, place, scaleAbout, show } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { aboard, type Beats, beatsAt } from './beats.ts';
import { poseGrandma, poseObi, posePapa } from './people.ts';
import { boat, goat, oar, splashDrops } from './props.ts';
import { river } from './river.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/** Long enough for the blades to pass the hull and reach the water. */
const OAR_LENGTH = 150;
const ASHORE: Point = [1812, 612];

/** Obi rows a goat to Grandma. Fast strokes spin the boat; slow ones go "oa" and get there. */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, crossing);
}

function crossing(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    horizon: 476,
    sun: [1120, 110],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[240, 150, 1, 7], [900, 115, 0.8, 5], [620, 230, 0.45, 3, 0.85]],
  });
  const drawRiver = river(world);
  const grandma = makeCharacter(world, 'grandma');
  const afloat = el(world, 'g');
  const wake = ellipse(afloat, [0, 0, 215, 20], shade(C.water, 0.28), {
    stroke: C.white,
    'stroke-width': 4,
    'stroke-opacity': 0.6,
  });
  const papa = makeCharacter(afloat, 'papa');
  const obi = makeCharacter(afloat, 'obi');
  const goatAboard = goat(afloat);
  const hull = boat(afloat);
  const oars = (['l', 'r'] as const).map(side => ({ side, ...oar(afloat) }));
  const goatAshore = goat(afloat);
  const splashes = el(world, 'g');

  return t => {
    const beats = beatsAt(t);
    const { boatX, bob, tilt, rough } = beats;
    drawRiver(t);
    // A figure costs time in every frame, also far outside the picture.
    show(grandma.g, beats.travel > 0);
    if (beats.travel > 0) poseGrandma(grandma, t);
    scaleAbout(afloat, boatX, 0, beats.width, 1);
    place(wake, boatX, 632);
    hull.pose(boatX, 616 + bob, 1.5, tilt);
    posePapa(papa, t, beats);
    poseObi(obi, t, beats);
    for (const { side, pose } of oars) {
      pose(obi.handAt(side), aboard(beats, 25 + 138 * SIGN[side], 517), OAR_LENGTH);
    }

    const there = cue('there').at;
    const jump = ramp(t, there + 1.4, there + 2.2);
    const [x, y] = between(aboard(beats, 188, 526), ASHORE, jump);
    const nod = 0.5 * Math.max(0, Math.sin(5 * Math.max(0, t - cue('thanks').at)));
    const head = { nod, dizzy: 14 * rough * Math.sin(8 * t) };
    // One goat behind the hull and one before it: they change over at the top of the jump.
    show(goatAboard.g, jump <= 0.5);
    show(goatAshore.g, jump > 0.5);
    const goatInSight = jump > 0.5 ? goatAshore : goatAboard;
    goatInSight.pose(x, y - 90 * Math.sin(Math.PI * jump), 1.25, head);

    splashes.replaceChildren();
    for (const name of ['sp1', 'sp2']) {
      splashDrops(splashes, t, cue(name).at, [boatX - 215, 635]);
      splashDrops(splashes, t, cue(name).at + 0.4, [boatX + 250, 635]);
    }
    film(t, cameraAt(t, beats));
  };
}

/** It follows the boat, and closes in on it for Papa's advice and the first slow stroke. */
function cameraAt(t: number, { boatX, travel }: Beats): Camera {
  const advice = cue('papa').at;
  const close = riseFall(t, advice - 0.2, advice + 0.8, cue('oa1').at + 0.6, cue('along').at + 0.6);
  const following = { ...WIDE, fx: clamp(boatX + 120 * travel, 640, 1660) };
  return closeIn({ z: 1.45, fx: boatX - 40, fy: 470 }, close, following);
}
