/*
 * Draws a bicycle and somebody riding it. Two wheels go down first, then the frame, whose tubes
 * are joined into one form to get a single outline. `cyclist` puts a seated person over the
 * finished bicycle; `acting` is spread last, so it can replace the pose, even the hands on the
 * handlebar.
 */
import { bone, box, join, oval, rays } from '../form.ts';
import { type Drawing, groundShadow, mark, put, shape } from '../pen.ts';
import type { CAST } from '../people/cast.ts';
import { type Acting, person } from '../people/person.ts';

/**
 * As low as the round tyre, 47 below the hub, but bulging at the sides, so both wheels stand on
 * the same ground.
 */
const FLAT = 'M-32 47Q-50 44-41 26C-66-14-32-47 0-47C32-47 66-14 41 26Q50 44 32 47Z';
/**
 * The hub comes last to cover the middle of the spokes.
 */
const wheel = (isFlat = false): Drawing => [
  mark(rays(12, 6, 42), 1.4, 'stone-dark'),
  mark(isFlat ? FLAT : oval(0, 0, 47), isFlat ? 11 : 8, 'tyre'),
  mark(oval(0, 0, 39), 2, 'metal'),
  shape('metal', oval(0, 0, 7)),
];

/** A child's bicycle, 290 long, with its handlebar 166 above the ground. The front tyre may be flat. */
export const bicycle = (isFlat = false): Drawing => [
  groundShadow(0, 150),
  put(wheel(), { at: [-92, -52] }),
  put(wheel(isFlat), { at: [96, -52] }),
  shape(
    'royal-red',
    join(
      bone([-92, -52], [0, -52], 5),
      bone([-92, -52], [-34, -118], 5),
      bone([0, -52], [-38, -128], 5),
      bone([0, -52], [68, -122], 6),
      bone([-34, -112], [66, -122], 5),
      bone([96, -52], [60, -152], 5),
    ),
  ),
  shape('iron', 'M-66-132Q-40-146-8-134Q-20-120-44-122Q-62-122-66-132Z'),
  mark('M60-152Q54-170 78-166', 6, 'iron'),
  shape('stone', oval(0, -52, 13)),
  shape('iron', box(-8, -34, 26, 7, 2)),
];

/** Sits on the saddle with both hands on the handlebar. */
export const cyclist = (who: keyof typeof CAST, acting: Acting = {}, isFlat = false): Drawing => [
  bicycle(isFlat),
  put(
    person(who, 'sit', {
      lean: 12,
      tilt: -8,
      legs: [
        [32, 12],
        [64, 14],
      ],
      near: { at: [92, -146], hand: 'fist' },
      far: { at: [100, -148], hand: 'fist' },
      shadow: false,
      ...acting,
    }),
    { at: [-32, -26] },
  ),
];
