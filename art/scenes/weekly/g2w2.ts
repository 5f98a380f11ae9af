/*
 * Draws four pictures in which a hen is scared off her nest and comes back to it. The nest with
 * its eggs appears in all four: with the hen on it in the first and last, and bare in the two
 * between, always from the same egg layout, so the eggs don't shift when she leaves. Cast entries
 * are x, y, scale and drawing. The corn on the ground is placed at (0, 0) with scale 1, so its
 * numbers are picture coordinates and don't follow the bowl when that is moved.
 */
import { hen } from '../../kit/animals/birds.ts';
import { put, scatter, within } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { cyclist } from '../../kit/things/bicycle.ts';
import { egg } from '../../kit/things/food.ts';
import { bowl } from '../../kit/things/kitchen.ts';
import { nest } from '../../kit/things/nest.ts';
import { grainsAt } from '../../kit/things/planting.ts';
import { tree } from '../../kit/things/plants.ts';
import { flutter, noise, speed } from '../../kit/things/signs.ts';

/**
 * Four x y pairs in the nest's own units, where a minus sign also parts two numbers: the first egg
 * is at (-42, -38). The middle two are 8 higher than the outer ones, which makes a low heap.
 */
const EGGS = scatter(egg(), '-42-38 -14-46 16-46 42-38');
/**
 * The hen comes after the eggs so that she covers them. She has no shadow because she sits 30
 * above the nest's foot, not on the ground. Scales multiply: in the first picture she is drawn at
 * 1.1 x 2.4 = 2.64.
 */
const henOnNest = (eyes: 'closed' | 'happy') =>
  within(nest(), EGGS, put(hen('sit', { eyes, shadow: false }), { at: [0, -30], k: 1.1 }));

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g2w2-p1': {
    says: 'A hen sits on her eggs in a nest under a tree, with her eyes shut.',
    place: 'day',
    cast: [[250, 600, 1.9, tree()], [560, 680, 2.4, henOnNest('closed')]],
  },
  'g2w2-p2': {
    says: 'Obi rides past on his bicycle and shouts; the hen flaps away from her eggs.',
    place: 'day',
    cast: [
      [130, 470, 1.1, speed()],
      [290, 680, 1.45, cyclist('obi', { face: 'calling' })],
      [460, 300, 1.5, noise()],
      [700, 696, 1.2, within(nest(), EGGS)],
      [790, 500, 1.4, hen('flap', { eyes: 'wide' })],
      [650, 420, 1.2, flutter(), LEFT],
    ],
  },
  'g2w2-p3': {
    says: 'Ada has a finger on her lips and points at the eggs in the empty nest; Obi is sorry.',
    place: 'day',
    cast: [
      [170, 670, 1.6, person('ada', 'hush', { face: 'worried', gaze: [1, 0.3], near: [-40, -20, 'rest'] })],
      [480, 696, 1.8, within(nest(), EGGS)],
      [800, 670, 1.6, person('obi', 'stand', { face: 'sad', gaze: [1, 0.8], tilt: 10 }), LEFT],
    ],
  },
  'g2w2-p4': {
    says: 'Obi tiptoes away from a bowl of corn; the hen sits on her nest again.',
    place: 'day',
    cast: [
      [620, 690, 1.95, henOnNest('happy')],
      [360, 690, 1.2, bowl('yellow')], [0, 0, 1, grainsAt('420 690 446 700 470 684', 1.3)],
      [170, 690, 1.55, person('obi', 'hush', { gaze: [-1, 0.2], turn: 0, legs: [[-6, -12, 44], [34, 4, 44]] }), LEFT],
    ],
  },
};
