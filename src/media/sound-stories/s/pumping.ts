/*
 * Builds the pumping scene once, then redraws it for a given time. One stroke value drives the
 * handle, the lean and the knees together, while a slower ramp fills the tyre. Within a frame the
 * bicycle is posed first, since its valve position feeds the air puffs and the pump's hose.
 */
import { crouch } from '../../../rules/media/rig/legs.ts';
import { blinkAt, bump, ramp } from '../../../rules/media/timing.ts';
import { type CharacterPose, makeCharacter } from '../../stage/character/character.ts';
import { airPuffs } from '../../stage/effects.ts';
import type { Draw } from '../../stage/kit.ts';
import { bicycle } from '../../stage/props/bicycle.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { mangoBasket, pump } from './props.ts';

const THUDS = ['k1', 'k2', 'k3', 'k4', 'k5', 'k6'];
const GROUND = 650;
const PUMP_X = 560;

/** Six strokes of the pump fill the tyre. */
export function pumping(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 125],
    // biome-ignore format: a table.
    clouds: [[300, 170, 1, 6], [900, 130, 0.8, 4]],
  });
  const puffs = el(world, 'g');
  const bike = bicycle(world);
  mangoBasket(world).set(880, 390, 2.1);
  const floorPump = pump(world);
  const ada = makeCharacter(world, 'ada');

  return t => {
    // The pump cues share one value by taking the largest bump, so neighbouring strokes never add
    // up to more than one full stroke.
    const stroke = Math.max(...THUDS.map(name => bump(t, cue(name).at - 0.12, 0.5)));
    const filled = ramp(t, cue('k1').at, cue('k6').at + 0.5);
    bike.pose({ x: 800, y: GROUND, k: 2.6, flat: 0.85 * (1 - filled) });
    const from = bike.valve();
    const lastAir = { t0: 20.7, t1: cue('k1').at - 0.3, every: 0.16, life: 0.9, size: 13 };
    airPuffs(puffs, t, { from, dir: [-120, -50], ...lastAir });

    // At rest the handle is at 205 and at a full stroke at 135, still above the barrel top at 108.
    const height = 205 - 70 * stroke;
    floorPump.pose(PUMP_X, GROUND, height, from);
    // She leans in and bends her knees: upright, her far hand could not follow the handle down.
    const body: CharacterPose = {
      x: 460,
      y: GROUND,
      k: 2.6,
      tilt: 5 + 5 * stroke,
      squash: 0.25 * stroke,
      ...crouch(0.45 * stroke),
    };
    // The grip is worked out for the same body that is posed below; with a different one her hands
    // would leave the handle.
    const [x, y] = ada.toGrip(floorPump.hand(PUMP_X, GROUND, height), body);
    ada.pose({
      ...body,
      blink: blinkAt(t, 3.7, 0.4),
      face: filled > 0.95 ? 'happy' : 'smile',
      arms: { l: { to: [x - 4, y], elbow: 'down' }, r: { to: [x + 4, y], elbow: 'down' } },
    });
    film(t);
  };
}
