/*
 * Draws things that hold something. Those that return halves have their far side and dark opening
 * in `back` and their near side in `front`; whatever is drawn between the two looks as if it were
 * inside. The others are a single drawing, because they are closed or bring their own filling.
 * Most stand with their foot near y 0, and the parts in each list run from back to front.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { box, oval } from '../form.ts';
import { times } from '../geometry.ts';
import { darker, lighter } from '../paint.ts';
import {
  type Drawing,
  groundShadow,
  type Halves,
  mark,
  mirrored,
  motif,
  put,
  shape,
} from '../pen.ts';

export function sack(): Halves {
  // The dark oval is the opening. In front, the rolled rim follows the body to hide its upper
  // edge, and it dips in the middle so that the opening shows above it.
  return {
    back: [groundShadow(0, 105), shape(darker('sack', 0.5), oval(4, -142, 64, 20))],
    front: [
      shape(
        'sack',
        'M-56-130C-90-90-100-30-84-6L-96 4Q0 14 96 4L86-8C100-40 92-96 62-130Q0-110-56-130Z',
        {
          shade: 14,
          inside: [
            mark('M-40-112Q-54-86-52-66M44-110Q56-90 56-72', 2.2),
            motif('sack-rim', box(-22, -66, 46, 40)),
            mark('M-28-56L-16-56M-28-38L-16-38M18-56L30-56M18-38L30-38M0-72L0-60M0-32L0-20', 2),
          ],
        },
      ),
      shape('sack-rim', 'M-62-146Q0-112 70-146Q80-130 66-120Q0-92-60-120Q-72-130-62-146Z'),
    ],
  };
}

/**
 * Closed, so it needs no halves. The band comes last and is wider than the neck, 44 against 32, so
 * it covers the neck from side to side.
 */
export const tiedSack = (): Drawing => [
  groundShadow(0, 100),
  shape(
    'sack',
    'M-16-136L-38-172Q-14-164 0-176Q14-164 38-172L16-136C84-112 104-44 84-6L94 4Q0 14-94 4L-84-6C-104-44-84-112-16-136Z',
    {
      shade: 14,
      inside: [
        mark('M-12-126Q-34-108-40-88M12-126Q34-108 40-88', 2.2),
        motif('sack-rim', box(-22, -66, 46, 40)),
      ],
    },
  ),
  shape('wood-dark', box(-22, -142, 44, 11, 5)),
];

export function basket(): Halves {
  // Seven strands, 22 apart at the rim and 16 apart at the foot, so they draw together as the
  // basket narrows: the first runs from x -66 to -48.
  const weave = times(7, i => `M${i * 22 - 66}-70L${i * 16 - 48} 4`).join('');
  return {
    back: shape(darker('basket', 0.4), oval(0, -72, 78, 14)),
    front: [
      shape('basket', 'M-78-68Q0-50 78-68Q72-20 54-2Q0 8-54-2Q-72-20-78-68Z', {
        shade: 8,
        inside: mark(`${weave}M-80-46Q0-28 80-46M-70-24Q0-8 70-24`, 1.8),
      }),
      shape('thatch', 'M-82-76Q0-56 82-76L80-64Q0-44-80-64Z'),
    ],
  };
}

export function carton(): Halves {
  // The back is the inner wall, seen through the opening. The side flaps come last, over the upper
  // corners; one is drawn and the other mirrored.
  return {
    back: shape(darker('sack', 0.4), 'M-70-80L-56-100L56-100L70-80Z'),
    front: [
      shape('sack', box(-70, -80, 140, 80, 2), {
        shade: 8,
        inside: motif('sack-rim', box(-10, -84, 20, 34, 0)),
      }),
      mirrored(shape('sack-rim', 'M70-80L56-100L92-118L110-96Z')),
    ],
  };
}

/** The top of the handle is at (0, -128); null leaves it empty. */
export const bucket = (filling: Colour | null = 'water'): Drawing => [
  mark('M-44-78C-44-144 44-144 44-78', 4, 'iron'),
  shape('bucket', 'M-44-78L-33-5Q0 6 33-5L44-78Z', {
    shade: 8,
    inside: mark('M-42-58Q0-46 42-58', 2),
  }),
  shape('bucket-rim', oval(0, -78, 45, 10), {
    inside: filling !== null && motif(lighter(filling), oval(0, -76, 38, 7)),
  }),
];

export function tub(): Halves {
  // The water belongs to the back, so somebody put between the halves covers it and is hidden
  // below the rim by the front. The near rim follows the metal to hide its upper edge.
  return {
    back: [
      mirrored(mark('M104-76C140-84 136-44 100-50', 5, 'iron')),
      shape('zinc', oval(0, -88, 112, 22)),
      shape('water', oval(0, -85, 98, 14)),
    ],
    front: [
      shape('metal', 'M-110-84Q0-52 110-84L90-8Q0 12-90-8Z', {
        shade: 12,
        inside: mark('M-104-52Q0-26 104-52M-98-30Q0-6 98-30', 2),
      }),
      shape('zinc', 'M-113-88Q0-56 113-88C112-52-112-52-113-88Z'),
    ],
  };
}

/** The top of the handles is at (0, -150). */
export function marketBag(): Halves {
  // A closed band, not a line: up along the outer curve and back along the inner one, 9 wide at
  // its ends. Both handles use it.
  const handle = 'M-34-92C-38-168 38-168 34-92L25-92C28-154-28-154-25-92Z';
  // The far handle is darker and shifted right and up, so that it shows beside the near one. The
  // stripes alternate red and blue and run past the bag at top and bottom, where its outline clips
  // them.
  return {
    back: [
      put(shape(darker('red'), handle), { at: [10, -6] }),
      shape(darker('red', 0.5), oval(0, -98, 66, 9)),
    ],
    front: [
      shape('cream', 'M-68-98Q0-86 68-98L58-4Q0 4-58-4Z', {
        inside: [-52, -22, 8, 38].map((x, i) =>
          motif(i % 2 ? 'blue' : 'red', box(x, -100, 15, 106, 0)),
        ),
      }),
      put(shape('red', handle), { at: [0, 8] }),
    ],
  };
}

/** About its middle; worn with `onBack: put(schoolBag(), { at: [-46, 48] })`. */
export const schoolBag = (paint: Colour = 'leaf'): Drawing => [
  mark('M-12-46C-12-66 12-66 12-46', 4),
  shape(paint, 'M-36-20C-36-58 36-58 36-20L38 36Q38 48 26 48L-26 48Q-38 48-38 36Z', { shade: 7 }),
  shape('amber', box(-28, 4, 50, 34, 7)),
  mark('M-28 15L22 15M-30-18Q0-34 30-18', 2),
];
