import type { Colour } from '../../../src/rules/media/characters.ts';
import { oval } from '../form.ts';
import { type Drawing, mark, motif, put, shape } from '../pen.ts';

/** Its skin is 140 above the ground. */
export const drum = (paint: Colour = 'clay'): Drawing => [
  shape(paint, 'M-62-138C-72-80-46-44-36-26L-44-4Q0 8 44-4L36-26C46-44 72-80 62-138Z', {
    shade: 10,
    inside: [
      mark('M-62-120L-44-58L-30-112L-14-52L0-110L14-52L30-112L44-58L62-120', 3, 'cream'),
      motif('gold', 'M-60-62Q0-44 60-62L60-50Q0-32-60-50Z'),
    ],
  }),
  shape('drum-skin', 'M-64-140L-65-122Q0-98 65-122L64-140Z'),
  shape('drum-skin', oval(0, -140, 64, 17)),
];

/** A long horn, blown at (0, 0); its mouth is at (176, -62). */
export const horn = (): Drawing => [
  shape('cream', 'M0-5C60 4 116-16 150-88L202-38C140 26 60 22 0 5Z', {
    shade: 6,
    inside: mark('M54-6L52 22M104-26L120 14M116-36L136 6', 4, 'clay'),
  }),
  put(shape('wood-dark', oval(0, 0, 37, 14)), { at: [176, -63], rot: 44 }),
];
