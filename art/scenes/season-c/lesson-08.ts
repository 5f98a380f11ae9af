/*
 * Pairs a caption and a place with a cast of drawings for each scene key. A cast entry gives x, y
 * and scale, then the drawing and perhaps a turn. Figures are built around their own ground point
 * at (0, 0), with up as negative y, so a scene sets them down and sizes them as one piece. In a
 * list, later drawings lie over earlier ones, which makes the order of parts and actors matter.
 * Helpers take an acting object spread after their defaults, so a scene names just what differs.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import type { Point } from '../../../src/rules/media/point.ts';
import { bone, box, join, oval, rays } from '../../kit/form.ts';
import { add, go, heading, pointsOf, times } from '../../kit/geometry.ts';
import { darker } from '../../kit/paint.ts';
import {
  type Actor,
  arrange,
  cover,
  type Drawing,
  mark,
  mirrored,
  motif,
  put,
  scatter,
  shape,
  solid,
  tint,
} from '../../kit/pen.ts';
import { type Expression, features } from '../../kit/people/faces.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bench, stool } from '../../kit/things/furniture.ts';
import { byItsHandle, deadLamp, shiningLamp } from '../../kit/things/lamplight.ts';
import { fullMoon, log, shine, star, sun } from '../../kit/things/outdoors.ts';
import { pileOfYams } from '../../kit/things/planting.ts';
import { bang, questionMark, snores } from '../../kit/things/signs.ts';

/**
 * The string is a flat run of x y pairs: '60 60 250 50' gives stars at (60, 60) and (250, 50). The
 * scenes put the result at 0 0 with scale 1, so these are page positions.
 */
const starsAt = (places: string, k: number) => scatter(put(star(), { k }), places);
/**
 * Eight larger stars and twelve smaller ones, kept as two layers because one call has a single
 * size.
 */
const MANY_STARS = [
  starsAt('60 60 250 50 440 70 560 190 900 280 700 330 90 250 920 50', 0.8),
  starsAt(
    '150 130 350 30 530 40 610 90 480 160 620 280 800 310 910 160 40 160 860 400 740 420 50 370',
    0.45,
  ),
];
/** High enough for Papa; Titi's feet dangle. */
const BENCH = put(bench(250), { k: 1.7 });
/**
 * Lifts her 44 onto the seat before the scene's own scale, so at 1.3 she rises about 57 on the
 * page. The shadow is off because it would hang in the air with her.
 */
const titiSeated = (acting: Acting) =>
  put(person('titi', 'sit', { shadow: false, ...acting }), { at: [0, -44] });

/**
 * The whole object also goes to features() as the expression. Points are in the creature's own
 * space, and what is left out gets a default in creature().
 */
interface CreatureActing extends Expression {
  near?: Point;
  far?: Point;
  /**
   * Its own (0, 0) lands on the far hand, so it follows when that hand is moved.
   */
  holdsFar?: Drawing;
  /**
   * Given as a pair, near foot first. A foot is 10 thick about its line, so y -10 rests the sole
   * on the ground at 0.
   */
  feet?: readonly [near: Point, far: Point];
}

/**
 * Shared build for plom and snem, which differ in colour, body, face height and half-width. The
 * body must reach below y -56 near x -24 and 24, or the tops of the legs will show.
 */
function creature(
  paint: Colour,
  body: Drawing,
  faceY: number,
  side: number,
  acting: CreatureActing,
): Drawing {
  // Shoulder height, 56 below the face: -144 gives -88 for snem, and -244 gives -188 for plom.
  const y = faceY + 56;
  // Resting hands hang 30 outside the body and 44 below the shoulder. With side 80 and y -88 they
  // are at (-110, -44) and (110, -44).
  const {
    near = [-side - 30, y + 44],
    far = [side + 30, y + 44],
    feet = [
      [-30, -10],
      [24, -10],
    ],
  } = acting;
  const limb = darker(paint, 0.15);
  // Three fingers, 16 long, fan out from the arm's own direction, so they turn with it. A hand
  // placed exactly on its shoulder would leave no direction to follow.
  const armTo = (shoulder: Point, hand: Point) =>
    shape(
      limb,
      join(
        bone(shoulder, hand, 9, 8),
        ...[-48, 0, 48].map(spread =>
          bone(hand, go(hand, heading(shoulder, hand) + spread, 16), 6, 5),
        ),
      ),
    );
  // Order gives the depth: the far arm covers the held thing, the body hides the legs' tops and
  // the far shoulder, and the near arm crosses in front. Both feet run 24 to the right, so a
  // creature faces right until its cast entry turns it.
  return [
    feet.map((foot, i) =>
      shape(limb, join(bone([i * 48 - 24, -56], foot, 10, 9), bone(foot, add(foot, [24, 0]), 10))),
    ),
    put(acting.holdsFar, { at: far }),
    armTo([side - 8, y], far),
    body,
    put(features({ build: 'child' }, acting), { at: [8, faceY], k: 1.15 }),
    armTo([10 - side, y], near),
  ];
}

/**
 * The lamp and raised far hand come before the spread, so a scene can replace either. That hand,
 * at -206, is 18 above the shoulder at -188.
 */
const plom = (acting: CreatureActing = {}) =>
  creature(
    'green',
    [
      mark('M0-300Q-4-330 16-340', 4),
      shape('pink', oval(22, -342, 11)),
      shape('green', bone([0, -90], [0, -252], 52, 50), {
        shade: 8,
        inside: motif(
          'cream',
          join(box(-60, -150, 120, 14, 0), box(-60, -118, 120, 14, 0), box(-60, -86, 120, 14, 0)),
        ),
      }),
    ],
    -244,
    50,
    { far: [120, -206], holdsFar: byItsHandle(shiningLamp(), 0.75), ...acting },
  );
/**
 * The pink pair comes first so that the round body covers its lower ends. The body spans y -200 to
 * -40, and the pair starts at -190 and -170, just inside it.
 */
const snem = (acting: CreatureActing = {}) =>
  creature(
    'icing',
    [
      mirrored(shape('pink', 'M24-190Q44-236 70-230Q78-200 60-170Z')),
      shape('icing', oval(0, -120, 84, 80), { shade: 9 }),
    ],
    -144,
    80,
    acting,
  );

/** About its middle; the lit tail is at the left. */
const firefly = (isLit = true): Drawing => [
  isLit && [
    put(shine(34), { at: [-18, 2] }),
    put(mark(rays(5, 25, 37, -170, 10), 3, 'yellow'), { at: [-18, 2] }),
  ],
  shape(isLit ? 'yellow' : 'stone', oval(-16, 2, 19, 14)),
  mark('M2 8L-2 20M10 8L14 20M24-8L28-24M28-6L40-18', 2.2),
  shape('glass', 'M8-6C-34-26-4-44 10-8Z'),
  solid(join(oval(6, 0, 12, 10), oval(24, -2, 10)), 'iron'),
  cover('white', oval(27, -4, 4)),
];
/**
 * Bugs right of the middle are flipped, which turns their lit tails outward on both sides: the one
 * at x 78 is flipped, the one at -66 is not. The points fit snem's body and must move if its shape
 * does.
 */
const TEN_BUGS = arrange(
  pointsOf('0-212 -66-190 78-186 -88-138 100-134 -126-74 130-74 -48-72 54-70 2-44').map(
    ([x, y]): Actor => [x, y, 0.72, firefly(), { flip: x > 0 }],
  ),
);
/**
 * The hands are held out so that the bugs at (-126, -74) and (130, -74) sit on them. The bugs
 * don't follow the arms, so a scene that passes its own near or far will leave those two in the
 * air.
 */
const glowingSnem = (acting: CreatureActing) => [
  snem({ near: [-124, -92], far: [126, -92], ...acting }),
  TEN_BUGS,
];

/**
 * The glow comes first, to lie behind the star. The sunrise scene uses the bare star() instead.
 */
const BIG_STAR = [shine(36), star()];
/**
 * Rung tops run from -50 up to -320 in steps of 54. The rungs reach x 54 and the rails start at
 * 50, so the rails, drawn later, cover the rung ends.
 */
const LADDER = [
  shape('wood-light', join(...times(6, i => box(-54, -50 - i * 54, 108, 11, 0)))),
  mirrored(shape('wood', box(50, -360, 13, 360))),
];
/**
 * Without `as const` the face would widen to string and the gaze to number[], which is too loose
 * for a pose. Scenes spread it first and add their own arms after it.
 */
const ARGUING = { face: 'scolding', gaze: [1, 0], shadow: false } as const;
/**
 * The lift of 56 matches the stool's seat, so a change to either needs the other.
 */
const adaOnStool = (acting: Acting) => [
  stool(),
  put(person('ada', 'hips', { shadow: false, ...acting }), { at: [-8, -56] }),
];
/**
 * The lift of 104 is the top of the second rung: -50 - 54 = -104. Both scenes leave `near` alone,
 * so the fist that holds the ladder stays; passing another would let go of it.
 */
const obiOnLadder = (acting: Acting) => [
  put(LADDER, { at: [-30, 0] }),
  put(person('obi', 'stand', { shadow: false, near: { to: [-44, 50], hand: 'fist' }, ...acting }), {
    at: [-8, -104],
  }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc08-yard': {
    says: 'Papa and Titi rest on a bench at dusk, with a lantern and a heap of yams.',
    place: 'evening',
    cast: [
      [290, 680, 1.3, [BENCH, put(person('papa', 'sit', { face: 'happy', far: [16, 60, 'rest'] }), { at: [-110, 0] }), put(titiSeated({}), { at: [90, 0] })]],
      [800, 520, 0.85, pileOfYams()],
      [660, 712, 1, shiningLamp()],
    ],
  },
  'ph-sc08-lantern': {
    says: 'The lantern smokes; Titi holds Papa’s arm and looks up at one star.',
    place: 'evening',
    cast: [
      [720, 110, 2, BIG_STAR],
      [310, 680, 1.3, [BENCH, put(person('papa', 'sit', { gaze: [1, 0.6], far: [24, 30, 'rest'] }), { at: [-90, 0] }), put(titiSeated({ face: 'worried', tilt: -14, gaze: [1, -1], near: { to: [-76, 24], hand: 'fist' }, far: { to: [-4, 40], hand: 'fist', upper: 10 }, farInFront: true }), { at: [60, 0] })]],
      [750, 696, 1.45, deadLamp()],
    ],
  },
  'ph-sc08-moon': {
    says: 'Titi points up at a full moon in a sky full of stars.',
    place: 'evening',
    cast: [
      [0, 0, 1, MANY_STARS], [750, 150, 1.9, fullMoon()],
      [320, 696, 1.7, person('titi', 'point', { face: 'glad', tilt: -14, gaze: [1, -1], far: [108, 124, 'point'] })],
    ],
  },
  'ph-sc08-peace': {
    says: 'Titi leans on her snoring father and smiles up at the stars.',
    place: 'evening',
    cast: [
      [0, 0, 1, [starsAt('60 60 480 60 560 190 900 280 700 330 620 80 920 50 70 250', 0.7)]], [780, 140, 1.3, fullMoon()],
      [310, 680, 1.3, [BENCH, put(person('papa', 'sit', { face: 'asleep', tilt: -14, far: [10, 50, 'rest'] }), { at: [-80, 0] }), put(titiSeated({ lean: -16, tilt: -4, gaze: [1, -1], far: [20, 60, 'rest'] }), { at: [66, 0] })]],
      [280, 210, 1.3, snores()],
      [790, 680, 0.9, pileOfYams()],
    ],
  },

  'sc-f1-l08-p1': {
    says: 'Round Snem looks at a bug that shines.',
    place: 'dusk',
    cast: [[370, 684, 2.2, snem({ face: 'glad', gaze: [1, -0.7], far: [126, -130] })], [740, 250, 2.4, firefly(), LEFT]],
  },
  'sc-f1-l08-p3': {
    says: 'Tall Plom has a lamp; Snem shows his empty hands.',
    place: 'dusk',
    cast: [
      [170, 684, 1.6, plom({ face: 'glad' })],
      [700, 684, 1.6, snem({ face: 'sad', gaze: [1, -0.4], near: [-118, -104], far: [118, -104] }), LEFT],
    ],
  },
  'sc-f1-l08-p4': {
    says: 'Snem trips over a log in the dark and bumps his leg.',
    place: 'dusk',
    cast: [
      [0, 0, 1, tint('navy', box(-10, -10, 980, 740, 0), 0.2)],
      [290, 680, 1.3, log()], [380, 560, 1.7, bang()],
      [440, 560, 1.9, snem({ face: 'scared', gaze: [1, 1], near: [-122, -140], far: [130, -120], feet: [[-76, -6], [10, 6]] }), { rot: 34 }],
    ],
  },
  'sc-f1-l08-p5': {
    says: 'A blinking bug lands on Snem’s hand.',
    place: 'dusk', closeUp: [520, 340, 1.5],
    cast: [[350, 684, 2.1, snem({ face: 'surprised', gaze: [1, -0.2], far: [146, -100] })], [690, 396, 2.3, firefly(), LEFT]],
  },
  'sc-f1-l08-p6': {
    says: 'Ten shining bugs sit on Snem.',
    place: 'dusk',
    cast: [[480, 670, 2.3, glowingSnem({ face: 'glad', gaze: [0, 0] })]],
  },
  'sc-f1-l08-p7': {
    says: 'Snem shines far brighter than Plom’s lamp.',
    place: 'dusk',
    cast: [
      [690, 480, 1, [shine(230), mark(rays(11, 232, 280, 70, 290), 7, 'yellow')]],
      [150, 684, 1.4, plom({ face: 'surprised', gaze: [1, 0.3] })],
      [690, 670, 1.5, glowingSnem({ face: 'happy' })],
    ],
  },

  'sc-f2-l08-p1': {
    says: 'Ada and Obi scowl at each other under a star.',
    place: 'dusk',
    cast: [
      [480, 130, 3, BIG_STAR],
      [260, 690, 1.6, person('ada', 'hips', { face: 'cross', gaze: [1, 0], lean: 8 })],
      [700, 690, 1.6, person('obi', 'hips', { face: 'cross', gaze: [1, 0], lean: 8 }), LEFT],
    ],
  },
  'sc-f2-l08-p3': {
    says: 'Ada and Obi sit under a big star and look up.',
    place: 'dusk',
    cast: [
      [480, 150, 3.6, BIG_STAR],
      [290, 680, 1.7, person('ada', 'floor', { face: 'glad', tilt: -14, gaze: [0.8, -1] })],
      [670, 680, 1.7, person('obi', 'floor', { face: 'glad', tilt: -14, gaze: [0.8, -1] }), LEFT],
    ],
  },
  'sc-f2-l08-p4': {
    says: 'Each points at the star with one hand and claims it with the other.',
    place: 'dusk', closeUp: [480, 300, 1.35],
    cast: [
      [480, 130, 3, BIG_STAR],
      [230, 690, 1.6, person('ada', 'hips', { ...ARGUING, near: { to: [-6, 44], hand: 'rest', way: 120, upper: -36 }, far: [112, 134, 'point'] })],
      [730, 690, 1.6, person('obi', 'hips', { ...ARGUING, near: { to: [-6, 44], hand: 'rest', way: 120, upper: -36 }, far: [112, 134, 'point'] }), LEFT],
    ],
  },
  'sc-f2-l08-p5': {
    says: 'Ada brings her stool, and Obi a ladder.',
    place: 'dusk',
    cast: [
      [450, 110, 2.6, BIG_STAR],
      [150, 690, 1.5, person('ada', 'walk', { face: 'cross', gaze: [1, -0.6], far: gripAt(84, -150), holdsFar: put(stool(), { at: [44, 66], k: 1.25 }) })],
      [600, 690, 1.4, LADDER, { rot: -4 }],
      [810, 690, 1.5, person('obi', 'walk', { face: 'cross', gaze: [1, -0.6], far: gripAt(92, -170) }), LEFT],
    ],
  },
  'sc-f2-l08-p6': {
    says: 'On stool and ladder they argue while the sun begins to rise.',
    place: 'sunset',
    cast: [
      [440, 80, 1.8, star()],
      [230, 694, 1.45, adaOnStool({ ...ARGUING, lean: 6, far: [100, 130, 'point'] })],
      [640, 694, 1.45, obiOnLadder({ ...ARGUING, lean: 6, far: [50, 60, 'point'] }), LEFT],
    ],
  },
  'sc-f2-l08-p7': {
    says: 'The sun is up, and the two stare at the sky where the star was.',
    place: 'day',
    cast: [
      [470, 120, 1.5, sun()],
      [220, 694, 1.45, adaOnStool({ face: 'surprised', tilt: -12, gaze: [1, -1], arms: 'shrug' })],
      [740, 694, 1.45, obiOnLadder({ face: 'surprised', tilt: -12, gaze: [1, -1], far: [34, 112, 'open'] }), LEFT],
      [470, 380, 1.5, questionMark()],
    ],
  },
};
