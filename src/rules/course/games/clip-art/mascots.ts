import {
  ART_INK,
  bothSides,
  disc,
  dot,
  line,
  oval,
  PAINT,
  patch,
  shape,
  tube,
  turned,
} from './pen.ts';

const { yellow, orange, brown, green, purple, pink, wood, sand, cream, white } = PAINT;

/** The three animals of the phonics team and their friend the tortoise, in their big-screen colours. */
export const MASCOTS = {
  ugo: [
    line('M-6 24v4M-10 28h7M6 24v4M3 28h7', orange),
    shape(green, 'M-4-24C-6-30-2-31 0-27 3-32 7-30 4-24Z'),
    bothSides(shape(green, 'M14-4C26-4 26 10 18 18 14 12 13 4 14-4Z')),
    oval(green, 0, 1, 18, 24),
    oval(cream, 0, 14, 10, 8),
    oval(cream, 0, -8, 15, 13),
    bothSides(disc(white, 6.5, -9, 5.5) + dot(5.5, -8.5, 2.4)),
    shape(orange, 'M-5-3H5L0 5Z'),
  ].join(''),
  odum: [
    bothSides(disc(yellow, 14, -18, 6)),
    Array.from({ length: 12 }, (_, i) => turned(i * 30, 0, 0, disc(brown, 0, -18, 7))).join(''),
    `<circle fill="${brown}" stroke="none" r="19"/>`,
    disc(yellow, 0, 1, 16),
    bothSides(dot(6.5, -3, 2.2)),
    oval(cream, 0, 9, 8, 5.5),
    patch(ART_INK, 'M-3.5 3.5H3.5L0 8Z'),
    line('M0 8Q-1 11-4 10.5M0 8Q1 11 4 10.5'),
  ].join(''),
  enyi: [
    line('M-20-2Q-24.5 3.5-21.5 9'),
    shape(purple, 'M-20 0C-20-14.5-2-16 7-11V18H0V9H-7V18H-16V8C-19 6.5-20 3.5-20 0Z'),
    shape(
      purple,
      'M2-7C3.5-17 20-17 20.5-4.5 21 3.5 17 7 18 11.5 19 14.5 21.5 13.5 21.5 11L23.5 11C24.5 18 13.5 20 12.5 11.5 12.5 7 11 5.5 7 3.5Z',
    ),
    shape(pink, 'M5.5-11.5C-5.5-14.5-8 0-2 5.5 3.5 6.5 8 0 8-8Z'),
    shape(white, 'M11.5 6.5Q13.5 10 17 10L14.5 4.5Z'),
    dot(14.5, -5.5, 1.5),
  ].join(''),
  dez: [
    tube(wood, 7, [-11.5, 8], [-12.5, 13.5]),
    tube(wood, 7, [7, 8], [8, 13.5]),
    shape(wood, 'M-16 7L-23.5 10-16 11Z'),
    shape(
      wood,
      'M9 9C13.5 7 11.5-3.5 16-7 21.5-10 25-4.5 23.5-1 20.5 2.5 18 2.5 17 6.5 15.5 11 11.5 11.5 9 11.5Z',
    ),
    shape(brown, 'M-18 9C-18-20 12.5-20 12.5 9Z'),
    shape(sand, 'M-7-4.5L-2.5-9 2.5-4.5 1 2.5H-5.5Z'),
    line('M-7-4.5L-14.5-2.5M-5.5 2.5L-8 9M1 2.5L3.5 9M2.5-4.5L10-3.5M-2.5-9V-12.5'),
    dot(19, -3.5, 1.5),
    line('M18 1Q20.5 1.5 22.5 0'),
  ].join(''),
};
