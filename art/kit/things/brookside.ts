// Water that people stand beside, and what they fish with.

import type { Point } from '../../../src/rules/media/point.ts';
import { bone, box, chain, oval, ovals } from '../form.ts';
import { times } from '../geometry.ts';
import { lighter } from '../paint.ts';
import { arrange, cover, type Drawing, mark, put, scatter, shape } from '../pen.ts';
import { WATER } from './outdoors.ts';
import { tuft } from './plants.ts';
import { drop } from './signs.ts';
import { waves } from './vehicles.ts';

/** Runs from the horizon down the right of the page; its left bank is near x 500. Stands at (0, 0). */
export const brookAtRight = (): Drawing => [
  shape(
    WATER,
    'M700 468C660 510 500 520 500 590C500 650 540 680 500 730L970 730L970 520Q860 500 830 470Z',
  ),
  // Without rows of waves the brook is a hill in line.
  arrange([
    [750, 520, 0.6, waves(240)],
    [740, 580, 0.7, waves(480)],
    [760, 644, 0.7, waves(540)],
  ]),
];

/** Land at the lower left of the river, as far as x 430. Stands at (0, 0). */
export const nearBank = (): Drawing => [
  shape(lighter('grass', 0.15), 'M-10 500Q220 490 330 560Q450 630 430 730L-10 730Z'),
  scatter(tuft(), '40 560 376 700'),
];

/** 230 wide, with a seat 80 high. */
export const riverRock = (): Drawing =>
  shape('stone', 'M-116 0L-104-44L-66-78L40-84L96-56L116 0Q0 14-116 0Z', {
    shade: 10,
    inside: mark('M-66-78L-54-46L-76-22M96-56L62-40L58-16', 2.2),
  });

/** Whatever is drawn below (0, 0), to a depth of 64, is under water. */
export const afloat = (swimmer: Drawing, width = 240): Drawing => [
  swimmer,
  cover(WATER, box(-width / 2, 40, width, 24, 0)),
  waves(width),
];

/** Falling drops at "x y x y …". */
export const dripsAt = (places: string, k = 1): Drawing => scatter(put(drop(), { k }), places);

/** Knotted string that fills a square about (0, 0), to be clipped to a net's outline. */
export function netting(reach: number, gap = 30, width = 2.2): Drawing {
  const string = (i: number) => {
    const x = i * gap - 2 * reach;
    return `M${x - reach} ${-reach}L${x + reach} ${reach}M${x + reach} ${-reach}L${x - reach} ${reach}`;
  };
  return mark(times(Math.round((4 * reach) / gap), string).join(''), width, 'navy');
}

/** Held at (0, 0); the hoop is about (170, 0), and `caught` is measured from the middle of the bag. */
export const hoopNet = (caught?: Drawing, above?: Drawing): Drawing => [
  shape('wood', bone([-30, 0], [80, 0], 5)),
  put(
    [
      shape('net', oval(0, -70, 92, 18)),
      above,
      shape('net', 'M-92-70Q0-40 92-70C104 20 60 72 0 72C-60 72-104 20-92-70Z', {
        inside: [caught, netting(104, 36)],
      }),
      mark('M-92-70C-88-44 88-44 92-70', 6, 'wood-dark'),
    ],
    { at: [170, 70] },
  ),
];

/** A throwing net, gathered in the hand at (0, 0); it hangs 150 down. */
export const gatheredNet = (): Drawing => [
  shape('net', 'M-6-8L6-8Q20 60 56 136Q0 158-56 136Q-20 60-6-8Z', {
    inside: put(netting(80, 24), { at: [0, 76] }),
  }),
  shape('orange', ovals('-52 139 -19 148 19 148 52 139', 7)),
];

/** Held at (0, 0); the line runs from the tip to `end`. */
export const rodAndLine = ([x, y]: Point, end: Point, sag = 0): Drawing => [
  mark(`M${x} ${y}L${end}`, 2),
  shape(
    'wood',
    chain(`-16 10 ${x * 0.4} ${y * 0.4 - sag} ${x * 0.75} ${y * 0.75 - sag} ${x} ${y}`, 5, 2.6),
  ),
];
