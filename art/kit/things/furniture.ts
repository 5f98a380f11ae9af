import type { Colour } from '../../../src/rules/media/characters.ts';
import { box, join, oval, ovals } from '../form.ts';
import { times } from '../geometry.ts';
import {
  type Drawing,
  groundShadow,
  type Halves,
  mark,
  mirrored,
  motif,
  put,
  shape,
  tint,
} from '../pen.ts';

/** A child's seat; an adult needs it 1.6 times as large. */
export const stool = (): Drawing => [
  mirrored(shape('wood-dark', 'M18-50L30-50L40 0L28 0Z')),
  shape('wood', box(-42, -58, 84, 13, 6)),
];

export const bench = (width = 300): Drawing => [
  mirrored(shape('wood-dark', box(width / 2 - 36, -48, 16, 48, 0))),
  shape('wood', box(-width / 2, -58, width, 14)),
];

/** Things stand on it 130 above the ground. */
export const table = (width = 280): Drawing => [
  groundShadow(0, width * 0.55),
  mirrored(shape('wood-dark', box(width / 2 - 34, -112, 18, 112, 0))),
  shape(
    'wood',
    `M${22 - width / 2}-146L${width / 2 - 22}-146L${width / 2}-116L${width / 2}-104L${-width / 2}-104L${-width / 2}-116Z`,
  ),
  mark(`M${-width / 2}-116L${width / 2}-116`, 2),
];

/** Lies on the ground, 140 deep; (0, 0) is the middle of its front edge. */
export function mat(width = 420, paint: Colour = 'red', bands: Colour = 'gold'): Drawing {
  const w = width / 2;
  const band = (t: number) =>
    motif(bands, `M${t * (w - 50) - 6}-140L${t * (w - 50) + 6}-140L${t * w + 8} 0L${t * w - 8} 0Z`);
  const fringe = times(
    7,
    i => `M${w - 4 - i * 7} ${-10 - i * 20}L${w + 12 - i * 7} ${-10 - i * 20}`,
  ).join('');
  return [
    mirrored(mark(fringe, 2.4)),
    shape(paint, `M${50 - w}-140L${w - 50}-140L${w} 0L${-w} 0Z`, {
      inside: [-0.92, -0.82, 0.82, 0.92].map(band),
    }),
  ];
}

export const rolledMat = (): Drawing => [
  mark(times(9, i => `M${-150 + i * 6} ${-6 - i * 15}L${-168 + i * 6} ${-4 - i * 15}`).join('')),
  shape('mat', 'M-100-132L110-132L90 0L-152 0Z', {
    inside: [
      motif('red', 'M-88-134L-74-134L-122 2L-138 2Z'),
      motif('leaf', 'M-62-134L-48-134L-92 2L-108 2Z'),
      mark(
        times(
          5,
          i => `M${times(10, j => [j * 18 - 40 - i * 9, i * 25 - 120 + (j % 2) * 12])}`,
        ).join(''),
        1.8,
        'wood-dark',
      ),
    ],
  }),
  shape('mat', 'M62-32L84-150C92-182 144-176 140-142L128-28Z', {
    shade: 8,
    inside: mark('M78-120Q108-146 140-116M72-90Q104-116 136-86', 1.8, 'wood-dark'),
  }),
  shape('straw', oval(95, -30, 33, 31)),
  mark('M92 0C56-22 78-58 104-50C124-40 112-14 96-18C82-24 90-40 99-33', 2.2),
];

/**
 * A child's bed, 400 long, with the pillow at the left; the front half is the blanket.
 * Somebody in it lies at (0, -78), or sits up at (-90, -78).
 */
export function bed(blanket: Colour = 'teal'): Halves {
  return {
    back: [
      groundShadow(-20, 220),
      shape('wood-dark', join(box(-222, -190, 22, 190, 9), box(160, -124, 22, 124, 9))),
      shape('white', box(-200, -88, 360, 34, 12)),
      shape('wood', box(-202, -58, 364, 26, 2)),
      shape('cream', 'M-196-120Q-146-132-96-118Q-88-100-96-84Q-146-76-196-84Q-204-102-196-120Z'),
    ],
    front: shape(
      blanket,
      'M-66-152C-20-172 30-164 70-156C110-170 150-156 156-104L158-46Q40-36-70-46Z',
      {
        shade: 8,
        inside: [
          motif('white', 'M-74-170L-42-170L-44-30L-74-30Z'),
          motif('gold', ovals('-8-122 44-112 104-122 18-74 76-76 130-78', 9)),
        ],
      },
    ),
  };
}

/** A cloth over somebody who lies on the ground at (0, 0): head and feet stick out. */
export const blanket = (paint: Colour = 'teal'): Drawing =>
  shape(paint, 'M-72-76C-30-92 30-80 72-68Q84-30 78 4Q0 12-78 4Q-82-40-72-76Z', {
    shade: 8,
    inside: motif('gold', ovals('-44-56 4-58 50-48 -24-22 28-18', 8)),
  });

/** An open doorway, high enough for a child; the door swings out to the left. */
export const doorway = (): Drawing => [
  shape('wood-dark', box(-98, -372, 196, 372, 2)),
  shape('sky', box(-82, -356, 164, 356, 0), {
    inside: tint('grass', box(-90, -110, 180, 120, 0), 0.7),
  }),
  shape('wood', 'M-84-356L-166-384L-166 24L-84 0Z', {
    inside: mark('M-100-330L-150-344L-150-212L-100-206ZM-100-150L-150-148L-150-16L-100-28Z', 2),
  }),
  shape('gold', oval(-150, -180, 7)),
];

export const door = (): Drawing => [
  shape('wood-dark', box(-98, -372, 196, 372, 2)),
  shape('wood', box(-82, -356, 164, 356, 0), {
    inside: mark('M-56-326L56-326L56-210L-56-210ZM-56-150L56-150L56-30L-56-30Z', 2),
  }),
  shape('gold', oval(62, -180, 8)),
];

/** With open shutters; (0, 0) is the middle of the sill. */
export const openWindow = (outside: Colour = 'sky'): Drawing => [
  mirrored(
    shape('teal', 'M84-170L134-184L134 6L84-6Z', {
      inside: mark(times(5, i => `M96 ${i * 30 - 148}L122 ${i * 33 - 154}`).join(''), 2),
    }),
  ),
  shape(outside, box(-84, -170, 168, 166, 0)),
  shape('wood', box(-96, -6, 192, 14)),
];

/** A market table under a roof; goods stand 130 above the ground, the trader behind the front half. */
export function stall(paint: Colour = 'red'): Halves {
  return {
    back: [
      mirrored(shape('wood-dark', box(150, -400, 12, 400, 0))),
      put(awning(paint), { at: [0, -380] }),
    ],
    front: table(330),
  };
}

export const awning = (paint: Colour = 'red'): Drawing =>
  shape(
    'cream',
    `M-150-70L150-70L192 0${times(6, i => `Q${160 - i * 64} 30 ${128 - i * 64} 0`).join('')}Z`,
    {
      inside: [0, 2, 4].map(i =>
        motif(
          paint,
          `M${i * 50 - 150}-72L${i * 50 - 100}-72L${i * 64 - 128} 0L${i * 64 - 128} 30L${i * 64 - 192} 30L${i * 64 - 192} 0Z`,
        ),
      ),
    },
  );
