import { rays } from '../form.ts';
import { type Drawing, mark, mirrored, partsOf, put } from '../pen.ts';
import { lamp } from './tools.ts';

/** The rays tell a burning lantern from a dark one in line, where the glow is left out. */
export const shiningLamp = (): Drawing => [
  lamp(),
  put(mirrored(mark(rays(3, 60, 84, 62, 118), 4, 'yellow')), { at: [0, -78] }),
];

/** The lantern without its flame; a thread of smoke rises beside the handle. */
export const deadLamp = (): Drawing => [
  partsOf(lamp())
    .filter(({ role, paint }) => role !== 'tint' && paint !== 'fire')
    .map(part => (part.paint === 'cream' ? { ...part, paint: 'rain-cloud' } : part)),
  mark('M0-42L0-54L5-60', 4),
  mark('M4-154C-20-190 30-200 12-232C2-250 16-266 30-262', 3.4, 'iron'),
];

/** For `holdsNear` and `holdsFar`: a lantern hangs from the hand. */
export const byItsHandle = (lantern: Drawing, k = 0.8): Drawing =>
  put(lantern, { at: [0, 182 * k], k });
