/*
 * Builds school props as layered drawings, each in its own coordinates, for a page or another prop
 * to place and scale. Later layers cover earlier ones, so frames and walls come before what lies
 * on them. The pieces can be combined: the school's sign is the blackboard with the chalked
 * letters, made small.
 */
import { bone, box, join } from '../../../kit/form.ts';
import { times } from '../../../kit/geometry.ts';
import { type Drawing, mark, mirrored, motif, put, shape, tint } from '../../../kit/pen.ts';
import { openBook } from '../../../kit/things/books.ts';

/** Hangs on the wall of `hall`, 400 by 230 about (0, 0). */
export const blackboard = (writing?: Drawing): Drawing => [
  shape('wood', box(-200, -115, 400, 230, 6)),
  shape('#3F7A60', box(-187, -102, 374, 204)),
  writing,
];

/**
 * Three letters in one stroke 10 wide. Their points stay within 150 across and 72 up or down,
 * inside the board's 187 and 102.
 */
export const chalkedAbc = (): Drawing =>
  mark(
    'M-150 50L-112-50L-74 50M-138 18L-86 18' +
      'M-36 50L-36-50C30-54 30-2-30-2C40-4 40 54-36 50' +
      'M132-32C104-72 54-46 54 0C54 46 104 72 132 32',
    10,
    'white',
  );

export const chalk = (): Drawing => shape('white', bone([0, 0], [30, -14], 5));

/** Held at (0, 0) and tipped so that its bare floor is seen. With a raised lid it would be a laptop. */
export const emptyChalkBox = (): Drawing => [
  shape('amber', 'M14-66L-14-84L-32-28L0-10ZM106-66L134-84L152-28L120-10Z'),
  shape('wood', 'M14-66L106-66L120-10L0-10Z', {
    inside: [
      motif('wood-light', 'M24-42L96-42L106-6L14-6Z'),
      mark('M14-66L24-42L96-42L106-66M24-42L15-10M96-42L105-10', 2),
    ],
  }),
  shape('yellow', box(0, -10, 120, 36, 2)),
];

/** Three books, 130 wide, with an open one on top. */
export const bookPile = (): Drawing => [
  (['blue', 'leaf', 'purple'] as const).map((paint, i) =>
    put([shape(paint, box(-64, -20, 128, 20, 5)), motif('white', box(-50, -15, 114, 10, 0))], {
      at: [(i % 2) * 8, -20 * i],
    }),
  ),
  put(openBook(), { at: [0, -98], k: 0.85 }),
];

/**
 * Stands on y 0. The roof comes after the wall and overlaps its top by 6, so no gap shows. The
 * sign is 230 * 0.36, or about 83, high and centred at -184, so it ends near -143, clear of the
 * door's top at -126.
 */
export const schoolHouse = (): Drawing => [
  mark('M-250 0L-250-340', 5, 'iron'),
  shape('white', box(-250, -340, 96, 56, 0), {
    inside: motif('leaf', join(box(-250, -340, 32, 56, 0), box(-186, -340, 32, 56, 0))),
  }),
  shape('gold', box(-200, -180, 400, 180), { inside: tint('clay', box(-200, -36, 400, 36), 0.5) }),
  shape('zinc', 'M-180-250L180-250L226-174L-226-174Z', {
    inside: mark(times(13, i => `M${i * 28 - 168}-250L${i * 35 - 210}-174`).join(''), 2, 'metal'),
  }),
  shape('wood-dark', box(-34, -126, 68, 126)),
  mirrored([shape('sky', box(70, -130, 96, 66)), mark('M118-130L118-64M70-97L166-97', 3, 'wood')]),
  put(blackboard(chalkedAbc()), { at: [0, -184], k: 0.36 }),
];
