/*
 * Sets up the road once and then draws any moment of the story from its time alone. One tyre state
 * is worked out for each draw and shared by the tyre, its shadow, Chidi, the motion lines and the
 * camera, so that none runs ahead of another. Papa follows the cues instead, and the camera is set
 * last.
 */
import { clamp } from '../../../base/clamp.ts';
import { DEGREE } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { Side } from '../../../rules/media/rig/limb.ts';
import { blinkAt, ramp, riseFall } from '../../../rules/media/timing.ts';
import { closeIn, WIDE } from '../../stage/camera.ts';
import { type Character, makeCharacter } from '../../stage/character/character.ts';
import { type Hit, impactRings, motionLines } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { groundShadow } from '../../stage/shapes.ts';
import { el, place } from '../../stage/stage.ts';
import { cue, talking } from '../../stage/timeline.ts';
import { GROUND, instants, isSad, SHORT_ROLL, START_X, tyreAt } from './beats.ts';
import { chidiWithStick } from './chidi.ts';
import { TYRE_RADIUS, tyre } from './props.ts';
import { rollingHand } from './rolling-hands.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

const TYRE_SCALE = 2;
/**
 * The radius on the stage, 82. It turns the way rolled into an angle and gives the height of the
 * hub.
 */
const RADIUS = TYRE_SCALE * TYRE_RADIUS;
const CHEERING: PlainArm = { a: 150, b: 25, hand: 'open' };

/** Chidi's tyre keeps falling over, until he rolls his hands like a wheel: "r". */
export function storyScene(kit: Kit): void {
  // One section covers the whole story, so there is no gap or seam between sections to look after.
  kit.section('story', [0, timing.length], {}, road);
}

function road(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1120, 120],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[260, 160, 1, 7], [900, 130, 0.8, 5], [620, 280, 0.5, 3, 0.85]],
  });
  hut(world).pose({ x: 110, y: 600, k: 0.9 });
  tree(world, { palm: true }).pose({ x: 1500, y: 606, k: 1.1 });
  hut(world).pose({ x: 2100, y: 600, k: 0.8 });
  tree(world).pose({ x: 2700, y: 610, k: 1.2 });
  const papa = makeCharacter(world, 'papa');
  const shadow = el(world, 'g');
  groundShadow(shadow, [0, 0, 70, 9]);
  const oldTyre = tyre(world);
  const drawChidi = chidiWithStick(world);
  const lines = el(world, 'g');
  const rings = el(world, 'g');

  return t => {
    const state = tyreAt(t);
    const { x, flat, tilt, isRolling } = state;
    place(shadow, x, GROUND);
    // Rolls without slipping: the way divided by the radius is the angle in radians, and DEGREE
    // turns it into degrees. The first 140 turn the tread by about 98 degrees.
    oldTyre.pose(x, GROUND, TYRE_SCALE, (x - START_X) / RADIUS / DEGREE, flat, tilt);
    drawChidi(t, state);
    posePapa(papa, t);
    motionLines(lines, [x - 110, GROUND - RADIUS], 180, isRolling ? 1 : 0, { len: 40, gap: 22 });
    // The rings must appear where the tyre falls: at 740 for the thud at 6.6, and at 880 for the
    // one at 11.2.
    const thuds = instants().tries.map(
      ({ thud }, i): Hit => ({ at: [START_X + SHORT_ROLL * (i + 1), 634], when: thud }),
    );
    impactRings(rings, t, thuds, { size: 80 });

    const advice = cue('papa').at;
    const r = cue('r1').at;
    // Moves in on Papa and Chidi from 13.7 to 14.7, and out again from 19 to 19.8, before the tyre
    // leaves at 20.3.
    const close = riseFall(t, advice + 0.6, advice + 1.6, r + 1.4, r + 2.2);
    // The camera waits until the tyre passes 900, then keeps up with it for 600. From 1500, at
    // about 24.4 seconds, the tyre runs ahead of it.
    const following = { ...WIDE, fx: WIDE.fx + clamp(x - 900, 0, 600) };
    film(t, closeIn({ z: 1.28, fx: 485, fy: 420 }, close, following));
  };
}

/**
 * Papa shows the rolling hands from 14.5 and ends at 19.7, which is just when his cheer begins, so
 * the two movements do not mix.
 */
function posePapa(papa: Character, t: number): void {
  const advice = cue('papa').at;
  const r = cue('r1').at;
  const { away } = instants();
  const showing = riseFall(t, advice + 1.4, advice + 2, r + 1.6, r + 2.1);
  // As the tyre sets off: a moment later the camera has left him behind.
  const cheering = ramp(t, away - 0.6, away - 0.1);
  // The lead of 1 radian keeps his fists out of step with Chidi's. Cheering is mixed in last, so
  // at 1 it replaces whatever lies beneath.
  const arm = (side: Side) =>
    mixPose(mixPose(REST, rollingHand(side, t, 1), showing), CHEERING, cheering);
  // Chidi's sad time runs on to 13.7, but Papa stops thinking at 13.1, when he starts to speak.
  papa.pose({
    x: 150,
    y: 628,
    k: 1.95,
    look: 0.6,
    blink: blinkAt(t, 3.3, 1),
    face: t >= cue('go').at ? 'happy' : isSad(t) && t < advice ? 'think' : 'smile',
    mouth: talking(t, 'papa'),
    arms: { l: arm('l'), r: arm('r') },
  });
}
