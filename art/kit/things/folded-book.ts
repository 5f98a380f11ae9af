import type { Colour } from '../../../src/rules/media/characters.ts';
import { type Drawing, shape } from '../pen.ts';

/** A little book, 90 by 110 about its middle, with a picture on its cover. */
export const foldedBook = (picture: Drawing, paint: Colour = 'cream'): Drawing => [
  shape('white', 'M-45-52L36-68L38-50L52-60L52 46L-45 55Z'),
  shape(paint, 'M-45-52L45-52L45 55L-45 55Z', { inside: picture }),
  shape('red', 'M-45-52L-37-52L-37 55L-45 55Z'),
];
