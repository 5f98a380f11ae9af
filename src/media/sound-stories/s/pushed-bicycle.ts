/*
 * Joins bicycle, basket and Ada into one figure that is placed by her x alone. The bicycle stays
 * 190 behind her and the basket moves with it.
 */
import type { ArmPose } from '../../../rules/media/rig/arms.ts';
import { type CharacterPose, makeCharacter } from '../../stage/character/character.ts';
import { bicycle } from '../../stage/props/bicycle.ts';
import { mangoBasket } from './props.ts';

const GROUND = 610;

/** Ada with her bicycle behind her, one hand on its handlebar whatever else she does. */
export function pushedBicycle(world: Element) {
  const bike = bicycle(world);
  const basket = mangoBasket(world);
  const ada = makeCharacter(world, 'ada');
  return {
    valve: bike.valve,
    pose(x: number, flat: number, fields: CharacterPose, freeArm: ArmPose) {
      const bikeX = x - 190;
      // Roll follows x, so the wheels turn only while she moves.
      bike.pose({ x: bikeX, y: GROUND, k: 2, roll: 1.2 * x, flat });
      basket.set(bikeX + 62, 426, 1.6);
      const body = { x, y: GROUND, k: 2.4, ...fields };
      const grip = ada.toGrip([bikeX + 48, 408], body);
      // The arms come last, so arms given in `fields` would be replaced.
      ada.pose({ ...body, arms: { l: { to: grip, elbow: 'down' }, r: freeArm } });
    },
  };
}

export function swingingArm(walk: number): ArmPose {
  return { a: 14 + 12 * Math.sin(walk), b: 8 };
}
