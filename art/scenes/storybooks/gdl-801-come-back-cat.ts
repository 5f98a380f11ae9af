// Stop, Cat, Stop!

import { type CatActing, cat, catHead } from '../../kit/animals/cat.ts';
import { bone, box, chain, join, ovals } from '../../kit/form.ts';
import { go, times } from '../../kit/geometry.ts';
import { darker, lighter } from '../../kit/paint.ts';
import {
  arrange,
  type Drawing,
  groundShadow,
  type Halves,
  mark,
  mirrored,
  motif,
  put,
  shape,
  tint,
  within,
} from '../../kit/pen.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { tub } from '../../kit/things/containers.ts';
import { rolledMat, stool } from '../../kit/things/furniture.ts';
import { cap } from '../../kit/things/hats.ts';
import { roundHut } from '../../kit/things/outdoors.ts';
import { plantain } from '../../kit/things/plants.ts';
import { noise, questionMark, snores, speed, thought } from '../../kit/things/signs.ts';
import { bubbles } from '../../kit/things/tools.ts';
import { stepsAlong } from './props/curves.ts';
import { bareYard } from './props/outdoors.ts';

/** Hangs from its cuff at (0, 0). */
const STRIPED_SOCK = shape(
  'white',
  'M-14-6L14-6L14 52Q30 60 44 66C58 76 48 94 32 88L-4 76Q-18 70-14 52Z',
  {
    inside: [
      motif('purple', join(...[-6, 14, 34].map(y => box(-16, y, 32, 11, 0)))),
      motif('purple', ovals('46 80 -14 72', 15)),
    ],
  },
);
/**
 * One drawing for the cat's mouth, Dad's thought, the box and the kitten's seat, so the cap is
 * recognisably the same on each page. On p11 it is turned upside down and listed after the
 * kitten's head, so that it covers the lower part and the kitten seems to sit in it.
 */
const RED_CAP = cap('royal-red');
/**
 * Shifted by [34, 36] to bring the cap to the mouth. The sock needs only [2, -4], because its
 * origin is already at the cuff where it is held.
 */
const CAP_IN_MOUTH = put(RED_CAP, { at: [34, 36], k: 0.7, rot: 8 });

/** Flat, with square ends and cross stripes: a rounded band would be a snake. */
function scarf(path: string): Drawing {
  // Nine steps for each curve and one more for the end: the three curves on p06 give 28 steps, and
  // the single one on p09 gives 10. Only the first sub-path is read, so a scarf must be one
  // unbroken line.
  const steps = stepsAlong(path, 9);
  // Outlines whichever run of steps it is given. The whole scarf and its stripes both come from
  // here, so the stripes bend with the cloth and reach exactly from edge to edge.
  const band = (some: typeof steps) => {
    // Moves each step 30 at right angles to its direction; side -1 makes the distance negative and
    // gives the opposite edge, so the scarf is 60 wide.
    const edge = (side: number) => some.map(({ at, way }) => go(at, way + 90, 30 * side));
    // The second edge is reversed so that the outline runs down one side and back up the other;
    // otherwise it would cross itself. The points are joined by straight lines, which makes the
    // ends square.
    return `M${[...edge(1), ...edge(-1).reverse()]}Z`;
  };
  // The fringe hangs where the path ends, so the direction in which a path is written matters. On
  // p07 it starts at the far right and ends at [590, 664], the end that Ada follows.
  const { at, way } = steps.at(-1)!;
  // Six threads set off at -26, -15.6, -5.2, 5.2, 15.6 and 26 across the end, just inside the 30
  // on each side, and run 30 onwards in the scarf's last direction.
  const fringe = times(6, i => go(at, way + 90, i * 10.4 - 26)).map(
    from => `M${from}L${go(from, way, 30)}`,
  );
  // Of every three gaps between steps, the second turns white. With 10 steps the stripes cover
  // steps 1 to 2, 4 to 5 and 7 to 8, so both ends stay teal. Each slice holds two steps, the
  // fewest that enclose an area.
  const stripes = times(Math.floor(steps.length / 3), i =>
    motif('white', band(steps.slice(i * 3 + 1, i * 3 + 3))),
  );
  // The fringe goes first, so that the band is painted over the roots of the threads.
  return [
    mark(fringe.join(''), 5, darker('teal')),
    shape('teal', band(steps), { inside: stripes }),
  ];
}

/**
 * A cat on four legs, facing right, for pages that need a walk. The body is fixed; acting reaches
 * only the head, so pages change the eyes, the gaze or the tilt.
 */
function walkingCat(acting: CatActing = {}): Drawing {
  // Three wedges, wide along the back and pointed towards the belly.
  const stripes = motif(
    darker('cat', 0.25),
    'M-44-100L-36-66L-28-100ZM-18-100L-10-64L-2-100ZM8-100L15-68L22-100Z',
  );
  // Painted from back to front: the shadow, the two far legs in a darker colour, then the body,
  // and the head last over the neck end. The near legs and the tail are joined with the body into
  // one shape, so no outline cuts them off from it. A tilt of 0 is kept, because ?? falls back to
  // 4 only when none is given.
  return [
    groundShadow(0, 80),
    shape(
      darker('cat'),
      join(chain('-36-54 -22-28 -26-8 -16-7', 12, 7), chain('34-54 24-8 33-7', 10, 7)),
    ),
    shape(
      'cat',
      join(
        bone([-38, -68], [32, -68], 27),
        chain('-44-60 -54-32 -68-9 -58-7', 16, 7),
        chain('38-60 58-9 68-7', 12, 7),
        chain('-56-80 -78-104 -82-136 -70-156', 8, 7),
      ),
      { shade: 6, inside: stripes },
    ),
    put(catHead(acting), { at: [58, -104], rot: acting.tilt ?? 4 }),
  ];
}

/**
 * Used three times on p10, once mirrored. It has no shadow because it lies on the scarves in the
 * box and not on the ground.
 */
const KITTEN = cat('curl', { eyes: 'closed', shadow: false });
/** 440 wide and 190 high, open at the top. */
const BIG_BOX: Halves = {
  back: [groundShadow(0, 250), shape(darker('sack', 0.35), 'M-220-170L-180-240L180-240L220-170Z')],
  front: [
    shape('sack', box(-220, -170, 440, 170, 2), {
      shade: 12,
      inside: motif('sack-rim', box(-20, -174, 40, 70, 0)),
    }),
    mirrored(shape('sack-rim', 'M220-170L180-240L246-280L296-206Z')),
  ],
};
/**
 * In two halves so that p10 can list the scarves, the cap and the kittens between them. Both
 * halves need the same place and scale there, or the box comes apart. At [374, 700] and 1.08 the
 * front wall begins at y 700 - 86 = 614, so the kittens at 500 to 590 rest on the floor behind it.
 * The sock is listed after the front and so hangs outside.
 */
const BOX_FROM_ABOVE: Halves = {
  back: [
    shape('sack-rim', 'M-270-330L-250-400L250-400L270-330Z'),
    shape(darker('sack', 0.25), 'M-330-80L-270-330L270-330L330-80Z', {
      inside: mark('M-270-330L-256-240L256-240L270-330M-256-240L-296-80M256-240L296-80', 2.4),
    }),
  ],
  front: shape('sack', box(-330, -80, 660, 80, 2), {
    shade: 10,
    inside: motif('sack-rim', box(-24, -84, 48, 50, 0)),
  }),
};
/**
 * Shared by p07 to p11, so that the place stays the same from page to page. The thatch must follow
 * the wall: it reaches down to y 130 and covers the wall's top edge at 100. Its lines are 36 apart
 * at the top and 40 at the bottom, so they spread with the roof.
 */
const BEHIND_HUT = [
  bareYard(),
  put(plantain(), { at: [60, 474] }),
  shape(lighter('mud-wall', 0.65), box(400, 100, 580, 440), {
    inside: tint('clay', box(400, 480, 580, 60), 0.45),
  }),
  shape('thatch', 'M440-10L970-10L970 130L330 130Z', {
    inside: mark(times(16, i => `M${450 + i * 36} 10L${360 + i * 40} 130`).join(''), 2, 'wood'),
  }),
];
/**
 * The tub comes in two halves, and within puts the bubbles and the sock between them, so the front
 * hides what hangs below the rim. The sock is listed last and lies over the bubbles.
 */
const WASH_TUB = within(
  tub(),
  put(bubbles(), { at: [-40, -96] }),
  put(STRIPED_SOCK, { at: [40, -130], k: 0.8, rot: 10 }),
);
/**
 * Sets the far arm alone. On p07 it is spread before the lean, the legs and the near arm, none of
 * which replaces it.
 */
const HUSH: Acting = { far: { toFace: [19, 78], hand: 'point', way: 184, upper: 24 } };
/**
 * The sock turns about its cuff, so the rot of -42 swings it without pulling it out of the mouth.
 * The pages spread this first and add a tilt; p02 also replaces the gaze with [-1, 0], so that the
 * cat looks back at Ada.
 */
const HOLDS_SOCK: CatActing = {
  inMouth: put(STRIPED_SOCK, { at: [2, -4], k: 0.85, rot: -42 }),
  gaze: [1, 0],
};

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  cover: {
    says: 'The cat runs off with a striped sock, and Ada runs after her.',
    place: 'yard',
    cast: [
      [200, 680, 1.55, person('ada', 'run', { face: 'calling', gaze: [1, 0.4], far: [70, 90, 'open'] })],
      [650, 560, 1.65, cat('leap', { ...HOLDS_SOCK, tilt: -14 })],
    ],
  },
  p01: {
    says: 'The cat leaps away from the wash tub with a striped sock.',
    place: 'yard',
    cast: [
      [220, 680, 1.5, WASH_TUB],
      [610, 470, 1.85, cat('leap', { ...HOLDS_SOCK, tilt: -14 })],
    ],
  },
  p02: {
    says: 'Ada points and shouts as the cat runs behind the hut with the sock.',
    place: 'yard', scenery: put(roundHut(), { at: [880, 520], k: 1.4 }),
    cast: [
      [200, 686, 1.65, person('ada', 'point', { face: 'scolding', lean: 6, gaze: [1, 0.4], far: [66, 76, 'point'] })],
      [310, 290, 1.5, noise()],
      [660, 600, 1.45, cat('leap', { ...HOLDS_SOCK, tilt: -14, gaze: [-1, 0] })], [470, 610, 1, speed()],
    ],
  },
  p03: {
    says: 'The cat strolls back without the sock; Ada wonders where it is.',
    place: 'yard',
    cast: [
      [250, 686, 1.55, person('ada', 'shrug', { face: 'worried', gaze: [1, 0.7] })],
      [700, 680, 1.8, walkingCat({ eyes: 'happy' }), LEFT],
      [540, 140, 1.15, thought(arrange([[-44, -42, 1, STRIPED_SOCK], [50, 34, 1.1, questionMark()]]))],
    ],
  },
  p04: {
    says: 'Dad naps on a stool, and the cat runs off with his red cap.',
    place: 'yard',
    cast: [
      [200, 676, 2.2, stool()],
      [200, 680, 1.4, person('papa', 'sit', { face: 'asleep', tilt: 16, shadow: false, far: [20, 56, 'rest', 20] })],
      [350, 200, 1.3, snores()],
      [630, 560, 1.6, cat('leap', { inMouth: CAP_IN_MOUTH, tilt: -4 })],
    ],
  },
  p05: {
    says: 'Dad is awake and feels his bare head for the cap.',
    place: 'yard',
    cast: [
      [220, 676, 2.1, stool()],
      [400, 690, 1.35, person('papa', 'stand', { face: 'surprised', gaze: [0.3, -1], farInFront: true, near: { toFace: [-62, -40], hand: 'rest', way: 126, upper: -134 }, far: { toFace: [62, -40], hand: 'rest', way: 234, upper: 134 } })],
      [730, 130, 1.25, thought(arrange([[-40, 22, 0.85, RED_CAP], [70, 30, 0.9, questionMark()]]))],
    ],
  },
  p06: {
    says: 'The cat drags a long scarf across the sand; Ada points at it.',
    place: 'yard',
    cast: [
      [300, 590, 1.3, person('ada', 'point', { face: 'surprised', gaze: [1, 0.6], far: [62, 70, 'point'] })],
      [700, 650, 1.75, walkingCat({ gaze: [-1, 0.4] })],
      [0, 0, 1, scarf('M806 520C806 640 740 690 600 682C480 672 440 640 340 664Q260 686 170 670')],
    ],
  },
  p07: {
    says: 'Ada tiptoes after the end of the scarf, with a finger on her lips.',
    place: 'yard', scenery: BEHIND_HUT,
    cast: [
      [0, 0, 1, scarf('M990 610C880 590 840 660 740 656Q660 640 590 664')],
      [290, 684, 1.65, person('ada', 'hush', { ...HUSH, lean: 14, tilt: -8, gaze: [1, 0.8], legs: [[-14, -24, 40], [66, -4, 40]], near: [-60, -30, 'open'] })],
    ],
  },
  p08: {
    says: 'The cat climbs into a big box behind the hut; Ada peeps.',
    place: 'yard', scenery: BEHIND_HUT,
    cast: [
      [130, 640, 1.35, person('ada', 'stand', { lean: 16, face: 'thinking', gaze: [1, 0.3] })],
      [670, 680, 0.92, BIG_BOX.back],
      [620, 440, 1.5, cat('leap', { gaze: [1, 1], tilt: -30 }), { rot: 36 }],
      [670, 680, 0.92, BIG_BOX.front],
      [0, 0, 1, scarf('M590 520C590 600 560 676 470 680Q400 672 330 680')],
    ],
  },
  p09: {
    says: 'Ada looks into the box; the sock, the cap and the scarf hang over its edge.',
    place: 'yard', scenery: BEHIND_HUT,
    cast: [
      [170, 676, 1.6, person('ada', 'stand', { face: 'surprised', lean: 22, tilt: -4, gaze: [1, 0.9], far: [50, 80, 'open'] })],
      [620, 690, 1.1, within(BIG_BOX)],
      [450, 500, 1.5, STRIPED_SOCK], [590, 520, 1.25, RED_CAP, { rot: 6 }],
      [0, 0, 1, scarf('M780 490Q786 560 790 640')],
    ],
  },
  p10: {
    says: 'Three kittens sleep in the box on the scarf, the sock and the cap; the cat sits by.',
    place: 'yard', scenery: BEHIND_HUT,
    cast: [
      [374, 700, 1.08, BOX_FROM_ABOVE.back],
      [0, 0, 1, [scarf('M130 520Q380 470 640 520'), scarf('M90 570Q380 520 660 570')]],
      [530, 470, 1.2, RED_CAP],
      [370, 500, 1.2, KITTEN], [200, 586, 1.3, KITTEN], [540, 590, 1.3, KITTEN, LEFT],
      [374, 700, 1.08, BOX_FROM_ABOVE.front],
      [370, 570, 1.25, STRIPED_SOCK], [300, 370, 1.2, snores()],
      [830, 690, 2, cat('sit', { eyes: 'happy' }), LEFT],
    ],
  },
  p11: {
    says: 'Ada brings a soft mat to the box; Dad laughs at the kitten in his cap.',
    place: 'yard', scenery: BEHIND_HUT,
    cast: [
      [430, 700, 0.62, within(BIG_BOX, arrange([[-90, -216, 1.4, catHead({ gaze: [-1, -1] })], [80, -216, 1.4, catHead({ eyes: 'happy' })]]))],
      [110, 686, 1.35, person('ada', 'reach', { face: 'glad', gaze: [1, 0.6], hugs: put(rolledMat(), { at: [116, 84], k: 0.6 }), near: { to: [40, 64], hand: 'fist' } })],
      [820, 690, 1.35, person('papa', 'stand', { face: 'happy', far: { to: [72, 66], hand: 'rest', way: 90 }, holdsFar: arrange([[14, -76, 0.85, catHead({ gaze: [-1, -0.5] })], [14, -54, 1, RED_CAP, { rot: 180, flip: true }]]) }), LEFT],
    ],
  },
};
