/*
 * Draws a reading party in the hall, Ugo's games in the rain and the journey of a raindrop with a
 * face. Things that come back are made once above the table, such as the toy boat, the mud and the
 * river, so that they look alike from scene to scene. People come from `person`, which is given
 * either a cast name or a changed copy of a cast record, while the drop is put together here from
 * a body, two arms and a borrowed face. Marks like drips and loose mud are placed by numbers of
 * their own and do not follow a figure that is moved.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { toad } from '../../kit/animals/frog.ts';
import { fish } from '../../kit/animals/small-animals.ts';
import { box, join, ovals } from '../../kit/form.ts';
import { pointsOf } from '../../kit/geometry.ts';
import { darker, lighter } from '../../kit/paint.ts';
import { groundShadow, mark, mirrored, put, scatter, shape, within } from '../../kit/pen.ts';
import { CAST } from '../../kit/people/cast.ts';
import { crowd } from '../../kit/people/crowd.ts';
import { type Expression, features } from '../../kit/people/faces.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { openBook } from '../../kit/things/books.ts';
import { dripsAt } from '../../kit/things/brookside.ts';
import { bucket, tub } from '../../kit/things/containers.ts';
import { foldedBook } from '../../kit/things/folded-book.ts';
import { yam } from '../../kit/things/food.ts';
import { doorway, stool } from '../../kit/things/furniture.ts';
import { mudPatch, mudSplats } from '../../kit/things/mud-patch.ts';
import { cloud, mound, puddle, sun, WATER } from '../../kit/things/outdoors.ts';
import { reeds } from '../../kit/things/plants.ts';
import { noise, speed, splash } from '../../kit/things/signs.ts';
import { bubbles, soap } from '../../kit/things/tools.ts';
import { boat, sail, waves } from '../../kit/things/vehicles.ts';

/**
 * The origin is on the shaft just above the hook, where the hand closes on it. The shaft comes
 * first, so the canopy hides its upper part and leaves only the tip, at -190, showing above. The
 * canopy's curve has its crest at about -184, which is where the two seams start. They end at -38
 * -104 and 38 -104, the corners between the three scallops of the lower edge. If the canopy
 * changes, crest, seams and corners have to be worked out together.
 */
const UMBRELLA = [
  mark('M0-190L0 24Q0 42-16 38', 5),
  shape('red', 'M-110-104C-100-210 100-210 110-104Q74-126 38-104Q0-126-38-104Q-74-126-110-104Z', {
    shade: 8,
    inside: mark('M0-184Q-34-160-38-104M0-184Q34-160 38-104', 2),
  }),
];
/**
 * The sail comes first so that the hull covers its foot. No waves are added, because it is used
 * both on a book cover, at 0.14, and in a pail, at 0.36, and only one of those has water. In the
 * pail the sail's full scale is 0.36 × 0.9 = 0.324.
 */
const TOY_BOAT = [put(sail(), { at: [-30, -50], k: 0.9 }), within(boat('red'))];
/**
 * The table scene picks these by number: 0 is the toad, 1 the fish and 2 the boat, so a new order
 * would change the books there. `as const` fixes the length at three, and an index such as 3 fails
 * to compile. The scales differ widely because the drawings do: each is brought down to the size
 * of a cover, and the book's own scale then applies on top. At scale 2 the boat is drawn at 0.28.
 */
const COVERS = [
  put(toad('sit', { shadow: false }), { at: [0, 34], k: 0.62 }),
  put(fish(), { at: [6, 0], k: 0.45 }),
  put(TOY_BOAT, { at: [4, 32], k: 0.14 }),
] as const;
/**
 * Makes the two readers a matching pair who differ only in name and in the colour of the book. The
 * gaze goes forward and down, to the book in the far hand. Neither is turned in the scene, so both
 * face right, towards the father, who is turned to face them.
 */
const reading = (who: 'ada' | 'obi', paint: Colour) =>
  person(who, 'show', {
    face: 'glad',
    gaze: [1, 0.8],
    far: [40, 96, 'fist'],
    holdsFar: put(openBook(paint), { at: [24, -26], k: 0.72, rot: 10 }),
  });

/**
 * Used in the mud scene and again beside the tub, so the same three splats are on the shirt in
 * both. The white top and collar must come after the spread to replace the cast's own, and they
 * let the mud stand out. The splats go on `onChest`, so they belong to the figure and stay with
 * the body when he shrugs, tilts or turns.
 */
const MUDDY_DAD = {
  ...CAST.papa,
  top: 'white',
  collar: 'white',
  onChest: mudSplats('-16 50 20 84 -14 112', 0.85),
} as const;
/**
 * One splat at 0 0, so that it lies right on the hand that "holds" it. The running Ugo has it in
 * both hand slots, and it follows his arms wherever the pose puts them. In the cheering scene the
 * mud is instead set by points such as -96 -244, which have to be changed by hand if that pose
 * changes.
 */
const MUDDY_HAND = mudSplats('0 0', 0.8);

/** The drop who tells the story, about its middle; 190 high. */
const dropChild = (expression: Expression, hands = '-96-6 96-6') => [
  mark(join(...pointsOf(hands).map(([x, y]) => `M${Math.sign(x) * 56} 24L${x} ${y}`)), 5),
  mirrored(mark('M20 66L28 104L44 104', 5)),
  shape('water', ovals(hands, 9)),
  shape(lighter('water', 0.15), 'M0-120C20-70 66-36 66 16C66 90-66 90-66 16C-66-36-20-70 0-120Z', {
    shade: 9,
  }),
  put(features({ build: 'child' }, expression), { at: [4, 6], k: 1.1 }),
];
/**
 * Two hand points for `dropChild`, left and then right. The sign of x picks the shoulder: -90
 * gives an arm from -56 24 to -90 -40, and 90 one from 56 24 to 90 -40, so both hands end 64 above
 * the shoulders. The same points place the round hands, which keeps them on the ends of the arms.
 * An x of 0 would start its arm in the middle of the body.
 */
const ARMS_UP = '-90-40 90-40';
/**
 * The mound is listed last so that the earth covers the feet of the stake and the vine, which
 * start at -40 and -50. The vine winds about the stake's line at x 20 and ends at -214, just under
 * the stake's top at -230. The four leaf points are set along the vine by hand, so a new curve
 * needs new points. At y 640 and scale 1.25 the stake reaches up to about y 352, beside the
 * falling drop.
 */
const YAM_MOUND = [
  mark('M20-40L20-230', 6, 'wood-dark'),
  mark('M0-50C60-90-20-120 30-150C50-170 0-190 20-214', 3, 'leaf'),
  scatter(
    shape('leaf', 'M0 0C-26-20-36 16 0 38C36 16 26-20 0 0Z'),
    '-12-130 54-110 50-196 -10-206',
  ),
  mound(),
];
/** Comes from the hills at the left as a thread, and fills the page's right edge. */
const GROWING_RIVER = [
  shape(
    WATER,
    'M150 470C260 490 130 530 300 550C460 566 520 500 970 490L970 730L420 730C470 650 330 620 230 586C90 540 220 500 130 470Z',
  ),
  scatter(
    mark('M0 0Q15 14 30 0Q45 14 60 0Q75 14 90 0', 3, darker('water', 0.25)),
    '300 576 450 600 590 550 790 520 500 680 680 690 840 660',
  ),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb12-welcome': {
    says: 'Ada holds the door open for her mother and for her grandmother, who shakes a wet umbrella.',
    place: 'hall',
    cast: [
      [400, 620, 1.4, doorway()],
      [110, 700, 1.35, person('ada', 'wave', { face: 'glad', far: { at: [62, -236], hand: 'rest' }, near: [-16, -6, 'rest'] })],
      [420, 680, 1.1, person('mama', 'walk', { face: 'glad' }), LEFT],
      [650, 690, 1.15, person('grandma', 'stand', { face: 'happy', near: [-40, -120, 'fist'], holdsNear: put(UMBRELLA, { rot: -14, k: 1.05 }) }), LEFT],
      [0, 0, 1, dripsAt('930 400 900 470 936 540 840 540', 1.5)],
    ],
  },
  'ph-sb12-river': {
    says: 'Raindrops fall into a thin stream that grows into a wide river.',
    place: 'day',
    cast: [
      [0, 0, 1, GROWING_RIVER], [220, 120, 1.9, cloud('rain-cloud')],
      [0, 0, 1, dripsAt('130 230 220 250 310 226 170 330 270 346 150 430 230 450', 2.4)],
      [760, 620, 0.5, [within(boat()), put(waves(620), { at: [0, -14] })]], [910, 496, 1, reeds()],
    ],
  },
  'ph-sb12-books': {
    says: 'Little books with a toad, a fish and a boat on them wind over a table like a river.',
    place: 'hall',
    cast: [
      [0, 0, 1, [shape('wood-dark', join(box(60, 620, 44, 96), box(856, 620, 44, 96))), shape('wood', 'M110 250L850 250L940 610L940 640L20 640L20 610Z'), mark('M20 610L940 610')]],
      [760, 260, 0.95, foldedBook(COVERS[1], 'gold'), { rot: 8 }], [640, 250, 1.05, foldedBook(COVERS[2], 'glass'), { rot: -6 }],
      [500, 270, 1.1, foldedBook(COVERS[0], 'icing'), { rot: -10 }], [360, 310, 1.2, foldedBook(COVERS[1], 'white'), { rot: -18 }],
      [230, 480, 1.8, foldedBook(COVERS[0], 'white'), { rot: 8 }], [470, 500, 1.9, foldedBook(COVERS[1], 'gold'), { rot: 4 }], [730, 490, 2, foldedBook(COVERS[2], 'glass'), { rot: -6 }],
    ],
  },
  'ph-sb12-show': {
    says: 'Two children read from little books to a father, who claps.',
    place: 'hall',
    cast: [
      [106, 680, 1.4, reading('ada', 'teal')], [426, 690, 1.4, reading('obi', 'red')],
      [830, 686, 1.3, [put(stool(), { k: 1.7 }), person('papa', 'sit', { arms: 'clap', face: 'happy' })], LEFT],
      [480, 742, 0.8, crowd(11)],
    ],
  },

  'sb-f1-l12-p1': {
    says: 'Ugo dances in the rain.',
    place: 'rain',
    cast: [[480, 664, 2.6, puddle()], [480, 660, 1.7, person('ugo', 'dance', { face: 'happy', shadow: false })]],
  },
  'sb-f1-l12-p3': {
    says: 'Ugo jumps over a puddle in the rain, and it splashes.',
    place: 'rain',
    cast: [[480, 676, 3, puddle()], [310, 670, 1.2, splash()], [650, 670, 1.2, splash()], [480, 640, 1.55, person('ugo', 'jump', { face: 'glad', shadow: false })]],
  },
  'sb-f1-l12-p4': {
    says: 'Ugo kneels and sails a little boat in a pail.',
    place: 'rain',
    cast: [
      [640, 690, 2.7, bucket()], [640, 484, 0.36, TOY_BOAT],
      [290, 684, 1.85, person('ugo', 'kneel', { face: 'glad', gaze: [1, 0.2], lean: 10, far: { at: [112, -128], hand: 'point' } })],
    ],
  },
  'sb-f1-l12-p5': {
    says: 'Ugo squats and hops like the toad beside him.',
    place: 'rain',
    cast: [
      [290, 670, 1, groundShadow(0, 110)],
      [270, 620, 1.8, person('ugo', 'crouch', { face: 'calling', lean: 34, tilt: -30, legs: [[96, -50], [108, -36]], near: [10, 10, 'open'], far: [34, 24, 'open'], shadow: false })],
      [480, 370, 1.3, noise()], [740, 500, 1.8, toad('leap', { mouth: 'open' }), { rot: -14 }], [720, 670, 1, groundShadow(0, 90)],
    ],
  },
  'sb-f1-l12-p6': {
    says: 'Ugo has mud on his hands and feet, and Dad has it all over his shirt.',
    place: 'rain', closeUp: [480, 270, 1.35],
    cast: [
      [290, 676, 1.1, mudPatch(170, 26)],
      [290, 676, 1.5, [person('ugo', 'cheer', { face: 'happy', shadow: false }), mudSplats('-96-244 98-244 -22-14 36-14', 0.8)]],
      [700, 690, 1.25, person(MUDDY_DAD, 'shrug', { face: 'surprised', gaze: [0.6, 1], tilt: 10 }), LEFT],
    ],
  },
  'sb-f1-l12-p7': {
    says: 'Dad holds up the soap beside a tub, and muddy Ugo runs away.',
    place: 'yard',
    cast: [
      [130, 680, 1.2, person(MUDDY_DAD, 'show', { face: 'calling', holdsFar: put(soap(), { at: [20, -6], k: 1.3 }) })],
      [380, 696, 1.3, within(tub(), put(bubbles(), { at: [0, -96] }))],
      [740, 670, 1.45, person({ ...CAST.ugo, onChest: mudSplats('0 44') }, 'run', { face: 'happy', holdsNear: MUDDY_HAND, holdsFar: MUDDY_HAND })], [610, 420, 1.3, speed()],
    ],
  },

  'sb-f2-l12-p1': {
    says: 'A drop of rain with a face waves.',
    place: 'rain',
    cast: [[480, 420, 2.3, dropChild({ face: 'glad' }, '-92 50 92-40')]],
  },
  'sb-f2-l12-p3': {
    says: 'The drop sits in a big, dark cloud.',
    place: 'day',
    cast: [[480, 280, 4.2, cloud('cloud-dark')], [490, 220, 1.15, dropChild({ face: 'smile' })]],
  },
  'sb-f2-l12-p4': {
    says: 'The drop jumps from the cloud down to a yam farm.',
    place: 'farm',
    cast: [
      [220, 110, 2, cloud('cloud-dark')], [220, 640, 1.25, YAM_MOUND], [780, 640, 1.25, YAM_MOUND], [510, 660, 1.5, yam()],
      [480, 380, 1.25, dropChild({ face: 'happy' }, ARMS_UP), { rot: -14 }], [400, 230, 1.5, speed(), { rot: 56 }],
    ],
  },
  'sb-f2-l12-p5': {
    says: 'The drop runs along a brook to the wide river.',
    place: 'day',
    cast: [[0, 0, 1, GROWING_RIVER], [350, 430, 1.4, dropChild({ face: 'glad', gaze: [1, 0.4] }, '-90 50 92-20'), { rot: 16 }], [200, 380, 1.6, speed()], [760, 600, 1.1, fish(), LEFT]],
  },
  'sb-f2-l12-p6': {
    says: 'The sun lifts the drop from the river up to a cloud.',
    place: 'river',
    cast: [
      [160, 140, 1.9, sun()], [730, 120, 2, cloud()],
      [530, 350, 1.25, dropChild({ face: 'happy' }, ARMS_UP), { rot: 14 }],
      [0, 0, 1, scatter(mark('M0 0C-24-40 24-70 0-120M-20-98L0-124L22-100', 6, 'orange'), '370 580 500 650 640 590')],
    ],
  },
  'sb-f2-l12-p7': {
    says: 'The drop dives from its cloud towards an open book.',
    place: 'day', closeUp: [476, 430, 1.3],
    cast: [
      [480, 60, 2, cloud('cloud-dark')], [480, 580, 2.9, openBook()],
      [480, 290, 1.2, dropChild({ face: 'glad', gaze: [0, 1] }, ARMS_UP)], [330, 260, 1.3, speed(), { rot: 90 }], [630, 260, 1.3, speed(), { rot: 90 }],
    ],
  },
};
