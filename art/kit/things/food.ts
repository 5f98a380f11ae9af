/*
 * Builds pictures of food as lists of filled outlines, where later shapes are painted over earlier
 * ones. The order therefore matters: a plate comes before the cake on it, and icing comes after
 * the wall whose top edge it hides. The outlines are fixed path strings in which y grows
 * downwards, so heights are negative.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { bone, fluff, oval } from '../form.ts';
import { times } from '../geometry.ts';
import { darker } from '../paint.ts';
import { type Drawing, mark, mirrored, motif, put, shape } from '../pen.ts';
import { plate } from './kitchen.ts';

export const crumb = (): Drawing => shape('cake', fluff(0, 0, 5, 4, 4, 0.3));

export function eatenCake(): Drawing {
  // The left wall is that of `cake`, and the right edge is the ragged bite. The icing also keeps
  // its left end from `cake`, so the uneaten part matches in both pictures.
  const side = 'M-58-64L-58-14Q-30-2 8-4C-4-14 4-24 12-26C2-36 10-48 20-48C14-58 22-66 26-72Z';
  return [
    shape('white', oval(0, -8, 80, 15)),
    shape('gold', 'M0-70L44-74C34-62 38-54 48-50C38-40 42-32 52-28C44-22 46-16 50-12L0-4Z'),
    shape('cake', side, { inside: motif('cream', 'M-60-34Q-30-22 20-26L20-18Q-30-14-60-26Z') }),
    shape(
      'icing',
      'M-60-66C-58-88 20-92 46-78C32-76 34-68 24-66C14-62 18-54 8-50C2-40-6-42-8-50C-14-38-26-40-28-50C-34-42-44-44-46-54C-54-46-62-52-60-66Z',
    ),
    shape('royal-red', oval(-14, -86, 9)),
    put(crumb(), { at: [62, -10] }),
  ];
}

/**
 * The cream layer runs to 60 on each side of a wall that ends at 58, so no bare strip is left at
 * the edges.
 */
export const cake = (): Drawing => [
  plate(),
  shape('cake', 'M-58-64L-58-14Q0 4 58-14L58-64Z', {
    inside: motif('cream', 'M-60-36Q0-18 60-36L60-28Q0-10-60-28Z'),
  }),
  shape(
    'icing',
    'M-60-66C-58-92 58-92 60-66C62-52 52-46 46-54C42-40 30-40 26-50C20-36 6-38 2-48C-6-36-22-38-26-50C-34-42-44-44-46-54C-54-46-62-52-60-66Z',
  ),
  shape('royal-red', oval(0, -84, 9)),
];

export const cakeSlice = (): Drawing => [
  shape('gold', 'M-28-26L28-30L28-2L-28 0Z', {
    inside: motif('cream', 'M-30-16L30-19L30-13L-30-10Z'),
  }),
  shape('icing', 'M-29-26L12-46Q28-42 29-29Z'),
];

/**
 * Stands on y 0 although its lower control points are at y 5: the curve is lowest halfway, at (-15
 * + 15 + 15 - 15) / 8 = 0.
 */
export const egg = (): Drawing =>
  shape('cream', 'M0-42C12-42 18-22 17-15C16 5-16 5-17-15C-18-22-12-42 0-42Z');

/** Lies about its middle. */
export const yam = (): Drawing => [
  shape(
    'yam-skin',
    'M-92 6C-82-20-44-22-14-26C20-34 60-34 76-24L78 24C50 34 20 26-10 26C-44 28-70 24-92 6Z',
    {
      shade: 7,
      inside: mark(
        'M-58-10Q-54-2-58 6M-30 4Q-26 12-30 20M-8-20Q-3-10-8-2M20 2Q25 10 20 20M44-24Q49-14 44-6',
        2,
      ),
    },
  ),
  mark('M-92 6L-108 12M-50-19L-54-30M-4 26L-8 37M30-30L33-40M44 28L48 38', 2),
  shape('yam', oval(77, 0, 12, 24)),
];

/** A cob, held at its stalk. */
export const corn = (paint: Colour = 'yellow'): Drawing => [
  shape(paint, bone([0, -20], [0, -84], 17, 11, 4), {
    inside: mark(
      `M-6-100L-7 0M6-100L7 0${times(7, i => `M-20 ${-24 - i * 10}L20 ${-24 - i * 10}`).join('')}`,
      1.5,
      darker(paint, 0.45),
    ),
  }),
  mirrored(shape('green', 'M0 10C24 2 22-30 34-56C10-46 0-20 0 10Z')),
];

/**
 * The stalk comes first because it starts inside the body, which then covers its lower end.
 */
export const pepper = (): Drawing => [
  mark('M-22-14Q-30-20-28-30', 4, 'leaf'),
  shape('royal-red', 'M-26-10C-22-26-6-16 6-14Q20-12 32-22C26 6-24 8-26-10Z'),
];
