/*
 * Builds the scenes of a lesson around three props that change hands: a sack, a cap with a cat in
 * it, and a long wig. The wig has a back and a front half. `inWig` puts them behind and before a
 * king's body, `within` draws the wig by itself on a twig, and `henInWig` adds a hen behind it.
 * Characters are changed by spreading a `CAST` entry into a new object, which leaves the shared
 * cast as it was. Props and people meet through matching scene coordinates alone, so moving a tree
 * or a sack means moving what touches it.
 */
import type { AnimalActing } from '../../kit/animals/animal-acting.ts';
import { hen } from '../../kit/animals/birds.ts';
import { cat, catHead } from '../../kit/animals/cat.ts';
import { box, chain, fluff, join } from '../../kit/form.ts';
import { times } from '../../kit/geometry.ts';
import { darker, lighter } from '../../kit/paint.ts';
import {
  arrange,
  type Drawing,
  groundShadow,
  type Halves,
  mark,
  motif,
  put,
  scatter,
  shape,
  within,
} from '../../kit/pen.ts';
import { CAST } from '../../kit/people/cast.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { sack } from '../../kit/things/containers.ts';
import { cakeSlice, eatenCake, egg } from '../../kit/things/food.ts';
import { mat, stool } from '../../kit/things/furniture.ts';
import { cap, crown } from '../../kit/things/hats.ts';
import { leaf, sun } from '../../kit/things/outdoors.ts';
import { flutter, noise, notes, snores } from '../../kit/things/signs.ts';

/**
 * A copy of the cast entry with another hat; `person` takes such an object in place of a name.
 * Scenes that pass 'obi' still get the plain entry, so the crown shows just where this constant is
 * used.
 */
const KING_OBI = { ...CAST.obi, hat: crown() };
/**
 * Placed relative to the hand that holds it, through `holdsFar`. All three eaters in 'ph-l03-cake'
 * share it, so one shift here moves the slice in each hand. The slice beside the cat is a separate
 * `cakeSlice()` with its own place.
 */
const SLICE = put(cakeSlice(), { at: [6, -2], k: 0.9 });

/**
 * The outline is uneven on purpose of the bump: its right side swells out at about y -114 and
 * again at -62. The patch covers x -34 to 12 and y -62 to -22, and each short stitch crosses one
 * of those edges, for example the pair from x -40 to -28 across the left edge at -34. Move the
 * patch and the stitches must move too. The tie spans x -22 to 22 at the neck, where the sack is
 * 32 wide, and comes last so that it lies over the cloth.
 */
const BULGING_SACK = [
  groundShadow(0, 110),
  shape(
    'sack',
    'M-16-136L-38-172Q-14-164 0-176Q14-164 38-172L16-136Q40-126 54-114C92-136 122-96 98-62Q96-30 84-6L94 4Q0 14-94 4L-84-6C-104-44-84-112-16-136Z',
    {
      shade: 12,
      inside: [
        mark('M-12-126Q-34-108-40-88M10-126Q22-110 24-94M54-114Q48-108 46-100', 2),
        motif('sack-rim', box(-34, -62, 46, 40)),
        mark('M-40-52L-28-52M-40-34L-28-34M6-52L18-52M6-34L18-34M-12-68L-12-56M-12-28L-12-16', 1.6),
      ],
    },
  ),
  shape('wood-dark', join(box(-22, -142, 44, 11, 5), chain('-20-136 -44-132 -56-116', 3))),
];

/**
 * Drawn without a shadow because it lies in a cap, which may be on the ground, in a hand or on a
 * head. `CAT_IN_CAP` adds a ground shadow of its own. 'sa-f1-l03-p6' repeats the same cat and cap
 * offsets without that shadow, since the cap is lifted there, so keep the two sets of numbers in
 * step.
 */
const SLEEPING_CAT = cat('curl', { eyes: 'closed', shadow: false });
/** The cap lies on its crown, with the peak to the left. */
const CAT_IN_CAP = [
  groundShadow(0, 80),
  put(SLEEPING_CAT, { at: [-2, -56], k: 0.95 }),
  put(cap(), { at: [0, -66], rot: 180, k: 1.35 }),
];

/**
 * Shared by both halves of the wig, so that front and back match in colour. The strands are drawn
 * over it in 'wood' to stand out from the darker hair.
 */
const WIG_HAIR = darker('wood-dark', 0.45);
/**
 * Makes one strand as a path from (x, 10) down to y 310, in five curves of 60 each. The control
 * points swing 14 left and right in turn, which gives the wave. `spread` pushes the strand outward
 * in proportion to `x`: with x 52 and spread 0.16 the first curve ends at x 60.32 and the last at
 * 93.6. A strand at 0 sways but stays centred, and negative values fan out to the left.
 */
const wave = (x: number, spread: number) =>
  `M${x} 10${times(5, i => `Q${x * (1 + spread * (i + 0.5)) + (i % 2 ? 14 : -14)} ${40 + i * 60} ${x * (1 + spread * (i + 1))} ${70 + i * 60}`).join('')}`;
/** Measured from the brow, like a hat. The back hangs behind the king's body, down to his ankles. */
const LONG_WIG: Halves = {
  back: shape(
    WIG_HAIR,
    'M-62-10Q-90 30-74 70Q-104 110-88 150Q-116 190-100 230Q-128 280-116 326Q-92 322-80 304Q-66 334-42 338L-30 310Q-14 338 4 342L24 310Q40 334 60 336L76 304Q94 324 118 326Q128 280 100 230Q116 190 88 150Q104 110 74 70Q90 30 62-10Z',
    {
      inside: mark([-52, -26, 0, 26, 52].map(x => wave(x, 0.16)).join(''), 2.4, 'wood'),
    },
  ),
  front: shape(
    WIG_HAIR,
    'M0-8Q-20 10-46 12Q-46 50-64 62C-90 20-70-46 0-44C70-46 90 20 66 62Q50 50 50 12Q20 10 0-8Z',
    {
      inside: mark(
        'M0-40L0-8M-8-32Q-52-24-62 26M8-32Q54-24 64 26M-8-20Q-26-6-44-2M8-20Q26-6 46-2',
        2.4,
        'wood',
      ),
    },
  ),
};
/**
 * `hat: undefined` has to follow the spread, or any hat in the cast entry would come through and
 * the king would not be bareheaded. The wig and its crown come from the acting instead, so the
 * same entry serves scenes with and without them.
 */
const BALD_EZE = { ...CAST.eze, hair: 'grey', hat: undefined } as const;
/**
 * Splits the wig around the body: the back half goes in `onBack`, the front half in `hat`. The
 * offset shifts the back from brow coordinates to those of the body. The front comes after
 * `onTop`, so hair overlaps the lower edge of a crown or eggs. Scenes spread the result first and
 * add their own keys after it, as 'sa-f2-l03-p3' does to tilt and enlarge the back. A later `hat`
 * key would replace both the front hair and what sits on it.
 */
const inWig = (onTop: Drawing): Acting => ({
  onBack: put(LONG_WIG.back, { at: [2, -85] }),
  hat: [onTop, LONG_WIG.front],
});
/**
 * The front hair reaches up to y -44 in the middle, so a crown based at -38 starts slightly below
 * that top and looks set into the hair once the front half is drawn over it.
 */
const CROWN_ON_WIG = put(crown(), { at: [0, -38], k: 0.85 });
/**
 * Rows of one, two, three and four eggs from the top down, which makes the ten of the caption. The
 * lowest row lies between y -30 and -38, below the top of the front hair at -44, so the wig seems
 * to hold the pile.
 */
const TEN_EGGS = scatter(
  put(egg(), { k: 0.95 }),
  '0-142 -20-108 20-108 -40-72 0-74 40-72 -60-30 -20-38 20-38 60-30',
);

/** Stands at the right edge; the tip of its twig is at (-330, -400). */
const TREE_WITH_TWIG = [
  shape(
    'wood',
    join(
      'M-44 0Q-24-200-36-520L40-520Q26-200 48 0Z',
      chain('-10-340 -140-384 -260-376 -350-410', 17, 5),
      chain('-140-384 -180-440', 8, 4),
    ),
    { shade: 8 },
  ),
  shape(lighter('leaf', 0.3), fluff(0, -580, 170, 96, 13), { shade: 14 }),
  arrange([
    [-180, -440, 1, leaf(), { rot: -24 }],
    [-346, -408, 1, leaf(), { rot: -50 }],
  ]),
];
/**
 * The hen comes before the wig, so the hair overlaps her and she seems to sit inside. `shadow:
 * false` follows the spread, so `acting` can't switch a shadow on up in the tree. The caller has
 * to match the twig: in 'sa-f2-l03-p5' the tree at (900, 700) has its twig tip at (570, 300), and
 * the hen is placed at (570, 320).
 */
const henInWig = (acting: AnimalActing) => [
  put(hen('sit', { ...acting, shadow: false }), { at: [0, -22], k: 1.25, flip: true }),
  within(LONG_WIG),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-l03-king': {
    says: 'A boy with a paper crown sits on a red mat like a king and gives an order.',
    place: 'yard',
    cast: [
      [450, 700, 1.5, mat(480)],
      [420, 650, 2.1, person(KING_OBI, 'floor', { face: 'calling', gaze: [1, -0.2], tilt: -8, near: [-56, 40, 'fist'], far: [86, 120, 'point'], shadow: false })],
    ],
  },
  'ph-l03-sack': {
    says: 'A tied sack with a big bump in it stands beside a half-eaten cake.',
    place: 'yard',
    cast: [
      [540, 660, 3, BULGING_SACK],
      [780, 250, 1.4, flutter(), { rot: -70 }],
      [140, 700, 1.4, eatenCake()],
    ],
  },
  'ph-l03-cat': {
    says: 'A cat with cake crumbs on its nose leaps out of the sack past a laughing girl.',
    place: 'day-sun',
    cast: [
      [810, 690, 1.35, person('ada', 'recoil', { face: 'happy', lean: -4, near: { to: [-4, 62], hand: 'rest', way: 90 } }), LEFT],
      [210, 704, 1.6, sack().back],
      [380, 350, 2.4, cat('leap', { crumbs: true }), { rot: -28 }],
      [210, 704, 1.6, sack().front],
    ],
  },
  'ph-l03-cake': {
    says: 'The family sits on the red mat and eats cake; the cat licks a small piece.',
    place: 'yard',
    cast: [
      [480, 712, 1.3, mat(700)],
      [740, 600, 1.25, person('mama', 'floor', { face: 'happy', far: [20, 100, 'fist'], holdsFar: SLICE, shadow: false }), LEFT],
      [410, 606, 1.45, person(KING_OBI, 'floor', { arms: 'eat', face: 'glad', holdsFar: SLICE, shadow: false })],
      [170, 660, 1.4, person('ada', 'floor', { face: 'licking', far: [50, 130, 'fist'], holdsFar: SLICE, shadow: false })],
      [500, 704, 1, eatenCake()],
      [810, 700, 1.15, cat('curl', { mouth: 'lick', eyes: 'happy', shadow: false }), LEFT],
      [690, 706, 0.9, cakeSlice()],
    ],
  },

  'sa-f1-l03-p1': {
    says: 'Obi wears a blue cap, and a cat looks up at it.',
    place: 'yard',
    cast: [
      [370, 684, 1.85, person('obi', 'hips', { face: 'glad', gaze: [0, 0], hat: put(cap(), { k: 1.1 }) })],
      [690, 680, 1.8, cat('sit', { gaze: [1, -1], tilt: -10 }), LEFT],
    ],
  },
  'sa-f1-l03-p3': {
    says: 'Obi holds up his cap and points at himself.',
    place: 'yard',
    cast: [
      [340, 684, 1.85, person('obi', 'show', { face: 'glad', gaze: [1, 0], near: { to: [-26, 52], hand: 'point', way: 120, upper: -50 }, far: { to: [92, 10], hand: 'fist' }, holdsFar: put(cap(), { at: [48, -8], k: 1.15, rot: -8 }) })],
    ],
  },
  'sa-f1-l03-p4': {
    says: 'A cat sleeps in the cap.',
    place: 'yard',
    cast: [
      [520, 670, 3, CAT_IN_CAP],
      [720, 220, 1.4, snores()],
    ],
  },
  'sa-f1-l03-p5': {
    says: 'Obi bends down and whispers to the cat, which sleeps on in the cap.',
    place: 'back-yard',
    cast: [
      [220, 680, 1.75, person('obi', 'crouch', { face: 'puffing', gaze: [1, 0.6], far: { toFace: [62, 56], hand: 'rest', way: 160, upper: 60 } })],
      [450, 400, 1.1, noise(), { rot: 20 }],
      [690, 680, 1.8, CAT_IN_CAP, LEFT],
      [660, 390, 1.1, snores()],
    ],
  },
  'sa-f1-l03-p6': {
    says: 'Obi holds the cap upside down and pets the cat, which sticks in it and sleeps on.',
    place: 'back-yard',
    cast: [
      [716, 262, 1.7, [put(SLEEPING_CAT, { at: [-2, -56], k: 0.95 }), put(cap(), { at: [0, -66], rot: 180, k: 1.35 })], { flip: true, rot: 160 }],
      [340, 684, 1.8, person('obi', 'reach', { face: 'surprised', gaze: [1, 0.3], lean: 3, far: { at: [104, -190], hand: 'fist', way: 130 }, near: { at: [84, -132], hand: 'rest', way: 100 } })],
    ],
  },
  'sa-f1-l03-p7': {
    says: 'Obi wears the cap with the sleeping cat still in it.',
    place: 'back-yard', closeUp: [440, 240, 1.8],
    cast: [
      [460, 700, 1.6, person('obi', 'shrug', { face: 'happy', tilt: 0, hat: [put(SLEEPING_CAT, { at: [4, -6] }), put(cap(), { at: [-34, -50], rot: 14, flip: true }), put(catHead({ eyes: 'closed' }), { at: [46, -46], rot: 10 })] })],
      [612, 160, 0.75, snores()],
    ],
  },

  'sa-f2-l03-p1': {
    says: 'King Eze stands proudly in his long wig and his crown.',
    place: 'day',
    cast: [[480, 860, 1.55, person(BALD_EZE, 'hips', { ...inWig(CROWN_ON_WIG), face: 'glad', gaze: [0, 0] })]],
  },
  'sa-f2-l03-p3': {
    says: 'King Eze walks along in a wig that hangs down to his ankles.',
    place: 'road',
    cast: [[450, 690, 1.25, person(BALD_EZE, 'walk', { ...inWig(CROWN_ON_WIG), onBack: put(LONG_WIG.back, { at: [6, -78], rot: 8, k: 1.05 }), face: 'happy', far: [70, 150, 'open'] })]],
  },
  'sa-f2-l03-p4': {
    says: 'A twig has pulled the wig off; the bald king feels his head.',
    place: 'day',
    cast: [
      [900, 640, 1.05, TREE_WITH_TWIG],
      [620, 280, 1, within(LONG_WIG), { rot: -6 }],
      [260, 690, 1.25, person(BALD_EZE, 'recoil', { face: 'surprised', gaze: [1, 0], near: { toFace: [-58, -24], hand: 'open', way: 150, bend: -1 } })],
      [440, 690, 0.9, crown(), { rot: 20 }],
    ],
  },
  'sa-f2-l03-p5': {
    says: 'A hen sits in the wig on the twig and sings.',
    place: 'day',
    cast: [
      [900, 700, 1, TREE_WITH_TWIG],
      [570, 320, 1.1, henInWig({ mouth: 'open', eyes: 'happy' })],
      [300, 210, 1.5, notes()],
    ],
  },
  'sa-f2-l03-p6': {
    says: 'Seven suns pass while the bald king sits and waits under the hen in his wig.',
    place: 'day',
    cast: [
      [930, 720, 1, TREE_WITH_TWIG],
      [670, 360, 0.9, henInWig({ eyes: 'closed' })],
      [0, 34, 0.46, scatter(sun(), '130 330 290 270 450 230 610 216 770 230 930 270 1090 330')],
      [270, 686, 2, stool()],
      [270, 690, 1.25, person(BALD_EZE, 'sit', { face: 'worried', gaze: [1, -0.4], lean: 10, tilt: -12, farInFront: true, far: { toFace: [34, 66], hand: 'fist', way: 190, upper: 30 } })],
    ],
  },
  'sa-f2-l03-p7': {
    says: 'The king has his wig back on, with ten eggs in it; the hen looks up at them.',
    place: 'under-tree', closeUp: [480, 300, 1.3],
    cast: [
      [400, 900, 1.4, person(BALD_EZE, 'shrug', { ...inWig(TEN_EGGS), tilt: 0, face: 'surprised', gaze: [0, -1] })],
      [790, 680, 1.5, hen('stand', { gaze: [1, -1], mouth: 'open' }), LEFT],
    ],
  },
};
