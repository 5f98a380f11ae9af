/*
 * Draws household and farm tools, from cleaning things and lights to keys and a pen, each as a new
 * Drawing built when its function is called. Outlines from the form helpers go into shape, mark or
 * solid, and y grows downwards, so negative values lie above (0, 0). Parts are listed from back to
 * front: a later part covers the joints of an earlier one, so reordering a list changes the
 * picture. Callers place, turn and scale the result.
 */
import { bone, box, chain, fluff, join, oval, rays } from '../form.ts';
import { type Drawing, mark, mirrored, motif, put, shape, solid, tint } from '../pen.ts';
import { shine } from './outdoors.ts';

/** Held at (0, 0), with its head 170 below. */
export const broom = (): Drawing => [
  shape('wood', bone([0, -90], [0, 120], 4.5)),
  shape('straw', 'M-10 112L10 112Q30 150 36 190Q0 198-36 190Q-30 150-10 112Z', {
    inside: mark('M-6 130L-20 194M0 130L0 196M6 130L20 194', 1.8),
  }),
  shape('red', box(-13, 110, 26, 12)),
];

/**
 * The band from y 122 to 138 comes last because it hides both the handle's end at 130 and the tops
 * of the strands at 134. The straight middle strand follows the bent pairs and so lies over them.
 */
export const mop = (): Drawing => [
  shape('wood', bone([0, -90], [0, 130], 4.5)),
  [
    '-6 134 -30 156 -46 184',
    '6 134 30 156 46 184',
    '-4 134 -18 160 -24 188',
    '4 134 18 160 24 188',
    '0 134 0 190',
  ].map(strand => shape('white', chain(strand, 6))),
  shape('blue', box(-16, 122, 32, 16)),
];

export const hoe = (): Drawing => [
  shape('wood', bone([0, -30], [0, 110], 5, 7)),
  shape('metal', 'M0 104L22 96Q34 56 66 44L84 78Q60 104 26 108L0 116Z'),
];

/**
 * Handle and blade are joined into one outline and overlap from y 84 to 100, so they cannot come
 * apart.
 */
export const paddle = (): Drawing =>
  shape(
    'wood-light',
    join(bone([0, -70], [0, 100], 4.5), 'M0 84C30 104 24 170 0 186C-24 170-30 104 0 84Z'),
  );

export const stick = (): Drawing => shape('wood', bone([0, 14], [0, -76], 4));

/**
 * The bar's lower edge is at y 0, so it rests on whatever point it is put at.
 */
export const soap = (): Drawing => [
  shape('pink', box(-30, -28, 60, 28, 10), { inside: mark(box(-18, -20, 36, 12), 1.6) }),
  put(bubbles(), { at: [6, -40], k: 0.7 }),
];

export const bubbles = (): Drawing =>
  shape('white', join(oval(-24, 0, 13), oval(10, -22, 17), oval(32, 4, 9), oval(-18, -42, 7)), {
    width: 4,
  });

/** A yard tap on its pipe; water leaves it at (62, -150). */
export const tap = (pipe = 180): Drawing => [
  shape(
    'metal',
    join(
      box(-50, -206, 22, pipe + 26, 8),
      'M-40-206L40-206Q76-204 76-164L48-164Q48-182 34-182L-40-182Z',
      oval(6, -194, 22, 20),
      box(0, -238, 12, 30, 0),
    ),
    { shade: 4 },
  ),
  shape('zinc', box(44, -168, 36, 12)),
  shape('red', join(bone([-20, -240], [32, -240], 7), oval(6, -242, 10))),
];

/** Held at its handle. */
export const handFan = (): Drawing => [
  shape('wood-dark', bone([0, 26], [0, -40], 6)),
  shape('red', fluff(0, -92, 62, 62, 20, 0.05)),
  shape('straw', oval(0, -92, 52), {
    inside: put(
      [
        mark(rays(16, 14, 56), 1.6, 'wood-dark'),
        mark(oval(0, 0, 36), 4, 'leaf'),
        motif('red', oval(0, 0, 14)),
      ],
      { at: [0, -92] },
    ),
  }),
];

/** A storm lantern; the top of its handle is at (0, -186). */
export const lamp = (): Drawing => [
  put(shine(68), { at: [0, -78] }),
  mark('M-40-120C-48-208 48-208 40-120', 3.4, 'iron'),
  mirrored(shape('blue', chain('34-28 46-50 44-116 20-132', 4))),
  shape('cream', 'M-20-36C-42-60-32-100-18-118L18-118C32-100 42-60 20-36Z'),
  shape('fire', 'M0-98C18-72 18-50 0-48C-18-50-18-72 0-98Z', {
    width: 4,
    inside: tint('flame', oval(0, -60, 7, 12)),
  }),
  shape('blue', 'M-26-116L-18-142L-10-150L10-150L18-142L26-116Z'),
  shape('blue', 'M-46 0L-42-24Q-24-32-20-42L20-42Q24-32 42-24L46 0Z', { shade: 6 }),
];

export const keys = (): Drawing => {
  const key = [
    shape(
      'gold',
      join(oval(0, 22, 11), 'M-3 28L4 28L4 50L13 50L13 56L4 56L4 60L13 60L13 67L-3 67Z'),
    ),
    solid(oval(0, 20, 3.6)),
  ];
  // The keys fan out by turning about their own (0, 0), which is then set 8 down. The ring comes
  // last and crosses their holes: the middle key's hole lies at y 28, and the ring's lowest point
  // is 10 + 17 = 27.
  return [[44, 0, -44].map(rot => put(key, { rot, at: [0, 8] })), mark(oval(0, 10, 17), 3, 'iron')];
};

/** About its middle. */
export const coin = (): Drawing => [
  shape('yellow', oval(0, 0, 22)),
  mark(oval(0, 0, 16), 1.6),
  mark('M-4-5L1-9L1 9', 3),
];

/** Held at (0, 0), with its point 44 below. */
export const pen = (): Drawing => [
  shape('cream', 'M-5 28L5 28L0 44Z'),
  shape('blue', box(-5, -50, 10, 78, 3)),
  mark('M5-44L10-42L10-22', 2.4),
];

/** An electric fan on its stand, 290 high. Children call a woven one on its stick a lollipop. */
export const standingFan = (): Drawing => [
  shape('metal', box(-7, -130, 14, 120, 2)),
  shape('blue', 'M-58 0C-56-26 56-26 58 0Z'),
  put(
    [
      shape('white', oval(0, 0, 86)),
      [0, 120, 240].map(rot =>
        put(shape('blue', 'M0 0C-44-30-36-76 2-74C40-72 26-26 0 0Z'), { rot }),
      ),
      mark(rays(12, 14, 86), 1),
      shape('metal', oval(0, 0, 15)),
    ],
    { at: [0, -204] },
  ),
];
