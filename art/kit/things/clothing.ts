// Both fit a foot: `shoes: [sock(), 'bare']`.

import type { Colour } from '../../../src/rules/media/characters.ts';
import { box, join, oval } from '../form.ts';
import { type Drawing, mark, motif, shape } from '../pen.ts';

/**
 * The band and the toe patch are larger than the sock and are clipped to its outline, so they meet
 * its edge.
 */
export const sock = (paint: Colour = 'green'): Drawing =>
  shape(paint, 'M-12-50L12-50L12-20Q20-15 28-14C40-10 38 1 28 1L-6 1Q-17 0-14-14Z', {
    inside: motif('white', join(box(-14, -44, 28, 6, 0), oval(36, -6, 9, 12))),
  });

/**
 * The sole comes last and covers the lower edge of the leather.
 */
export const boot = (paint: Colour = 'brown'): Drawing => [
  shape(paint, 'M-16-54L15-54L14-24Q42-20 40-2L-16-2Z', {
    shade: 4,
    inside: mark('M5-44L15-44M5-36L15-36M5-28L15-28', 2, 'cream'),
  }),
  shape('iron', 'M-17-4L41-4L41 3L4 3L2 0L-2 3L-17 3Z'),
];
