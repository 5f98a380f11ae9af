/*
 * Pictures two tales, one of Titi's net with a hidden catch and one of a frog, a bee and a duck
 * who become a band, after four scenes of nets and singing. The net pages share one helper that
 * returns the bank and Titi as a list, which a scene uses as its cast or spreads among more
 * actors. The band is made of ready props that the scenes place again and again at new sizes. The
 * frog is placed apart from its log, so their positions must be changed together. Later actors are
 * painted over earlier ones.
 */
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { bird, duck } from '../../kit/animals/birds.ts';
import { catHead } from '../../kit/animals/cat.ts';
import { frog } from '../../kit/animals/frog.ts';
import { bee } from '../../kit/animals/small-animals.ts';
import { bone, fluff, join, oval, ovals } from '../../kit/form.ts';
import { lighter } from '../../kit/paint.ts';
import {
  type Actor,
  arrange,
  cover,
  type Drawing,
  mark,
  put,
  scatter,
  shape,
  solid,
} from '../../kit/pen.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import {
  afloat,
  brookAtRight,
  dripsAt,
  gatheredNet,
  hoopNet,
  nearBank,
  netting,
  riverRock,
} from '../../kit/things/brookside.ts';
import { cap } from '../../kit/things/hats.ts';
import { tin } from '../../kit/things/kitchen.ts';
import { log, twig } from '../../kit/things/outdoors.ts';
import { tree } from '../../kit/things/plants.ts';
import { bang, flutter, noise, notes, questionMark, thought } from '../../kit/things/signs.ts';

/**
 * The poles, the outline and the outer floats all meet at (-350, -230) and (350, -230), so these
 * corners must be moved together. The floats are painted last, over the edge. The two at x = -176
 * and 176 sit halfway along the curves of the top edge: the left curve passes through about (-177,
 * -182) there. A change to those curves leaves the floats hanging off the net.
 */
const SPREAD_NET = [
  mark('M-350-230Q-390-290-430-270M350-230Q390-290 430-270', 6, 'wood-dark'),
  shape(
    'net',
    'M-350-230Q-180-150 0-200Q180-150 350-230Q310 0 380 170Q270 150 190 230Q90 190 0 240Q-90 190-190 230Q-270 150-380 170Q-310 0-350-230Z',
    { inside: netting(380, 64, 5) },
  ),
  shape('orange', ovals('-350-230 -176-182 0-200 176-182 350-230', 24, 17)),
];
/**
 * The net is put in the far hand, so its origin is the grip and `rot` swings it around that point.
 * Its scale of 1.12 multiplies with Titi's 1.65, which gives about 1.85 on the page. Acting is
 * spread last and replaces whole values: the page where she sets the net passes new grips for both
 * hands but keeps the net. That page also adds water after this list, so it is painted over the
 * net.
 */
const titiWithNet = (acting: Acting, net: Drawing, rot = 0): Actor[] => [
  [0, 0, 1, nearBank()],
  [
    190,
    684,
    1.65,
    person('titi', 'reach', {
      gaze: [1, 0.4],
      near: gripAt(40, -140),
      far: gripAt(78, -150),
      holdsFar: put(net, { k: 1.12, rot }),
      ...acting,
    }),
  ],
];
/** Keeps the catch a secret until the last page. */
const WEEDY_LUMP = solid(fluff(0, 10, 70, 52, 11, 0.12), 'beetle');
/**
 * The leg begins at x = 0 and the three toes end near x = 80, so the origin is the place where it
 * comes out of the net. A turn, such as the 14 in the scene, therefore swings the toes and leaves
 * the top of the leg in place.
 */
const KICKING_FOOT = shape('orange', 'M0-5L44-5L80-30Q70-14 86-2Q70 6 78 26L44 6L0 6Z');
/**
 * The beak is open: the two tips are at (60, -16) and (56, 20), and the outline cuts back to (30,
 * 2) between them. Its flat base is on x = 0, so it is placed by the point where it leaves the
 * net.
 */
const PECKING_BEAK = shape('orange', 'M0-20Q24-10 60-16Q68-2 30 2Q64 8 56 20Q24 22 0 18Z');
/**
 * Adds things on top of the net in the net's own coordinates, so they turn and grow with it in
 * Titi's hand. The foot at (236, 96), for example, lies at about (264, 108) from the grip once the
 * net is scaled by 1.12.
 */
const onNet = (net: Drawing, ...more: Actor[]) => [net, arrange(more)];

/**
 * Open mouth and no shadow are the defaults, and acting is spread after them. The scenes where the
 * frog listens pass `mouth: 'shut'` and leave the rest as it is.
 */
const singer = (acting: AnimalActing = {}) =>
  frog('sit', { mouth: 'open', shadow: false, ...acting });
/**
 * Only the log and its water are here; the frog is cast separately. In each scene it sits about
 * 118 above the log's origin, times the log's scale: at 0.9 and y = 620 that is 106 higher, at
 * 514. Use the same sum when the log is moved or resized.
 */
const WET_LOG = afloat(put(log(), { at: [0, 22], k: 2 }), 600);
/**
 * The wing marks are fixed to the bee, one at each side above it, so they follow when LEFT mirrors
 * it or the scale changes. The scene where the bee has not yet joined in uses a plain `bee()`.
 */
const BUZZING_BEE = [
  bee({ eyes: 'happy' }),
  put(flutter(), { at: [-50, -50], rot: -130, k: 0.7 }),
  put(flutter(), { at: [30, -62], rot: -60, k: 0.7 }),
];
/**
 * Duck, stick and tin share one `afloat`, so they ride on the water as a unit. The stick belongs
 * to the duck's beak, and its knob is joined to the shaft as one shape. The tin is 120 to the
 * right of the duck, but the scenes mirror the drawing with LEFT, which brings it to the left: at
 * (690, 650) and scale 2 the tin is at x = 530, near the bang at 480.
 */
const DRUMMER = afloat(
  arrange([
    [
      -40,
      16,
      1,
      duck('sit', {
        shadow: false,
        eyes: 'happy',
        inMouth: shape('wood', join(bone([0, -16], [26, 34], 3), oval(28, 38, 7))),
      }),
    ],
    [80, 14, 0.95, tin()],
  ]),
  270,
);
/**
 * The right end is jagged and the left end is a clean cut, whose oval is painted last to cover the
 * straight edge at x = -80. The scene uses it twice, at x = -150 and 150, and flips the second so
 * that the broken ends face each other. At scale 1.3 each reaches about 112 inwards, which leaves
 * a gap of some 76 before they are tilted.
 */
const HALF_LOG = [
  shape('wood-dark', 'M-80-34L50-34L80-22L54-10L86 4L56 14L72 34L-80 34Z', {
    shade: 6,
    inside: mark('M-50-12L20-14M-40 14L30 12', 2),
  }),
  shape('wood-light', oval(-80, 0, 20, 34), { inside: mark(oval(-80, 0, 9, 17), 1.8) }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb03-net': {
    says: 'One big, empty fishing net is spread wide over the water.',
    place: 'river',
    cast: [[480, 380, 1.05, SPREAD_NET]],
  },
  'ph-sb03-listen': {
    says: 'A boy sits on a stone beside his grandmother, his eyes shut and one hand behind his ear.',
    place: 'day',
    cast: [
      [130, 0, 1, brookAtRight()],
      [140, 676, 1.35, person('grandma', 'stand', { far: [30, 84, 'open'], face: 'glad', gaze: [1, 0.5] })],
      [440, 684, 1.15, riverRock()],
      [470, 690, 1.7, person('chidi', 'sit', { face: 'asleep', tilt: 6, far: { toFace: [72, 34], hand: 'open', way: 176, upper: 70 }, shadow: false })],
      [740, 370, 1.4, noise(), LEFT],
    ],
  },
  'ph-sb03-frogs': {
    says: 'Three fat frogs sit in a row beside the stream and sing with wide open mouths.',
    place: 'river',
    cast: [
      [0, 0, 1, shape(lighter('grass', 0.15), 'M-10 610Q480 570 970 610L970 730L-10 730Z')],
      [170, 670, 2.5, singer({ eyes: 'happy' })], [470, 670, 2.8, singer()], [790, 670, 2.5, singer({ eyes: 'happy' }), LEFT],
      [0, 0, 1.5, scatter(notes(), '110 230 290 200 470 230')],
    ],
  },
  'ph-sb03-bird': {
    says: 'A bird sings on a branch; the boy walks by below with his net and sings with it.',
    place: 'day',
    cast: [
      [930, 640, 1.9, tree(false)], [900, 380, 2.1, twig(), LEFT],
      [640, 380, 1.9, bird('stand', { mouth: 'open', shadow: false }), LEFT],
      [290, 684, 1.65, person('chidi', 'walk', { face: 'singing', tilt: -12, gaze: [1, -0.5], near: [-70, -110, 'fist'], holdsNear: gatheredNet() })],
      [420, 230, 1.3, notes()],
    ],
  },

  'sb-f1-l03-p1': {
    says: 'Titi holds up her net.',
    place: 'river',
    cast: titiWithNet({ face: 'glad', gaze: [1, 0] }, hoopNet(), -18),
  },
  'sb-f1-l03-p3': {
    says: 'Titi sets the net in the stream.',
    place: 'river',
    cast: [...titiWithNet({ lean: 22, near: gripAt(56, -140), far: gripAt(96, -140) }, hoopNet(), 3), [660, 630, 1.5, afloat(false, 300)]],
  },
  'sb-f1-l03-p4': {
    says: 'A tin and a cap lie in the net.',
    place: 'river',
    cast: titiWithNet({ face: 'thinking' }, hoopNet(false, arrange([[-54, -44, 1.2, tin(), { rot: -12 }], [30, -66, 0.85, cap(), { rot: 6 }]])), -4),
  },
  'sb-f1-l03-p5': {
    says: 'Something kicks in the net, and Titi thinks of a cat.',
    place: 'river-rocks',
    cast: [
      ...titiWithNet({ face: 'surprised' }, onNet(hoopNet(WEEDY_LUMP), [236, 96, 0.8, KICKING_FOOT, { rot: 14 }], [290, 56, 0.8, flutter(), { rot: -30 }])),
      [500, 150, 1.35, thought(arrange([[-22, 8, 0.95, catHead()], [68, 34, 1, questionMark()]]))],
    ],
  },
  'sb-f1-l03-p6': {
    says: 'A beak pecks a hole through the net.',
    place: 'river-rocks', closeUp: [640, 470, 1.7],
    cast: titiWithNet({ face: 'scared' }, onNet(hoopNet(WEEDY_LUMP), [208, 62, 1, [cover('white', oval(0, 0, 14)), solid(oval(4, 0, 7))]], [230, 82, 1.1, PECKING_BEAK], [306, 36, 0.5, bang()], [300, 128, 0.5, bang()])),
  },
  'sb-f1-l03-p7': {
    says: 'Titi laughs: her duck looks out of the net.',
    place: 'river-rocks',
    cast: titiWithNet({ face: 'happy' }, hoopNet(false, put(duck('flap', { shadow: false, mouth: 'open' }), { at: [0, -14], k: 1.05, flip: true }))),
  },

  'sb-f2-l03-p1': {
    says: 'A frog sings.',
    place: 'pond',
    cast: [[370, 670, 4, singer({ eyes: 'happy' })], [660, 340, 2.2, notes()]],
  },
  'sb-f2-l03-p3': {
    says: 'The frog sings on a log in the water.',
    place: 'river',
    cast: [[480, 630, 1.15, WET_LOG], [500, 494, 2.6, singer({ eyes: 'happy' })], [700, 280, 1.7, notes()]],
  },
  'sb-f2-l03-p4': {
    says: 'A bee lands on the log beside the frog, with buzzing wings.',
    place: 'river', closeUp: [480, 390, 1.5],
    cast: [[480, 630, 1.3, WET_LOG], [270, 474, 2.2, singer({ mouth: 'shut', gaze: [1, 0.3] })], [640, 390, 1.9, BUZZING_BEE, LEFT]],
  },
  'sb-f2-l03-p5': {
    says: 'A duck swims up to the log and beats a tin with a stick.',
    place: 'river-rocks',
    cast: [
      [210, 570, 0.75, WET_LOG], [110, 482, 1.4, singer({ mouth: 'shut' })], [310, 430, 1.1, bee()],
      [690, 650, 2, DRUMMER, LEFT], [480, 520, 0.9, bang()],
    ],
  },
  'sb-f2-l03-p6': {
    says: 'The frog sings, the bee buzzes and the duck drums: a band.',
    place: 'river-rocks',
    cast: [
      [260, 620, 0.9, WET_LOG], [140, 514, 1.9, singer({ eyes: 'happy' })], [390, 450, 1.4, BUZZING_BEE, LEFT],
      [750, 650, 1.65, DRUMMER, LEFT], [0, 0, 1.5, scatter(notes(), '130 180 300 150 470 200')],
    ],
  },
  'sb-f2-l03-p7': {
    says: 'The log has broken in two, and the band sings on in the water.',
    place: 'river-rocks',
    cast: [
      [300, 510, 1, afloat(arrange([[-150, -50, 1.3, HALF_LOG, { rot: 24 }], [150, -50, 1.3, HALF_LOG, { rot: 24, flip: true }]]), 540)],
      [290, 690, 1, afloat(put(singer({ eyes: 'happy' }), { at: [0, 40], k: 1.9 }), 300)],
      [330, 270, 1.3, BUZZING_BEE], [0, 0, 1, dripsAt('290 350 350 360', 1.4)],
      [750, 660, 1.6, DRUMMER, LEFT], [0, 0, 1.5, scatter(notes(), '70 200 370 190')],
    ],
  },
};
