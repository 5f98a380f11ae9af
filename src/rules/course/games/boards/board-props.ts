// What only the pictures of the boards need, and so has no place in the catalogue of figures.
import { artText } from '../clip-art/clip-art.ts';
import {
  bothSides,
  box,
  disc,
  dot,
  line,
  moved,
  oval,
  PAINT,
  patch,
  shape,
  turned,
} from '../clip-art/pen.ts';

const { red, orange, yellow, lime, green, sky, blue, navy, brown, wood, cream, white, grey, coal } =
  PAINT;

/** The catalogue's bag, wide open. */
export function openBag(contents = ''): string {
  return [
    bothSides(shape(navy, 'M15-10C27-10 27 16 17 18L17 13C22 10 22-4 15-5Z')),
    oval(sky, 0, -15, 21, 12),
    oval(coal, 0, -11, 15, 7),
    contents,
    shape(blue, 'M-21-15C-19-1 19-1 21-15L18 19Q18 24 13 24H-13Q-18 24-18 19Z'),
    box(yellow, -12, 3, 24, 16, 3),
    line('M-12 8H12M6 8v4'),
  ].join('');
}

export const BANKNOTES = [-34, 34, 0]
  .map(angle => turned(angle, 0, 0, box(lime, -7, -32, 14, 28, 1) + disc(green, 0, -21, 3.5)))
  .join('');

export function coin(x: number, y: number): string {
  return disc(yellow, x, y, 20) + artText('₦', x, y + 10, 28);
}

/** A cob without its husk, held across the mouth with a bite out of it. */
export const BITTEN_COB =
  shape(yellow, 'M-12-4H-5Q0 1 5-4H12C17-4 17 5 12 5H-12C-17 5-17-4-12-4Z') +
  line('M-11-2V3M-6-1V3M0 1V3M6-1V3M11-2V3', orange);

export const FIRE =
  shape(orange, 'M-16 8C-22 0-16-4-15-10L-8-3C-7-9-3-12 0-16 3-12 7-9 8-3L15-10C16-4 22 0 16 8Z') +
  patch(yellow, 'M-7 7C-9 1-3-1 0-7 3-1 9 1 7 7Z') +
  box(brown, -22, 7, 44, 5, 2.5);

export const ROAD =
  patch(grey, 'M0 150H320V200H0Z') +
  line('M10 184h36M82 184h36M154 184h36M226 184h36M298 184h22', white);

export const EGG_SHELL = shape(cream, 'M-10 0C-10-17 10-17 10 0L6-4 3 1-1-4-5 1Z');

const TOMATOES = [
  [-11, -4],
  [0, -4],
  [11, -4],
  [-5.5, -13],
  [5.5, -13],
]
  .map(([x, y]) => disc(red, x!, y!, 6) + dot(x!, y! - 3.5, 1.8, green))
  .join('');

const YAM =
  shape(brown, 'M-20 2C-14-6 0-6 16-6V6C0 7-14 7-20 2Z') +
  oval(cream, 16, 0, 3, 6) +
  line('M-8-1v3M0-3v3M7 0v3');

/** A table with a basket of tomatoes and two yams. */
export const MARKET_TABLE = [
  bothSides(box(brown, 36, 0, 5, 24)),
  box(wood, -47, -2, 94, 6, 1),
  moved(
    -24,
    -13,
    TOMATOES + shape(PAINT.sand, 'M-19-3H19L14 11H-14Z') + line('M-8-3V11M0-3V11M8-3V11', wood),
  ),
  moved(24, -8, YAM),
  moved(22, -19, YAM),
].join('');
