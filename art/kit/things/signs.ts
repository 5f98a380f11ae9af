// What is not seen but heard, felt or moving. Each has (0, 0) in its middle or where it comes from.

import type { Colour } from '../../../src/rules/media/characters.ts';
import { fluff, join, oval, ovals } from '../form.ts';
import { go, times } from '../geometry.ts';
import { arrange, type Drawing, mark, shape, solid } from '../pen.ts';

export const smell = (): Drawing =>
  mark('M-20 0C-34-20-6-34-20-58M4-6C-10-26 18-40 4-64M28 0C14-20 42-34 28-58', 3.4, 'cloud-dark');
/** Behind something that moves to the right. */
export const speed = (): Drawing => mark('M0-22L-44-22M-10 0L-70 0M0 22L-40 22', 3);
/** Beside something that shakes or wags. */
export const flutter = (): Drawing => mark('M0-26Q14 0 0 26M18-18Q28 0 18 18', 3);
/** Sound that goes to the right. */
export const noise = (): Drawing => mark('M6-14Q16 0 6 14M22-26Q40 0 22 26M40-38Q64 0 40 38', 3.4);
/** Air that rushes to the right. */
export const gust = (): Drawing => [
  mark('M0-6Q30-12 52-36M4 0L62-4M0 6Q30 10 54 26', 3),
  shape(
    'white',
    join(
      fluff(96, -8, 28, 20, 7, 0.22),
      fluff(74, -54, 17, 13, 6, 0.22),
      fluff(78, 38, 16, 12, 6, 0.22),
    ),
  ),
];
export const bang = (): Drawing =>
  shape('yellow', `M${times(16, i => go([0, 0], i * 22.5, i % 2 ? 17 : 36 + (i % 4) * 3))}Z`);
export const snores = (): Drawing =>
  mark('M0-14L14-14L0 0L14 0M22-44L42-44L22-24L42-24M50-84L78-84L50-56L78-56', 4.4, 'navy');
export const notes = (): Drawing => [
  mark('M9 0L9-42L43-52L43-10M9-32L43-42M77-44L77-84Q82-70 94-68', 3.6),
  solid(ovals('0 0 34-10 68-44', 10, 8)),
];
export const questionMark = (): Drawing => [
  mark('M-16-46C-16-72 20-72 18-48C16-36 0-36 0-20', 7, 'navy'),
  solid(oval(0, -2, 5), 'navy'),
];
export const drop = (paint: Colour = 'water'): Drawing =>
  shape(paint, 'M0-14C10 0 9 8 0 8C-9 8-10 0 0-14Z');

export const splash = (paint: Colour = 'water'): Drawing => [
  shape(
    paint,
    'M-44 0Q-48-24-70-38Q-42-42-28-22Q-30-48-20-62Q-6-46 0-26Q8-50 24-60Q30-42 26-22Q42-42 70-36Q48-24 44 0Q0 10-44 0Z',
  ),
  arrange([
    [-56, -66, 0.8, drop(paint), { rot: 146 }],
    [2, -82, 0.8, drop(paint), { rot: 180 }],
    [58, -66, 0.8, drop(paint), { rot: -146 }],
  ]),
];

/** A blob of jam or mud that runs down. */
export const blob = (paint: Colour = 'mud'): Drawing => shape(paint, BLOB);

/** A blob that is black in line, for a story that turns on it. */
export const darkBlob = (paint: Colour): Drawing => solid(BLOB, paint);

const BLOB =
  'M-26-4C-28-20 0-22 12-16C30-18 32 0 22 4C24 20 10 20 10 8C6 6 2 6 0 8C2 30-16 30-14 8Q-26 8-26-4Z';

/** What somebody thinks of stands about (0, 0); the small bubbles lead down to the left. */
export const thought = (content?: Drawing): Drawing => [
  shape('white', join(fluff(0, 0, 110, 80, 11, 0.12), oval(-98, 92, 14), oval(-124, 120, 8))),
  content,
];
