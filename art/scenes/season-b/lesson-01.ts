/*
 * Tells two short stories in pictures, one of Obi on his stool and one of a toad in a pail, along
 * with four scenes that lead up to them. Small helpers fix what recurs, and each scene passes in
 * only the face, gaze or arms that differ. Some backdrops are drawn straight in page coordinates,
 * so they are cast at (0, 0) with scale 1, and the figures are placed to suit them. The pail is
 * kept in two halves so that something can be put between them. Within a cast, what comes later is
 * painted on top.
 */
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { toad } from '../../kit/animals/frog.ts';
import { goat } from '../../kit/animals/goat.ts';
import { box, oval } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { lighter } from '../../kit/paint.ts';
import { arrange, type Halves, mark, put, scatter, shape, within } from '../../kit/pen.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { house } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { afloat, dripsAt, nearBank } from '../../kit/things/brookside.ts';
import { door, stool } from '../../kit/things/furniture.ts';
import { cloud, puddle, rainfall, sun } from '../../kit/things/outdoors.ts';
import { drop } from '../../kit/things/signs.ts';
import { bubbles } from '../../kit/things/tools.ts';

/**
 * The back half holds the handle and the water, the front half the red side, and `within` paints
 * its content between them. The front edge dips to y = -68 in the middle, just where the water
 * ends at -67, so the surface stays in view with no gap. Called with no content, `within` gives a
 * pail with only water. The last goat scene places the halves itself, and both must keep the same
 * position and scale there. The handle peaks near y = -128, so in the dance scene, at 0.9 and 112
 * down, it meets the fist at the origin.
 */
const PAIL: Halves = {
  back: [
    mark('M-44-78C-44-144 44-144 44-78', 3, 'iron'),
    shape(lighter('water'), oval(0, -78, 45, 11)),
  ],
  front: shape('red', 'M-45-78Q0-58 45-78L33-5Q0 6-33-5Z', {
    shade: 6,
    inside: mark('M-42-56Q0-40 42-56', 2),
  }),
};
/**
 * The toad's origin lies at y = -58, which is 20 below the rim at -78, so the front of the pail
 * hides its lower part and it seems to sit in the water. Its shadow is off by default, but acting
 * is spread last and can change that or anything else. The pail and toad are one drawing, so a
 * tilt or flip moves both, and it turns the gaze as well: in the goat scene a gaze of [1, -1] is
 * flipped to look left, towards the goat.
 */
const toadInPail = (acting: AnimalActing = {}) =>
  within(PAIL, put(toad('sit', { shadow: false, ...acting }), { at: [-4, -58], k: 0.68 }));

/** The corner of a house at the right of the page; water runs off its roof at (540, 190). */
const EAVES = [
  shape(lighter('mud-wall', 0.3), box(700, 180, 280, 480, 0)),
  shape('teal', box(790, 290, 130, 130), { inside: mark('M855 290L855 420', 3) }),
  shape('zinc', 'M660 50L980 50L980 190L530 190Z', {
    inside: mark(times(9, i => `M${690 + i * 46} 50L${570 + i * 50} 190`).join(''), 2),
  }),
];
/**
 * Drawn in page coordinates, so it must be cast at (0, 0) with scale 1. The order hides the
 * joints: the floor starts at 630 and covers the foot of the wall and door at 640, and the roof
 * comes last to cover the top of the post. Every roof seam is its own M and L pair, so they can be
 * joined into one path without a separator; with i = 0 the seam runs from (320, 60) to (230, 190).
 * The eave ends at x = 190, and the scene keeps its drops at or left of that, so Obi at 420 stays
 * dry.
 */
const ADAS_PORCH = [
  shape(lighter('mud-wall', 0.4), box(300, 170, 680, 470, 0)),
  put(door(), { at: [880, 640] }),
  shape('wood-light', box(230, 630, 750, 70, 0)),
  shape('wood-dark', box(250, 170, 22, 480, 0)),
  shape('zinc', 'M290 60L980 60L980 190L190 190Z', {
    inside: mark(times(14, i => `M${320 + i * 50} 60L${230 + i * 55} 190`).join(''), 2),
  }),
];
/**
 * The clouds are painted after the rain so that the streaks seem to come out from behind them. The
 * scale of 1.9 is set on the cloud before it is scattered, so it makes the clouds bigger without
 * moving the three points, which are page positions. The scene casts this first, at (0, 0) with
 * scale 1, and the floating pail is painted over the rain.
 */
const FLOOD_RAIN = [
  put(rainfall(900, 300, 76), { at: [40, 150] }),
  scatter(put(cloud('rain-cloud-dark'), { k: 1.9 }), '180 100 480 90 790 104'),
];
/**
 * The stool and Obi share one origin, so a single position and scale in the scene moves both and
 * he can't slip off his seat. He comes second and is painted over the stool. The resting far arm
 * is only a default: acting is spread after it, so a scene that passes `far`, such as [50, 100,
 * 'open'] for the hand held out to the drops, replaces the whole value and must give every part it
 * needs. Scenes that pass only a face or gaze keep the hand at rest.
 */
const obiSits = (acting: Acting) => [
  stool(),
  person('obi', 'sit', { far: [30, 70, 'rest', 10], ...acting }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb01-clouds': {
    says: 'A girl in a dusty street points up at big, dark clouds over the zinc roofs.',
    place: 'warm-high',
    cast: [
      [620, 520, 0.7, house()], [880, 540, 0.8, house()],
      [836, 150, 3, cloud('cloud-dark')], [540, 130, 1.7, cloud('rain-cloud-dark')],
      [250, 684, 1.65, person('titi', 'point', { face: 'surprised', tilt: -14, gaze: [1, -0.8], far: [104, 136, 'point'] })],
    ],
  },
  'ph-sb01-pail': {
    says: 'The girl holds a pail under the edge of a roof as the first drops fall.',
    place: 'rain',
    cast: [
      [0, 0, 1, EAVES],
      [530, 590, 1.7, within(PAIL)],
      [0, 0, 1, dripsAt('534 226 528 292 534 356 530 420', 1.7)],
      [300, 684, 1.65, person('titi', 'reach', { face: 'glad', gaze: [1, -0.6], near: { at: [84, -104], hand: 'rest', way: 80 }, far: gripAt(88, -138) })],
    ],
  },
  'ph-sb01-toad': {
    says: 'The girl bends over the pail, and a toad looks up at her from the water.',
    place: 'rain',
    cast: [
      [230, 684, 1.85, person('titi', 'bend', { face: 'surprised', gaze: [1, 0.6], near: [-4, 10, 'rest'], far: [10, 26, 'rest'] })],
      [670, 690, 2.8, toadInPail({ mouth: 'open', gaze: [1, -0.6] }), LEFT],
    ],
  },
  'ph-sb01-welcome': {
    says: 'The girl dances in the rain with a second pail; the toad sits happily in the first.',
    place: 'rain',
    cast: [
      [290, 684, 1.7, person('titi', 'dance', { face: 'happy', far: [92, 110, 'fist'], near: [-100, -140, 'open'], holdsFar: put(within(PAIL), { at: [4, 112], k: 0.9 }) })],
      [760, 690, 2.3, toadInPail({ eyes: 'happy' }), LEFT],
    ],
  },

  'sb-f1-l01-p1': {
    says: 'Obi sits on a stool under a rain cloud.',
    place: 'day',
    cast: [[480, 100, 1.8, cloud('rain-cloud')], [0, 0, 1, dripsAt('350 190 610 190 310 290 650 290 480 180', 1.8)], [470, 690, 1.8, obiSits({ face: 'glad', gaze: [0.6, -0.7] })]],
  },
  'sb-f1-l01-p3': {
    says: 'Obi sits on a stool in the dry yard.',
    place: 'yard',
    cast: [[470, 684, 2.1, obiSits({ face: 'smile' })]],
  },
  'sb-f1-l01-p4': {
    says: 'One big drop falls from a cloud on to Obi’s head.',
    place: 'yard',
    cast: [[480, 84, 1.5, cloud('rain-cloud')], [480, 200, 3, drop()], [470, 690, 1.6, obiSits({ face: 'surprised', gaze: [0.2, -1] })]],
  },
  'sb-f1-l01-p5': {
    says: 'Two drops fall, and Obi stays on his stool and holds out a hand.',
    place: 'yard',
    cast: [[510, 110, 1.9, cloud('rain-cloud-dark')], [0, 0, 1, dripsAt('420 210 610 370', 3)], [440, 690, 1.6, obiSits({ face: 'thinking', gaze: [1, -0.3], far: [50, 100, 'open'] })]],
  },
  'sb-f1-l01-p6': {
    says: 'Rain pours on Obi, who sits dripping in a puddle.',
    place: 'storm', closeUp: [480, 330, 1.7],
    cast: [
      [480, 680, 3.4, puddle()],
      [470, 684, 1.9, obiSits({ face: 'sad', tears: 0, near: [-50, -30, 'open'], far: [56, 40, 'open'], shadow: false })],
      [0, 0, 1, dripsAt('330 230 620 240 410 160 540 160 300 390 660 400 230 520 730 520', 2.3)],
    ],
  },
  'sb-f1-l01-p7': {
    says: 'Obi sits dry under Ada’s roof, and it rains outside.',
    place: 'rain',
    cast: [
      [0, 0, 1, ADAS_PORCH], [0, 0, 1, dripsAt('190 240 120 330 186 420 100 500 176 580', 1.8)],
      [420, 676, 1.55, obiSits({ face: 'happy' })],
      [700, 676, 1.45, person('ada', 'wave', { face: 'glad', gaze: [1, 0.3] }), LEFT],
    ],
  },

  'sb-f2-l01-p1': {
    says: 'A toad looks out of a pail.',
    place: 'rain',
    cast: [[480, 690, 4.2, toadInPail()]],
  },
  'sb-f2-l01-p3': {
    says: 'The toad sweats on the road under the hot sun.',
    place: 'road',
    cast: [[520, 140, 1.6, sun()], [420, 660, 3.2, toad('sit', { mouth: 'open', gaze: [1, -1] })], [0, 0, 1, dripsAt('330 370 300 430 650 400', 2)]],
  },
  'sb-f2-l01-p4': {
    says: 'In the rain the toad jumps into a pail.',
    place: 'rain',
    cast: [[680, 684, 2.9, within(PAIL)], [370, 330, 2.2, toad('leap', { mouth: 'open', gaze: [1, 1] }), { rot: 14 }], [0, 0, 1, mark('M90 620Q100 500 170 430M140 630Q150 540 190 490', 3)]],
  },
  'sb-f2-l01-p5': {
    says: 'The pail floats on the flood with the toad in it, and it still rains.',
    place: 'river',
    cast: [
      [0, 0, 1, FLOOD_RAIN],
      [480, 610, 1, afloat(put(toadInPail({ eyes: 'happy' }), { at: [0, 30], k: 3, rot: -7 }), 420)],
    ],
  },
  'sb-f2-l01-p6': {
    says: 'A goat jumps from the bank at the toad’s floating pail.',
    place: 'river',
    cast: [
      [0, 0, 1, nearBank()],
      [730, 650, 1, afloat(put(toadInPail({ eyes: 'wide', gaze: [1, -1] }), { at: [0, 30], k: 2.3, flip: true }), 360)],
      [320, 460, 1.45, goat('run', { shadow: false, mouth: 'open', gaze: [1, 1] }), { rot: 8 }],
    ],
  },
  'sb-f2-l01-p7': {
    says: 'The goat stands in the water with its front legs stuck in the pail; the toad sits on its back.',
    place: 'river-rocks', closeUp: [520, 320, 1.5],
    cast: [
      [450, 650, 1, afloat(arrange([
        [112, 44, 1.9, PAIL.back], [0, 26, 2, goat('stand', { shadow: false, eyes: 'wide', gaze: [-1, 0] })], [112, 44, 1.9, PAIL.front],
        [-60, -246, 1.55, toad('sit', { shadow: false, eyes: 'happy' })],
      ]), 540)],
      [730, 610, 1.4, bubbles()],
    ],
  },
};
