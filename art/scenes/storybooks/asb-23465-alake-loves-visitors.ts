// The Best Stool

import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { hen } from '../../kit/animals/birds.ts';
import { bone, box, join, ovals, rays } from '../../kit/form.ts';
import { go, times } from '../../kit/geometry.ts';
import { type Drawing, groundShadow, mark, mirrored, motif, put, shape } from '../../kit/pen.ts';
import { CAST } from '../../kit/people/cast.ts';
import { head } from '../../kit/people/head.ts';
import { person } from '../../kit/people/person.ts';
import { fence } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { egg } from '../../kit/things/food.ts';
import { mat, stool } from '../../kit/things/furniture.ts';
import { cup } from '../../kit/things/kitchen.ts';
import { leaf } from '../../kit/things/outdoors.ts';
import { flutter, snores, thought } from '../../kit/things/signs.ts';

/** Its cloth is 130 above the ground. */
const bestStool = (hasCloth = true): Drawing => [
  groundShadow(0, 100),
  shape('wood-dark', box(-66, -48, 132, 12)),
  put(stool(), { k: 2.1 }),
  hasCloth && put(CLOTH, { at: [0, -120] }),
];
/**
 * The stool above refers to this constant, which works because no stool is drawn until the scenes
 * are built; a call placed higher up would fail, as the cloth would not exist yet. Placed at y
 * -120, its top edge comes to -136 and the middle of its hem to -70. The white line sags by 6 just
 * as the hem does, 14 above it. The spread cloth below repeats the blue, the white line and the
 * dots, so that it is known as the same cloth on p02, where the stool is drawn without one. A new
 * pattern has to go into both.
 */
const CLOTH = shape('blue', 'M-84-4Q-84-16-66-16L66-16Q84-16 84-4L78 44Q0 56-78 44Z', {
  shade: 6,
  inside: [
    mark('M-84 30Q0 42 84 30', 4, 'white'),
    motif('white', ovals('-52 12 -18 16 18 16 52 12', 5)),
  ],
});
/** Held by one edge, it billows; stiff and rounded, it is a cushion. */
const SPREAD_CLOTH = [
  mark(times(6, i => `M${164 + i} ${i * 11 - 18}L${180 + i} ${i * 11 - 14}`).join(''), 2),
  shape('blue', 'M-4 18L38-6C70-60 110 4 166-22L172 42C120 66 80 4 40 50Q20 40-4 18Z', {
    inside: [
      mark('M152-20L158 50', 4, 'white'),
      motif('white', ovals('44 18 70-8 82 16 110 4 130 28', 5)),
    ],
  }),
];
/**
 * The hen comes after the stool, so she is painted in front of it, and at 128 up she sits at the
 * height of the cloth. Her shadow is switched off after the spread, so no acting can bring it
 * back: she is off the ground, and the stool already has a shadow there. Stool and hen scale and
 * turn as one. On p08 the egg is an entry of its own and must be worked out by hand: the stool
 * stands at 690 with scale 1.2, so the cloth is at 690 - 130 * 1.2 = 534, and the egg is put at
 * 536.
 */
const henOnStool = (acting: AnimalActing = {}): Drawing => [
  bestStool(),
  put(hen('sit', { ...acting, shadow: false }), { at: [-4, -128], k: 1.2 }),
];
/** Two posts, with the gate swung open to the left and the fence going on to the right. */
const OPEN_GATE = [
  put(fence(8), { at: [110, 0], k: 1.9 }),
  mirrored(shape('wood-dark', box(90, -220, 24, 220, 6))),
  shape('wood', join(...times(4, i => box(-142 - i * 28, i * 8 - 190, 22, 184 + i * 4, 9)))),
  shape('wood-light', 'M-114-160L-232-132L-232-114L-114-142ZM-114-58L-232-20L-232-2L-114-40Z'),
];
/**
 * The origin is the hand that holds it, so the acting can take it without a further shift. Eight
 * straws start at -8, -12, just behind the grip, and spread from 34 to about 59 degrees, where 0
 * is straight down and 90 is to the right; they reach down and forward to the leaves. The lengths
 * alternate between 140 and 150, which keeps the end ragged. The thin lines stay between 36 and 58
 * degrees and stop at 128, so they fall within the straw. The red binding crosses the bundle close
 * to the hand and comes last, or the straw would cover it.
 */
const HAND_BROOM = [
  shape(
    'straw',
    join(
      ...times(8, i => bone([-8, -12], go([-8, -12], 34 + i * 3.6, 140 + (i % 2) * 10), 4, 1.6)),
    ),
    { width: 4 },
  ),
  mark(rays(4, 40, 128, 36, 58), 1.6),
  mark('M14 22L28 6', 6, 'red'),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  cover: {
    says: 'A hen sits proudly on the best stool; Titi has her hands on her hips.',
    place: 'yard',
    cast: [
      [280, 690, 1.75, person('titi', 'hips', { face: 'cross', gaze: [1, 0.3] })],
      [650, 686, 1.6, henOnStool({ eyes: 'happy' }), LEFT],
    ],
  },
  p01: {
    says: 'Titi sweeps leaves from the yard and thinks of Teacher.',
    place: 'yard',
    cast: [
      [290, 680, 1.7, person('titi', 'bend', { face: 'glad', gaze: [1, 0.8], near: [-40, 10, 'rest'], far: { at: [96, -98], hand: 'fist' }, holdsFar: HAND_BROOM })],
      [710, 670, 1.2, leaf(), { rot: 70 }], [760, 690, 1.2, leaf(), { rot: 20 }], [790, 660, 1.2, leaf(), { rot: 110 }], [750, 640, 1.1, leaf(), { rot: -30 }],
      [720, 130, 1.2, thought(put(head(CAST.teacher, { face: 'glad' }), { at: [0, 12], k: 0.95 }))],
    ],
  },
  p02: {
    says: 'Titi lays a soft blue cloth on the stool.',
    place: 'yard',
    cast: [
      [600, 684, 1.4, bestStool(false)],
      [330, 684, 1.65, person('titi', 'reach', { face: 'glad', lean: 16, gaze: [1, 0.8], hugs: put(SPREAD_CLOTH, { at: [60, 30] }), farInFront: true, near: { to: [56, 48], hand: 'fist' }, far: { to: [100, 26], hand: 'fist' } })],
    ],
  },
  p03: {
    says: 'Titi opens the gate and finds only a hen.',
    place: 'yard',
    cast: [
      [660, 640, 1.35, OPEN_GATE],
      [230, 684, 1.6, person('titi', 'stand', { face: 'surprised', tilt: 10, gaze: [1, 0.9], far: { at: [76, -150], hand: 'fist' } })],
      [660, 664, 1.6, hen('stand', { gaze: [1, -0.8] }), LEFT],
    ],
  },
  p04: {
    says: 'The hen settles on the stool, and Titi throws up her hands.',
    place: 'yard',
    cast: [
      [390, 684, 1.4, henOnStool()],
      [760, 684, 1.55, person('titi', 'cheer', { face: 'surprised', lean: -6, gaze: [1, 0.2] }), LEFT],
    ],
  },
  p05: {
    says: 'Titi shoos with both hands; the hen sits on with her eyes shut.',
    place: 'yard',
    cast: [
      [260, 684, 1.6, person('titi', 'reach', { face: 'scolding', lean: 14, gaze: [1, 0] })],
      [510, 410, 1.4, flutter()],
      [700, 684, 1.4, henOnStool({ eyes: 'closed' })],
      [810, 250, 1.1, snores()],
    ],
  },
  p06: {
    says: 'Teacher has come in at the gate; Titi points at the hen on the stool.',
    place: 'yard',
    cast: [
      [830, 590, 1, OPEN_GATE],
      [140, 684, 1.15, henOnStool({ eyes: 'closed' })],
      [450, 686, 1.4, person('titi', 'stand', { face: 'worried', gaze: [1, -0.6], near: [-76, -88, 'point'] })],
      [760, 680, 1.35, person('teacher', 'walk', { face: 'surprised', gaze: [1, 0.5] }), LEFT],
    ],
  },
  p07: {
    says: 'Teacher sits laughing on a mat; Titi brings her water, and the hen keeps the stool.',
    place: 'yard',
    cast: [
      [840, 640, 1.1, henOnStool({ eyes: 'closed' }), LEFT],
      [550, 706, 1, mat(440)],
      [570, 660, 1.35, person('teacher', 'floor', { face: 'happy', far: [46, 100, 'open'] }), LEFT],
      [170, 686, 1.45, person('titi', 'reach', { face: 'glad', gaze: [1, 0], farInFront: true, hugs: put(cup('white'), { at: [96, 52], k: 1.05 }), near: { to: [62, 54], hand: 'rest', way: 90 }, far: { to: [84, 58], hand: 'rest', way: 90 } })],
    ],
  },
  p08: {
    says: 'A big egg lies on the cloth; the hen struts off, and Teacher is delighted.',
    place: 'yard',
    cast: [
      [800, 676, 1.35, person('teacher', 'clap', { face: 'glad', gaze: [1, 0.8] }), LEFT],
      [310, 660, 1.4, person('titi', 'point', { face: 'glad', gaze: [1, 0.6], far: [62, 76, 'point'] })],
      [570, 690, 1.2, bestStool()], [570, 536, 2.1, egg()],
      [120, 700, 1.25, hen('run', { eyes: 'happy' }), LEFT],
    ],
  },
};
