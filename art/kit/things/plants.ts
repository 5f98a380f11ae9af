// Pale, because they mostly stand in the background.

import { bone, fluff, join, ovals } from '../form.ts';
import { times } from '../geometry.ts';
import { lighter } from '../paint.ts';
import { type Drawing, mark, motif, put, shape } from '../pen.ts';
import { corn } from './food.ts';

/**
 * Shared by the palm, plantain, tree, corn and reeds, so a change here shifts them together; bush
 * and tuft choose their own paint.
 */
const FOLIAGE = lighter('leaf', 0.3);

export const bush = (r = 70): Drawing =>
  shape(lighter('green', 0.2), fluff(0, -r * 0.3, r, r * 0.62, 10, 0.2), { shade: 10 });

export const tuft = (): Drawing =>
  shape('grass', 'M-14 0Q-14-14-22-24Q-8-20-5-8Q-4-24 3-34Q9-20 6-8Q12-20 23-22Q14-12 14 0Z');

export function palm(): Drawing {
  const blade = shape(
    FOLIAGE,
    'M0 0Q50-52 128 8L106 0L104 16L86-4L80 14L64-8L56 10L42-8L32 8L22-4Z',
  );
  const frond = (rot: number, flip: boolean) => put(blade, { at: [10, -290], rot, flip });
  // The bark marks follow the trunk's lean: the first runs from (-10, -30) to (8, -26), the
  // seventh from (-0.4, -234) to (14, -230). Each of the three angles gives a pair of fronds, the
  // flipped one with 6 degrees more, so the crown is not an exact mirror.
  return [
    shape('wood-light', 'M-14 0Q-8-150 4-290L18-290Q10-150 14 0Z'),
    mark(
      times(7, i => `M${i * 1.6 - 10} ${-30 - i * 34}L${8 + i} ${-26 - i * 34}`).join(''),
      2,
      'wood',
    ),
    [-62, -18, 26].map(rot => [frond(rot, false), frond(rot + 6, true)]),
  ];
}

export function plantain(): Drawing {
  const blade = [
    shape(FOLIAGE, 'M0 0C10-50 70-70 132-30L112-26L118-16C80-8 70-10 66-22L58-8Q24-4 0 0Z'),
    mark('M4-4Q56-50 124-30', 2, 'leaf'),
  ];
  // Leaves are rooted at y -130, just under the stem's top at -134, so no gap shows; the second
  // and fourth are flipped.
  return [
    shape('grass', 'M-14 0L-7-134L7-134L14 0Z'),
    [-58, -48, -12, -4, 28].map((rot, i) => put(blade, { at: [0, -130], rot, flip: i % 2 === 1 })),
  ];
}

export const tree = (hasFruit = true): Drawing => [
  shape('wood', 'M-30 0Q-12-70-22-120L-64-190L-40-196L-2-146L30-200L54-190L20-116Q14-60 32 0Z', {
    shade: 9,
  }),
  shape(FOLIAGE, fluff(0, -250, 140, 84, 13), { shade: 18 }),
  hasFruit && motif('amber', ovals('-70-230 20-290 76-220 -20-206', 8, 11)),
];

export function cornPlant(): Drawing {
  const blade = shape(FOLIAGE, 'M0 0C14-44 60-54 88-14C56-34 26-26 0 12Z');
  // Leaves shrink going up, with k at 1, 0.92, 0.84 and 0.76, and come before the stalk so that it
  // covers their roots.
  return [
    mark('M0-230L0-268M0-236L-16-262M0-236L16-262', 3, 'thatch'),
    [-50, -96, -146, -190].map((y, i) =>
      put(blade, { at: [0, y], flip: i % 2 === 1, k: 1 - i * 0.08 }),
    ),
    shape('green', bone([0, 0], [0, -230], 6, 3)),
    put(corn(), { at: [4, -92], k: 0.6, rot: 28 }),
  ];
}

/**
 * Each stalk ends inside its brown head: the left one stops at y -120, in a head that spans -104
 * to -134.
 */
export const reeds = (): Drawing => [
  mark('M-10 0L-18-120M8 0L16-146', 3, 'leaf'),
  shape('brown', join(bone([-17, -104], [-19, -134], 6), bone([15, -128], [17, -160], 6))),
  shape(FOLIAGE, 'M-20 0Q-28-50-52-84Q-18-60-8-14Q-6-60 0-96Q8-56 6-14Q20-60 48-80Q26-46 20 0Z'),
];
