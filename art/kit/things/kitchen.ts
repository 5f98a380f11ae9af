// Things stand on (0, 0); things to be held have (0, 0) where the hand grips them.

import type { Colour } from '../../../src/rules/media/characters.ts';
import { bone, box, fluff, join, oval, ovals } from '../form.ts';
import { darker, lighter } from '../paint.ts';
import {
  arrange,
  type Drawing,
  groundShadow,
  type Halves,
  mark,
  mirrored,
  motif,
  put,
  shape,
  solid,
  tint,
  within,
} from '../pen.ts';

/**
 * The bowl reaches down to y -57, past the end of the handle at -62, so that no gap shows between
 * them.
 */
export const spoon = (): Drawing => [
  shape('wood-light', join(bone([0, 26], [0, -62], 4, 4), oval(0, -80, 16, 23))),
  motif('wood', oval(0, -81, 9, 15)),
];

/**
 * Its foot is on y 0, so scaling or turning it about (0, 0) leaves the foot where it is.
 */
const FLAME = 'M-20 0C-34-20-20-34-18-52C-10-44-8-40-6-36C-4-50 2-60 8-68C10-48 34-30 20 0Z';

/**
 * The middle tongue is the largest and comes last, in front of its leaning neighbours. The two
 * pieces of wood follow, over the feet of the flames.
 */
export function fire(): Drawing {
  // The inner flame is the same outline shrunk towards the foot: its tip is at -68 * 0.55, about y
  // -37, inside the outer one.
  const tongue = [shape('fire', FLAME), put(motif('flame', FLAME), { k: 0.55 })];
  return [
    arrange([
      [-24, -8, 0.85, tongue, { rot: -10 }],
      [26, -8, 0.9, tongue, { rot: 12 }],
      [0, -8, 1.1, tongue],
    ]),
    mirrored([
      shape('wood-dark', bone([6, -8], [52, 14], 7, 9)),
      shape('wood-light', oval(53, 14, 6, 7)),
    ]),
  ];
}

/** Its rim is 100 above the ground; null leaves it empty. */
export function pot(food: Colour | null = 'palm-oil'): Halves {
  // Only null empties the pot, which then shows the dark `tyre` paint; leaving the argument out
  // gives palm oil. The green bits belong to palm oil alone, and for other food `inside` is false.
  // What is put between the halves is hidden below the rim by the front.
  return {
    back: [
      mirrored(shape('iron', 'M74-84C106-92 108-54 80-52L80-61C95-63 94-80 76-75Z')),
      shape('stone', oval(0, -100, 78, 17)),
      shape(food ?? 'tyre', oval(0, -99, 63, 9), {
        inside: food === 'palm-oil' && motif('green', ovals('-24-99 20-101', 7, 3)),
      }),
    ],
    front: [
      shape('#62626A', 'M-72-94C-98-52-78 0 0 0C78 0 98-52 72-94Q0-76-72-94Z', {
        shade: 14,
        inside: tint('white', 'M52-72Q66-50 48-28Q56-50 52-72Z', 0.5),
      }),
      shape('stone', 'M-78-100Q0-78 78-100C76-76-76-76-78-100Z'),
    ],
  };
}

/**
 * As wide as the pot's rim, 78 to each side, and resting on y 0, so raising it by 100 brings it to
 * the rim of a pot on the ground.
 */
export const lid = (): Drawing => [
  shape('iron', oval(0, -36, 12, 9)),
  shape('stone', 'M-78 0C-60-40 60-40 78 0Q0 16-78 0Z', { shade: 8 }),
];

/** `inside` is measured from the middle of the pot's opening, which is 156 above the ground. */
export function potOnFire(inside?: Drawing): Drawing {
  // `inside` is moved twice: by -100 to the rim within the pot, then by -56 with the whole pot,
  // which makes 156. The stones and the fire come last because they stand in front of the raised
  // pot's foot.
  return [
    groundShadow(0, 125),
    put(within(pot(), put(inside, { at: [0, -100] })), { at: [0, -56] }),
    mirrored(shape('stone', 'M50 0C44-30 52-66 74-66C98-64 112-28 108 0Z', { shade: 8 })),
    fire(),
  ];
}

/**
 * Without food a dark oval shows the hollow; with it a heap rises to about y -56. The wall is
 * drawn afterwards and hides the lower half of either.
 */
export const bowl = (food?: Colour, paint: Colour = 'blue'): Drawing => [
  food
    ? shape(food, fluff(0, -38, 38, 18, 9, 0.12))
    : shape(darker(paint, 0.3), oval(0, -38, 46, 8)),
  shape(paint, 'M-48-38Q0-26 48-38Q44-10 20-4L20 0L-20 0L-20-4Q-44-10-48-38Z', {
    shade: 6,
    inside: mark('M-44-25Q0-13 44-25', 3, 'white'),
  }),
];

/**
 * `eatenCake` repeats the outer oval, so a change of size here has to be made there too.
 */
export const plate = (): Drawing => [
  shape('white', oval(0, -8, 80, 15)),
  mark(oval(0, -9, 56, 8), 1.6, 'metal'),
];

/**
 * The handle's ends lie under the wall, so it comes first. The drink is a smaller oval set 3 lower
 * than the rim: this leaves 5 of the rim visible at the back and none at the front, as if seen
 * from above.
 */
export const cup = (paint: Colour = 'metal', drink: Colour = 'water'): Drawing => [
  shape(paint, 'M22-46C58-52 56-6 20-10L21-18C44-16 46-42 22-38Z'),
  shape(paint, 'M-26-54L-22-5Q0 5 22-5L26-54Z', { shade: 6 }),
  shape(lighter(paint), oval(0, -54, 26, 7), { inside: motif(drink, oval(0, -51, 21, 5)) }),
];

/**
 * The label is wider than the tin, 30 against 26, to reach both sides. The top oval comes last and
 * covers the straight upper edge.
 */
export const tin = (paint: Colour = 'red'): Drawing => [
  shape('metal', 'M-26-64L-26-5Q0 7 26-5L26-64Z', {
    shade: 5,
    inside: [
      motif(paint, 'M-30-54Q0-42 30-54L30-17Q0-5-30-17Z'),
      motif('cream', oval(0, -29, 11, 9)),
    ],
  }),
  shape('zinc', oval(0, -64, 26, 7), { inside: mark(oval(0, -64, 19, 4), 1.4) }),
];

/** Of glass: `inside` is seen through it, measured from its foot. */
export function jar(filling: Colour = 'glass', inside?: Drawing): Drawing {
  // Within the glass the order is filling, `inside`, then the pale streak, so things float in
  // front of the filling but behind the shine. The stopper comes last and covers the top of the
  // neck.
  return [
    shape(
      lighter('glass', 0.5),
      'M-30-92L-30-82Q-42-78-42-64L-42-12Q-42 0-28 0L28 0Q42 0 42-12L42-64Q42-78 30-82L30-92Z',
      {
        inside: [
          motif(filling, 'M-46-70Q0-62 46-70L46 4L-46 4Z'),
          inside,
          tint('white', box(28, -60, 6, 44, 3), 0.6),
        ],
      },
    ),
    shape('glass', box(-35, -98, 70, 12, 5)),
  ];
}

/** About its middle; the handle is at (-52, -10). */
export function jug(paint: Colour = 'clay', filling: Colour = 'water'): Drawing {
  // The band is cream except on a white jug, where blue keeps it visible. The dots take the jug's
  // own paint and lie on the band, so they look like gaps in it.
  return [
    shape(paint, 'M-20-40C-70-50-72 18-30 22L-30 11C-56 8-56-36-20-29Z'),
    shape(
      paint,
      'M-26-56L22-56Q36-62 48-60Q28-44 22-28C46-4 44 32 22 44L-22 44C-44 32-44-4-20-28Q-20-44-26-56Z',
      {
        shade: 7,
        inside: [
          motif(paint === 'white' ? 'blue' : 'cream', 'M-50 2Q0 12 50 2L50 20Q0 30-50 20Z'),
          motif(paint, ovals('-24 14 -8 16 8 16 24 14', 3)),
        ],
      },
    ),
    shape(filling, 'M-26-57Q0-68 44-60Q8-46-26-57Z'),
  ];
}

/** Of dark berries: red jam on a child or a goat looks like a wound. */
export const JAM = darker('magenta', 0.28);

/**
 * The spill has the same paint as the filling, so the two run together over the rim. Its drips end
 * near y -38, well above the band.
 */
export const jugOfJam = (): Drawing => [
  jug('white', JAM),
  solid(
    'M-25-57C-16-70 16-72 30-62C40-66 52-62 52-52C54-40 42-40 42-50C32-52 20-52 12-50C12-34 0-34 0-48C-8-44-20-48-25-57Z',
    JAM,
  ),
];
