/*
 * Builds a table of pictures keyed by scene id, with a sentence saying what is seen, a place and a
 * cast. A cast row gives x, y, scale and drawing, sometimes with a placement such as LEFT or a
 * rotation, and rows run from back to front. Props drawn in scene coordinates, like the brook and
 * the bridge, go in at scale 1 with at most a sideways shift; the rest are drawn about their own
 * origin and moved into place. The props are evaluated on import, so they must stand above the
 * table, and an edit to a shared one shows in several scenes.
 */
import { duck, hen } from '../../kit/animals/birds.ts';
import { ram } from '../../kit/animals/sheep.ts';
import { bone, box, join, oval } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { darker } from '../../kit/paint.ts';
import {
  arrange,
  type Drawing,
  groundShadow,
  type Halves,
  mark,
  mirrored,
  motif,
  put,
  scatter,
  shape,
  within,
} from '../../kit/pen.ts';
import { bust, waistUp } from '../../kit/people/bust.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import type { PoseName } from '../../kit/people/poses.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { afloat, brookAtRight, dripsAt } from '../../kit/things/brookside.ts';
import { boot } from '../../kit/things/clothing.ts';
import { puddle, rainfall, WATER } from '../../kit/things/outdoors.ts';
import { questionMark, splash } from '../../kit/things/signs.ts';
import { waves, wheel } from '../../kit/things/vehicles.ts';

/**
 * Drawn in scene coordinates and widening towards the viewer: 170 across at y 468 but 510 at y
 * 730. One scene uses it as it stands and another shifts it by 250. The plank is fitted to these
 * banks, so a change of outline here means checking the plank's position and scale in both scenes.
 */
const WIDE_BROOK = [
  shape(
    WATER,
    'M470 468L640 468C600 510 650 550 690 610Q720 680 700 730L190 730Q250 680 280 600C310 530 420 510 470 468Z',
  ),
  arrange([
    [520, 514, 0.6, waves(240)],
    [490, 560, 0.6, waves(420)],
    [470, 670, 0.7, waves(540)],
  ]),
];
/**
 * Lies about its own origin, 620 long, with the line at y 0 parting the top face from the front
 * edge. The ends must rest on land: at x 730 and scale 0.74 it runs from about 501 to 959, while
 * the shifted brook at that height runs from about 517 to 948. There is little to spare, so a
 * smaller scale would drop an end into the water.
 */
const PLANK = shape('wood', 'M-300-24L300-24L310 0L310 14L-310 14L-310 0Z', {
  inside: mark('M-310 0L310 0M-220-12L-90-12M40-11L200-13', 2),
});
/**
 * Posts, rail and deck are in scene coordinates. The deck lines fan out from the middle: for i = 0
 * the line goes from x 0 to -14, for i = 7 it stays at 476, and for i = 14 it goes from 952 to
 * 966. The children's grips are set to the rail at y 440 to 460: Obi stands at 634 with scale 1.3,
 * so his hand at -138 comes to about 455. Move the rail and the grips must follow.
 */
const BRIDGE = [
  shape('wood-dark', join(...[70, 470, 870].map(x => box(x, 420, 22, 290, 4)))),
  shape('wood', box(-10, 440, 980, 20)),
  shape('wood-light', box(-10, 590, 980, 64, 0), {
    inside: mark(times(15, i => `M${i * 68} 590L${i * 70 - 14} 654`).join(''), 2.4),
  }),
];
/** With a window large enough to show the driver's face. */
const vanWith = (driver: Drawing) => [
  groundShadow(0, 260),
  shape(
    'leaf',
    'M-240-270Q-240-300-210-300L150-300Q174-300 184-274L218-160Q252-152 252-120L252-48L-240-48Z',
    {
      shade: 8,
      inside: [motif('cream', box(-250, -124, 510, 16, 0)), mark('M-10-290L-10-50', 2.4)],
    },
  ),
  shape('glass', 'M10-282L160-282L198-150L10-150Z', {
    inside: put(driver, { at: [84, -126], k: 0.8 }),
  }),
  shape('moon', oval(242, -124, 10, 15)),
  scatter(wheel(), '-150-46 150-46'),
];
/**
 * Needs more room than the plain bust in the other vans, so the scene moves him by -22, 74 and
 * shrinks him to 0.92 before the van places him in its window. The scales multiply: 0.92 × 0.8
 * makes him 0.736 in van units. His origin lands near y -67, below the sill at -150, so that only
 * his upper part is in the glass.
 */
const WAVING_DRIVER = waistUp('man', 'wave', { face: 'glad', far: [70, 170, 'open'] });

/** The mat bent into a roof, 480 wide and 330 high. */
const TENT: Halves = {
  back: shape(darker('mat', 0.42), 'M0-330L230 0L-230 0Z'),
  front: mirrored([
    mark(times(5, i => `M${222 + i * 18} 0L${228 + i * 18} 16`).join('')),
    shape('mat', 'M0-330L0-400L40-390L304 0L214 0Z', {
      inside: [
        motif('red', 'M170-80L290-80L300-56L180-56Z'),
        motif('leaf', 'M140-124L260-124L270-102L150-102Z'),
        mark('M30-340L60-330L56-300L90-290L88-256L120-246L118-212L152-200L150-166', 2, 'wood-dark'),
      ],
    }),
  ]),
};
/**
 * Goes between the two halves of the tent, so the mat's front edges can cover the animals' sides.
 * The opening is 214 to each side at the ground and narrows to nothing at 330 high; at 110 high it
 * is only about 143. That is why the animals lie or sit, and why they are scaled below 1.
 */
const DRY_PETS = within(
  TENT,
  arrange([
    [-76, -4, 0.85, ram('lie', { eyes: 'happy', shadow: false })],
    [116, -2, 0.72, hen('sit', { shadow: false }), LEFT],
  ]),
);
/**
 * The acting is spread last, so a caller's grips replace the ones given here. Grips are in Dad's
 * own units and have to be worked out against the tent: far at 200, -262 with scale 1.3 from 310,
 * 684 lands near 570, 343, on the sloping mat. Moving or scaling either Dad or the tent pulls his
 * hands off it.
 */
const dadHolds = (acting: Acting) =>
  person('papa', 'reach', { far: gripAt(130, -290), near: gripAt(110, -240), ...acting });
/**
 * One boot for each foot. The acting comes after the shoes, so any shoes passed in it would
 * replace the boots.
 */
const vetInBoots = (pose: PoseName, acting: Acting) =>
  person('vet', pose, { shoes: [boot('yellow'), boot('yellow')], ...acting });
/**
 * The figure stops at the waist, so the raised legs are drawn apart: one leg with an upturned
 * boot, scattered twice. In the first copy the leg runs from 74, 10 up to 110, -36 and the boot
 * sits at 140, -66. Both legs start a little below y 0, so that they seem to rise out of the
 * water. Legs and vet share one origin and therefore move and scale together.
 */
const vetInPool = (acting: Acting) =>
  afloat(
    [
      put(waistUp('vet', 'shrug', acting), { at: [0, 36] }),
      scatter(
        [shape('leaf', bone([-66, 76], [-30, 30], 17)), put(boot('yellow'), { k: 1.2, rot: -142 })],
        '140-66 210-60',
      ),
    ],
    480,
  );

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb04-brook': {
    says: 'A girl and a small boy stand hand in hand in the rain and look at a full brook.',
    place: 'rain',
    cast: [
      [0, 0, 1, brookAtRight()],
      [190, 684, 1.6, person('nkechi', 'stand', { face: 'worried', gaze: [1, 0.6], far: gripAt(64, -112) })],
      [400, 690, 1.25, person('obi', 'stand', { face: 'worried', gaze: [1, 0.6], near: gripAt(-66, -136) })],
    ],
  },
  'ph-sb04-bridge': {
    says: 'The two children hold the rail and step carefully over a bridge of wooden planks.',
    place: 'river',
    cast: [
      [20, 60, 1, rainfall(940, 300, 100)], [0, 0, 1, BRIDGE],
      [280, 634, 1.3, person('obi', 'walk', { face: 'worried', gaze: [1, 1], far: gripAt(62, -138), shadow: false })],
      [610, 634, 1.6, person('nkechi', 'walk', { face: 'smile', gaze: [1, 1], tilt: 6, far: gripAt(62, -120), near: gripAt(-60, -122), shadow: false })],
    ],
  },
  'ph-sb04-van': {
    says: 'A van drives towards a big puddle; at the roadside the girl pulls the boy behind her.',
    place: 'road',
    cast: [
      [170, 620, 0.95, vanWith(bust('man'))], [460, 666, 2.1, puddle('water')],
      [880, 684, 1.1, person('obi', 'stand', { face: 'scared', far: gripAt(60, -136) }), LEFT],
      [700, 684, 1.35, person('nkechi', 'stand', { face: 'worried', near: gripAt(-70, -114), far: [60, 140, 'open'] }), LEFT],
    ],
  },
  'ph-sb04-wave': {
    says: 'The van creeps through the puddle; its driver and the two children wave to each other.',
    place: 'road',
    cast: [
      [330, 654, 3.4, puddle('water')], [250, 654, 1.1, vanWith(put(WAVING_DRIVER, { at: [-22, 74], k: 0.92 }))],
      [690, 684, 1.35, person('nkechi', 'wave', { face: 'happy' }), LEFT],
      [886, 696, 1.1, person('obi', 'wave', { face: 'glad', far: [80, 170, 'open'] }), LEFT],
    ],
  },

  'sb-f1-l04-p1': {
    says: 'A mat stands as a tent over a ram and a hen.',
    place: 'rain',
    cast: [[480, 680, 1.45, DRY_PETS]],
  },
  'sb-f1-l04-p3': {
    says: 'Dad stands between his ram and his hen.',
    place: 'day',
    cast: [[200, 680, 1.35, ram()], [530, 680, 1.35, person('papa', 'shrug', { face: 'glad', turn: 2 })], [800, 684, 1.5, hen(), LEFT]],
  },
  'sb-f1-l04-p4': {
    says: 'Rain drips on the hen and the ram.',
    place: 'rain',
    cast: [
      [230, 680, 1.9, hen('stand', { eyes: 'wide', gaze: [0.4, -1] })], [690, 680, 1.7, ram('stand', { eyes: 'wide', gaze: [0.4, -1] }), LEFT],
      [0, 0, 1, dripsAt('160 400 280 310 110 620 350 600 560 230 700 340 800 370 690 630', 2)],
    ],
  },
  'sb-f1-l04-p5': {
    says: 'Dad bends a mat into a tent.',
    place: 'rain',
    cast: [[640, 684, 1.02, within(TENT)], [310, 684, 1.3, dadHolds({ face: 'glad', lean: 20, far: gripAt(200, -262), near: gripAt(150, -204) })]],
  },
  'sb-f1-l04-p6': {
    says: 'The hen and the ram sit dry in the tent.',
    place: 'rain',
    cast: [[480, 700, 1.65, DRY_PETS], [0, 0, 1, dripsAt('250 200 160 330 80 460 710 200 800 330 880 460', 2)]],
  },
  'sb-f1-l04-p7': {
    says: 'Dad holds the tent and stands dripping in the rain.',
    place: 'rain', closeUp: [380, 250, 1.8],
    cast: [
      [650, 684, 1.02, DRY_PETS], [250, 684, 2.4, puddle()],
      [270, 684, 1.3, person('papa', 'stand', { face: 'sad', tears: 0, lean: 10, gaze: [0.4, -0.8], far: gripAt(190, -236), near: [-30, -20, 'open'], shadow: false })],
      [0, 0, 1, dripsAt('210 140 410 140 180 260 420 260 150 400 160 540 370 520', 2)],
    ],
  },

  'sb-f2-l04-p1': {
    says: 'A vet stands at a brook, where a duck swims.',
    place: 'day',
    cast: [[0, 0, 1, brookAtRight()], [280, 684, 1.4, vetInBoots('wave', { face: 'glad' })], [740, 630, 1, afloat(put(duck('sit', { shadow: false }), { at: [0, 16], k: 1.3, flip: true }))]],
  },
  'sb-f2-l04-p3': {
    says: 'The vet stops his van at a brook.',
    place: 'road',
    cast: [[140, 0, 1, brookAtRight()], [300, 670, 1.2, vanWith(bust('vet', { face: 'surprised', gaze: [1, 0.7] }))]],
  },
  'sb-f2-l04-p4': {
    says: 'The vet scratches his head: only a thin plank crosses the brook, and his van is too big.',
    place: 'road',
    cast: [
      [250, 0, 1, WIDE_BROOK], [730, 630, 0.74, PLANK], [130, 600, 1.05, vanWith(false)],
      [400, 696, 1.2, vetInBoots('stand', { face: 'thinking', gaze: [1, 1], near: { toFace: [-66, -20], hand: 'rest', way: 140, bend: -1 }, far: [50, 60, 'point'] })],
      [560, 240, 1.4, questionMark()],
    ],
  },
  'sb-f2-l04-p5': {
    says: 'The vet’s boots slip on the wet plank.',
    place: 'day',
    cast: [
      [0, 0, 1, WIDE_BROOK], [480, 620, 1.1, PLANK], [0, 0, 1, dripsAt('360 656 600 656', 1.3)],
      [520, 600, 1.2, vetInBoots('recoil', { face: 'scared', legs: [[10, 14], [66, 50, -20]], near: [-100, -140, 'open'], far: [110, 140, 'open'], shadow: false }), { rot: -18 }],
    ],
  },
  'sb-f2-l04-p6': {
    says: 'The vet sits in the water with his boots in the air.',
    place: 'river', closeUp: [430, 400, 1.6],
    cast: [[150, 620, 1.4, splash()], [400, 620, 1.6, vetInPool({ face: 'surprised', near: [-110, -150, 'open'], far: [120, 160, 'open'] })]],
  },
  'sb-f2-l04-p7': {
    says: 'A duck swims up and talks to the wet vet.',
    place: 'river',
    cast: [
      [170, 630, 1.45, vetInPool({ face: 'glad', gaze: [1, 0.5], near: [-20, 30, 'rest'], far: [100, 160, 'open'] })], [0, 0, 1, dripsAt('60 380 70 450', 1.6)],
      [780, 630, 1, afloat(put(duck('sit', { shadow: false, mouth: 'open', gaze: [1, -0.5] }), { at: [0, 22], k: 1.9, flip: true }), 360)],
    ],
  },
};
