import type { Point } from '../../../src/rules/media/point.ts';

export type Hand = 'open' | 'rest' | 'fist' | 'point';

/** The wrist goes to a point; an arm grows by up to a third to get there. */
export type Reach = (
  | { /** From the neck, in a child's measures: adults reach further. */ to: Point }
  | { /** From the middle of the head, turning with it. */ toFace: Point }
  | { /** From where the figure stands. */ at: Point }
) & {
  hand: Hand;
  /** The direction of the hand; that of the forearm when not given. */
  way?: number;
  /** -1 bends the elbow to the other side. */
  bend?: 1 | -1;
  /** The direction of the upper arm, for a hand close to its shoulder: the arm comes towards us. */
  upper?: number;
  thumbDown?: boolean;
};

export type Arm = readonly [upper: number, lower: number, hand: Hand, wrist?: number] | Reach;
export type Leg = readonly [thigh: number, shin: number, toesDown?: number];

/** Limbs are given as directions, the near one first. */
export interface Pose {
  legs: readonly [near: Leg, far: Leg];
  near: Arm;
  far: Arm;
  /** Of the trunk, forwards. */
  lean?: number;
  /** Of the head against the trunk; below 0 looks up. */
  tilt?: number;
  /** Above the ground. */
  lift?: number;
  farInFront?: boolean;
  crossed?: boolean;
  /** On the back, with the head to the left. */
  lying?: boolean;
}

// biome-ignore format: a table
const STANDING = [[1, -1], [25, -7]] as const;
// biome-ignore format: a table
const APART = [[-10, -5], [12, 5]] as const;
const HANGING: Arm = [-19, -8, 'rest'];
const FAR_HANGING: Arm = [15, 26, 'rest'];

// biome-ignore format: a table
export const POSES = {
  stand: { lean: -3, tilt: 4, legs: STANDING, near: HANGING, far: FAR_HANGING },
  walk: { lean: 4, legs: [[-16, -36, 22], [22, 12, -10]], near: [-36, -16, 'rest'], far: [22, 48, 'rest'] },
  run: { lean: 16, tilt: -11, lift: 22, legs: [[-36, -84, 96], [70, 24, -14]], near: [-82, -14, 'fist'], far: [52, 132, 'fist'] },
  jump: { lift: 36, tilt: -6, legs: [[-22, -52, 64], [46, -10, 40]], near: [-100, -132, 'open'], far: [100, 132, 'open'] },
  hop: { lift: 16, lean: 5, legs: [[-2, -8, 24], [78, 0, 10]], near: [-76, -104, 'open'], far: [84, 116, 'open'] },
  dance: { lean: 10, tilt: -18, legs: [[4, -20], [66, -6, 14]], near: [-76, -20, 'open', -40], far: [92, 150, 'open'] },
  recoil: { lean: -11, tilt: -3, legs: [[-4, -16], [22, 18, -20]], near: [-62, -150, 'open'], far: [58, 140, 'open'] },
  pull: { lean: -16, tilt: 8, legs: [[6, -20], [34, 30, -24]], near: { to: [52, 46], hand: 'fist' }, far: { to: [86, 34], hand: 'fist' } },
  bend: { lean: 44, tilt: -26, legs: [[6, -14], [24, -2]], near: [22, 44, 'rest'], far: [38, 58, 'rest'] },
  bow: { lean: 40, tilt: -8, legs: [[6, 4], [12, 8]], near: { to: [-14, 44], hand: 'rest' }, far: [30, 40, 'open'] },
  sit: { legs: [[82, -2], [84, 6]], near: [-14, 62, 'rest', 16], far: [26, 96, 'open', 24] },
  floor: { crossed: true, farInFront: true, legs: [[-80, 64, -6], [80, -64, -6]], near: [-30, -26, 'rest', 8], far: [30, 26, 'rest', -8] },
  sitUp: { lean: -4, legs: [[88, 88, -74], [102, 76, -66]], near: [-40, -26, 'rest', -50], far: [26, 66, 'rest'] },
  slide: { lean: -22, tilt: 12, legs: [[92, 92, -72], [122, 98, -80]], near: [-96, -136, 'open'], far: [104, 140, 'open'] },
  kneel: { legs: [[8, -90, 150], [20, -88, 150]], near: [-14, 24, 'rest'], far: [24, 56, 'rest'] },
  crouch: { lean: 20, tilt: -14, legs: [[76, -34], [92, -14]], near: [6, 62, 'rest'], far: [44, 76, 'rest'] },
  lie: { lying: true, tilt: 14, legs: [[-6, -4, 8], [2, -4, 14]], near: [-8, 40, 'rest'], far: [4, -2, 'rest'] },
  row: { lean: -10, tilt: 6, farInFront: true, legs: [[92, 70, -50], [102, 64, -50]], near: { to: [14, 62], hand: 'fist' }, far: { to: [48, 30], hand: 'fist' } },
  wave: { tilt: -5, legs: [[-7, -4], [8, 3]], near: [-48, 32, 'fist'], far: [84, 156, 'open'] },
  point: { lean: -3, tilt: 3, legs: STANDING, near: HANGING, far: [84, 100, 'point'] },
  reach: { lean: 7, tilt: -5, legs: APART, near: { to: [42, 54], hand: 'open' }, far: [70, 96, 'open'] },
  hold: { legs: STANDING, farInFront: true, near: { to: [8, 66], hand: 'rest', way: 90 }, far: { to: [66, 62], hand: 'rest', way: 130 } },
  show: { lean: -3, tilt: -2, legs: STANDING, near: HANGING, far: [46, 118, 'fist'] },
  cheer: { tilt: -5, legs: APART, near: [-112, -150, 'open'], far: [112, 150, 'open'] },
  shrug: { tilt: -8, legs: STANDING, near: [-34, -112, 'open'], far: [34, 112, 'open'] },
  hips: { legs: APART, near: [-52, 36, 'fist'], far: [52, -36, 'fist'] },
  clap: { tilt: -4, legs: STANDING, farInFront: true, near: { to: [-4, 46], hand: 'open', way: 166, upper: -32 }, far: { to: [34, 46], hand: 'open', way: 194, upper: 44, thumbDown: true } },
  carry: { legs: [[-12, -26, 14], [16, 8, -6]], near: [-28, -12, 'rest'], far: { toFace: [80, -30], hand: 'rest', way: 196 } },
  call: { lean: 7, tilt: -10, legs: APART, farInFront: true, near: { toFace: [-22, 62], hand: 'rest', way: 192, upper: -16, thumbDown: true }, far: { toFace: [42, 60], hand: 'rest', way: 160, upper: 44 } },
  hush: { legs: STANDING, farInFront: true, near: HANGING, far: { toFace: [17, 66], hand: 'point', way: 184, upper: 24 } },
  coverMouth: { legs: STANDING, farInFront: true, near: { toFace: [-16, 52], hand: 'rest', way: 130, upper: -28 }, far: { toFace: [32, 54], hand: 'rest', way: 230, upper: 38, thumbDown: true } },
  eat: { legs: STANDING, farInFront: true, near: HANGING, far: { toFace: [56, 58], hand: 'fist', way: 216, upper: 44 } },
  think: { lean: -3, tilt: -6, legs: STANDING, farInFront: true, near: { to: [14, 66], hand: 'rest' }, far: { toFace: [34, 76], hand: 'fist', way: 196, upper: 22 } },
} satisfies Record<string, Pose>;

export type PoseName = keyof typeof POSES;
