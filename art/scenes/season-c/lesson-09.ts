/*
 * Sets out kitchen, farm and yard scenes from a few shared props and poses. The props are built
 * once and reused at other sizes, so a change to one shows in each scene that uses it. Food goes
 * into a pot as an argument to potOnFire() or within(), while things in a hand or beak are passed
 * to the figure and move with it. Steam, mud and smells are separate layers placed by number, so
 * they have to be moved by hand when the thing they belong to moves.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { cock, hen } from '../../kit/animals/birds.ts';
import { goat } from '../../kit/animals/goat.ts';
import { fish } from '../../kit/animals/small-animals.ts';
import { bone, box, chain, fluff, join, oval, ovals } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { darker, lighter } from '../../kit/paint.ts';
import {
  arrange,
  type Drawing,
  groundShadow,
  mark,
  mirrored,
  motif,
  put,
  scatter,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { fence } from '../../kit/places/scenery.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bucket } from '../../kit/things/containers.ts';
import { pepper, yam } from '../../kit/things/food.ts';
import { table } from '../../kit/things/furniture.ts';
import { cup, JAM, jar, jug, pot, potOnFire, spoon } from '../../kit/things/kitchen.ts';
import { noise, notes, smell, snores } from '../../kit/things/signs.ts';
import { mop, soap, tap } from '../../kit/things/tools.ts';

/**
 * Centred on (0, 0) with two drips below, at 28 and 42, so a place in muddyObi's string is the
 * middle of the blob. The string isn't worked out from the pose: in the stew scene the near hand
 * is at (-60, -130) and its mud at -70 -120, while for the raised hands of the blessing the mud
 * sits 12 above the hand points. A changed arm needs a changed string.
 */
const MUD_ON_HAND = solid(
  join(fluff(0, 0, 15, 14, 6, 0.25), oval(-2, 28, 4, 6), oval(8, 42, 3, 5)),
  darker('soil', 0.45),
);
/** A held thing lies under the hand, so the mud is laid over the figure, at "x y x y". */
const muddyObi = (acting: Acting, hands: string) => [
  person('obi', 'stand', acting),
  scatter(MUD_ON_HAND, hands),
];
/**
 * The 1.3 multiplies with the cast entry's scale, so an entry of 1.4 draws the steam at 1.82.
 * Scenes that want it smaller call smell() themselves.
 */
const STEAM = put(smell(), { k: 1.3 });

/** Two hands come up from the foot of the page and hold something about (0, 0). */
const heldOut = (thing: Drawing, skin: Colour, sleeve: Colour): Drawing => [
  thing,
  mirrored([
    shape(
      skin,
      join(
        bone([58, 330], [52, 130], 32, 23),
        bone([52, 124], [62, 84], 27, 31),
        chain('38 96 18 70 14 46', 11, 9),
        chain('50 70 48 38 44 16', 9, 8),
        chain('66 66 70 32 66 8', 9, 8),
        chain('80 72 90 40 88 18', 9, 8),
        chain('86 88 104 64 108 44', 8, 7),
      ),
    ),
    mark('M58 58L58 30M76 60L80 36', 1.8),
    shape(sleeve, 'M18 240L96 240L102 400L14 400Z'),
  ]),
];
/**
 * Grouped about (0, 0), where heldOut() expects the thing, and drawn before the hands so that the
 * fingers close over it. The middle pepper is the largest and comes last, so it lies on top of the
 * two at the sides.
 */
const PEPPERS = arrange([
  [-50, -30, 2, pepper(), { rot: 66 }],
  [64, -40, 2, pepper(), { rot: 100 }],
  [4, -50, 2.3, pepper(), { rot: 84 }],
]);

/**
 * The flat base is at y 0, so the loaf stands on whatever height a scene gives it. On the table of
 * scale 1.5 at 690 it is at 500, which is 190 / 1.5 or about 127 table units up; with scale 1.1 it
 * is at 550, 140 / 1.1 and again about 127. Use that height when a table is moved or resized. The
 * gold band is 4 wider than the straight sides so that it leaves no gap at the edge.
 */
const LOAF = shape('cake', 'M-80 0L-80-46C-100-92-50-96 0-96C50-96 100-92 80-46L80 0Z', {
  shade: 8,
  inside: [
    motif('gold', box(-84, -44, 168, 48, 0)),
    mark('M-50-84L-34-60M-10-86L6-60M30-84L46-60', 3),
  ],
});
/**
 * The three dots on the label take the same colour as the filling, so changing JAM changes both.
 * They span y -48 to -23, inside a label that runs from -52 to -16.
 */
const JAM_JAR = jar(JAM, [
  shape('cream', box(-26, -52, 52, 36, 6), { width: 3 }),
  solid(ovals('-8-30 8-30 0-41', 7), JAM),
]);
/**
 * The foot of the stalk is at (0, 0), so scattered ears stand on the ground line. The grains sit
 * in four pairs 18 apart, the lowest starting at -116 and the highest at -170, where the stalk
 * ends and the single top grain takes over. In the farm scene, with scale 1.6 from (0, 670), the
 * places '34 0 84-10' come out near (54, 670) and (134, 654).
 */
const EAR_OF_GRAIN = [
  mark('M0 0L0-170', 3.4, darker('thatch', 0.3)),
  shape('green', 'M0-20Q14-80 46-88Q24-60 0-6Z'),
  shape(
    'gold',
    join(
      bone([0, -176], [0, -200], 7, 3),
      ...times(4, i =>
        join(
          bone([-6, -116 - i * 18], [-18, -134 - i * 18], 7, 3),
          bone([6, -116 - i * 18], [18, -134 - i * 18], 7, 3),
        ),
      ),
    ),
  ),
];
/**
 * Both scenes that use this turn it with LEFT, which would mirror the snores too. The flip here
 * cancels that, so they read the right way round. Used without LEFT, the snores would come out
 * backwards.
 */
const NAPPING_GOAT = [
  goat('lie', { eyes: 'closed' }),
  put(snores(), { at: [110, -190], k: 0.9, flip: true }),
];

/**
 * The order counts beyond what overlaps what: the scene where Obi brings the fish takes
 * SUPPER.slice(1) to show the yam alone, so the fish must stay first. Positions suit potOnFire(),
 * which takes the list as it is. A plain pot() needs it raised by 100, which puts the yam at -24 -
 * 100 = -124.
 */
const SUPPER = [
  put(fish({ eyes: 'closed' }), { at: [26, -18], rot: -50, k: 0.7 }),
  put(yam(), { at: [-30, -24], rot: -112, k: 0.6 }),
];
/**
 * Acting is spread last, so the boiling-pot scene can swap the glad face for a licking one and
 * still keep this gaze, level with a slight dip towards the pot.
 */
const chidiWaiting = (acting: Acting) =>
  person('chidi', 'stand', { face: 'glad', gaze: [1, 0.2], ...acting });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc09-morning': {
    says: 'At sunrise Grandma sets her big pot on the fire, and a cock crows on the fence.',
    place: 'sunset',
    cast: [
      [620, 500, 1.2, fence(5)], [690, 396, 1.25, cock('stand', { mouth: 'open' })], [810, 236, 1, noise()],
      [470, 690, 1.4, potOnFire()],
      [170, 684, 1.35, person('grandma', 'bend', { lean: 18, tilt: -16, gaze: [1, 1], near: gripAt(98, -136), far: gripAt(112, -156) })],
    ],
  },
  'ph-sc09-stew': {
    says: 'Obi, with muddy hands, sniffs the steam while Grandma stirs the stew.',
    place: 'yard',
    cast: [
      [470, 690, 1.35, potOnFire(put(shape('wood-light', bone([20, 0], [78, -106], 5)), { at: [0, 0] }))],
      [400, 440, 1.4, STEAM, { rot: -44 }],
      [170, 690, 1.55, muddyObi({ face: 'happy', lean: 16, tilt: -16, near: { at: [-60, -130], hand: 'open' }, far: { at: [56, -116], hand: 'open' } }, '-70-120 60-102')],
      [770, 684, 1.35, person('grandma', 'stand', { gaze: [1, 0.5], far: gripAt(140, -240) }), LEFT],
    ],
  },
  'ph-sc09-hands': {
    says: 'Three pairs of hands hold out a yam, red peppers and a fish.',
    place: 'farm',
    cast: [
      [170, 340, 1.1, heldOut(put(yam(), { at: [10, -14], k: 1.4, rot: -14 }), darker('skin', 0.08), 'blue')],
      [480, 320, 1.1, heldOut(PEPPERS, lighter('skin', 0.05), 'yellow')],
      [790, 340, 1.1, heldOut(put(fish(), { at: [14, -22], k: 1.65, rot: -8 }), 'skin', 'teal')],
    ],
  },
  'ph-sc09-blessing': {
    says: 'Grandma lifts a hand over the pot and points to a bucket; Obi looks at his muddy hands.',
    place: 'yard',
    cast: [
      [140, 690, 1.1, potOnFire()], [130, 490, 1, STEAM],
      [370, 684, 1.35, person('grandma', 'stand', { face: 'glad', gaze: [1, 0.5], near: [-76, -116, 'open'], far: [44, 48, 'point'] })],
      [610, 696, 1.3, bucket()],
      [810, 690, 1.5, muddyObi({ face: 'surprised', tilt: 8, gaze: [0.4, 1], farInFront: true, near: { at: [-56, -160], hand: 'open', way: -150, upper: -10 }, far: { at: [62, -160], hand: 'open', way: 150, upper: 14 } }, '-62-172 68-172'), LEFT],
    ],
  },

  'sc-f1-l09-p1': {
    says: 'Hen stands beside a big loaf.',
    place: 'yard',
    cast: [[270, 680, 2.7, hen('stand', { gaze: [1, 0.5] })], [690, 680, 2.2, LOAF], [690, 440, 1.5, smell()]],
  },
  'sc-f1-l09-p3': {
    says: 'Hen picks grain while Goat naps.',
    place: 'farm',
    cast: [
      [0, 670, 1.6, scatter(EAR_OF_GRAIN, '34 0 84-10')],
      [330, 640, 1.9, hen('stand', { inMouth: put(EAR_OF_GRAIN, { at: [-6, 40], rot: 14, k: 0.7 }) }), LEFT],
      [800, 690, 1.3, NAPPING_GOAT, LEFT],
    ],
  },
  'sc-f1-l09-p4': {
    says: 'Hen fills a jug and a pail at the tap while Goat naps.',
    place: 'yard',
    cast: [
      [830, 530, 1.05, NAPPING_GOAT, LEFT],
      [100, 660, 1.5, [tap(), shape('water', box(55, -156, 14, 80, 2)), put(bucket(), { at: [62, 14], k: 1.1 })]],
      [530, 708, 1.7, hen('stand', { inMouth: put(jug(), { at: [44, 14], k: 0.8 }) }), LEFT],
    ],
  },
  'sc-f1-l09-p5': {
    says: 'Hen has a hot loaf and a jar of jam on her table.',
    place: 'back-yard',
    cast: [
      [640, 690, 1.5, table(350)], [560, 500, 1.5, LOAF], [560, 340, 1.4, smell()], [790, 500, 1.5, JAM_JAR],
      [230, 680, 2.1, hen('flap', { eyes: 'happy' })],
    ],
  },
  'sc-f1-l09-p6': {
    says: 'Goat jumps up and licks his lips at the loaf; Hen stares.',
    place: 'back-yard',
    cast: [
      [240, 670, 1, groundShadow(0, 130)],
      [270, 560, 1.4, goat('run', { mouth: 'lick', gaze: [1, 0.6], shadow: false, tilt: 24 }), { rot: -24 }],
      [560, 690, 1.1, table(280)], [510, 550, 1, LOAF], [650, 550, 1, JAM_JAR],
      [850, 714, 1.35, hen('stand', { eyes: 'wide' }), LEFT],
    ],
  },
  'sc-f1-l09-p7': {
    says: 'Hen hands a mop and soap to the startled Goat.',
    place: 'back-yard', closeUp: [510, 410, 1.35],
    cast: [
      [170, 670, 1.5, goat('startled', { eyes: 'wide', gaze: [1, 0.4] })],
      [420, 704, 2, soap()],
      [750, 684, 2.1, hen('stand', { inMouth: put(mop(), { at: [0, -44], k: 0.82 }) }), LEFT],
    ],
  },

  'sc-f2-l09-p1': {
    says: 'A pot with a yam and a fish in it boils on the fire.',
    place: 'back-yard',
    cast: [[480, 670, 2.3, potOnFire(SUPPER)], [470, 170, 1.3, STEAM]],
  },
  'sc-f2-l09-p3': {
    says: 'Chidi looks sadly into his empty pot.',
    place: 'yard',
    cast: [
      [620, 684, 2, within(pot(null))],
      [290, 690, 1.8, person('chidi', 'stand', { face: 'sad', lean: 12, tilt: 4, gaze: [1, 1], near: { to: [-12, 62], hand: 'rest', way: 90 }, far: [34, 100, 'open'] })],
    ],
  },
  'sc-f2-l09-p4': {
    says: 'Ada brings Chidi a yam from her farm.',
    place: 'farm',
    cast: [
      [190, 690, 1.65, person('ada', 'walk', { face: 'glad', hugs: put(yam(), { at: [96, 46], rot: -12, k: 0.95 }), near: { to: [40, 70], hand: 'rest', way: 110 }, far: { to: [96, 74], hand: 'rest', way: 100 } })],
      [580, 696, 1.15, within(pot(null))],
      [800, 690, 1.65, chidiWaiting({ far: [60, 96, 'open'] }), LEFT],
    ],
  },
  'sc-f2-l09-p5': {
    says: 'Obi brings a fish and a cup of oil to the pot.',
    place: 'yard',
    cast: [
      [370, 690, 1.8, person('obi', 'stand', { face: 'glad', near: [-56, -104, 'fist'], holdsNear: put(cup('white', 'palm-oil'), { at: [-38, 26], k: 0.95 }), far: { to: [92, -10], hand: 'fist' }, holdsFar: put(fish(), { at: [4, 64], rot: 90 }) })],
      [770, 696, 1.5, within(pot(null), SUPPER.slice(1).map(food => put(food, { at: [20, -100] })))],
    ],
  },
  'sc-f2-l09-p6': {
    says: 'The pot boils, and Chidi licks his lips.',
    place: 'back-yard', closeUp: [370, 300, 1.6],
    cast: [
      [620, 684, 1.7, potOnFire(SUPPER)], [610, 300, 1.3, STEAM],
      [250, 690, 1.8, chidiWaiting({ face: 'licking', near: { to: [-6, 62], hand: 'rest', way: 90 }, far: [46, 118, 'fist'], holdsFar: spoon() })],
    ],
  },
  'sc-f2-l09-p7': {
    says: 'Chidi sings with his eyes shut while Ada and Obi carry the pot away behind him.',
    place: 'back-yard',
    cast: [
      [170, 690, 1.5, person('chidi', 'hips', { face: 'singing', tilt: -12, near: { to: [-6, 44], hand: 'rest', way: 120, upper: -36 }, far: [30, 140, 'open'] }), LEFT], [70, 210, 1.1, notes()],
      [615, 612, 1.1, within(pot(), put(SUPPER, { at: [0, -100] }))],
      [410, 684, 1.35, person('obi', 'walk', { face: 'happy', far: gripAt(70, -114) })],
      [810, 684, 1.35, person('ada', 'walk', { face: 'happy', near: gripAt(-62, -114) })],
    ],
  },
};
