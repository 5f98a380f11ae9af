/*
 * Draws scenes of mud, flood and rain from shared props, two broom poses and a table of casts.
 * `sweeping` and `resting` supply a body pose with the broom in hand and let each scene add the
 * face or replace a default. `jugWith` paints the handle and dark mouth, then the riders, then the
 * front, so the front hides the riders' lower parts and they seem to sit inside. In the water
 * scenes the flood goes in first and the near waves last, with jug and stone between them. Mud on
 * a figure is a separate drawing, grouped with it or passed in through its acting.
 */
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { dog } from '../../kit/animals/dog.ts';
import { frog } from '../../kit/animals/frog.ts';
import { snail } from '../../kit/animals/small-animals.ts';
import { box, chain, join, oval, ovals } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { darker, lighter } from '../../kit/paint.ts';
import {
  type Actor,
  arrange,
  cover,
  mark,
  motif,
  put,
  scatter,
  shape,
  solid,
} from '../../kit/pen.ts';
import { CAST, type Who } from '../../kit/people/cast.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bucket } from '../../kit/things/containers.ts';
import { flatRock } from '../../kit/things/flat-rock.ts';
import { mudPatch, mudSplats } from '../../kit/things/mud-patch.ts';
import { cloud, puddle, rainfall, twig, WATER } from '../../kit/things/outdoors.ts';
import { flutter, noise, notes, speed, splash } from '../../kit/things/signs.ts';
import { broom } from '../../kit/things/tools.ts';
import { waves } from '../../kit/things/vehicles.ts';

/**
 * A bare foot lying on its side and pointing right, with one large toe and three small ones. It is
 * centred on its origin and not mirrored for the other foot; the mud scene suggests left and right
 * by switching between higher and lower y values (520, 570, 490, 550).
 */
const FOOTPRINT = shape(
  darker('mud', 0.45),
  join(
    'M-34 0C-34-14-14-10 0-12C26-22 34 14 12 14C0 14-6 6-14 9C-24 13-34 10-34 0Z',
    oval(36, -13, 7, 6),
    ovals('40 0 37 10 30 19', 4.4),
  ),
  { width: 2 },
);
/**
 * The toes are at negative y, so the print points up the picture. The running scene scatters it
 * inside an entry of scale 1.4, which multiplies the positions as well as the size: 40 440 lands
 * at 56 616.
 */
const PAW = solid(join(oval(0, 4, 12, 8), ovals('-15-6 -5-12 7-12 17-5', 4.5)), darker('mud', 0.3));

/** (0, 0) is the middle of the doorstep; the door is high enough for an adult. */
const HOUSE_FRONT = [
  shape('mud-wall', box(-300, -480, 490, 480, 0)),
  shape('zinc', 'M-300-560L170-560L240-466L-300-466Z', {
    inside: mark(times(11, i => `M${i * 44 - 280}-560L${i * 48 - 276}-466`).join(''), 2),
  }),
  shape('cream', box(-100, -436, 200, 436, 2)),
  shape('wood', 'M-100-436L-176-452L-176 10L-100 0Z'),
  shape('gold', oval(-158, -210, 7)),
  shape('stone', box(-116, -6, 232, 24)),
];
/**
 * The stick is drawn from the hand: a short crook over the fist, then a shaft down to 186 below
 * it. With the hand at y -196 the tip ends at -10, close to the ground, so raising or lowering the
 * hand means changing the shaft's length by the same amount.
 */
const LEANS_ON_STICK: Acting = {
  far: { at: [116, -196], hand: 'fist' },
  holdsFar: shape('wood-dark', chain('-24 4 -14-12 2-8 6 186', 5)),
};
/**
 * Both fists have to meet the broom handle. The broom hangs from the far hand, shifted by 14 40,
 * which brings its origin to 82 -128, beside the near fist at 72 -126; change one hand and the
 * shift, turn or other hand must follow. `acting` is spread last, so what a scene passes wins over
 * these defaults.
 */
const sweeping = (who: 'ada' | 'chidi', acting: Acting) =>
  person(who, 'hips', {
    lean: 10,
    near: { at: [72, -126], hand: 'fist', way: 90 },
    far: { at: [68, -168], hand: 'fist', way: 100 },
    holdsFar: put(broom(), { at: [14, 40], rot: -20, k: 0.72 }),
    ...acting,
  });
/**
 * The broom stands upright at full size in the far hand, while the near hand keeps the 'hips'
 * pose. `who` also accepts a whole cast entry, which the last scene needs in order to pass Chidi
 * with `stripes` switched off. As in `sweeping`, `acting` can override anything set here.
 */
const resting = (who: Who | 'ada' | 'chidi', acting: Acting) =>
  person(who, 'hips', { far: { at: [78, -186], hand: 'fist' }, holdsFar: broom(), ...acting });
/**
 * Gives six bands from the outside in, with the origin midway between the feet of the arch. `as
 * const` keeps the paint names as literals instead of plain strings. At scale 1.08 around x 530
 * the red band runs from x 98 to 962.
 */
const RAINBOW = (['red', 'orange', 'yellow', 'green', 'blue', 'purple'] as const).map(
  (paint, i) => {
    // Outer and inner radius of a band. The inner one equals the next band's outer one (400 and
    // 380, then 380 and 360), so the bands meet without gaps; the step and the 20 between the two
    // starting values must stay equal.
    const [a, b] = [400 - i * 20, 380 - i * 20];
    // Goes over the outer arch from left to right, steps in to the inner one and returns. A cubic
    // curve with both control points at the same height rises to three quarters of it, so 400 *
    // 1.33 * 0.75 = 399 makes the arch about as high as its radius.
    return shape(
      paint,
      `M${-a} 0C${-a} ${-a * 1.33} ${a} ${-a * 1.33} ${a} 0L${b} 0C${b} ${-b * 1.33} ${-b} ${-b * 1.33} ${-b} 0Z`,
      { width: 3 },
    );
  },
);

/**
 * In picture coordinates, so it is cast at 0, 0 with scale 1. The waves sit at y 526, across the
 * straight upper edge of the water at 536, and both reach past the picture's sides. It has to come
 * first in a cast, or it would cover whoever is in the flood.
 */
const FLOOD = [cover(WATER, box(-10, 536, 980, 200, 0)), put(waves(1020), { at: [480, 526] })];
/**
 * Half the length at twice the scale spans about the same width as the flood's waves, but with
 * larger crests that look closer. It goes last in a cast: a jug at y 550 reaches down to 700, and
 * these waves at 634 cross its lower part so that it seems to float.
 */
const NEAR_WATER = put(waves(500), { at: [480, 634], k: 2 });
/** Wide enough for two, who look out of its mouth 170 above its middle. */
const jugWith = (...riders: Actor[]) => [
  shape('clay', 'M-130-120C-300-170-310 70-150 60L-150 24C-256 26-250-120-130-84Z'),
  shape('soil', oval(10, -172, 180, 26)),
  arrange(riders),
  shape(
    'clay',
    'M-170-172Q0-126 170-166L226-184Q150-110 140-76C210 0 190 110 130 150L-130 150C-190 110-210 0-140-76Q-140-130-170-172Z',
    {
      shade: 16,
      inside: [
        motif('cream', 'M-200-20Q0 16 200-20L200 36Q0 72-200 36Z'),
        motif('clay', ovals('-110 21 -38 26 38 26 110 21', 10)),
      ],
    },
  ),
];
/**
 * The frog has no ground shadow by default because it sits in a jug; a scene could restore it,
 * since `acting` comes later.
 */
const rider = (acting: AnimalActing) => frog('sit', { shadow: false, ...acting });
/**
 * Used both in the jug and on the stone in the flood. The scene on the open road calls `snail()`
 * directly and so keeps that function's own shadow setting.
 */
const passenger = (acting: AnimalActing) => snail({ shadow: false, ...acting });
/**
 * Four splats just above the ground line, two towards each end of the dog, in the dog's own
 * coordinates. They fit the 'startled' pose; the running dog has its own list because its feet are
 * elsewhere.
 */
const MUDDY_FEET = mudSplats('-52-12 -30-10 36-12 58-10', 0.62);

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb09-mud': {
    says: 'A big patch of thick mud has deep footprints in it.',
    place: 'yard',
    cast: [
      [480, 530, 1, [
        solid('M-400 30C-470 10-440-50-340-44C-380-110-270-130-210-100C-200-170-80-170-40-128C20-180 150-160 170-112C260-150 370-110 320-56C450-70 480 10 380 30C450 90 340 130 260 100C260 170 110 180 70 130C0 180-120 170-150 120C-240 170-400 130-330 76C-420 90-450 50-400 30Z', 'mud'),
        solid(ovals('-400-100 410 110 -420 130 380-130 -250 168', 22, 10), 'mud'),
        scatter(motif(lighter('mud', 0.25), 'M-36 6Q0-26 36 6Q0-8-36 6Z'), '-270-70 -120-110 70-116 250-84 370-16 -370-4 -250 106 -30 124 170 120 310 70'),
      ]],
      [0, 0, 1, arrange([[250, 520, 1.7, FOOTPRINT, { rot: -8 }], [400, 570, 1.7, FOOTPRINT], [520, 490, 1.7, FOOTPRINT, { rot: -10 }], [670, 550, 1.7, FOOTPRINT]])],
    ],
  },
  'ph-sb09-grandma': {
    says: 'Grandma stands in her open door with a stick and looks down at deep mud.',
    place: 'day',
    cast: [
      [290, 590, 1.05, HOUSE_FRONT],
      [270, 586, 1.1, person('grandma', 'stand', { face: 'worried', gaze: [1, 1], tilt: 10, shadow: false, ...LEANS_ON_STICK })],
      [520, 654, 1.15, mudPatch(370, 52)],
    ],
  },
  'ph-sb09-sweep': {
    says: 'Ada and Chidi sing and sweep a path through the mud to the door.',
    place: 'day',
    cast: [
      [120, 540, 0.85, HOUSE_FRONT],
      [640, 510, 1, mudPatch(280, 26)], [150, 660, 1, mudPatch(130, 40)],
      [490, 660, 1.4, sweeping('ada', { face: 'singing' }), LEFT],
      [840, 690, 1.45, sweeping('chidi', { face: 'singing' }), LEFT],
      [590, 230, 1.3, notes()],
    ],
  },
  'ph-sb09-rainbow': {
    says: 'Grandma points up at a rainbow; the children lean on their brooms and laugh.',
    place: 'day',
    cast: [
      [530, 468, 1.08, RAINBOW],
      [130, 690, 1.15, person('grandma', 'point', { face: 'glad', gaze: [1, -1], tilt: -12, far: [112, 126, 'point'] })],
      [480, 690, 1.2, resting('ada', { face: 'happy' }), LEFT],
      [730, 690, 1.2, resting('chidi', { face: 'happy' }), LEFT],
    ],
  },

  'sb-f1-l09-p1': {
    says: 'A frog and a snail float in a jug.',
    place: 'river',
    cast: [[480, 550, 1, jugWith([-70, -138, 1.45, passenger({})], [86, -128, 1.5, rider({})])], [0, 0, 1, NEAR_WATER]],
  },
  'sb-f1-l09-p3': {
    says: 'A snail creeps along a road in the rain.',
    place: 'rain',
    cast: [[460, 650, 3.3, snail()], [830, 650, 1.2, puddle()]],
  },
  'sb-f1-l09-p4': {
    says: 'The road is under water, and the snail is stuck on a stone.',
    place: 'rain',
    cast: [[0, 0, 1, FLOOD], [460, 660, 1.9, flatRock()], [450, 510, 2.3, passenger({ eyes: 'wide', gaze: [1, 1] })], [0, 0, 1, NEAR_WATER]],
  },
  'sb-f1-l09-p5': {
    says: 'A frog floats up in a jug and calls to the snail on its stone.',
    place: 'rain',
    cast: [
      [0, 0, 1, FLOOD],
      [310, 560, 1, jugWith([10, -110, 2, rider({ mouth: 'open', gaze: [1, 0.6] })])],
      [760, 660, 1.4, flatRock()], [760, 550, 1.8, passenger({ gaze: [1, -1] }), LEFT],
      [460, 320, 1.2, noise()], [0, 0, 1, NEAR_WATER],
    ],
  },
  'sb-f1-l09-p6': {
    says: 'The frog and the snail shoot along in the jug.',
    place: 'river',
    cast: [
      [560, 550, 1, jugWith([-70, -138, 1.45, passenger({ eyes: 'wide' })], [86, -128, 1.5, rider({ mouth: 'open', eyes: 'happy' })]), { rot: -10 }],
      [280, 330, 2.2, speed()], [240, 560, 2.2, speed()], [830, 640, 1.7, splash()], [0, 0, 1, NEAR_WATER],
    ],
  },
  'sb-f1-l09-p7': {
    says: 'The snail is dizzy and shouts; the frog turns round to it.',
    place: 'river', closeUp: [500, 340, 1.7],
    cast: [
      [480, 580, 1.1, jugWith([-76, -140, 1.5, [passenger({ eyes: 'wide', gaze: [0, 0] }), solid(oval(52, -42, 11, 10), '#5A1E14')], { rot: -10 }], [116, -124, 1.4, rider({ eyes: 'wide', gaze: [1, 0] }), LEFT])],
      [440, 190, 1.3, mark('M0 0C10-10 20 6 4 14C-20 22-34-8-10-22C20-36 48-8 34 18', 4)],
      [230, 330, 1.5, flutter(), LEFT], [160, 560, 1.6, speed()], [0, 0, 1, NEAR_WATER],
    ],
  },

  'sb-f2-l09-p1': {
    says: 'Chidi stands with a broom before a lot of mud.',
    place: 'back-yard',
    cast: [[640, 620, 1.3, mudPatch(190, 56)], [220, 680, 1.8, resting('chidi', { face: 'surprised', gaze: [1, 1] })]],
  },
  'sb-f2-l09-p3': {
    says: 'The storm moves off and leaves the yard full of mud.',
    place: 'yard',
    cast: [
      [700, 190, 1, rainfall(200, 130, 40)], [810, 120, 1.8, cloud('cloud-dark')],
      [460, 600, 1.3, mudPatch(300, 70)], [600, 590, 1.3, bucket(null), { rot: 70 }], [220, 590, 1.2, twig()],
    ],
  },
  'sb-f2-l09-p4': {
    says: 'Chidi sweeps the mud out of the yard.',
    place: 'yard',
    cast: [[750, 650, 1.3, mudPatch(130, 40)], [330, 680, 1.85, sweeping('chidi', { face: 'glad', gaze: [1, 1] })]],
  },
  'sb-f2-l09-p5': {
    says: 'The dog runs in and leaves muddy paw prints; Chidi stares.',
    place: 'yard',
    cast: [
      [0, 0, 1.4, scatter(PAW, '40 440 80 475 135 450 180 485 240 465 290 490')],
      [360, 620, 1.7, [dog('run', { mouth: 'open' }), mudSplats('-104-34 -76-20 84-20 110-42', 0.7)]],
      [830, 684, 1.6, resting('chidi', { face: 'surprised', gaze: [1, 1] }), LEFT],
    ],
  },
  'sb-f2-l09-p6': {
    says: 'The dog shakes mud all round, and Chidi sweeps.',
    place: 'back-yard',
    cast: [
      [250, 660, 1.6, [dog('startled', { eyes: 'closed', tilt: 14, onCoat: mudSplats('-36-96 16-88', 0.9) }), MUDDY_FEET]],
      [70, 520, 1.4, flutter(), LEFT], [220, 450, 1.4, flutter(), { rot: -90 }],
      [0, 0, 1, mudSplats('90 370 190 310 310 270 450 290 530 380 560 470 620 300', 0.9)],
      [830, 690, 1.6, sweeping('chidi', { face: 'puffing', onFace: mudSplats('-24-26', 0.5) }), LEFT],
    ],
  },
  'sb-f2-l09-p7': {
    says: 'The yard and the dog are clean, but Chidi is covered in mud.',
    place: 'back-yard', closeUp: [390, 280, 1.7],
    cast: [
      [360, 690, 1.95, [resting({ ...CAST.chidi, stripes: false }, { face: 'surprised', turn: 0, gaze: [0, 0], onFace: mudSplats('-34 22 30-32', 0.55) }), mudSplats('-10-170 14-140 -14-112 22-84 -22-56 24-36 -56-156', 0.7)]],
      [750, 680, 1.45, dog('stand', { eyes: 'happy', mouth: 'lick' }), LEFT],
    ],
  },
};
