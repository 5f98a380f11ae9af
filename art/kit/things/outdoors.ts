/*
 * Draws the sky, weather, ground and buildings of outdoor scenes from outlines in which later
 * shapes cover earlier ones. Repeated parts, such as the points of a star, drops of rain, planks
 * and the fringe of a roof, are computed from an index, so their places are the same at each call.
 * A wallow comes in two halves, for somebody to sit between them. A twig borrows the leaf and
 * turns it about its stalk end.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import type { Point } from '../../../src/rules/media/point.ts';
import { box, chain, fluff, join, oval, ovals, rays } from '../form.ts';
import { go, times } from '../geometry.ts';
import { darker, lighter } from '../paint.ts';
import {
  arrange,
  cover,
  type Drawing,
  groundShadow,
  type Halves,
  mark,
  mirrored,
  motif,
  shape,
  solid,
  tint,
} from '../pen.ts';

/** That of ponds and rivers, so that waves laid over them leave no edge. */
export const WATER = lighter('water', 0.35);

// The things of the sky have (0, 0) in their middle.
export const sun = (): Drawing => [
  mark(rays(12, 54, 74), 6, 'amber'),
  shape('yellow', oval(0, 0, 42)),
];
export const moon = (): Drawing =>
  shape('moon', 'M14-58C-70-62-76 62 10 60Q36 58 52 36C-10 48-34-26 14-58Z');
export const fullMoon = (): Drawing =>
  shape('moon', oval(0, 0, 60), {
    inside: motif('gold', join(oval(-22, -18, 12), oval(20, 20, 15), oval(22, -26, 7))),
  });
/**
 * Even steps lie 30 from the middle and odd ones 13, which gives five tips and five notches, and
 * ten steps of 36 degrees make the full turn. The points are joined by commas, and a path reads
 * further pairs after M as lines.
 */
export const star = (): Drawing =>
  shape('yellow', `M${times(10, i => go([0, 0], 180 + i * 36, i % 2 ? 13 : 30))}Z`);

/** Light round a lamp or a star. Its edge is warm: pale yellow over a blue sky turns grey. */
export const shine = (r: number): Drawing => [
  tint('#FF9F7A', oval(0, 0, r * 1.25), 0.24),
  tint('#FFB870', oval(0, 0, r), 0.42),
  tint('moon', oval(0, 0, r * 0.7), 0.7),
];

export const CLOUD =
  'M-80 20C-104 18-100-16-72-14C-72-36-46-42-32-30C-20-62 40-58 46-16C84-26 100 18 70 20Z';
export const cloud = (paint: Colour = 'white'): Drawing => shape(paint, CLOUD, { shade: 6 });

/** Slanting drops that fill a box whose upper left corner is (0, 0). */
export function rainfall(width = 200, height = 120, gap = 40): Drawing {
  // Rounded, so 200 / 40 gives 5 columns, and three rows make 15 drops. A width under half a gap
  // gives 0 columns and an empty mark.
  const columns = Math.round(width / gap);
  const streak = (i: number) => {
    const row = Math.floor(i / columns);
    // Odd rows move half a gap to the right, and each drop is lowered by up to 39% of a gap, so
    // the grid doesn't show. With 5 columns, drop 7 is in row 1, column 2: x is 2.5 * 40 = 100 and
    // y is 40 + 39 * 40 / 100 = 55.6.
    const from: Point = [
      ((i % columns) + (row % 2) / 2) * gap,
      row * gap + (((i * 17) % 40) * gap) / 100,
    ];
    // At most 0.6 of a gap long; with the 0.39 by which a drop may be lowered this stays under one
    // gap, so a drop doesn't run into the next row. From a gap of 50 upwards the length stays at
    // 30.
    return `M${from}L${go(from, -16, Math.min(30, gap * 0.6))}`;
  };
  return mark(
    times(columns * Math.round(height / gap), streak).join(''),
    3.4,
    lighter('blue', 0.2),
  );
}

const POOL = 'M-64 0C-70-14-30-18-10-13C20-22 70-14 60-2C80 10 30 18 4 12C-24 20-74 14-64 0Z';
/**
 * The gleam is derived from the paint, so it suits a puddle of any colour.
 */
export const puddle = (paint: Colour = 'glass'): Drawing => [
  shape(paint, POOL),
  mark('M-30 0Q-10 5 14 0', 2, lighter(paint, 0.7)),
];

/** A wide hole full of mud or water: whoever sits at (0, 16) is in it to the waist. */
export function wallow(paint: Colour = 'mud'): Halves {
  // Left open on purpose: it serves as the line of the near edge and, continued from its last
  // point, as the top of the cover. The cover has the paint of the back, so only this line shows
  // where somebody sinks in.
  const crest = 'M-214-18Q-170-42-130-26Q-90-44-46-28Q0-46 44-28Q90-44 130-26Q170-42 214-18';
  return {
    back: shape(paint, fluff(0, -22, 250, 52, 13, 0.06)),
    front: [
      cover(paint, `${crest}Q150 26 0 26Q-150 26-214-18Z`),
      mark(crest, 2.6),
      // Lumps, not ripples: in line those make it a pond.
      solid(ovals('-150-10 -104 2 -60-10 -22 10 24-8 66 8 108-8 150-12', 9, 4.5), darker(paint)),
    ],
  };
}

export const mound = (): Drawing =>
  shape('soil', 'M-90 0C-60-20-44-58 0-58C44-58 60-20 90 0Q0 12-90 0Z', {
    shade: 8,
    inside: mark('M-36-22L-24-24M8-38L20-36M22-14L36-14', 2.4, 'mud'),
  });

/**
 * The cut end is 38 high to each side of y -38, just the height of the trunk, and covers its
 * straight right edge. The rings share that centre.
 */
export const log = (): Drawing => [
  groundShadow(0, 130),
  shape(
    'wood-dark',
    join('M-104-76L96-76L96 0L-104 0C-132-4-132-72-104-76Z', 'M-44-70L-34-104L-8-98L-10-70Z'),
    {
      shade: 8,
      inside: mark('M-100-54L-30-56M-4-58L56-54M-76-36L20-38M-104-18L-50-18M-14-16L52-20', 2),
    },
  ),
  shape('wood-light', oval(96, -38, 27, 38)),
  mark(join(oval(96, -38, 17, 25), oval(96, -38, 7, 11)), 1.8),
];

/** Grows from (0, 0) to the right. */
export const twig = (): Drawing => [
  shape('wood-dark', join(chain('0 0 70-8 150 6', 8, 4), chain('66-8 104-44', 5, 3))),
  arrange([
    [104, -44, 1, leaf(), { rot: 40 }],
    [40, -8, 1, leaf(), { rot: -10 }],
    [104, 2, 1, leaf(), { rot: 150 }],
  ]),
];

/**
 * The stalk is at (0, 0), so `twig` can turn a leaf without moving it off its branch.
 */
export const leaf = (): Drawing =>
  shape('leaf', 'M0 0C-20-14-14-36 0-48C14-36 20-14 0 0Z', { inside: mark('M0 0L0-34', 1.6) });

/**
 * Each plank is 24 wide and the step is 36, which leaves gaps of 12: the first runs from -86 to
 * -62, the next starts at -50.
 */
export const gate = (): Drawing => [
  shape(
    'wood',
    join(
      ...times(
        5,
        i =>
          `M${i * 36 - 86} -10L${i * 36 - 86}-170L${i * 36 - 74}-186L${i * 36 - 62}-170L${i * 36 - 62}-10Z`,
      ),
    ),
  ),
  shape('wood-light', join(box(-96, -150, 188, 18, 0), box(-96, -54, 188, 18, 0))),
  mirrored(shape('wood-dark', box(94, -210, 24, 210, 6))),
];

/**
 * The fringe runs from right to left in ten tufts and ends at (-150, -122), the mirror of its
 * start. Tufts 2 to 7 hang 4 lower, to y -110, which rounds the edge. The roof comes last because
 * the wall's top at -130 has to vanish under it.
 */
export const roundHut = (): Drawing => [
  shape('mud-wall', 'M-110-130L-110-6Q0 12 110-6L110-130Z', {
    shade: 14,
    inside: mark('M-110-40L-92-56L-74-40L-56-56L-40-42M40-42L56-56L74-40L92-56L110-40', 3, 'clay'),
  }),
  shape('wood-dark', 'M-30 3L-30-70C-30-104 30-104 30-70L30 3Z'),
  shape(
    'thatch',
    `M0-256Q60-180 150-122${times(10, i => `L${135 - i * 30} ${-114 + (i > 1 && i < 8 ? 4 : 0)}L${120 - i * 30} ${i === 9 ? -122 : -120}`).join('')}Q-60-180 0-256Z`,
    {
      shade: 12,
      inside: mark(
        'M-10-220L-30-180M10-220L30-180M0-206L0-166M-52-172L-84-132M52-172L84-132M-24-160L-36-126M24-160L36-126',
        2,
      ),
    },
  ),
];
