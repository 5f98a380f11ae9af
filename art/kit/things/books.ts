/*
 * Draws books, open or closed, and a string of paper flags. Covers, pages and pictures are layered
 * from back to front, so the order in each list decides what stays visible.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { DEGREE } from '../../../src/rules/media/point.ts';
import { oval } from '../form.ts';
import { go, times } from '../geometry.ts';
import { lighter } from '../paint.ts';
import { type Drawing, mark, mirrored, motif, put, shape } from '../pen.ts';

/** Open towards us: lines on one page, a sun on the other. */
export function openBook(paint: Colour = 'red'): Drawing {
  return [
    shape(paint, 'M-62-36L62-36L62 44L0 48L-62 44Z'),
    mirrored(shape('white', 'M1-34Q26-48 56-42L56 36Q26 30 1 42Z')),
    motif('yellow', oval(29, -4, 10)),
    mark(
      times(8, i => `M${go([29, -4], i * 45, 15)}L${go([29, -4], i * 45, 20)}`).join(''),
      2.2,
      'orange',
    ),
    mark('M-46-24Q-28-26-12-20M-46-8Q-28-10-12-4M-46 8Q-28 6-12 12', 2.2),
  ];
}

/** Open away from us, as somebody reads it; about its middle. */
export const bookFromBehind = (paint: Colour = 'red'): Drawing => [
  shape('white', 'M-44-36Q-18-40 0-26Q18-40 44-36L44 0L-44 0Z'),
  shape(paint, 'M-50-30L0-22L50-30L50 30L0 38L-50 30Z', {
    inside: [mark('M0-22L0 38', 2.2), motif('yellow', oval(26, 2, 11))],
  }),
];

/**
 * The pages come first and reach 6 further right than the cover, which leaves a white edge
 * showing.
 */
export const closedBook = (paint: Colour = 'red'): Drawing => [
  shape('white', 'M-24-66L30-68L30-4L-24 0Z'),
  shape(paint, 'M-27-66L24-62L24 2L-27 0Z', {
    inside: [motif('cream', oval(0, -24, 11)), mark('M-14-50L14-48', 3, 'cream')],
  }),
];

/** Paper flags on a string from (0, 0) to the right. */
export function flags(width = 400): Drawing {
  // About one flag for every 70 of width: 400 gives 6.
  const count = Math.round(width / 70);
  const paints = ['red', 'yellow', 'teal', 'pink'] as const;
  const flag = (i: number) => {
    // The middle of each flag's equal share of the string, so none hangs at an end.
    const t = (i + 0.5) / count;
    // Follows the curve drawn below: its height at t is 160t(1 - t), and its slope serves as the
    // angle. With a width of 400 the first flag hangs at about (33, 12), turned by 19 degrees.
    return put(shape(lighter(paints[i % 4]!, 0.3), 'M-22 0L22 0L0 42Z'), {
      at: [t * width, 160 * t * (1 - t)],
      rot: ((1 - 2 * t) * 160) / width / DEGREE,
    });
  };
  return [mark(`M0 0Q${width / 2} 80 ${width} 0`, 2, 'brown'), times(count, flag)];
}
