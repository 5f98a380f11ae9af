// What several places are made of. The horizon is at 470.

import type { Colour } from '../../../src/rules/media/characters.ts';
import type { Point } from '../../../src/rules/media/point.ts';
import { box, fluff, join, oval, ovals } from '../form.ts';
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

/**
 * Being a motif, it has no outline in colour but keeps one in a line picture, where a tint would
 * be left out altogether.
 */
export const farCloud = (paint: Colour = 'white'): Drawing => motif(paint, CLOUD);

/**
 * A flat tint, so line pictures have no hills. The highest ridge is near y 382, and the form runs
 * on down to 520, below the horizon. Draw it before `ground`, which then covers its straight foot.
 */
export const hills = (paint: Colour) =>
  tint(paint, 'M-10 420Q140 350 320 410Q480 440 620 396Q800 350 970 420L970 520L-10 520Z');

/**
 * The horizon bows slightly: 474 at both ends and 466 in the middle. The other edges lie 10
 * outside the page of 960 by 720, so their outline is not seen and only the horizon shows as a
 * line.
 */
export const ground = (paint: Colour) => shape(paint, 'M-10 474Q480 458 970 474L970 730L-10 730Z');

/** The ground near us, in a second tone. */
export const nearer = (paint: Colour): Drawing =>
  tint(paint, 'M-10 610C180 560 330 640 520 606C700 574 830 630 970 590L970 730L-10 730Z');

/**
 * `paint` is the tone near us; the land behind it is made 0.16 lighter. `nearer` has to come
 * second, as `ground` reaches down to the foot of the page and would cover it. In line only the
 * horizon remains.
 */
export const meadow = (paint: Colour = lighter('grass', 0.15)): Drawing => [
  ground(lighter(paint, 0.16)),
  nearer(paint),
];

/**
 * The given paint does not appear as it is: the far sand is 0.3 lighter, the near sand 0.16
 * lighter, and the six flat patches are 0.08 darker. The patches come last to lie on both tones.
 */
export const sand = (paint: Colour = 'yard'): Drawing => [
  ground(lighter(paint, 0.3)),
  nearer(lighter(paint, 0.16)),
  tint(darker(paint, 0.08), ovals('90 560 330 520 520 700 700 540 880 600 200 690', 26, 4)),
];

/** Leads in from the lower edge to a point on the horizon. */
export const path = (paint: Colour, [x, y]: Point = [560, 474], foot = 420): Drawing =>
  shape(
    paint,
    `M${x - 7} ${y}C${x - 70} ${y + 26} ${x + 60} ${y + 40} ${x - 10} ${y + 80}C${x - 110} ${y + 130} ${foot - 60} ${y + 170} ${foot - 130} 730L${foot + 190} 730C${foot + 170} ${y + 190} ${x + 130} ${y + 140} ${x + 90} ${y + 84}C${x + 80} ${y + 36} ${x - 30} ${y + 28} ${x + 9} ${y}Z`,
  );

/** Trees so far away that they are only colour. */
export const farTrees = (places: string, paint: Colour = lighter('leaf', 0.62)): Drawing =>
  tint(
    paint,
    join(
      ...pointsOf(places).map(([x, r]) =>
        join(fluff(x, 452 - r * 0.4, r, r * 0.72, 9, 0.2), box(x - r * 0.1, 446, r * 0.2, 30, 0)),
      ),
    ),
  );

/**
 * Stands on (0, 0), 88 high to the tip of its roof. The door reaches 4 below the wall and is
 * clipped at its foot, so no gap can show there; as a tint it is missing in line. The roof comes
 * last and hides the upper edge of the wall, which ends at -34 while the thatch hangs to about
 * -26.
 */
export const farHut = (): Drawing => [
  shape(lighter('mud-wall', 0.35), box(-34, -34, 68, 34, 0), {
    inside: tint('wood-dark', box(-9, -26, 18, 30, 0), 0.6),
  }),
  shape(lighter('thatch', 0.3), 'M0-88Q22-54 52-30Q0-22-52-30Q-22-54 0-88Z'),
];

/** Hangs between two posts, 250 apart. */
export const washingLine = (): Drawing => [
  mark('M-125 0L-125-118M125 0L125-118', 5, lighter('wood-dark', 0.25)),
  mark('M-125-112Q0-92 125-112', 2, 'stone-dark'),
  shape(lighter('red', 0.35), 'M-100-108L-62-103L-56-88L-66-84L-66-54L-98-56L-98-86L-108-88Z'),
  shape(lighter('blue', 0.4), 'M-36-101L22-100L24-36L-38-38Z', {
    inside: mark('M-40-54L30-52M-40-84L30-83', 3, 'white'),
  }),
  shape(lighter('yellow', 0.3), 'M50-102L98-108L92-62L76-60L74-82L70-58L52-58Z'),
];

/** The end of a second house, with a water butt under its roof. */
export const kitchenHut = (): Drawing => [
  shape(lighter('clay', 0.55), box(-96, -120, 192, 120), {
    inside: [
      tint('clay', box(-96, -24, 192, 30), 0.3),
      tint('brown', box(-96, -120, 192, 18), 0.2),
    ],
  }),
  shape(lighter('wood-dark', 0.2), box(-66, -92, 46, 92)),
  shape(lighter('thatch', 0.15), 'M-70-186L74-186L128-108Q0-96-128-108Z', {
    inside: mark('M-50-180L-76-112M-16-180L-24-106M18-180L26-106M52-180L78-112', 2, 'thatch'),
  }),
  shape(lighter('blue', 0.35), 'M28-54L84-54L80 2Q56 8 32 2Z', {
    inside: mark('M26-34L90-34M28-14L90-14', 2, 'blue'),
  }),
];

/**
 * Crosses the page from side to side. Both ends lie 10 beyond the edges, so the road seems to go
 * on and its outline shows only along the top and bottom.
 */
export const dirtRoad = () => shape('#E8B48A', 'M-10 566Q480 540 970 560L970 700Q480 716-10 700Z');

/**
 * Each point "x y" is the middle of two shallow dips, 60 wide together: '100 500' gives M70 500Q85
 * 510 100 500Q115 510 130 500. A curve goes only halfway to its control point, so the dips are 5
 * deep. All are joined into one mark and share one element.
 */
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

/**
 * Stands on (0, 0), with walls 340 wide and 190 high and a roof that overhangs them by 34 on each
 * side.
 */
export function house(): Drawing {
  // Eleven ribs, 26 apart at the ridge and 37 apart at the eaves, so they fan out with the roof.
  // For i = 0 the rib runs from x -130 to -185, for i = 5 it is upright at 0, and for i = 10 it
  // mirrors the first.
  const ribs = mark(
    times(11, i => `M${i * 26 - 130}-268L${i * 37 - 185}-186`).join(''),
    2,
    darker('zinc', 0.14),
  );
  // From back to front. The roof follows the walls and covers their top 6, so no seam shows; of
  // the brown band under the eaves 20 stay visible. The knob has to follow the door, and the bars
  // the window.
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

/**
 * Posts are 20 wide and 24 apart, which leaves gaps of 4; six of them reach from x 0 to 140. Their
 * tops step through -90, -85 and -80 and then repeat. As the height stays 90, the feet step down
 * too, from 0 to 10. Joined into one shape, they are a single part.
 */
export const fence = (posts = 6): Drawing =>
  shape('straw', join(...times(posts, i => box(i * 24, (i % 3) * 5 - 90, 20, 90, 9))));
