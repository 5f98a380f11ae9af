/*
 * Builds a table of pictures about muddy feet, a pig stuck in a wallow and a yam too long for its
 * box. Wallow and crate are used as containers: a drawing handed to them is set within, so that it
 * looks sunk in rather than laid on top. The long yam, the row of cut pieces and the heap tell one
 * story, and the row and the heap are built from the same tip and bit, so their numbers must
 * agree. Ropes and shirt are drawn in scene coordinates to meet hands that are set in a person's
 * own units.
 */
import { dog } from '../../kit/animals/dog.ts';
import type { FourLegActing } from '../../kit/animals/four-legs.ts';
import { goat } from '../../kit/animals/goat.ts';
import { pig } from '../../kit/animals/pig.ts';
import { box, fluff, join, oval, ovals } from '../../kit/form.ts';
import { darker } from '../../kit/paint.ts';
import { arrange, mark, put, scatter, shape, solid, within } from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { CAST } from '../../kit/people/cast.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { yam } from '../../kit/things/food.ts';
import { mudSplats } from '../../kit/things/mud-patch.ts';
import { mound, roundHut, wallow } from '../../kit/things/outdoors.ts';
import { blob, noise } from '../../kit/things/signs.ts';
import { hoe } from '../../kit/things/tools.ts';
import { yamCrate, yamVine } from '../../kit/things/yam-farm.ts';

/** Wet mud up to the knee of a bare foot, black in line; the toes look out, or it would be a real boot. */
const MUD_BOOT = [
  solid(
    'M-17-52Q-12-64-6-54Q0-68 6-54Q12-62 17-50L14-12Q24-10 27-4Q29 0 26 1Q30 6 24 4L-14 4Q-20 2-15-8Z',
    darker('mud', 0.5),
  ),
  shape(CAST.ugo.skin, ovals('25 1 31 0 37 0 43-2', 5, 5.6), { width: 2.6 }),
];
/** The prints of bare feet that walk to the right, at "x y x y …". */
const bareFeetAt = (places: string) =>
  scatter(solid(join(oval(0, 0, 17, 8), ovals('22-6 25-1 25 4 21 8', 3.4, 2.6)), 'mud'), places);
/**
 * Spread into the acting of a person. Without "as const" the two words would widen to plain
 * strings and no longer be checked as the particular shoe value that is asked for.
 */
const BAREFOOT = { shoes: ['bare', 'bare'] } as const;
/**
 * In scene coordinates, so it is cast at 0, 0 with scale 1. It is centred on x 480 and reaches 520
 * to each side, from -40 to 1000, which carries its rounded ends out of the picture. The band
 * covers roughly y 584 to 716, and the walkers at 670 and 676 must stay inside it to have mud
 * under their feet. The darker patches are its inside, so they belong to its outline and move with
 * it.
 */
const MUDDY_PATH = shape('mud', fluff(480, 650, 520, 66, 18, 0.05), {
  inside: solid(
    ovals('70 650 150 686 400 630 440 690 520 660 780 680 860 640', 14, 6),
    darker('mud'),
  ),
});
/**
 * The yams are placed in the crate's own units, so the whole load follows when a scene moves or
 * scales the box: at 600, 700 and scale 1.1 the middle yam comes to about 604, 553. They are
 * turned nearly on end, each by a different angle, so that they poke out above the rim and don't
 * look like copies.
 */
const YAMS_IN_CRATE = within(
  yamCrate(),
  arrange([
    [-56, -130, 0.8, yam(), { rot: 70 }],
    [4, -134, 0.8, yam(), { rot: 96 }],
    [60, -128, 0.8, yam(), { rot: -64 }],
  ]),
);

/**
 * The pig has no shadow, since it lies in mud and not on the ground. It is already flipped inside
 * the wallow, so a scene that adds LEFT turns pig and wallow together once more; check the way it
 * looks before adding or dropping LEFT. The scales multiply: 1.5 here and 1.75 in the scene make
 * 2.625. The acting is spread last, so it can change the eyes or tilt, but passing onCoat would
 * replace the mud blob.
 */
const stuckPig = (acting: FourLegActing) =>
  within(
    wallow(),
    put(pig('lie', { shadow: false, onCoat: put(blob(), { at: [-6, -96], k: 0.8 }), ...acting }), {
      at: [0, 8],
      k: 1.5,
      flip: true,
    }),
  );
/**
 * Both hands are at the same height, -140, so that the first stretch of rope can be level. With
 * Ugo at 200, 684 and scale 1.6 they come to about 248 and 299 at y 460, on the line from 210 to
 * 310 that the rope starts with. At 400, 684 and scale 1.4 they are at y 488, again the height of
 * that scene's rope. A new place or scale for Ugo needs a new rope path.
 */
const ROPE_PULL = { face: 'puffing', near: gripAt(30, -140), far: gripAt(62, -140) } as const;
/**
 * The same line twice: 10 wide in the default colour, then 5 wide in straw on top, which leaves a
 * rim of 2.5 on each side. An open line can't get its outline the way a closed shape does. The
 * scenes list it after the pig and before Ugo, so that it goes over her coat and under his hands.
 */
const rope = (path: string) => [mark(path, 10), mark(path, 5, 'straw')];

/** 560 long, about its middle, with its cut end at the right. */
const LONG_YAM = [
  mark(
    'M-200-22L-208-42M-130 28L-138 48M-60-36L-56-56M10 40L4 60M90-42L98-62M190 40L198 58M-280 14L-312 24',
    2.4,
  ),
  shape(
    'yam-skin',
    'M-284 14Q-250-26-180-20Q-130-46-60-34Q10-26 60-42Q130-50 180-36Q230-46 268-36L270 38Q220 48 170 36Q100 26 40 40Q-30 46-90 28Q-190 36-284 14Z',
    {
      shade: 7,
      inside: mark(
        'M-220-8Q-212 2-220 12M-150-22Q-140-8-146 4M-80 0Q-72 12-80 24M0-24Q10-10 2 2M70-4Q80 10 72 22M150-20Q160-6 152 8M220-10Q228 2 220 14',
        2.2,
      ),
    },
  ),
  shape('cream', oval(269, 1, 18, 37)),
];
/**
 * The origin is in the handle, which runs from y -18 to 22, so that the hand holding it closes
 * there and a rotation swings the blade about the hand. Handle and blade overlap by 2, which keeps
 * a gap from showing between them.
 */
const CUTLASS = [
  shape('metal', 'M-8-16L-10-130Q10-130 26-100Q20-50 8-16Z'),
  shape('wood-dark', box(-7, -18, 14, 40)),
];
/** On its side, lumpy and with rootlets: upright and smooth, it is a drum. */
const YAM_BIT = [
  mark('M-18-26L-24-42M-6 26L-10 40', 2.2),
  shape('yam-skin', 'M18-27Q2-34-10-26Q-20-30-28-22C-42-12-40 16-28 24Q-14 22-6 29Q8 24 18 28Z', {
    inside: mark('M-22-12Q-27-4-23 4M-8 6Q-12 12-8 18', 2),
  }),
  shape('cream', oval(18, 0, 15, 28)),
];
/**
 * The tapered end of the yam, its point at the left and its cut at the right. The cream face has
 * the same place and size as on the other bits, so the pieces look cut from one yam. One tip is
 * enough, as the long yam already has a flat cut at its other end.
 */
const YAM_TIP = [
  mark('M-60 12L-80 22M-20-20L-26-36M-26 22L-32 36', 2.2),
  shape('yam-skin', 'M18-27Q0-30-14-20Q-44-16-62 12Q-40 26-16 22Q2 30 18 28Z', {
    inside: mark('M-30-6Q-35 2-31 10M-8-12Q-12-4-8 4', 2),
  }),
  shape('cream', oval(18, 0, 15, 28)),
];
/**
 * Takes the place and the turn of one bit. The row steps by 78 while a bit is about 71 wide, from
 * -38 to 33, so a gap of about 7 shows each cut. Odd bits sit 6 lower and turn by 7, even ones
 * turn by -5: i = 1 gives 78, 6, 7 and i = 2 gives 156, 0, -5. With the tip at 0 that makes six
 * pieces.
 */
const bitAt = (x: number, y: number, rot: number) => put(YAM_BIT, { at: [x, y], rot });
/** Still in a row, so that the long yam is seen in them. */
const CHOPPED_YAM = [YAM_TIP, [1, 2, 3, 4, 5].map(i => bitAt(i * 78, (i % 2) * 6, i % 2 ? 7 : -5))];
/**
 * One tip and five bits, the same six as in the chopped row; change both together or the count in
 * the story breaks. The upper three are listed first, so that the lower three lie in front and
 * overlap them slightly, as in a real heap. The scene lifts it all by 112 and shrinks it to 0.95
 * to fit the crate.
 */
const HEAPED_BITS = [
  put(YAM_TIP, { at: [-56, -66], rot: 14 }),
  bitAt(10, -72, -14),
  bitAt(76, -62, 10),
  bitAt(-68, -16, -8),
  bitAt(2, -18, 10),
  bitAt(72, -14, -12),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb05-path': {
    says: 'A barefoot boy and his father with a hoe walk along a muddy path between yam heaps.',
    place: 'day',
    cast: [
      [90, 570, 0.85, yamVine()], [860, 570, 0.95, yamVine()], [0, 0, 1, MUDDY_PATH],
      [330, 670, 1.3, person('papa', 'walk', { near: { to: [16, 40], hand: 'fist' }, holdsNear: put(hoe(), { rot: 116, k: 1.1 }), shadow: false })],
      [630, 676, 1.4, person('ugo', 'walk', { ...BAREFOOT, face: 'glad', gaze: [1, 1], shadow: false })],
    ],
  },
  'ph-sb05-box': {
    says: 'The father digs while the boy lays a yam into a big wooden box.',
    place: 'farm',
    cast: [
      [370, 660, 1.1, mound()],
      [130, 660, 1.25, person('papa', 'bend', { gaze: [1, 1], near: gripAt(130, -170), far: gripAt(150, -160), holdsFar: put(hoe(), { rot: 20, k: 1.15, flip: true }) })],
      [600, 700, 1.1, YAMS_IN_CRATE],
      [840, 690, 1.45, person('ugo', 'reach', { ...BAREFOOT, face: 'glad', gaze: [1, 0.6], far: gripAt(86, -176), near: gripAt(60, -150), holdsFar: put(yam(), { at: [30, 0], k: 0.85, rot: -14 }) }), LEFT],
    ],
  },
  'ph-sb05-hut': {
    says: 'One round farm hut with a thatched roof and an open door stands in light rain.',
    place: 'rain',
    cast: [[480, 676, 2.4, roundHut()]],
  },
  'ph-sb05-smile': {
    says: 'The smiling father points at the boy’s bare legs, which are covered with mud up to the knees like boots.',
    place: 'hut',
    cast: [
      [0, 0, 1, bareFeetAt('420 690 480 672 870 690 930 668')],
      [140, 684, 1.35, person('papa', 'point', { face: 'happy', lean: 12, gaze: [1, 1], far: [40, 50, 'point'] })],
      [640, 690, 1.95, person('ugo', 'hips', { face: 'surprised', tilt: 14, gaze: [0.4, 1], legs: [[-8, -4], [40, 24, -14]], shoes: [MUD_BOOT, MUD_BOOT] }), LEFT],
      [0, 0, 1, mudSplats('568 490 612 420', 0.8)],
    ],
  },

  'sb-f1-l05-p1': {
    says: 'A pig is up to its belly in mud.',
    place: 'day',
    cast: [[480, 660, 1.75, stuckPig({ gaze: [1, 0] }), LEFT]],
  },
  'sb-f1-l05-p3': {
    says: 'The pig is stuck in the mud and squeals.',
    place: 'farm',
    cast: [[540, 660, 1.55, stuckPig({ eyes: 'wide', tilt: -18 })], [210, 390, 1.6, noise(), { flip: true, rot: -20 }]],
  },
  'sb-f1-l05-p4': {
    says: 'Ugo tugs at a rope round the pig.',
    place: 'farm',
    cast: [
      [680, 670, 1.1, stuckPig({ eyes: 'wide' }), LEFT], [0, 0, 1, rope('M210 460L310 460L608 520Q584 580 606 634')],
      [200, 684, 1.6, person('ugo', 'pull', ROPE_PULL)],
    ],
  },
  'sb-f1-l05-p5': {
    says: 'The dog tugs at Ugo’s shirt, and Ugo tugs the pig.',
    place: 'farm',
    cast: [
      [740, 670, 0.86, stuckPig({ eyes: 'wide' }), LEFT], [0, 0, 1, rope('M410 488L500 488L684 552Q664 600 682 642')],
      [0, 0, 1, shape('orange', 'M360 470L244 516L244 528L380 536Z')],
      [400, 684, 1.4, person('ugo', 'pull', ROPE_PULL)],
      [120, 684, 1.15, dog('startled', { eyes: 'closed', tilt: 0 })],
    ],
  },
  'sb-f1-l05-p6': {
    says: 'The pig is out, and Ugo and the dog sit in the mud.',
    place: 'farm',
    cast: [
      [320, 670, 1.25, within(wallow(), arrange([[-130, -24, 1, dog('lie', { eyes: 'wide', shadow: false })], [120, -20, 1.15, waistUp({ ...CAST.ugo, onChest: put(blob(), { at: [0, 44] }) }, 'stand', { face: 'surprised', near: [-130, -170, 'open'], far: [100, 150, 'open'] })]]))],
      [800, 660, 1.25, pig('stand', { eyes: 'happy', onCoat: put(blob(), { at: [-20, -80], k: 1.4 }) }), LEFT],
    ],
  },
  'sb-f1-l05-p7': {
    says: 'The pig is back in the mud and grins; Ugo holds his head.',
    place: 'farm', closeUp: [570, 520, 1.8],
    cast: [
      [640, 670, 1.25, stuckPig({ eyes: 'happy', mouth: 'open' })],
      [160, 684, 1.55, person('ugo', 'hips', { face: 'surprised', gaze: [1, 0.4], near: { toFace: [-66, -20], hand: 'rest', way: 140, bend: -1 } })],
    ],
  },

  'sb-f2-l05-p1': {
    says: 'A long yam lies in front of a small box.',
    place: 'farm',
    cast: [[560, 520, 1.5, within(yamCrate())], [490, 624, 1.4, LONG_YAM]],
  },
  'sb-f2-l05-p3': {
    says: 'Chika lifts a very long yam high, beside the hole that she has dug.',
    place: 'farm',
    cast: [
      [800, 660, 1.3, mound()], [640, 670, 1, shape('soil', oval(0, 0, 96, 26), { inside: solid(oval(0, 6, 80, 19), darker('soil', 0.5)) })],
      [450, 186, 1.3, LONG_YAM],
      [400, 694, 1.55, person('chika', 'carry', { face: 'glad', near: { toFace: [-76, -30], hand: 'rest', way: 166, bend: -1 } })],
    ],
  },
  'sb-f2-l05-p4': {
    says: 'The yam lies across the box and sticks far out on both sides, and Chika frowns.',
    place: 'farm',
    cast: [
      [630, 696, 1.2, within(yamCrate())], [610, 516, 1.04, LONG_YAM, LEFT],
      [180, 684, 1.6, person('chika', 'hips', { face: 'worried', gaze: [1, 0.4] })],
    ],
  },
  'sb-f2-l05-p5': {
    says: 'Dad has chopped the yam into six bits.',
    place: 'farm',
    cast: [
      [240, 590, 1.3, person('papa', 'kneel', { face: 'glad', lean: 16, gaze: [1, 1], near: [-52, 36, 'fist'], far: gripAt(140, -190), holdsFar: put(CUTLASS, { rot: 70, k: 1.1 }) })],
      [260, 640, 1.5, CHOPPED_YAM],
    ],
  },
  'sb-f2-l05-p6': {
    says: 'The six bits fit in the box, and Chika cheers.',
    place: 'farm',
    cast: [[240, 684, 1.65, person('chika', 'cheer', { face: 'happy' })], [650, 690, 1.7, within(yamCrate(), put(HEAPED_BITS, { at: [0, -112], k: 0.95 }))]],
  },
  'sb-f2-l05-p7': {
    says: 'A goat eats the yam from the box, and Chika stares.',
    place: 'farm', closeUp: [330, 400, 1.4],
    cast: [
      [430, 696, 1.1, within(yamCrate(), put(YAM_TIP, { at: [-40, -134], rot: 24 }), bitAt(36, -130, -12))],
      [740, 680, 1.55, goat('stand', { eyes: 'happy', neck: 126, inMouth: put(YAM_BIT, { at: [20, 14], k: 0.75 }) }), LEFT],
      [190, 684, 1.5, person('chika', 'recoil', { face: 'surprised', gaze: [1, 0] })],
    ],
  },
};
