import type { Arm } from './poses.ts';

/** A fist at a point measured from where the figure stands. */
export const gripAt = (x: number, y: number): Arm => ({ at: [x, y], hand: 'fist' });
