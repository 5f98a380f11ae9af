// What several places are made of. The horizon is at 470.

import type { Colour } from '../../../src/rules/media/characters.ts';
import { box, join, oval, ovals } from '../form.ts';
import { pointsOf, times } from '../geometry.ts';
import { darker, lighter } from '../paint.ts';
import { type Drawing, mark, motif, shape, tint } from '../pen.ts';
import { CLOUD } from '../things/outdoors.ts';

/** Colour from a height down to the foot of the page. */
export const wash = (paint: Colour, y = 0) => tint(paint, box(-10, y - 10, 980, 740, 0));

/** Grows paler towards the horizon. */
export const sky = (paint: Colour = 'sky'): Drawing => [
  wash(paint),
  times(10, i => wash(lighter(paint, 0.06 * (i + 1)), 150 + i * 28)),
];

/** From one colour at the top of the page to another at the horizon. */
export const glow = (top: Colour, horizon: Colour): Drawing => [
  wash(top),
  // Veils of one opacity would be merged into a single one.
  times(16, i => tint(horizon, box(-10, 60 + i * 22, 980, 660, 0), (6 + i) / 100)),
];

export const farCloud = (paint: Colour = 'white'): Drawing => motif(paint, CLOUD);

export const hills = (paint: Colour) =>
  tint(paint, 'M-10 420Q140 350 320 410Q480 440 620 396Q800 350 970 420L970 520L-10 520Z');

export const ground = (paint: Colour) => shape(paint, 'M-10 474Q480 458 970 474L970 730L-10 730Z');

export const sand = (paint: Colour = 'yard'): Drawing => [
  ground(lighter(paint, 0.2)),
  tint(darker(paint, 0.08), ovals('90 560 330 520 520 700 700 540 880 600 200 690', 26, 4)),
];

export const dirtRoad = () => shape('#E8B48A', 'M-10 566Q480 540 970 560L970 700Q480 716-10 700Z');

export const ripples = (places: string) =>
  mark(
    pointsOf(places)
      .map(
        ([x, y]) =>
          `M${x - 30} ${y}Q${x - 15} ${y + 10} ${x} ${y}Q${x + 15} ${y + 10} ${x + 30} ${y}`,
      )
      .join(''),
    2.6,
    'white',
  );

export function house(): Drawing {
  const ribs = mark(
    times(11, i => `M${i * 26 - 130}-268L${i * 37 - 185}-186`).join(''),
    2,
    darker('zinc', 0.14),
  );
  return [
    shape(lighter('mud-wall', 0.3), box(-170, -190, 340, 190), {
      inside: [
        tint('clay', box(-170, -34, 340, 34), 0.45),
        tint('brown', box(-170, -190, 340, 26), 0.2),
      ],
    }),
    shape('zinc', 'M-146-270L146-270L204-184L-204-184Z', { inside: ribs }),
    shape('wood', box(40, -142, 72, 142)),
    motif('gold', oval(98, -68, 4)),
    shape(lighter('teal', 0.4), box(-112, -138, 84, 66)),
    mark(
      'M-70-138L-70-72M-104-122L-78-122M-104-105L-78-105M-104-88L-78-88M-62-122L-36-122M-62-105L-36-105M-62-88L-36-88',
      2.4,
      'teal',
    ),
  ];
}

export const fence = (posts = 6): Drawing =>
  shape('straw', join(...times(posts, i => box(i * 24, (i % 3) * 5 - 90, 20, 90, 9))));
