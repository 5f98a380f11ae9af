/*
 * Draws four pictures about a dog and a hot pot of soup. The pot and its steam are separate cast
 * entries, so the steam has to be moved and scaled by hand with the pot: in the third picture the
 * pot is at x = 800 with scale 1.4 and the steam at 806 with 1.1. The dog that leaps has no
 * shadow, as it is off the ground.
 */
import { dog } from '../../kit/animals/dog.ts';
import { bone, join, oval } from '../../kit/form.ts';
import { put, shape } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bowl, potOnFire, spoon } from '../../kit/things/kitchen.ts';
import { noise, smell, speed } from '../../kit/things/signs.ts';

/**
 * The shaft and four knobs are joined before they are drawn, so one outline goes round the whole
 * bone and no lines cross it. The bone is 78 wide and centred on (0, 0).
 */
const BONE = shape(
  'white',
  join(
    bone([-26, 0], [26, 0], 7),
    oval(-30, -8, 9),
    oval(-30, 8, 9),
    oval(30, -8, 9),
    oval(30, 8, 9),
  ),
);
/**
 * Two puffs 80 apart, the right one 6 lower so that they don't look like a matched pair.
 */
const STEAM = [put(smell(), { at: [-40, 0] }), put(smell(), { at: [40, 6] })];
/**
 * Already moved and scaled, so a second put adds to this one: Dad's bowl ends up at 0.9 x 1.2 =
 * 1.08, Ada's stays at 0.9.
 */
const SOUP = put(bowl('palm-oil', 'teal'), { at: [10, 30], k: 0.9 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g3w1-p1': {
    says: 'Dad stirs soup in a big pot on the fire.',
    place: 'yard',
    cast: [
      [630, 690, 1.75, potOnFire(put(spoon(), { at: [-22, -42], rot: 172, k: 0.9 }))], [680, 380, 1.3, STEAM],
      [270, 690, 1.4, person('papa', 'reach', { face: 'glad', gaze: [1, 0.8], near: [-20, -8, 'rest'], far: { at: [218, -262], hand: 'fist' } })],
    ],
  },
  'g3w1-p2': {
    says: 'A dog smells the meat and jumps up at the hot pot.',
    place: 'yard',
    cast: [
      [650, 690, 1.75, potOnFire()], [660, 380, 1.3, STEAM],
      [130, 620, 1.2, speed(), { rot: -30 }],
      [310, 560, 1.75, dog('run', { mouth: 'lick', shadow: false }), { rot: -32 }],
    ],
  },
  'g3w1-p3': {
    says: 'Ada holds up her hand and shouts; the dog stops just before the hot pot.',
    place: 'yard',
    cast: [
      [800, 690, 1.4, potOnFire()], [806, 440, 1.1, STEAM],
      [500, 690, 1.35, dog('startled', { eyes: 'wide' })],
      [180, 680, 1.6, person('ada', 'stand', { face: 'scolding', gaze: [1, 0.4], lean: 8, near: [-30, -10, 'fist'], far: [86, 150, 'open'] })],
      [390, 210, 1.5, noise()],
    ],
  },
  'g3w1-p4': {
    says: 'The dog chews a bone, while Dad and Ada eat soup from their bowls.',
    place: 'yard',
    cast: [
      [130, 680, 1.3, person('papa', 'hold', { face: 'glad', gaze: [1, 0.6], hugs: put(SOUP, { at: [74, 76], k: 1.2 }) })],
      [360, 690, 1.4, person('ada', 'hold', { face: 'happy', hugs: put(SOUP, { at: [34, 34] }) })],
      [790, 690, 1.5, dog('lie', { eyes: 'happy', inMouth: put(BONE, { at: [26, 8], k: 1.5 }) }), LEFT],
    ],
  },
};
