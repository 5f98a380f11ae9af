/*
 * Gives each hair style as two layers, one to be painted behind the skull and one over it, so that
 * buns and knots can stick out from behind the head while the hairline still lies on the forehead.
 * Styles are functions because ribbons and cloths take their colour from the person. Knots, twists
 * and rows of curls are set out along arcs around (0, -8), a little above the middle of the head.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { between, type Point } from '../../../src/rules/media/point.ts';
import { bone, fluff, join, oval, ovals } from '../form.ts';
import { go, times } from '../geometry.ts';
import { HAIR, SHEEN } from '../paint.ts';
import { cover, type Drawing, mark, mirrored, motif, put, shape } from '../pen.ts';

/**
 * All spots go into one path of small arches, each 8 wide, so many curls cost a single mark.
 */
export const curls = (spots: readonly Point[]) =>
  mark(
    spots.map(([x, y]) => `M${x - 4} ${y + 1}Q${x} ${y - 5} ${x + 4} ${y + 1}`).join(''),
    1.8,
    SHEEN,
  );

const ball = (x: number, y: number, r: number) => [
  shape(HAIR, fluff(x, y, r, r, 11)),
  curls(times(5, i => go([x, y], i * 72 + 20, r * 0.56))),
];

const PARTED = 'M-49 2C-58-40-30-59 0-59C30-59 55-42 49-4C44-22 28-33 8-36C-14-34-38-24-43 2Z';

const LOW_CUT =
  'M-49 0C-56-36-32-56 0-56C32-56 54-38 48-10L42-26Q40-33 30-34Q4-37-24-33Q-34-31-35-22L-42 0Z';

const arc = (n: number, from: number, to: number, rx: number, ry: number): Point[] =>
  times(n, i => {
    // Dividing by n - 1 puts a point on both ends, so n must be at least 2. With n 5 from 116 to
    // 246 the angles are 116, 148.5, 181, 213.5 and 246.
    const [u, v] = go([0, 0], from + ((to - from) * i) / (n - 1), 1);
    return [u * rx, v * ry - 8];
  });

const bumps = (edge: Point[]) => {
  // After slice(1) the index i points to the edge point before `to`. The middle of the two is
  // pushed 12% further from the arc's centre to bend the curve outwards: a middle at (0, -58)
  // gives a control point at (0, -64).
  const bump = (to: Point, i: number) =>
    `Q${between([0, -8], between(edge[i]!, to, 0.5), 1.12)} ${to}`;
  return `M${edge[0]}${edge.slice(1).map(bump).join('')}L-38-22L-30-42L30-42Z`;
};
/**
 * The bumps close through the area that LOW_CUT fills, so joining the two leaves only the curly
 * outer edge.
 */
const lowCut = () => [
  shape(HAIR, join(LOW_CUT, bumps(arc(14, 120, 258, 50, 51)))),
  curls([...arc(9, 130, 252, 43, 43), ...arc(4, 158, 212, 40, 32)]),
];

/**
 * A new name needs an entry in both HAIR_HEIGHT and HAIR_STYLES, or the type check fails.
 */
export type HairStyle =
  'buns' | 'puff' | 'cornrows' | 'knots' | 'short' | 'twists' | 'afro' | 'grey' | 'gele' | 'scarf';

/** How far above the middle of the head a load lies. */
// biome-ignore format: a table
export const HAIR_HEIGHT: Record<HairStyle, number> = {
  buns: 62, puff: 98, cornrows: 58, knots: 70, short: 58, twists: 74, afro: 74, grey: 52, gele: 98, scarf: 68,
};

/** Each style gives what lies behind the skull and what lies over it. */
export const HAIR_STYLES: Record<
  HairStyle,
  (trim: Colour, isOld: boolean) => [behind: Drawing, over: Drawing]
> = {
  buns: trim => [
    [
      ball(-43, -52, 24),
      ball(43, -53, 23),
      mirrored(put(shape(trim, oval(0, 0, 15, 7)), { at: [37, -49], rot: 44 })),
    ],
    [shape(HAIR, PARTED), mark('M8-37Q7-48 3-58M-8-38Q-24-42-36-38M22-38Q30-40 36-36', 1.8, SHEEN)],
  ],
  puff: trim => [
    [ball(-4, -76, 31), shape(trim, oval(-3, -57, 24, 9))],
    [
      shape(HAIR, PARTED),
      mark('M8-38L2-57M-14-35Q-16-48-10-57M-33-24Q-36-44-22-54M28-32Q26-48 14-56', 1.8, SHEEN),
    ],
  ],
  // On each side three ovals make a braid, at 6, 16 and 26 along one direction, and two beads
  // carry it on at 38 and 49.
  cornrows: trim => [
    mirrored([
      shape(HAIR, join(...times(3, i => oval(...go([56, -22], 16, 6 + i * 10), 5.5)))),
      [38, 49].map((far, i) => shape(i ? 'white' : trim, oval(...go([56, -22], 16, far), 4.4))),
      ball(50, -34, 17),
    ]),
    [
      shape(HAIR, PARTED),
      mark(
        'M8-37L3-58M-8-35Q-14-48-12-57M-24-29Q-32-42-27-51M-37-16Q-46-28-42-38M23-33Q24-46 18-55M37-24Q40-36 34-46',
        2,
        SHEEN,
      ),
    ],
  ],
  knots: () => [
    arc(5, 116, 246, 62, 60).map(([x, y]) => shape(HAIR, fluff(x, y, 12, 12, 6))),
    [shape(HAIR, PARTED), mark('M-20-32L-20-54M22-34L20-54M-38-16L-48-32M40-22L45-32', 1.8, SHEEN)],
  ],
  short: () => [[], lowCut()],
  // Each twist is drawn only from 0.6 of the way to its tip; the skull, painted later, covers the
  // inner end.
  twists: () => [
    arc(9, 118, 250, 64, 66).map(tip => shape(HAIR, bone(between([0, -8], tip, 0.6), tip, 5, 4.5))),
    [shape(HAIR, LOW_CUT), curls(arc(7, 134, 246, 42, 38))],
  ],
  grey: () => [
    [],
    shape('zinc', join(fluff(-44, -16, 10, 17, 7, 0.25), fluff(45, -20, 6, 13, 6, 0.25))),
  ],
  // The big ball lies behind the skull, so a second piece must bring the hair over the forehead;
  // the mark repeats only that piece's hairline.
  afro: () => [
    shape(HAIR, fluff(-2, -24, 58, 50, 17, 0.1)),
    [
      cover(HAIR, 'M-54-4C-66-82 62-82 53-8L48-10Q42-30 24-33Q0-37-24-32Q-40-26-44-4Z'),
      mark('M48-10Q42-30 24-33Q0-37-24-32Q-40-26-44-4', 3),
      curls([...arc(9, 115, 252, 52, 56), ...arc(6, 138, 228, 44, 38)]),
    ],
  ],
  gele: trim => [
    [
      shape(trim, 'M8-70C18-104 50-116 76-108C68-96 70-88 80-78C74-56 56-44 40-40Z', {
        inside: mark('M30-62Q44-92 68-98M40-54Q56-66 72-76', 2.2),
      }),
      shape(trim, 'M-46-10C-74-22-92-50-88-80C-56-108-4-112 34-92C50-76 54-50 46-26Z', {
        shade: 8,
        inside: [
          mark('M-82-56C-56-92 8-100 44-72M-68-32C-56-74 12-88 50-52', 2.2),
          mark('M-88-70C-56-100 4-106 42-82', 3.4, 'yellow'),
        ],
      }),
    ],
    [
      shape(
        trim,
        'M-50 0C-62-44-32-66 2-66C34-66 58-44 49-8C40-24 26-31 10-34C-16-30-38-20-50 0Z',
        { shade: 6 },
      ),
      mark('M10-34Q-8-50-30-56M-50-22Q-30-40-6-44M10-46Q32-44 50-28', 2.2),
    ],
  ],
  // `isOld` changes only the tufts at the sides, which turn zinc.
  scarf: (trim, isOld) => [
    shape(
      trim,
      join(
        'M-44-34C-66-62-88-52-84-36C-72-26-56-28-44-34Z',
        'M-46-30C-76-30-86-10-74-2C-60-4-50-16-46-30Z',
      ),
    ),
    [
      shape(
        isOld ? 'zinc' : HAIR,
        join(fluff(-42, -15, 9, 13, 6, 0.25), fluff(44, -20, 6, 10, 5, 0.25)),
      ),
      shape(trim, 'M-52-16C-62-54-28-70 2-70C34-70 58-52 50-22C24-40-24-40-52-16Z', {
        shade: 6,
        inside: motif('cream', ovals('-34-44 -12-56 12-46 32-50', 4.5)),
      }),
    ],
  ],
};
