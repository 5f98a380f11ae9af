import type { Point } from '../../../rules/media/point.ts';

export const GROUND = 640;
export const TABLE_TOP = 469.9;
export const BASKET: Point = [960, TABLE_TOP];

/** The radius of an orange, and the height of its middle when it lies on the ground. */
export const ORANGE = 22;
export const LYING = GROUND - ORANGE;

/** Where the spilt oranges stop rolling. The last is under the table. */
export const ROLLED_TO = [640, 705, 770, 985] as const;
export const POPS = ['p1', 'p2', 'p3'];

export const BACK_ON_THE_TABLE: Point = [868, TABLE_TOP - ORANGE];

/** Where the big orange changes hands: above the table's oranges, not before them. */
export const HAND_OVER: Point = [892, 384];
