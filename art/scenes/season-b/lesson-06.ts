/*
 * Builds a table of pictures in which a boy mistakes a ram for a log in fog, and a girl catches
 * three fish. Much of it reworks ready drawings: they are taken apart into their parts, which are
 * then recoloured for the black ram or stretched for the fish. Fog banks are ordinary cast
 * members, and their place in the list decides whom they hide: those listed after a person lie
 * over the feet, those before stay behind. The girl's scenes share one helper that returns the
 * bank and the girl as the start of a cast.
 */
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { ram } from '../../kit/animals/sheep.ts';
import { fish } from '../../kit/animals/small-animals.ts';
import { box, chain, join, mapForm, oval } from '../../kit/form.ts';
import {
  type Actor,
  arrange,
  cover,
  type Drawing,
  groundShadow,
  mark,
  type Part,
  partsOf,
  put,
  shape,
  solid,
  tint,
} from '../../kit/pen.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import type { PoseName } from '../../kit/people/poses.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { brookAtRight, hoopNet, nearBank, rodAndLine } from '../../kit/things/brookside.ts';
import { yam } from '../../kit/things/food.ts';
import { plate } from '../../kit/things/kitchen.ts';
import { log, puddle, WATER } from '../../kit/things/outdoors.ts';
import { reeds, tree } from '../../kit/things/plants.ts';
import { questionMark, speed, splash } from '../../kit/things/signs.ts';

/**
 * An open path from -330, 10 to 324, 14, and it has to stay open, because both uses add text to
 * its end. The white body goes on from the last point along the belly and closes at the first. The
 * line drawing goes on with separate streaks, so only the billows get an outline and the underside
 * stays soft. If you move either end point, adjust the belly curve too.
 */
const FOG_TOP =
  'M-330 10C-370-30-310-66-270-44C-250-92-170-92-150-54C-110-104-20-100-4-56C40-98 110-92 126-48C170-82 236-68 244-34C300-56 360-20 324 14';
/** A bank of fog, 700 long: billows above, level streaks below. Wavy lines alone are water in line. */
const FOG_BANK = [
  cover('white', `${FOG_TOP}C330 50 240 56 150 44Q0 64-150 46C-250 58-330 50-330 10Z`),
  mark(
    `${FOG_TOP}M-250 14L-60 14M-10 14L70 14M120 8L250 8M-180 38L20 38M70 34L190 34`,
    3.4,
    'rain-cloud',
  ),
];
/**
 * Shared by the lump and the black ram, so that the dark thing Obi sits down on and the animal
 * that stands up have one colour. Change it here and both change.
 */
const WOOL = 'iron';
/** The sleeping ram, from behind: it could be a log. He is black in line too. */
const LUMP = [
  groundShadow(0, 150),
  solid(
    'M-120-80Q-100-86-92-84L-104-116L-80-122L-62-86Q30-94 120-80C156-74 156 0 120 0L-120 0C-156 0-156-74-120-80Z',
    WOOL,
  ),
  cover(
    'zinc',
    join(
      chain('-104-54 -40-58', 1.6),
      chain('10-58 80-56', 1.6),
      chain('-70-26 50-24', 1.6),
      oval(122, -40, 19, 31),
    ),
  ),
  mark(oval(122, -40, 9, 16), 2),
];
/** The kit's ram with its wool, the only cream it has, dyed black. */
const blackRam = (pose: 'lie' | 'stand', acting: AnimalActing) =>
  partsOf(ram(pose, acting)).map(part => (part.paint === 'cream' ? solid(part.form, WOOL) : part));
/**
 * Scales width and height separately, which a placement with its single scale can't do. Points are
 * multiplied about the origin: with 1.3 and 0.55, the point 40, -20 becomes 52, -11. The inside is
 * stretched by the same factors, or the details would no longer fit the outline; a part without an
 * inside ends the recursion. Parts are copied and not changed, and fields other than form and
 * inside, such as a line width, keep their values.
 */
const stretched = (drawing: Drawing, x: number, y: number): Part[] =>
  partsOf(drawing).map(part => ({
    ...part,
    form: mapForm(part.form, p => [p[0] * x, p[1] * y]),
    inside: part.inside && stretched(part.inside, x, y),
  }));
/**
 * Length grows to 1.3 and height drops to 0.55, so it looks more than twice as slender as the
 * kit's fish. Colour and proportions together let a reader know the same fish again from scene to
 * scene, so keep both as they are across the story.
 */
const THIN_FISH = stretched(fish({}, 'green'), 1.3, 0.55);
/**
 * Half the length but three quarters of the height, which makes it stubby and not merely small.
 * The scale in a cast row comes on top: at 2.2 the factors are 1.1 and 1.65.
 */
const SHORT_FISH = stretched(fish({}, 'yellow'), 0.5, 0.75);
/**
 * A function, unlike the other two fish, because the last scene gives this one happy eyes. The
 * acting goes to the kit's fish before stretching, so the eyes are stretched along with the body.
 * It grows both ways, but more in height, which makes it fat as well as big.
 */
const fatFish = (acting: AnimalActing = {}) => stretched(fish(acting, 'orange'), 1.15, 1.45);
/**
 * Enlarged to carry the fat fish. The last scene takes the plain plate instead, for a yam, so the
 * girl's dish is smaller there. Scales multiply: in her arms at 1.65 this one comes to 2.64.
 */
const DISH = put(plate(), { k: 1.6 });
/**
 * Returns a list of two cast rows, bank first so that Ada stands in front of it. A scene can use
 * it as its whole cast, or spread it and add more rows, which then lie in front of her; without
 * the spread, the list would be nested as one row. Her fixed place and scale keep her steady from
 * picture to picture, and what she holds is set in her own units: a grip at 78, -150 comes to
 * about 319, 437 in the scene.
 */
const onBank = (pose: PoseName, acting: Acting): Actor[] => [
  [0, 0, 1, nearBank()],
  [190, 684, 1.65, person('ada', pose, acting)],
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb06-fog': {
    says: 'Papa and Obi come to a brook with a fishing rod; thick white fog half hides them, the water and the trees.',
    place: 'fog',
    scenery: [put(tree(false), { at: [640, 500], k: 0.9 }), put(tree(false), { at: [900, 510], k: 1.1 }), tint('white', box(-10, -10, 980, 740, 0), 0.5)],
    cast: [
      [690, 450, 0.8, FOG_BANK], [130, 0, 1, brookAtRight()],
      [150, 690, 1.25, person('papa', 'walk', { gaze: [1, 0.2], near: [-10, 60, 'fist'], farInFront: true, far: { at: [60, -250], hand: 'fist' }, holdsFar: rodAndLine([150, -190], [156, -70]) })],
      [420, 690, 1.5, person('obi', 'walk', { face: 'surprised', gaze: [1, 0.2], near: [30, 70, 'open'], far: [80, 92, 'open'] })],
      [210, 650, 0.95, FOG_BANK], [590, 690, 0.85, FOG_BANK, LEFT], [830, 560, 0.8, FOG_BANK],
    ],
  },
  'ph-sb06-log': {
    says: 'A boy sits on a log beside his father and holds a fishing rod over the water.',
    place: 'fog',
    cast: [
      [70, 0, 1, brookAtRight()], [260, 670, 1.75, log()],
      [140, 690, 1.25, person('papa', 'sit', { far: [4, 50, 'rest'], gaze: [1, 0.3], shadow: false })],
      [370, 636, 1.4, person('obi', 'sit', { face: 'smile', gaze: [1, 0.6], near: gripAt(36, -92), far: gripAt(62, -108), holdsFar: rodAndLine([220, -150], [230, 96]), shadow: false })],
      [792, 620, 1, shape('red', oval(0, 0, 13))],
    ],
  },
  'ph-sb06-fish': {
    says: 'One big fish, seen from the side, leaps out of the water.',
    place: 'river',
    cast: [[330, 680, 1.8, splash()], [520, 300, 4.6, fish({}, 'orange'), { rot: -16 }]],
  },
  'ph-sb06-home': {
    says: 'The boy carries the big fish home beside his father and waves back at the brook.',
    place: 'day',
    cast: [
      [110, 0, 1, brookAtRight()], [760, 570, 0.6, fish({}, 'orange'), { flip: true, rot: -30 }], [860, 630, 0.6, fish({}, 'orange'), { flip: true, rot: -20 }],
      [200, 676, 1.3, person('papa', 'walk', { face: 'glad' }), LEFT],
      [470, 690, 1.5, person('obi', 'wave', { face: 'glad', gaze: [1, 0.4], hugs: put(fish({}, 'orange'), { at: [0, 70], k: 1.25, flip: true }), near: { to: [-8, 90], hand: 'rest', way: 110 } })],
    ],
  },

  'sb-f1-l06-p1': {
    says: 'Something like a log lies in the fog.',
    place: 'fog',
    cast: [[330, 440, 0.9, FOG_BANK], [480, 620, 2.2, LUMP], [600, 680, 0.9, FOG_BANK], [640, 250, 2, questionMark()]],
  },
  'sb-f1-l06-p3': {
    says: 'Obi gropes through thick fog beside a pond.',
    place: 'fog',
    cast: [
      [720, 630, 3.6, puddle(WATER)], [700, 440, 0.9, FOG_BANK], [880, 620, 1.2, reeds()],
      [280, 684, 1.7, person('obi', 'walk', { face: 'worried', near: [60, 84, 'open'], far: [84, 100, 'open'] })], [230, 686, 0.8, FOG_BANK],
    ],
  },
  'sb-f1-l06-p4': {
    says: 'Obi sits down on the dark thing in the fog.',
    place: 'fog',
    cast: [[480, 670, 1.9, LUMP], [470, 606, 1.7, person('obi', 'sit', { face: 'thinking', gaze: [1, 1], shadow: false })], [680, 260, 1.7, questionMark()]],
  },
  'sb-f1-l06-p5': {
    says: 'Obi feels a woolly back under him; he has not seen the head yet.',
    place: 'fog', closeUp: [540, 390, 1.45],
    cast: [[500, 690, 2.2, blackRam('lie', { eyes: 'closed' })], [380, 590, 1.6, person('obi', 'sit', { face: 'surprised', tilt: 12, gaze: [0.6, 1], near: { at: [-54, -76], hand: 'open' }, shadow: false })]],
  },
  'sb-f1-l06-p6': {
    says: 'The thing stands up, and Obi slides off its back.',
    place: 'fog',
    cast: [
      [620, 670, 1.8, blackRam('stand', { eyes: 'wide' })],
      [280, 640, 1.4, person('obi', 'slide', { face: 'scared', shadow: false }), { rot: -10 }],
    ],
  },
  'sb-f1-l06-p7': {
    says: 'Obi sits on the ground and looks up at a black ram.',
    place: 'fog',
    cast: [[200, 680, 1.7, person('obi', 'sitUp', { face: 'surprised', gaze: [1, -0.2] })], [700, 680, 1.85, blackRam('stand', { gaze: [1, 0.4], mouth: 'open' }), LEFT]],
  },

  'sb-f2-l06-p1': {
    says: 'Three fish, a thin, a short and a fat one, leap over an empty dish.',
    place: 'river',
    cast: [[0, 0, 1, nearBank()], [190, 640, 1.3, DISH], [260, 300, 1.8, THIN_FISH, { rot: -14 }], [540, 170, 1.8, SHORT_FISH], [690, 400, 2.1, fatFish(), { rot: 14 }]],
  },
  'sb-f2-l06-p3': {
    says: 'A girl lifts three fish in her net.',
    place: 'river',
    cast: onBank('reach', { face: 'glad', near: gripAt(40, -140), far: gripAt(78, -150), holdsFar: put(hoopNet(false, arrange([[-56, -96, 0.62, THIN_FISH, { rot: -104 }], [56, -92, 0.7, fatFish(), { rot: -70 }], [-8, -82, 0.75, SHORT_FISH, { rot: -92 }]])), { k: 1.2 }) }),
  },
  'sb-f2-l06-p4': {
    says: 'The girl lets the thin fish go.',
    place: 'river',
    cast: [...onBank('reach', { gaze: [1, 0.4] }), [660, 470, 1.9, THIN_FISH, { rot: 28 }], [830, 670, 1.2, splash()]],
  },
  'sb-f2-l06-p5': {
    says: 'The girl waves as the short fish swims off.',
    place: 'river-rocks',
    cast: [...onBank('wave', { face: 'glad', gaze: [1, 0.6] }), [690, 580, 2.2, SHORT_FISH], [560, 580, 1.2, speed()]],
  },
  'sb-f2-l06-p6': {
    says: 'The girl holds the big, fat fish on a dish.',
    place: 'river-rocks', closeUp: [390, 320, 1.6],
    cast: onBank('reach', { face: 'licking', gaze: [1, 0], near: { at: [56, -118], hand: 'rest', way: 90 }, far: gripAt(76, -134), hugs: arrange([[160, 70, 1, DISH], [170, 6, 1.25, fatFish(), LEFT]]) }),
  },
  'sb-f2-l06-p7': {
    says: 'The fat fish splashes back into the river; on the girl’s dish there is only yam.',
    place: 'river-rocks',
    cast: [
      ...onBank('reach', { face: 'sad', tears: 0, gaze: [1, 0], near: { at: [40, -118], hand: 'rest', way: 90 }, far: gripAt(70, -128), hugs: arrange([[110, 74, 1, plate()], [110, 44, 0.8, yam()]]) }),
      [810, 670, 1.8, splash()], [740, 370, 1.7, fatFish({ eyes: 'happy' }), { rot: 50 }],
    ],
  },
};
