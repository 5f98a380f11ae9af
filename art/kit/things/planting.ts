// What is sown, and what comes of it.

import { oval, ovals, rays } from '../form.ts';
import { darker } from '../paint.ts';
import { arrange, type Drawing, mark, mirrored, put, scatter, shape, solid } from '../pen.ts';
import type { CAST } from '../people/cast.ts';
import { type Acting, person } from '../people/person.ts';
import { yam } from './food.ts';
import { mound } from './outdoors.ts';

/** About its middle, 90 wide. Without its fibres it would be a ball. */
export const hairyCoconut = (): Drawing => [
  mark(rays(22, 40, 50), 1.8),
  shape(darker('wood', 0.08), 'M-45 4C-45-34-8-50 36-36C56 4 36 45-4 45C-30 45-45 28-45 4Z', {
    shade: 7,
    inside: mark('M-34 8Q-30-14-16-26M-22 28Q-20 12-12 2M-4 36Q6 28 8 16M16 32Q28 22 32 8', 1.8),
  }),
  solid(ovals('8-22 25-18 14-6', 5)),
];

/** Loose grains of corn at "x y x y …". */
export const grainsAt = (places: string, k = 1): Drawing =>
  scatter(put(shape('yellow', 'M-5 8C-14-16 14-16 5 8Q0 12-5 8Z'), { k }), places);

/** Five yams, 330 wide and 140 high. */
export const pileOfYams = (): Drawing =>
  arrange([
    [0, -108, 0.85, yam(), { rot: -12 }],
    [-52, -66, 0.85, yam(), { rot: -6, flip: true }],
    [62, -66, 0.85, yam(), { rot: 6 }],
    [-80, -24, 0.85, yam(), { flip: true }],
    [84, -22, 0.85, yam()],
  ]);

/** A hole to plant in, 130 wide, with the soil that came out of it at its right. */
export const plantingHole = (): Drawing => [
  put(mound(), { at: [96, -2], k: 0.55 }),
  shape('mud', oval(0, 0, 66, 19), { inside: solid(oval(0, 4, 52, 13), darker('soil', 0.5)) }),
];

/** Kneels and holds something over a hole 150 before the knees. */
export const sowing = (who: keyof typeof CAST, seed: Drawing, acting: Acting = {}): Drawing => [
  put(plantingHole(), { at: [156, 0] }),
  person(who, 'kneel', {
    lean: 20,
    tilt: -8,
    gaze: [1, 1],
    near: [4, 20, 'rest'],
    far: { at: [122, -106], hand: 'rest', way: 70 },
    holdsFar: seed,
    ...acting,
  }),
];

/** A slim green stalk with two leaves, 110 high. */
export const cornShoot = (): Drawing => [
  mirrored(shape('green', 'M0-30C6-86 44-100 70-70C40-76 20-60 0-14Z')),
  shape('leaf', 'M-6 0C-8-50-10-84 2-116C12-84 8-50 6 0Z'),
];

/** A yam and the slices cut from it, on a dish 190 wide. Slices alone are taken for cakes. */
export const dishOfYam = (): Drawing => [
  shape('white', oval(0, -20, 95, 18)),
  put(yam(), { at: [-24, -40], k: 0.8, rot: 6 }),
  [60, 82].map((x, i) =>
    put([shape('yam-skin', oval(-5, 0, 17, 24)), shape('cream', oval(2, 0, 14, 23))], {
      at: [x, i * 3 - 35],
      rot: 14 + i * 18,
    }),
  ),
  shape('teal', 'M-95-20Q0 6 95-20Q70 10 0 10Q-70 10-95-20Z'),
];
