/*
 * Draws two sisters who lose their last fish, Frim with a drum he does not understand, and Chidi,
 * who finds a frog where he saw a star. The props carry the stories from scene to scene: one jar
 * holds first a star and then a frog, and one drum is shown upright, upside down, cracked and on a
 * leg. SCENES lists each picture back to front. River and bank shapes are drawn in page units and
 * placed at 0, 0, while other props are drawn round their own origin and scaled into place.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { frog } from '../../kit/animals/frog.ts';
import { fish } from '../../kit/animals/small-animals.ts';
import { chain, oval } from '../../kit/form.ts';
import { darker, lighter } from '../../kit/paint.ts';
import {
  arrange,
  type Drawing,
  groundShadow,
  mark,
  put,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { CAST } from '../../kit/people/cast.ts';
import { frim } from '../../kit/people/frim.ts';
import { person } from '../../kit/people/person.ts';
import { ripples } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { basket } from '../../kit/things/containers.ts';
import { stall } from '../../kit/things/furniture.ts';
import { drum } from '../../kit/things/instruments.ts';
import { jar } from '../../kit/things/kitchen.ts';
import { counter, fruitHeaps } from '../../kit/things/market.ts';
import { star } from '../../kit/things/outdoors.ts';
import {
  bang,
  flutter,
  noise,
  notes,
  questionMark,
  speed,
  splash,
} from '../../kit/things/signs.ts';
import { paddle, stick } from '../../kit/things/tools.ts';
import { boat, waves } from '../../kit/things/vehicles.ts';

/**
 * The younger sister, a copy of chika at 0.9 size in her own colours. `collar: undefined` takes
 * off the collar that the spread would bring along. She is in all four story scenes, so a change
 * here keeps her the same throughout.
 */
const CHINWE = {
  ...CAST.chika,
  top: 'orange',
  trim: 'teal',
  print: 'zigzag',
  collar: undefined,
  size: 0.9,
} as const;
/**
 * Two fish, the lower one facing left and the upper one painted across it, with the front of the
 * basket over both. It is used only in the boat; the next scene takes an empty basket, since the
 * last fish is by then in the air. At 0.85 x 0.95 x 1.25 the fish come out at about their natural
 * size.
 */
const FULL_BASKET = within(
  basket(),
  arrange([
    [-6, -84, 0.85, fish(), LEFT],
    [6, -120, 0.85, fish(), { rot: -12 }],
  ]),
);
/**
 * `within` without contents still gives the whole stall, back and front. The fruit is added
 * afterwards, so it lies on top of the front and is not hidden by it. Both stalls are drawn at
 * 0.46, which sets them far off on the other side of the water.
 */
const stallOf = (roof: Colour, goods: Colour) => [
  within(stall(roof)),
  put(fruitHeaps(goods), { at: [0, -130] }),
];
/**
 * The counter must come after the trader: the figure ends at the waist, and the counter hides the
 * cut. The man's actor is mirrored with LEFT, so the two traders face each other and the fish
 * passes between them.
 */
const clappingTrader = (who: 'trader' | 'man') => [
  put(waistUp(who, 'clap', { face: 'happy' }), { at: [0, -150] }),
  counter(192),
];
/**
 * In page units, running out past the left edge and the bottom. Its right edge bulges to about x
 * 484, so both sisters, at x 120 and 340, stand on land, and the fish at 740 is well out in the
 * water.
 */
const BANK = shape(
  lighter('yard', 0.2),
  'M-20 520C200 500 440 560 480 640Q500 690 460 740L-20 740Z',
);

/**
 * Starts at the mouth of the upturned drum and bends towards Frim. Both are placed at x 690 with
 * scale 1.7; the opening is at 670 - 148 x 1.7 = 418.4 and the straw begins at 420, just inside
 * it. Its other end reaches 564, 291. Move the drum and the straw has to go with it, and it must
 * be painted after the drum.
 */
const STRAW = shape('yellow', chain('0 0 -8-66 -74-76', 5));
/** The pef stood on its head, so that it is open at the top. */
const UPTURNED = [
  groundShadow(0, 74),
  put(drum(), { at: [0, -150], rot: 180 }),
  shape(darker('clay', 0.6), oval(0, -148, 44, 10)),
];
/**
 * A jagged wedge in the units of UPTURNED, 32 wide at the top and ending in a point at y -40. It
 * starts at -142, which lies within the dark opening, so the split seems to run down from the rim.
 * It has to follow UPTURNED in the list, or the drum would cover it.
 */
const CRACK = solid('M2-142L34-142L22-116L42-94L18-72L26-40L0-74L20-96L0-114Z');

/**
 * Taken from the ordinary water colour, so it follows if that colour changes. The darker tone lets
 * the white mark and the star stand out.
 */
const NIGHT_WATER = darker('water', 0.3);
/**
 * Fills the right side of the page and runs past its edge. The bank curves from 560, 468 down to
 * 380, 740, and at y 663 it is near x 450. Chidi therefore stands on dry ground at 250 in one
 * scene and is right at the edge at 400 in the next. The ripples come second so that they lie on
 * the water.
 */
const NIGHT_RIVER = [
  shape(NIGHT_WATER, 'M560 468L980 468L980 740L380 740C520 660 400 560 560 468Z'),
  ripples('640 510 880 540 560 680 890 690'),
];
/**
 * The white curve goes under the star and hints at the water's surface. In sa-f2-l08-p3 it shares
 * x 730 with the star in the sky, and that makes it read as a reflection; keep the two in line.
 */
const STAR_IN_WATER = [mark('M-64 6Q-60 34 0 38Q60 34 64 6', 2.4, 'white'), star()];
/**
 * The single source of the jar, so the one he carries into the river, the one with the star and
 * the one with the frog all match. Called without an argument it passes undefined on, which is how
 * the jar is still empty when he runs into the water.
 */
const jarWith = (inside?: Drawing) => jar('glass', inside);
/**
 * The star is part of the jar drawing and grows with it: standing on the ground at 3.2 it comes to
 * 0.95 x 3.2 = 3.04. In Chidi's hand the jar is scaled by 1.15 and then by his own 1.7, about 1.96
 * in all.
 */
const STAR_JAR = jarWith(put(star(), { at: [0, -36], k: 0.95 }));
/**
 * `shadow: false` comes before the spread here, so a caller could turn the shadow back on; the two
 * calls set only gaze, mouth or eyes. At 0.6 the frog fits inside the glass and sits 5 units above
 * the foot of the jar. The first call is mirrored with LEFT, so the frog and its gaze turn towards
 * Ada.
 */
const frogJar = (acting: AnimalActing) =>
  jarWith(put(frog('sit', { shadow: false, ...acting }), { at: [-2, -5], k: 0.6 }));

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-L08-story-1': {
    says: 'Two sisters paddle a boat with a basket of fish towards a market on the river bank.',
    place: 'river',
    cast: [
      [720, 466, 0.46, stallOf('red', 'orange')], [876, 470, 0.46, stallOf('teal', 'red')],
      [380, 680, 1.25, within(boat(),
        put(waistUp('ada', 'row', { face: 'glad' }), { at: [-160, -76], k: 1.1 }),
        put(FULL_BASKET, { at: [0, -52], k: 0.95 }),
        put(waistUp(CHINWE, 'point', { face: 'glad', far: [100, 116, 'point'] }), { at: [146, -76] }))],
      [204, 520, 1.15, paddle(), { rot: 36 }],
      [380, 666, 1.25, waves(560)],
    ],
  },
  'ph-L08-story-2': {
    says: 'The last fish leaps high out of the basket between the two surprised sisters.',
    place: 'market',
    cast: [
      [190, 680, 1.55, person('ada', 'recoil', { face: 'surprised', gaze: [1, -0.7] })],
      [780, 680, 1.55, person(CHINWE, 'recoil', { face: 'surprised', gaze: [1, -0.7] }), LEFT],
      [480, 680, 1.6, within(basket())],
      [460, 420, 1.7, speed(), { rot: -80 }],
      [490, 250, 1.8, fish({ eyes: 'wide' }), { rot: -62 }],
    ],
  },
  'ph-L08-story-3': {
    says: 'The fish slips out of the hands of the younger sister; two traders laugh and clap.',
    place: 'market',
    cast: [
      [140, 660, 1.15, clappingTrader('trader')],
      [830, 660, 1.15, clappingTrader('man'), LEFT],
      [430, 696, 1.55, person(CHINWE, 'hop', { face: 'surprised', gaze: [1, -1], tilt: -16, near: [-110, -150, 'open'], far: [118, 150, 'open'] })],
      [660, 170, 1.5, fish({ eyes: 'wide' }), { rot: -44 }],
    ],
  },
  'ph-L08-story-4': {
    says: 'The fish swims off with its tail in the air, and the sisters wave from the bank.',
    place: 'river',
    cast: [
      [0, 0, 1, BANK],
      [120, 660, 1.45, person('ada', 'wave', { face: 'glad', gaze: [1, 0.5] })],
      [340, 686, 1.45, person(CHINWE, 'wave', { face: 'glad', gaze: [1, 0.5] })],
      [740, 540, 1.8, fish({ gaze: [-1, -0.4] }), { rot: 30 }],
      [750, 606, 1, waves(300)],
      [560, 440, 1.1, flutter(), { flip: true, rot: -30 }],
    ],
  },

  'sa-f1-l08-p1': {
    says: 'Frim looks at his pef and wonders what it is.',
    place: 'day',
    cast: [
      [320, 670, 2.1, frim({ face: 'thinking', gaze: [1, 0.5] })],
      [730, 670, 2, drum()],
      [730, 310, 2.2, questionMark()],
    ],
  },
  'sa-f1-l08-p3': {
    says: 'Frim has tried to drink from the pef with a straw, and sticks out his tongue.',
    place: 'day', closeUp: [450, 350, 1.5],
    cast: [
      [690, 670, 1.7, UPTURNED], [690, 420, 1.7, STRAW],
      [330, 670, 2.1, frim({ face: 'disgusted', far: [112, -166], near: [-112, -140] })],
    ],
  },
  'sa-f1-l08-p4': {
    says: 'Frim sits in the pef, and it cracks.',
    place: 'day',
    cast: [
      [480, 690, 1.9, [UPTURNED, CRACK]],
      [470, 486, 1.8, frim({ face: 'surprised', gaze: [0, 1], shadow: false, near: [-116, -150], far: [122, -150], foot: [84, -52] })],
      [680, 560, 1.5, bang()],
    ],
  },
  'sa-f1-l08-p5': {
    says: 'Frim has the pef on his leg like a boot, and falls over backwards.',
    place: 'under-tree',
    cast: [
      [440, 668, 1, groundShadow(0, 200)],
      [450, 640, 1.9, [
        frim({ face: 'scared', gaze: [1, 0], shadow: false, near: [-116, -140], far: [108, -176], foot: [124, -30] }),
        put(drum(), { at: [94, -38], rot: 104, k: 0.85 }),
      ], { rot: -32 }],
      [250, 640, 1.5, bang()],
    ],
  },
  'sa-f1-l08-p6': {
    says: 'Frim is cross and hits the pef with his hand.',
    place: 'under-tree',
    cast: [
      [640, 680, 1.75, drum()],
      [660, 406, 1.5, bang()],
      [320, 670, 2.1, frim({ face: 'scolding', gaze: [1, 0.4], far: [136, -120], near: [-104, -176] })],
      [780, 440, 1.5, noise()],
    ],
  },
  'sa-f1-l08-p7': {
    says: 'Frim laughs and plays the drum with two sticks.',
    place: 'day-sun',
    cast: [
      [640, 686, 1.7, drum()],
      [340, 670, 2, frim({ face: 'happy', far: [104, -150], near: [-104, -160], foot: [64, -36], holdsFar: put(stick(), { rot: 116 }), holdsNear: put(stick(), { rot: -10 }) })],
      [690, 330, 1.8, notes()],
    ],
  },

  'sa-f2-l08-p1': {
    says: 'Chidi looks at a star that shines in a jar.',
    place: 'dusk',
    cast: [
      [290, 680, 1.8, person('chidi', 'reach', { face: 'glad', gaze: [1, 0.3] })],
      [700, 670, 3.2, STAR_JAR],
    ],
  },
  'sa-f2-l08-p3': {
    says: 'It is night; Chidi points at a star in the river.',
    place: 'dusk',
    cast: [
      [0, 0, 1, NIGHT_RIVER],
      [730, 590, 2, STAR_IN_WATER], [730, 250, 1.2, star()],
      [250, 670, 1.7, person('chidi', 'point', { face: 'surprised', gaze: [1, 0.7], lean: 8, far: [62, 70, 'point'] })],
    ],
  },
  'sa-f2-l08-p4': {
    says: 'Chidi runs into the river with a jar, and the water splashes.',
    place: 'dusk',
    cast: [
      [0, 0, 1, NIGHT_RIVER],
      [830, 610, 1.6, STAR_IN_WATER],
      [400, 660, 1.7, person('chidi', 'run', { face: 'glad', gaze: [1, 0.6], shadow: false, far: { to: [84, 36], hand: 'rest', way: 100 }, holdsFar: put(jarWith(), { at: [36, 30], k: 0.85, rot: 16 }) })],
      [570, 690, 1.7, splash()], [220, 450, 1.1, speed()],
    ],
  },
  'sa-f2-l08-p5': {
    says: 'Chidi calls Ada and holds up the jar with the star in it.',
    place: 'dusk',
    cast: [
      [220, 680, 1.7, person('chidi', 'show', { face: 'calling', gaze: [1, 0], far: { to: [96, 46], hand: 'rest', way: 96 }, holdsFar: put(STAR_JAR, { at: [22, -6], k: 1.15 }) })],
      [760, 680, 1.7, person('ada', 'walk', { face: 'surprised', gaze: [1, 0] }), LEFT],
    ],
  },
  'sa-f2-l08-p6': {
    says: 'Ada bends down to the jar, and a frog looks back at her.',
    place: 'dusk', closeUp: [510, 390, 1.4],
    cast: [
      [200, 680, 1.8, person('ada', 'bend', { face: 'surprised', gaze: [1, 0.5], near: [-4, -6, 'rest'], far: [6, 0, 'rest'] })],
      [680, 680, 3.4, frogJar({ gaze: [1, -0.5] }), LEFT],
    ],
  },
  'sa-f2-l08-p7': {
    says: 'The frog croaks in its jar, and Ada and Chidi laugh.',
    place: 'dusk',
    cast: [
      [150, 676, 1.5, person('chidi', 'hips', { face: 'happy' })],
      [830, 676, 1.5, person('ada', 'stand', { face: 'happy', lean: -6 }), LEFT],
      [470, 686, 3, frogJar({ mouth: 'open', eyes: 'happy' })],
      [616, 540, 1.5, noise()],
    ],
  },
};
