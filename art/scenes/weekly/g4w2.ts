/*
 * Tells in four pictures how a goat blocks a bus until a pie draws it away. Helpers are drawn
 * about their own origin, and the cast rows place and scale them. Row order makes the depth: in p4
 * the pie comes after the goat, so the goat's lowered mouth goes behind the crust. The bus has no
 * driver in p2, where the man stands on the road instead.
 */
import { goat } from '../../kit/animals/goat.ts';
import { oval } from '../../kit/form.ts';
import { type Drawing, mark, put, shape, within } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { flutter, speed } from '../../kit/things/signs.ts';
import { bus } from '../../kit/things/vehicles.ts';

/** On its dish, 150 wide; (0, 0) is the middle of the dish's foot. */
const PIE: Drawing = [
  shape('cake', 'M-66-30C-60-74 60-74 66-30Z', {
    shade: 6,
    inside: mark(
      'M-34-34L-6-62M-10-34L20-62M16-34L44-58M-40-56L-18-34M-10-64L18-34M20-64L46-34',
      3,
      'brown',
    ),
  }),
  shape('white', 'M-80-34Q0-22 80-34L56-4L-56-4Z', {
    inside: mark('M-74-22Q0-10 74-22', 3, 'blue'),
  }),
];
/**
 * Placed in the bus's own measures, so he moves and shrinks with it: in p4 the bus scale 0.62
 * makes him 0.62 * 0.8 = 0.496 of full size. He has no shadow because he is not on the ground.
 */
const driver = (face: 'cross' | 'happy') =>
  put(person('man', 'sit', { face, shadow: false }), { at: [250, -66], k: 0.8 });
/**
 * A cast row of its own, not held through the man's pose, so it must be moved by hand with him. In
 * p2 his fists fall at x 370 + 1.2 * 76 = 461 and 370 + 1.2 * 156 = 557, y 390; the coat's top
 * edge runs from x 470 to 570 at y 391.5, right between and beside them.
 */
const COAT: Drawing = shape(
  'red',
  'M-40-10L40-10Q44 50 70 110Q30 96 6 116Q-30 98-66 114Q-44 50-40-10Z',
  { inside: mark('M0-10L4 112M-24 40L-10 40M20 40L34 40', 2.6) },
);

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g4w2-p1': {
    says: 'A goat stands in the middle of the road, and a bus has to stop before it.',
    place: 'road',
    cast: [
      [215, 660, 1, within(bus(), driver('cross'))],
      [830, 690, 1.25, goat('stand', { gaze: [1, 0] }), LEFT],
    ],
  },
  'g4w2-p2': {
    says: 'The driver flaps his coat at the goat, and the goat does not move.',
    place: 'road',
    cast: [
      [-60, 640, 0.95, within(bus())],
      [370, 690, 1.2, person('man', 'reach', { face: 'scolding', near: { at: [76, -250], hand: 'fist' }, far: { at: [156, -250], hand: 'fist' } })],
      [520, 404, 1.25, COAT], [624, 470, 1.2, flutter()],
      [850, 690, 1.25, goat('stand', { eyes: 'closed' }), LEFT],
    ],
  },
  'g4w2-p3': {
    says: 'Ada stands beside the road and holds up a big pie; the goat turns its head to it.',
    place: 'road',
    cast: [
      [-130, 600, 0.8, within(bus())],
      [350, 620, 1.15, goat('stand', { gaze: [1, -0.4], mouth: 'lick', tilt: -6 })],
      [780, 700, 1.6, person('ada', 'reach', { face: 'glad', gaze: [1, 0], near: [-20, -10, 'fist'], far: { at: [110, -226], hand: 'open', way: 170 }, holdsFar: put(PIE, { at: [46, -8], k: 0.9 }) }), LEFT],
    ],
  },
  'g4w2-p4': {
    says: 'The goat has its mouth in the pie, Ada cries out, and the bus drives on.',
    place: 'road',
    cast: [
      [760, 590, 0.62, within(bus(), driver('happy'))], [490, 390, 1.1, speed()],
      [560, 690, 1.3, goat('stand', { eyes: 'happy', neck: 112, inMouth: shape('cake', oval(10, 8, 22, 14)) }), LEFT],
      [350, 690, 1.1, PIE],
      [150, 690, 1.6, person('ada', 'shrug', { face: 'surprised', gaze: [1, 0.8] })],
    ],
  },
};
