import type { PlainArm } from '../../../rules/media/rig/arms.ts';
import { SIGN, type Side } from '../../../rules/media/rig/limb.ts';

/** The action of the sound: the fists circle each other before the chest. */
export function rollingHand(side: Side, t: number, lead = 0): PlainArm {
  const angle = 2 * Math.PI * 1.4 * t + lead + (side === 'r' ? Math.PI : 0);
  return { to: [3 * SIGN[side] + 12 * Math.cos(angle), -86 + 12 * Math.sin(angle)], elbow: 'out' };
}
