// The middle of a hat's lower edge is (0, 0): it can be worn (`hat`) or stand on the ground.

import type { Colour } from '../../../src/rules/media/characters.ts';
import { fluff, join, oval, ovals } from '../form.ts';
import { pointsOf } from '../geometry.ts';
import { darker } from '../paint.ts';
import { type Drawing, mark, motif, shape } from '../pen.ts';

/**
 * The button comes first: it spans y -53 to -45 and the dome peaks near -47, so only its upper
 * part shows. The peak comes last, over the dome, and points to the right.
 */
export const cap = (paint: Colour = 'blue'): Drawing => [
  shape(paint, oval(0, -49, 6, 4)),
  shape(paint, 'M-55 6C-60-62 56-66 54 0Q0-6-55 6Z', {
    shade: 6,
    inside: mark('M0-48Q-24-32-24 0M0-48Q22-32 24-2', 2),
  }),
  shape(darker(paint), 'M14-3Q60-18 102 4Q96 14 70 10Q40 2 14-3Z'),
];

/**
 * The crown of the hat is laid over the middle of the brim. The band is 56 wide to each side where
 * the crown has 52 at its foot, so it reaches both edges.
 */
export const brimmedHat = (paint: Colour = 'royal-red', band: Colour = 'yellow'): Drawing => [
  shape(paint, 'M-92 2Q-80-14 0-14Q80-14 92 2Q70 12 0 4Q-70 12-92 2Z'),
  shape(paint, 'M-52-8L-44-56Q-30-68 0-58Q30-68 44-56L52-8Q0-2-52-8Z', {
    shade: 7,
    inside: motif(band, 'M-56-26Q0-20 56-26L56 0L-56 0Z'),
  }),
];

/** The Igwe's red cap with its eagle feather. */
export const chiefCap = (): Drawing => [
  shape('white', 'M-40-20C-72-44-76-80-68-102C-44-84-32-54-40-20Z', {
    inside: mark('M-40-20Q-56-60-66-94', 1.8),
  }),
  shape('royal-red', 'M-52 4L-42-50Q0-60 42-50L52 2Q0-8-52 4Z', { shade: 8 }),
];

/**
 * The lower edge is hollow, rising to y -3.5 in the middle, and the middle jewel sits higher than
 * its neighbours to follow it.
 */
export const crown = (paint: Colour = 'yellow'): Drawing =>
  shape(paint, 'M-50 2L-60-56L-30-30L0-68L30-30L60-56L50 0Q0-8-50 2Z', {
    shade: 6,
    inside: motif('royal-red', ovals('-30-14 0-20 30-15', 5.5)),
  });

/**
 * The puff reaches down to about y -22 and the band starts near -31, so the band, drawn second,
 * hides the puff's lower edge.
 */
export const cookHat = (): Drawing => [
  shape('white', fluff(0, -54, 58, 32, 7, 0.2), { shade: 6 }),
  shape('white', 'M-48 2L-46-28Q0-34 46-28L48 0Q0-6-48 2Z'),
];

/** Long curls that leave a face free. */
export const wig = (paint: Colour = 'wood-dark'): Drawing => [
  shape(
    paint,
    join(
      fluff(0, -24, 60, 26, 11),
      fluff(-68, 86, 22, 110, 16, 0.12),
      fluff(74, 86, 19, 108, 16, 0.12),
    ),
  ),
  mark(
    pointsOf('-30-26 0-34 30-26 -68 20 -68 64 -68 108 -68 152 74 24 74 68 74 112 74 154')
      .map(([x, y]) => `M${x - 8} ${y}Q${x} ${y + 14} ${x + 8} ${y}`)
      .join(''),
    2.2,
  ),
];
