/*
 * Sets out a lesson's scenes about a ram and a hen, a red hat, and a boot that ends up in a
 * cooking pot. Hat and boot are each drawn once, then placed again and again at other sizes and
 * angles, so a change to either shows in every pose. `henInHat` draws the hen before the upturned
 * hat, which hides her lower part; a larger `sunk` lowers her, from y -56 at 0 to -42 at 14.
 * Details that join two actors, such as a hand on a brim or a spoon in a pot, depend on
 * coordinates tuned per scene.
 */
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { hen } from '../../kit/animals/birds.ts';
import { cow } from '../../kit/animals/cow.ts';
import { goat } from '../../kit/animals/goat.ts';
import { ram } from '../../kit/animals/sheep.ts';
import { fluff, join, oval } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { groundShadow, mark, motif, put, scatter, shape } from '../../kit/pen.ts';
import { bust } from '../../kit/people/bust.ts';
import { CAST } from '../../kit/people/cast.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { boot } from '../../kit/things/clothing.ts';
import { door, mat, stool } from '../../kit/things/furniture.ts';
import { brimmedHat } from '../../kit/things/hats.ts';
import { bowl, potOnFire, spoon } from '../../kit/things/kitchen.ts';
import { gate, leaf, moon } from '../../kit/things/outdoors.ts';
import { bush } from '../../kit/things/plants.ts';
import { bang, flutter, smell, snores } from '../../kit/things/signs.ts';
import { van } from '../../kit/things/vehicles.ts';

/**
 * Used in every position the story needs: upright on the ground, on Dad, upside down under the hen
 * and on her head. Each use adds its own `put` or cast scale, so keep this one unscaled and
 * unturned.
 */
const RED_HAT = brimmedHat();
/**
 * Here the hat has its plain size, for the running scene. 'sa-f1-l04-p3' builds its own entry with
 * the hat at 1.1, and the hand that holds the brim there is aimed at that larger hat, so the two
 * can't be swapped without moving the hand.
 */
const DAD_IN_HAT = { ...CAST.papa, hat: RED_HAT };
/** The hat lies on its crown; `sunk` is how deep the hen sits in it. */
const henInHat = (acting: AnimalActing, sunk = 0) => [
  groundShadow(0, 80),
  put(hen('sit', { ...acting, shadow: false }), { at: [-6, sunk - 56], k: 0.9 }),
  put(RED_HAT, { at: [0, -76], rot: 180, k: 1.2 }),
];

/**
 * Starts from the cook's entry, not from `CAST.papa`, and adds the beard. Changes to papa's entry
 * therefore don't reach the soup scenes that use this one.
 */
const DAD_THE_COOK = { ...CAST.cook, beard: true };
/**
 * The common source for the boot in the pot, the boot on a foot and the one falling in
 * 'sa-f2-l04-p4', so that all three match in colour and form.
 */
const BOOT = boot('yellow');
/**
 * Handed to `potOnFire` as its content, so offset, tilt and size are relative to the pot and scale
 * along with it. Scenes from before the boot falls in call `potOnFire()` with no argument.
 */
const SUNKEN_BOOT = put(BOOT, { at: [-14, 2], rot: -16, k: 1.5 });
/**
 * The soup is an oval centred 81 above the origin of the spoon, from y -97 to -65, and comes
 * second so that it lies over the spoon. Both are turned as one list: 'sa-f2-l04-p5' rotates them
 * by -84, which swings the soup to about (-81, -8) from the holding hand, on the side of Dad's
 * face. A different spoon drawing would need a new centre here.
 */
const SPOON_OF_SOUP = [spoon(), motif('palm-oil', oval(0, -81, 10, 16))];
/**
 * The boot as worn, slightly enlarged for use in `shoes`. It is paired with 'bare' both when the
 * other boot drops and when Ugo hops away, which keeps the same foot shod in the two scenes.
 */
const SHOD = put(BOOT, { k: 1.15 });

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-l04-van': {
    says: 'A ram with curly horns jumps from the back of a green van at a gate.',
    place: 'day',
    cast: [
      [120, 466, 0.85, gate()],
      [724, 664, 0.85, van()],
      [290, 700, 1.2, ram('run', { shadow: false }), { flip: true, rot: 16 }],
      [270, 706, 1, groundShadow(0, 100)],
    ],
  },
  'ph-l04-mat': {
    says: 'The ram lies on a big mat before a door; a small hen stares up at him.',
    place: 'hut',
    cast: [
      [470, 470, 1.05, door()],
      [480, 708, 1.64, [mat(536, 'red', 'gold'), mark(times(4, i => `M${times(17, j => [(j - 8) * (21 + i * 1.2), i * 32 - 124 + (j % 2) * 14])}`).join(''), 3.4, 'gold')]],
      [660, 530, 1.05, ram('lie', { gaze: [1, 0.4], shadow: false }), LEFT],
      [250, 520, 0.8, hen('stand', { eyes: 'wide', gaze: [1, -0.7], mouth: 'open', shadow: false })],
    ],
  },
  'ph-l04-cook': {
    says: 'A woman with a spoon stands back while a hen flaps over her pot on the fire.',
    place: 'yard',
    cast: [
      [290, 680, 1.25, person('mama', 'recoil', { face: 'surprised', gaze: [1, -0.4], near: [-62, -150, 'fist'], holdsNear: put(spoon(), { rot: -20 }) })],
      [680, 670, 1.3, potOnFire()],
      [680, 380, 1.6, hen('flap', { eyes: 'wide' }), LEFT],
      [850, 180, 1.2, flutter(), { rot: -30 }],
    ],
  },
  'ph-l04-hen': {
    says: 'Under the moon the hen sleeps on the back of the sleeping ram.',
    place: 'dusk',
    cast: [
      [830, 150, 1.3, moon()],
      [450, 696, 2.1, ram('lie', { eyes: 'closed' })],
      [370, 500, 2.9, hen('sit', { eyes: 'closed', shadow: false })],
      [630, 210, 1, snores()],
    ],
  },

  'sa-f1-l04-p1': {
    says: 'A ram and a hen look at a big red hat.',
    place: 'under-tree',
    cast: [
      [170, 620, 1.25, ram('stand', { gaze: [1, 0.8] })],
      [820, 610, 1.35, hen('stand', { gaze: [1, 0.6] }), LEFT],
      [530, 670, 2.7, RED_HAT],
    ],
  },
  'sa-f1-l04-p3': {
    says: 'Dad proudly holds the brim of his red hat.',
    place: 'day',
    cast: [[460, 700, 1.35, person({ ...CAST.papa, hat: put(RED_HAT, { k: 1.1 }) }, 'hips', { face: 'glad', gaze: [0, 0], far: { toFace: [104, 6], hand: 'fist', way: 200 } })]],
  },
  'sa-f1-l04-p4': {
    says: 'The ram runs at Dad and his hat; Dad and the hen run away.',
    place: 'day',
    cast: [
      [176, 680, 1.2, ram('run', { neck: 110, tilt: 16, gaze: [1, -0.6] })],
      [590, 640, 1.1, person(DAD_IN_HAT, 'run', { face: 'scared', legs: [[-22, -60, 70], [56, 10, -14]], gaze: [-1, 0.3], turn: 0 })],
      [850, 704, 1.15, hen('run', { eyes: 'wide', mouth: 'open' })],
    ],
  },
  'sa-f1-l04-p5': {
    says: 'Dad hides behind a bush, and the hen hides in his hat.',
    place: 'day',
    cast: [
      [260, 540, 1.6, bust('papa', { face: 'worried', gaze: [1, 0.6] })],
      [260, 610, 2.1, bush(90)],
      [260, 610, 1, [-30, 30].map(rot => scatter(put(leaf(), { rot, k: 0.9 }), '-110-30 -30-90 -20 20 60-60 110 0'))],
      [720, 684, 1.8, henInHat({ eyes: 'wide', gaze: [1, 0] }, 14), LEFT],
    ],
  },
  'sa-f1-l04-p6': {
    says: 'The hen pecks the ram from out of the hat, and he runs away.',
    place: 'under-tree',
    cast: [
      [650, 670, 1.7, ram('run', { eyes: 'wide', gaze: [-1, 0] })],
      [436, 464, 1.1, bang()],
      [220, 670, 1.7, henInHat({ gaze: [1, 0.3] }), { rot: 18 }],
    ],
  },
  'sa-f1-l04-p7': {
    says: 'The hen wears the red hat and sits on the head of Dad.',
    place: 'under-tree', closeUp: [470, 230, 1.8],
    cast: [
      [470, 696, 1.35, person('papa', 'floor', { arms: 'shrug', face: 'glad', gaze: [0, -1], onHead: [put(hen('sit', { shadow: false }), { at: [-4, 12] }), put(RED_HAT, { at: [26, -98], k: 0.8, rot: -14 })] })],
    ],
  },

  'sa-f2-l04-p1': {
    says: 'A boot sticks out of a pot on the fire.',
    place: 'back-yard',
    cast: [[480, 650, 2.4, potOnFire(SUNKEN_BOOT)], [600, 200, 1.4, smell()]],
  },
  'sa-f2-l04-p3': {
    says: 'Dad stirs his pot, and a vet waits with an empty bowl.',
    place: 'yard',
    cast: [
      [200, 684, 1.2, person(DAD_THE_COOK, 'stand', { face: 'happy', lean: 6, far: { at: [124, -250], hand: 'fist' } , holdsFar: put(spoon(), { rot: 156, k: 1.2 }) })],
      [420, 684, 1.2, potOnFire()],
      [820, 680, 2, stool()],
      [810, 684, 1.2, person('vet', 'sit', { gaze: [1, 0.5], far: [30, 104, 'rest'], holdsFar: put(bowl(), { at: [10, -4] }) }), LEFT],
    ],
  },
  'sa-f2-l04-p4': {
    says: 'Ugo stands on a stool to look into the pot, and his boot drops in.',
    place: 'yard',
    cast: [
      [300, 684, 2.2, stool()],
      [300, 560, 1.55, person('ugo', 'hop', { face: 'surprised', gaze: [1, 1], lean: 16, lift: 0, legs: [[-2, -4], [96, 60, 10]], far: [110, 140, 'open'], shoes: [SHOD, 'bare'], shadow: false })],
      [650, 690, 1.4, potOnFire()],
      [640, 430, 2, BOOT, { rot: 30 }],
      [0, 0, 1, mark('M540 340Q580 290 630 296M560 366Q586 330 616 326', 3)],
    ],
  },
  'sa-f2-l04-p5': {
    says: 'Dad tastes a spoonful from the pot with the boot in it, and likes it.',
    place: 'yard', closeUp: [470, 290, 1.45],
    cast: [
      [310, 700, 1.3, person(DAD_THE_COOK, 'stand', { face: 'licking', near: { to: [-4, 66], hand: 'rest', way: 90 }, far: { toFace: [160, 66], hand: 'fist', way: 150 }, holdsFar: put(SPOON_OF_SOUP, { rot: -84 }) })],
      [680, 680, 1.5, potOnFire(SUNKEN_BOOT)],
    ],
  },
  'sa-f2-l04-p6': {
    says: 'The vet sips from his bowl and thinks of a goat and of a cow.',
    place: 'back-yard',
    cast: [
      [200, 690, 2.2, stool()],
      [200, 694, 1.35, person('vet', 'sit', { face: 'puffing', gaze: [1, -0.7], farInFront: true, far: { toFace: [62, 88], hand: 'rest', way: 170, upper: 24 }, holdsFar: put(bowl(), { at: [-8, -4], k: 0.9, rot: -16 }) })],
      [660, 220, 2.35, shape('white', join(fluff(0, 0, 112, 72, 11, 0.12), oval(-134, 18, 9), oval(-154, 16, 5)))],
      [530, 316, 0.72, goat('stand', { shadow: false })],
      [780, 316, 0.74, cow('stand', { shadow: false }), LEFT],
    ],
  },
  'sa-f2-l04-p7': {
    says: 'Ugo hops away on his one boot; the other is in the pot.',
    place: 'back-yard',
    cast: [
      [760, 610, 1.15, potOnFire(SUNKEN_BOOT)],
      [330, 684, 1.75, person('ugo', 'hop', { face: 'glad', gaze: [-1, 0], turn: 0, lift: 26, shoes: [SHOD, 'bare'] }), LEFT],
      [0, 0, 1, mark('M390 660Q440 590 480 680Q520 610 560 680', 3)],
    ],
  },
};
