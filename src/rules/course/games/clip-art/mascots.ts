/*
 * Draws the four figures ugo, odum, enyi and dez as SVG text about (0, 0), each joined from parts
 * in painting order. In odum twelve brown discs stand 30 degrees apart at a distance of 18; a
 * brown circle of radius 19 without a stroke then hides their inner outlines, and the yellow face
 * lies on top. In dez the legs, tail and head come before the shell, which covers their inner
 * ends.
 */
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

/**
 * The brown is also written straight into the fill attribute of odum's plain circle, so it must be
 * a value that SVG accepts as a colour. That circle names no centre and relies on the default of
 * (0, 0).
 */
const { yellow, orange, brown, green, blue, navy, pink, wood, sand, cream, white } = PAINT;

/** The three animals of the phonics team and their friend the tortoise. */
export const MASCOTS = {
  ugo: [
    line('M-2 12L-4 22M-8 22h8M6 12L6 22M2 22h8', orange),
    shape(navy, 'M-10-1L-25.5-8-22-2-25.5 3-10 8Z'),
    shape(yellow, 'M17-16L25.5-12 17-8.5Z'),
    shape(blue, 'M-14 0C-8-4-2-4 0-12 2-24 19-24 19-11 21 6 12 14 2 14-6 14-12 8-14 0Z'),
    patch(cream, 'M17.5-4C17 6 11 12 4 12.5 10 8 11 0 17.5-4Z'),
    shape(navy, 'M8-2C2-7-6-1-13 0-8 9 6 10 8-2Z'),
    dot(11.5, -14, 3.2, white),
    dot(12, -14, 2),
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
    shape(green, 'M-20 0C-20-14.5-2-16 7-11V18H0V9H-7V18H-16V8C-19 6.5-20 3.5-20 0Z'),
    shape(
      green,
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
