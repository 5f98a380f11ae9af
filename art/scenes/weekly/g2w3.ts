/*
 * Draws four pictures about a desk with a short leg that gets mended. The desk is one function
 * with two switches, so the same table can be level, short or patched; the patch is meant for a
 * short leg, which ends at -48, while the patch runs from -50 to the ground and hides the joint.
 * In the first picture the map is grouped with the desk, so both tip by the same 12 degrees.
 * Things held in a hand are given relative to that hand, and cast positions are in picture units.
 */
import { box } from '../../kit/form.ts';
import { type Drawing, mark, put, shape } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { mat, stool } from '../../kit/things/furniture.ts';
import { bang, flutter } from '../../kit/things/signs.ts';
import { pen } from '../../kit/things/tools.ts';

/** A sheet with a road, a river and a house, 110 wide, about its middle. */
const MAP: Drawing = [
  shape('white', 'M-56-36L56-40L54 38L-54 40Z', {
    inside: [
      mark('M-60 20Q-20-10 0 6Q26 26 60-6', 7, 'water'),
      mark('M-40-40Q-30 0-6 44', 4, 'orange'),
    ],
  }),
  shape('red', 'M14-10L30-26L46-10L42-10L42 6L18 6L18-10Z', { width: 3 }),
  mark('M-46-26L-34-14M-34-26L-46-14', 3, 'royal-red'),
];

/** 260 wide, its top 130 above the ground; the right leg may be too short. */
const desk = (isShort = false, isMended = false): Drawing => [
  shape('wood-dark', box(-118, -112, 20, 112, 0)),
  shape('wood-dark', box(98, -112, 20, isShort ? 64 : 112, 0)),
  isMended && shape('yellow', box(94, -50, 28, 50, 2)),
  isMended && mark('M108-42L108-40M108-28L108-26', 5),
  shape('wood', box(-136, -132, 272, 26, 4)),
];

/**
 * The grip lies round (0, 0) and the blade runs right to about 150, so the saw can be put in a
 * fist with a turn alone, and it pivots where the hand holds it. The teeth are the zigzag on the
 * lower edge, with tips 20 apart for most of its length. The red handle comes second to cover the
 * blade's blunt start.
 */
const SAW: Drawing = [
  shape(
    'metal',
    'M10-6L150-14L152 6L140 12L130 4L120 13L110 5L100 14L90 6L80 15L70 7L60 16L50 8L40 17L30 9L10 16Z',
  ),
  shape('red', 'M-20-16Q20-22 24 16Q-10 30-22 16Z'),
];
/**
 * Centred on (0, 0), so it is placed by its middle. At scale 1.6 and x = 440 it reaches from 200
 * to 680, while the two stools stand at 305 and 500; the long free end on the right is the one Dad
 * saws. Moving the stools means checking these sums again, since the plank is a separate entry in
 * the cast.
 */
const PLANK = shape('yellow', box(-150, -14, 300, 28, 2), {
  inside: mark('M-140-4L100-6M-90 6L140 5', 2, 'wood'),
});

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g2w3-p1': {
    says: 'Ada draws a map, but her desk tips over to one side and the sheet slides.',
    place: 'hut',
    cast: [
      [250, 690, 1.5, [stool(), person('ada', 'sit', { face: 'surprised', gaze: [1, 0.6], far: { at: [110, -150], hand: 'fist' }, holdsFar: put(pen(), { rot: 20 }), shadow: false })]],
      [590, 700, 1.5, [desk(true), put(MAP, { at: [66, -150], rot: 4 })], { rot: 12 }],
      [830, 520, 1.4, flutter()],
    ],
  },
  'g2w3-p2': {
    says: 'The pen has rolled onto the mat; Ada looks at the desk leg, which is too short.',
    place: 'hut',
    cast: [
      [600, 712, 1.3, mat(560)],
      [560, 640, 1.6, [desk(true), put(MAP, { at: [-50, -150], rot: 4 })]],
      [734, 604, 0.9, bang()],
      [400, 690, 1.7, pen(), { rot: 74 }],
      [180, 690, 1.6, person('ada', 'crouch', { face: 'surprised', gaze: [1, 0.4], far: [92, 92, 'point'] })],
    ],
  },
  'g2w3-p3': {
    says: 'Dad saws a piece of wood, and Ada holds it for him.',
    place: 'back-yard',
    cast: [
      [500, 690, 1.5, [stool(), put(stool(), { at: [-130, 0] })]],
      [440, 588, 1.6, PLANK],
      [760, 690, 1.25, person('papa', 'bend', { gaze: [1, 0.9], near: [20, 30, 'rest'], far: { at: [156, -136], hand: 'fist' }, holdsFar: put(SAW, { rot: 24 }) }), LEFT],
      [150, 690, 1.5, person('ada', 'reach', { face: 'glad', gaze: [1, 0.5], lean: 12, near: { at: [74, -78], hand: 'rest', way: 80 }, far: { at: [104, -80], hand: 'rest', way: 80 } })],
    ],
  },
  'g2w3-p4': {
    says: 'The desk stands straight on a mended leg; Ada gives Dad her map, and he is pleased.',
    place: 'hut',
    cast: [
      [500, 620, 1.2, desk(true, true)],
      [220, 690, 1.45, person('ada', 'reach', { face: 'happy', near: [-20, -6, 'rest'], far: { at: [104, -206], hand: 'fist' }, holdsFar: put(MAP, { at: [62, -14], k: 1.3 }) })],
      [760, 690, 1.25, person('papa', 'reach', { face: 'happy', gaze: [1, 0.6], near: [-20, -6, 'rest'], far: { at: [142, -256], hand: 'fist' } }), LEFT],
    ],
  },
};
