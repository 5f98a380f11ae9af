import type { Colour } from '../../../src/rules/media/characters.ts';
import { box, ovals } from '../form.ts';
import { type Drawing, mark, shape } from '../pen.ts';

/** Two heaps of round fruit, 200 wide, that lie on (0, 0). */
export const fruitHeaps = (paint: Colour = 'orange'): Drawing =>
  shape(paint, ovals('-80-16 -42-16 -61-46 42-16 80-16 61-46', 19));

/** A trader's counter, 164 high and closed in front: `waistUp` at y -150 stands behind it. */
export const counter = (width = 220): Drawing =>
  shape('wood', box(-width / 2, -164, width, 164), {
    inside: mark(`M${-width / 2}-110L${width / 2}-110M${-width / 2}-56L${width / 2}-56`, 2),
  });
