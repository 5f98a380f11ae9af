/*
 * Draws vehicles, their wheels and sails, and the water before a boat. The bus and the boat come
 * as a back and a front half, which leaves room for riders between them; the others are single
 * drawings. Wheels are drawn once about their own middle, then scaled and placed by the bus and
 * the van. The tyre and the waves are computed from a number instead of being fixed outlines, so
 * their parts must keep using the same derived values.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { bone, box, fluff, join, oval } from '../form.ts';
import { go, times } from '../geometry.ts';
import { darker, lighter } from '../paint.ts';
import {
  arrange,
  cover,
  type Drawing,
  groundShadow,
  type Halves,
  mark,
  motif,
  scatter,
  shape,
  solid,
} from '../pen.ts';
import { WATER } from './outdoors.ts';

export const wheel = (): Drawing => [
  shape('tyre', oval(0, 0, 46)),
  shape('zinc', oval(0, 0, 23)),
  solid(oval(0, 0, 6)),
];

/** Lies on the ground, 300 wide; `air` goes from 1 (a seat 58 high) to 0 (flat). */
export function tyre(air = 1): Drawing {
  // As air leaves, the top sinks and the ring spreads: air 1 gives top -82 and rx 150, air 0 gives
  // top -38 and rx 172.
  const [top, rx] = [-38 - 44 * air, 150 + 22 * (1 - air)];
  // Takes a unit step at 13 angles from -78 to 78 degrees and stretches it by rx and 44, the radii
  // of the firm rim, so the tread starts along that rim.
  const edge = (i: number) => {
    const [x, y] = go([0, 0], i * 13 - 78, 1);
    return [x * rx, top + y * 44] as const;
  };
  const tread = times(13, edge).map(
    ([x, y]) => `M${x - 4} ${y + 5}L${x + 6} ${y + 5 + 17 * air}L${x - 4} ${y + 5 + 34 * air}`,
  );
  // Below 0.2 the tyre counts as flat: the rim turns uneven and the tread is left out. The side
  // below is 6 + 44 * air high, so air must not go much under 0 or that height turns negative.
  const rim = air < 0.2 ? fluff(0, top, rx, 36, 9, 0.07) : oval(0, top, rx, 44);
  return [
    groundShadow(0, rx * 1.1),
    shape(
      'iron',
      join(oval(0, -32, rx, air < 0.2 ? 40 : 44), box(-rx, top, rx * 2, -32 - top, 0)),
      { inside: air >= 0.2 && mark(tread.join(''), 4, 'stone-dark') },
    ),
    shape('#6A6A70', rim),
    mark(oval(0, top, rx * 0.74, 30), 1.8, 'stone'),
    shape('#6A6A70', oval(0, top, rx * 0.54, 20), {
      inside: solid(
        `M-100 ${top + 8}Q0 ${top - 16} 100 ${top + 8}L100 ${top - 30}L-100 ${top - 30}Z`,
      ),
    }),
  ];
}

/**
 * Drives to the right, 760 long. The windows reach from 190 to 370 above the ground,
 * with their middles at x -270, -90, 90 and 265.
 */
export function bus(paint: Colour = 'yellow'): Halves {
  const lower = 'M-380-190L378-190L384-84Q384-52 356-52L-360-52Q-380-52-380-76Z';
  const roof = 'M-380-370Q-380-410-340-410L290-410Q330-410 342-370Z';
  // The posts run from y -372 to -188, 2 past the roof's edge and the lower body's, so that all
  // join into one painted frame with open windows.
  const posts = [-380, -190, -10, 170].map(x => box(x, -372, 20, 184, 0));
  return {
    back: [
      groundShadow(0, 400),
      shape(lighter('glass', 0.3), 'M-370-380L336-380L372-180L-370-180Z'),
    ],
    front: [
      shape(paint, join(lower, roof, ...posts, 'M324-372L342-372L378-188L360-188Z'), {
        inside: solid(join(box(-390, -164, 780, 10, 0), box(-390, -142, 780, 10, 0)), 'tyre'),
      }),
      shape('white', oval(370, -110, 13, 17)),
      shape('red', box(-386, -124, 14, 32)),
      shape('metal', join(box(330, -72, 68, 22, 9), box(-394, -72, 60, 22, 9))),
      arrange([
        [-230, -54, 1.2, wheel()],
        [220, -54, 1.2, wheel()],
      ]),
    ],
  };
}

/** 520 long, with its back door open; the floor is 70 above the ground. */
export const van = (paint: Colour = 'leaf'): Drawing => [
  groundShadow(0, 280),
  shape(darker(paint), 'M-256-262L-330-280L-330-50L-256-66Z', {
    inside: motif('glass', 'M-270-244L-316-254L-316-180L-270-178Z'),
  }),
  shape(
    paint,
    'M-260-250Q-260-276-232-276L136-276Q158-276 168-252L204-170Q262-162 262-120L262-48L-260-48Z',
    {
      shade: 8,
      inside: [
        motif('cream', box(-270, -130, 540, 16, 0)),
        mark('M30-260L30-50M52-148L76-148', 2.4),
      ],
    },
  ),
  shape('glass', 'M54-248L144-248L178-170L54-170Z'),
  shape('moon', oval(250, -124, 10, 15)),
  shape('metal', box(220, -66, 54, 20, 9)),
  scatter(wheel(), '-160-46 150-46'),
];

/** A wooden canoe, 560 long; its side is 70 high, and people sit at y -50. */
export function boat(paint: Colour = 'wood'): Halves {
  return {
    back: shape(darker(paint, 0.35), 'M-270-104Q0-92 274-112Q0-30-270-104Z'),
    front: shape(paint, 'M-280-108Q0-36 286-118Q250-10 170 0L-180 0Q-250-14-280-108Z', {
      shade: 10,
      inside: [
        motif('red', 'M-290-110Q0-36 290-120L290-100Q0-18-290-92Z'),
        mark('M-260-56Q0 0 260-60', 2),
      ],
    }),
  };
}

/** A mast with its sail, to stand in a boat. */
export const sail = (paint: Colour = 'cream'): Drawing => [
  shape('wood-dark', bone([0, 0], [0, -390], 6, 5)),
  shape(paint, 'M10-366Q150-270 190-110Q90-126 10-108Z', { shade: 10 }),
  shape('red', 'M-6-390L-66-372L-6-352Z'),
];

/** Water before a boat or a swimmer, 46 deep; (0, 0) is the middle of its surface. */
export function waves(width = 600): Drawing {
  // Rounding to whole crests makes them end exactly at both edges: 660 gives 11 of 60, and 100
  // gives 2 of 50. A width under 30 gives none.
  const count = Math.round(width / 60);
  const step = width / count;
  const crests = `M${-width / 2} 0${times(count, i => `Q${(i + 0.5) * step - width / 2} 22 ${(i + 1) * step - width / 2} 0`).join('')}`;
  return [
    cover(WATER, `${crests}L${width / 2} 46L${-width / 2} 46Z`),
    mark(crests, 3.4, darker('water', 0.25)),
  ];
}
