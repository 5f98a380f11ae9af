/*
 * Builds the scenes of a lesson in three runs: four pictures of a drummer, dancers and a tin of
 * corn, then Ugo with his horn and the frog, then a sailor with a sheep. Cast records pass through
 * `dancer` or a spread to get their costume, and the result goes to `person` with an acting object
 * that each scene completes. The stories carry state from picture to picture by hand: which feet
 * wear a sock, and where the loose one is, is spelled out in each scene. The horn's far end is the
 * offset [176, -63], written both in `blowing` and in the scene with the green feet, so the two
 * must change together.
 */
import { frog } from '../../kit/animals/frog.ts';
import { sheep } from '../../kit/animals/sheep.ts';
import { box, chain, join, oval, ovals } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import {
  type Actor,
  arrange,
  type Drawing,
  mark,
  motif,
  put,
  scatter,
  shape,
  within,
} from '../../kit/pen.ts';
import { CAST, type Who } from '../../kit/people/cast.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { flags } from '../../kit/things/books.ts';
import { sock } from '../../kit/things/clothing.ts';
import { tornDrum } from '../../kit/things/drums.ts';
import { corn } from '../../kit/things/food.ts';
import { bed } from '../../kit/things/furniture.ts';
import { brimmedHat } from '../../kit/things/hats.ts';
import { horn } from '../../kit/things/instruments.ts';
import { tin } from '../../kit/things/kitchen.ts';
import { puddle } from '../../kit/things/outdoors.ts';
import { tree } from '../../kit/things/plants.ts';
import { mainSail, shipDeck, shipHull } from '../../kit/things/ships.ts';
import { drop, flutter, noise, notes, questionMark, snores } from '../../kit/things/signs.ts';
import { stick } from '../../kit/things/tools.ts';

/**
 * The template draws the ragged hem from right to left, seven teeth 16 apart. For i = 0 it gives
 * L48 116 L40 132, and for i = 6 L-48 116 L-56 126. The last tooth stops at 126, not 132, to match
 * the right corner at (56, 126) before the path closes. Another number of teeth needs a new step
 * and a new test for the last one.
 */
const RAFFIA = shape(
  'straw',
  `M-32 66L32 66L56 126${times(7, i => `L${48 - i * 16} 116L${40 - i * 16} ${i === 6 ? 126 : 132}`).join('')}Z`,
  { inside: mark('M-32 76L32 76M-18 78L-32 116M0 78L0 116M18 78L32 116', 2) },
);
/**
 * A curved strip that sits where a hat would. The bead heights follow its bend: at the middle the
 * strip runs from about -21 to -2, and the two inner beads lie at -11, while the outer ones drop
 * to -6 and -7.
 */
const BEAD_BAND = shape('amber', 'M-52 6Q0-10 52 4L50-14Q0-30-50-12Z', {
  inside: motif('teal', ovals('-36-6 -12-11 12-11 36-7', 6)),
});
/**
 * Returns a new record and leaves the cast's own untouched. The costume comes after the spread, so
 * it wins; `print`, `stripes` and `collar` are there to clear everyday clothes that would
 * otherwise show, and whatever else the person has stays as it was.
 */
const dancer = (who: Who): Who => ({
  ...who,
  top: 'royal-red',
  print: undefined,
  stripes: false,
  collar: undefined,
  beads: true,
  onChest: RAFFIA,
  hat: BEAD_BAND,
});
/**
 * The order matters, because the tree scene picks dancers 0 and 1 by index and the row scene turns
 * the index into a place: 190 + i × 280 gives x 190, 470 and 750. As a fixed tuple, an index past
 * the end is a type error.
 */
const DANCERS = [dancer(CAST.titi), dancer(CAST.obi), dancer(CAST.ada)] as const;
/**
 * A positive tilt bows the head and a gaze with y 1 looks down, both towards the feet. The sad
 * face goes with `tears: 0`, so the dancers look downcast without weeping.
 */
const DOWNCAST: Acting = { face: 'sad', tears: 0, tilt: 18, gaze: [0.2, 1] };
/**
 * The grains are drawn after the tin: three in a row near -70, then four scattered up to -122 as
 * if thrown out. They belong to the same drawing, so the hand that holds the tin turns and scales
 * them along with it.
 */
const TIN_OF_CORN = [
  put(tin('leaf'), { at: [0, 0] }),
  shape('yellow', ovals('-14-68 0-70 14-68 -22-92 4-100 26-88 -6-122', 5.5, 6.5)),
];

/** The horn at the lips, with what is in its mouth, measured from the middle of that. */
const blowing = (inMouth?: Drawing): Acting => ({
  face: 'puffing',
  gaze: [1, 0],
  farInFront: true,
  hugs: put([horn(), put(inMouth, { at: [176, -63] })], { at: [14, -14] }),
  far: { to: [80, 14], hand: 'fist', way: 150 },
});
/**
 * The leg starts at (0, 0), bends at (-10, -24) and thins towards the ankle at (2, -44), so any
 * turn swings the foot about the top of the leg. Leg, web and toe pads are joined into one green
 * outline, and each pad sits just past a tip of the web, such as (2, -76) over (2, -74). The thin
 * marks run from the ankle along the three toes.
 */
const FROG_LEG = [
  shape(
    'green',
    join(
      chain('0 0 -10-24 2-44', 8, 4.5),
      'M2-40L-16-66Q-4-62 2-74Q8-62 20-66Z',
      ovals('-17-68 2-76 21-68', 5),
    ),
  ),
  mark('M2-46L-10-60M2-46L2-66M2-46L14-60', 1.4),
];
/**
 * Both feet are the same leg; the second is mirrored and turned the other way, so the pair splays
 * instead of lying parallel. In the peeking scene the pair sits at the horn's far end, and since
 * horn and feet are turned `LEFT` together at size 2.1, that end lands at x 930 - 369.6, about
 * 560.
 */
const GREEN_FEET = arrange([
  [-10, -10, 0.9, FROG_LEG, { rot: 18 }],
  [10, 10, 0.9, FROG_LEG, { flip: true, rot: -66 }],
]);

/**
 * The footwear is left out on purpose of the record, because it changes through the story: two
 * socks at first, one after the sheep's theft, none while he holds the wet one up, and one again
 * at the end.
 */
const SAILOR = { ...CAST.man, hat: brimmedHat('straw', 'blue') };
/**
 * The worn sock, drawn in place of a shoe and enlarged a little. The sock that the sheep carries
 * off is a separate drawing, so a new colour has to be set in both.
 */
const SOCK = put(sock('red'), { k: 1.25 });
/**
 * `satisfies` checks the pair against the acting type while keeping its exact shape, so it can be
 * spread into three scenes. A scene that spreads it must not give `shoes` again afterwards, or the
 * bare foot is lost.
 */
const ONE_SOCK = { shoes: [SOCK, 'bare'] } satisfies Acting;
/** Off the foot it hangs limp from (0, 0); the stiff one would be taken for a boot. */
const LOOSE_SOCK = shape('red', 'M-14 0L14 0L14 52L42 74C54 88 38 104 24 96L-8 74Q-16 68-14 56Z', {
  inside: motif(
    'white',
    join(box(-20, 12, 40, 9, 0), box(-20, 30, 40, 9, 0), oval(40, 94, 17), oval(-14, 72, 13)),
  ),
});
/**
 * Placed at the origin with size 1, so the deck is drawn in the picture's own measure. It has to
 * come first in a cast, or it would cover the people and the sheep. The annotation makes the
 * literal a tuple instead of a loose array.
 */
const ON_DECK: Actor = [0, 0, 1, shipDeck()];
/**
 * The string holds x y pairs, so '36 250 250 250 250 560' puts three drops at (36, 250), (250,
 * 250) and (250, 560). The scenes place the result at the origin with size 1, which makes these
 * picture coordinates: the drops don't follow the man or the sail, and moving either means
 * rewriting the string.
 */
const drips = (places: string) => scatter(put(drop(), { k: 1.4 }), places);

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-l10-drums': {
    says: 'A drummer bends over his big drum and looks sadly into the hole in its skin.',
    place: 'day',
    cast: [
      [0, 14, 1, flags(960)],
      [230, 690, 1.35, person('man', 'stand', { face: 'sad', gaze: [1, 1], lean: 22, tilt: 4, near: [-20, -6, 'fist'], holdsNear: put(stick(), { rot: -150 }), far: [40, 64, 'open'] })],
      [660, 690, 1.55, within(tornDrum())],
    ],
  },
  'ph-l10-dancers': {
    says: 'Three dancers in beads and grass skirts stand still and look down at their feet.',
    place: 'day',
    cast: [
      [0, 14, 1, flags(960)],
      ...DANCERS.map((who, i): Actor => [190 + i * 280, 680, 1.5, person(who, 'stand', { ...DOWNCAST, shoes: ['bare', 'bare'] })]),
    ],
  },
  'ph-l10-corn': {
    says: 'Nkechi shakes a tin high in the air, and grains of corn jump out.',
    place: 'day',
    cast: [
      [370, 696, 1.6, person('nkechi', 'dance', { face: 'glad', gaze: [1, -1], lean: 2, far: { to: [92, -46], hand: 'fist' }, holdsFar: put(TIN_OF_CORN, { at: [22, 6], k: 1.15, rot: 12 }) })],
      [660, 250, 1.6, flutter()], [510, 180, 1.3, flutter(), LEFT],
      [740, 670, 1.7, corn(), { rot: 66 }],
    ],
  },
  'ph-l10-tree': {
    says: 'The Igwe dances round a big tree, with the dancers behind him.',
    place: 'day',
    cast: [
      [470, 626, 1.8, tree()],
      [130, 650, 1, person(DANCERS[1], 'dance', { face: 'happy' })],
      [320, 704, 1, person(DANCERS[0], 'dance', { face: 'happy' })],
      [770, 704, 0.92, person('igwe', 'dance', { face: 'happy' })],
    ],
  },

  'sa-f1-l10-p1': {
    says: 'Ugo blows a big horn.',
    place: 'day',
    cast: [[300, 684, 1.9, person('ugo', 'stand', blowing())], [740, 200, 1.4, notes()]],
  },
  'sa-f1-l10-p3': {
    says: 'Ugo holds his big horn and smiles.',
    place: 'yard',
    cast: [[340, 684, 1.8, person('ugo', 'hold', { face: 'glad', hugs: put(horn(), { at: [-24, 58], k: 1.3 }), far: { to: [84, 78], hand: 'rest', way: 130 } })]],
  },
  'sa-f1-l10-p4': {
    says: 'Ugo blows until he sweats, but nothing comes out.',
    place: 'yard',
    cast: [
      [310, 684, 1.8, person('ugo', 'hips', { ...blowing(), lean: 6, tilt: -6 })],
      [200, 170, 1.5, drop(), { rot: 130 }], [180, 230, 1.5, drop(), { rot: 100 }],
      [790, 230, 1.8, questionMark()],
    ],
  },
  'sa-f1-l10-p5': {
    says: 'Ugo peeks into the horn: two green feet stick out of it.',
    place: 'back-yard', closeUp: [400, 350, 1.8],
    cast: [
      [930, 650, 2.1, [horn(), put(GREEN_FEET, { at: [176, -63] })], LEFT],
      [140, 690, 1.7, person('ugo', 'bend', { face: 'surprised', gaze: [1, 0.5], near: [-4, -6, 'rest'], far: [6, 0, 'rest'] })],
    ],
  },
  'sa-f1-l10-p6': {
    says: 'Ugo blows hard, and a frog shoots out of the horn.',
    place: 'back-yard',
    cast: [
      [200, 690, 1.55, person('ugo', 'hips', blowing())],
      [530, 250, 1.5, noise(), { rot: -40 }],
      [780, 160, 1.6, frog('leap', { eyes: 'wide', mouth: 'open' }), { rot: -10 }],
    ],
  },
  'sa-f1-l10-p7': {
    says: 'The frog sits on the Igwe’s cap; Ugo looks on with his horn.',
    place: 'under-tree',
    cast: [
      [660, 700, 1.15, person('igwe', 'shrug', { face: 'glad', gaze: [0.2, -1], tilt: 0 }), LEFT],
      [650, 156, 1.2, frog('sit', { shadow: false }), LEFT],
      [200, 690, 1.35, person('ugo', 'hold', { face: 'surprised', gaze: [1, -0.8], hugs: put(horn(), { at: [-20, 60], k: 0.95 }) })],
    ],
  },

  'sa-f2-l10-p1': {
    says: 'A sheep stands on a sailing ship.',
    place: 'river',
    cast: [
      [300, 560, 1.1, mainSail()],
      [620, 552, 1.45, sheep('stand', { shadow: false })],
      [460, 670, 1, shipHull()],
    ],
  },
  'sa-f2-l10-p3': {
    says: 'A man waves from his ship, and a sheep stands beside him.',
    place: 'river-rocks',
    cast: [
      [190, 570, 1.05, mainSail()],
      [430, 572, 0.98, person(SAILOR, 'wave', { face: 'glad', shadow: false, shoes: [SOCK, SOCK] })],
      [700, 564, 1.15, sheep('stand', { shadow: false }), LEFT],
      [460, 690, 1, shipHull()],
    ],
  },
  'sa-f2-l10-p4': {
    says: 'The sheep runs off with a sock; the man hops after it with one bare foot.',
    place: 'river',
    cast: [
      ON_DECK,
      [170, 690, 1.15, person(SAILOR, 'hop', { ...ONE_SOCK, near: [-40, 20, 'fist'], face: 'scolding', gaze: [1, 0.5], far: [76, 84, 'open'] })],
      [610, 670, 1.45, sheep('run', { inMouth: LOOSE_SOCK, gaze: [-1, 0] })],
    ],
  },
  'sa-f2-l10-p5': {
    says: 'Rain pours on the man’s hat and runs down to his feet.',
    place: 'storm', closeUp: [470, 290, 1.8],
    cast: [
      ON_DECK,
      [480, 674, 2.6, puddle('water')],
      [470, 686, 1.15, person(SAILOR, 'shrug', { ...ONE_SOCK, face: 'scared', gaze: [0, -1], tilt: 0, shadow: false })],
      [0, 0, 1, drips('430 90 500 70 540 130 366 236 584 236 488 316 360 440 600 440')],
    ],
  },
  'sa-f2-l10-p6': {
    says: 'The man holds up his dripping sock; he drips, and so does the sail.',
    place: 'storm',
    cast: [
      ON_DECK,
      [770, 640, 1.2, mainSail()],
      [260, 682, 2.4, puddle('water')],
      [240, 688, 1.15, person(SAILOR, 'show', { shoes: ['bare', 'bare'], face: 'sad', gaze: [1, 0.3], shadow: false, far: [70, 116, 'fist'], holdsFar: put(LOOSE_SOCK, { at: [6, 0], k: 1.15 }) })],
      [0, 0, 1, drips('136 240 130 300 150 530 470 480 490 540 660 466 716 470 830 470 890 476')],
    ],
  },
  'sa-f2-l10-p7': {
    says: 'Sheep lies dry in the man’s bed with the sock, and the wet man stares.',
    place: 'hut',
    cast: [
      [640, 680, 1.35, within(bed(), put(sheep('lie', { eyes: 'closed', shadow: false }), { at: [-6, -96], k: 1.1, flip: true }), put(LOOSE_SOCK, { at: [-160, -104], k: 0.8 }))],
      [150, 688, 2, puddle('water')],
      [140, 690, 1.15, person(SAILOR, 'hips', { ...ONE_SOCK, face: 'surprised', gaze: [1, 0.7], shadow: false })],
      [0, 0, 1, drips('36 250 250 250 250 560')],
      [520, 350, 1.3, snores()],
    ],
  },
};
