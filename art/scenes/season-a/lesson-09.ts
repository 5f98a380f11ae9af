/*
 * Builds the picture scenes of one lesson as a table from scene id to a sentence, a place and a
 * cast. A cast entry gives x, y, size, a drawing and sometimes a turn or `LEFT`, with y growing
 * downwards, so negative heights lie above the entry's own origin. The constants and helpers
 * before the table are shared pieces, many of them used in several scenes, so a change to one
 * shows in all of those. The table is evaluated as the module loads and calls the helpers at once,
 * so whatever it uses must be defined above it.
 */
import { cat } from '../../kit/animals/cat.ts';
import type { FourLegActing } from '../../kit/animals/four-legs.ts';
import { goat } from '../../kit/animals/goat.ts';
import { fish } from '../../kit/animals/small-animals.ts';
import { box, fluff, join, oval } from '../../kit/form.ts';
import { darker } from '../../kit/paint.ts';
import { type Actor, arrange, type Drawing, mark, motif, put, shape, tint } from '../../kit/pen.ts';
import { CAST } from '../../kit/people/cast.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { bucket } from '../../kit/things/containers.ts';
import { pepper } from '../../kit/things/food.ts';
import { stool } from '../../kit/things/furniture.ts';
import { bowl, cup, plate, potOnFire, spoon } from '../../kit/things/kitchen.ts';
import { CLOUD, rainfall, roundHut, sun } from '../../kit/things/outdoors.ts';
import { broadBoat } from '../../kit/things/ships.ts';
import { drop, noise, notes, smell, snores, splash, thought } from '../../kit/things/signs.ts';
import { bubbles, mop, soap } from '../../kit/things/tools.ts';

/**
 * A whole cast record, passed to `person` where other calls pass a name. The spread comes first so
 * that the later keys win; `collar: undefined` has to be written out, since leaving it off would
 * keep whatever collar the pupil has.
 */
const CHINEDU = {
  ...CAST.pupil,
  top: 'blue',
  bottom: 'khaki',
  collar: undefined,
  stripes: true,
} as const;
/**
 * The peppers come first and the bowl after them, so its front covers their lower ends. The rim
 * runs from x -52 to 52 at height -38 and the base lies at 0, so the bowl stands on the point it
 * is placed at: y 582 in its scene, 98 above the foot of the stool.
 */
const PEPPER_BOWL = [
  arrange([
    [-22, -36, 0.9, pepper(), { rot: 10 }],
    [20, -36, 0.9, pepper(), { rot: 10 }],
    [2, -54, 0.9, pepper(), { rot: 6 }],
  ]),
  shape('white', 'M-52-38Q0-26 52-38Q46-4 20 0L-20 0Q-46-4-52-38Z', { shade: 6 }),
];
/**
 * Two wavy strokes that start near the origin and run to the right, not centred on it. At x 230
 * and size 1.1 the longer one reaches 230 + 143 = 373; the copy turned `LEFT` at 740 runs back to
 * 597, so both drift in towards the pot at 480.
 */
const SOUP_SMELL = mark(
  'M0 0Q25-22 50 0Q75 22 100 0Q115-14 130-8M10 28Q35 6 60 28Q85 50 110 28',
  4,
  'cloud-dark',
);
/**
 * The wall spans x -200 to 140 and the roof reaches down to -420, overlapping the wall top at -440
 * by 20 so that no gap shows. The door is drawn last, over the wall, with its foot at 0 like the
 * wall's. At x 110 and size 1.2 the wall starts at -130, beyond the left edge, and the door spans
 * 26 to 218, just behind the running king.
 */
const PALACE_FRONT = [
  shape('mud-wall', box(-200, -440, 340, 440, 0)),
  shape('zinc', 'M-200-490L110-490L180-420L-200-420Z'),
  shape(darker('soil', 0.3), box(-70, -372, 160, 372, 0)),
];
/**
 * The negative tilt lifts the head, as it does for the goat that looks up at the cloud, while the
 * lean brings the body forward. Both walkers share it; the one turned `LEFT` mirrors it, so they
 * close in on the pot from both sides.
 */
const SNIFFING: Acting = { face: 'asleep', tilt: -22, lean: 9 };
/**
 * One drop on each side of the head, turned by opposite angles so that the pair mirrors. The
 * places are measured on the face, because the drawing is handed over as `onFace` and moves with
 * the head.
 */
const SWEAT = arrange([
  [-66, -34, 0.9, drop(), { rot: 130 }],
  [68, -36, 0.9, drop(), { rot: -130 }],
]);
/**
 * Spread first into each of the three family members, who then add their own arms and what they
 * hold. A `face` or `tears` written after the spread would replace the shared one for that person
 * alone.
 */
const PEPPERED: Acting = { face: 'happy', tears: 2, onFace: SWEAT };

/**
 * The offset and turn are relative to the goat's mouth, not the picture, so the mop follows the
 * head in any pose. Both the goat beside the bucket and `mopping` use it.
 */
const MOP_IN_MOUTH = put(mop(), { at: [8, 14], rot: -30 });
/**
 * Three patches joined into one path with a single colour. Their heights, -134 to -100, are in the
 * boat's own measure and lie around -116, where the standing goat's feet are put, so they must
 * move with the floor if the boat changes.
 */
const DIRT = motif(
  'mud',
  join(fluff(-190, -134, 40, 13, 7), fluff(190, -138, 44, 13, 7), fluff(20, -100, 46, 11, 7)),
);
/**
 * One cloud serves two scenes: once over the first drops, then three times side by side at
 * different sizes for the downpour.
 */
const RAIN_CLOUD = shape('rain-cloud', CLOUD, { shade: 6 });
/**
 * Crew places are in the boat's own measure and scale with it. A goat at [-60, -116, 1.05] in a
 * boat at [480, 670, 1.4] lands at x 480 - 84 = 396, y 670 - 162.4 = 507.6, with size 1.47. The
 * crew come after the boat, so they are drawn over it, while `onFloor` goes into the boat itself;
 * pass `undefined` for a bare floor, since the crew follow as the remaining arguments.
 */
const aboard = (onFloor: Drawing, ...crew: Actor[]) => [broadBoat(onFloor), arrange(crew)];
/**
 * The scene's acting is spread last, so it adds eyes and gaze but could also replace the mop or
 * bring the shadow back. The shadow is off for every goat aboard, as none of them stands on the
 * ground.
 */
const mopping = (acting: FourLegActing) =>
  goat('walk', { shadow: false, inMouth: MOP_IN_MOUTH, ...acting });
/**
 * A four-pointed star with tips 26 up and down and 20 to the sides. The control points sit only 3
 * from the centre, which pulls the edges inwards and makes the points thin.
 */
const GLEAM = shape('white', 'M0-26Q3-3 20 0Q3 3 0 26Q-3 3-20 0Q-3-3 0-26Z');

/**
 * The fish is given to the pot as its contents instead of being a cast entry, so it moves and
 * grows with the pot: at size 1.3 it is drawn at 1.05 × 1.3, about 1.37.
 */
const POT_OF_FISH = potOnFire(arrange([[4, -26, 1.05, fish({ eyes: 'closed' }), { rot: -14 }]]));
/**
 * With no type annotation, `as const` is what keeps 'closed' and 'open' as exact values; without
 * it they would widen to plain strings. Three scenes share this pose.
 */
const SINGING = { eyes: 'closed', mouth: 'open', tilt: -14 } as const;
/**
 * The fish are stacked from the plate upwards in steps of 36, each drawn over the one below, with
 * the middle one turned the other way. At size 1.8 the top fish sits 98 × 1.8 = 176 above the
 * plate's origin.
 */
const HEAP_OF_FISH = [
  plate(),
  arrange([
    [-4, -26, 0.8, fish({ eyes: 'closed' })],
    [4, -62, 0.8, fish({ eyes: 'closed' }), LEFT],
    [-2, -98, 0.8, fish({ eyes: 'closed' })],
  ]),
];
/**
 * Both hands are aimed from the face, at 60 to its left and 62 to its right, so they stay at the
 * head when the scene adds its lean. The upper arms get opposite signs to send the elbows out to
 * either side; changing one sign would fold that arm across.
 */
const EARS_SHUT: Acting = {
  farInFront: true,
  near: { toFace: [-60, 34], hand: 'rest', way: 176, upper: -80, thumbDown: true },
  far: { toFace: [62, 34], hand: 'rest', way: 180, upper: 84 },
};

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-l09-village': {
    says: 'Between the huts of a village, people lift their noses to the smell of a pot on the fire.',
    place: 'day',
    cast: [
      [330, 490, 0.6, roundHut()], [630, 490, 0.6, roundHut()],
      [472, 470, 3, smell()],
      [480, 680, 1.15, potOnFire()],
      [230, 270, 1.1, SOUP_SMELL], [740, 300, 1.1, SOUP_SMELL, LEFT],
      [130, 700, 1.05, person('man', 'walk', SNIFFING)],
      [830, 696, 1.4, person('titi', 'walk', SNIFFING), LEFT],
    ],
  },
  'ph-l09-pot': {
    says: 'Grandma stirs a big pot and points to a bowl of peppers; a boy reaches for it.',
    place: 'yard',
    cast: [
      [170, 670, 1.25, potOnFire(put(spoon(), { at: [46, -72], rot: 216, k: 1.1 }))],
      [370, 680, 1.35, person('grandma', 'point', { face: 'glad', gaze: [1, 0.5], near: { at: [-82, -232], hand: 'fist', bend: -1 }, far: [52, 62, 'point'] })],
      [600, 680, 1.7, stool()], [600, 582, 1.6, PEPPER_BOWL],
      [865, 684, 1.4, person(CHINEDU, 'reach', { face: 'glad', gaze: [1, 0.7], lean: 14, near: [-10, 4, 'rest'], far: [56, 70, 'open'] }), LEFT],
    ],
  },
  'ph-l09-careful': {
    says: 'The bowl tips out of the boy’s hand, and all the peppers fall into the pot.',
    place: 'yard',
    cast: [
      [640, 680, 1.3, potOnFire()],
      [250, 680, 1.8, person(CHINEDU, 'reach', { face: 'scared', gaze: [1, 0], near: [-70, -130, 'open'], far: [100, 112, 'open'] })],
      [630, 370, 1, tint('royal-red', fluff(0, 0, 100, 96, 9), 0.25)],
      [490, 240, 1.5, bowl(undefined, 'white'), { rot: 112 }],
      [610, 290, 1.3, pepper(), { rot: 50 }], [690, 350, 1.3, pepper(), { rot: 90 }], [590, 376, 1.3, pepper(), { rot: 100 }], [660, 436, 1.3, pepper(), { rot: 40 }],
    ],
  },
  'ph-l09-family': {
    says: 'Round the pot the family laughs with tears on their faces, and holds out bowls and a cup.',
    place: 'day',
    cast: [
      [150, 690, 1.3, person('grandma', 'show', { ...PEPPERED, holdsFar: put(cup(), { at: [42, 26], flip: true }) })],
      [410, 684, 1.1, potOnFire()],
      [660, 640, 1.2, person('papa', 'show', { ...PEPPERED, far: [50, 104, 'rest'], holdsFar: put(bowl(), { at: [14, -8] }) }), LEFT],
      [820, 706, 1.4, person(CHINEDU, 'floor', { ...PEPPERED, far: [76, 100, 'rest'], holdsFar: put(bowl(undefined, 'yellow'), { at: [18, -8], k: 0.8 }) }), LEFT],
    ],
  },

  'sa-f1-l09-p1': {
    says: 'Goat stands with a mop in his mouth beside a bucket.',
    place: 'day',
    cast: [
      [400, 640, 1.7, goat('stand', { inMouth: MOP_IN_MOUTH })],
      [130, 670, 1.5, bucket()],
    ],
  },
  'sa-f1-l09-p3': {
    says: 'Goat stands on a muddy boat.',
    place: 'river',
    cast: [[480, 670, 1.4, aboard(DIRT, [-20, -116, 1.1, goat('stand', { shadow: false, gaze: [0.6, 0.8] })])]],
  },
  'sa-f1-l09-p4': {
    says: 'Goat mops the boat; there are soap and bubbles.',
    place: 'river',
    cast: [[480, 670, 1.4, aboard(undefined,
      [-60, -116, 1.05, mopping({ gaze: [1, 1] })],
      [-220, -122, 1.2, soap()], [246, -170, 1.1, bubbles()])]],
  },
  'sa-f1-l09-p5': {
    says: 'Three drops fall from a cloud, and Goat looks up.',
    place: 'river-rocks',
    cast: [
      [480, 680, 1.3, aboard(DIRT, [-70, -116, 1.05, goat('stand', { shadow: false, eyes: 'wide', gaze: [0.6, -1], tilt: -26 })])],
      [690, 100, 1.9, RAIN_CLOUD],
      [650, 210, 2, drop()], [740, 270, 2, drop()], [680, 350, 2, drop()],
    ],
  },
  'sa-f1-l09-p6': {
    says: 'It pours, and Goat mops the water in the boat.',
    place: 'river-rocks',
    cast: [
      [180, 80, 1.7, RAIN_CLOUD], [480, 60, 1.5, RAIN_CLOUD], [790, 84, 1.8, RAIN_CLOUD],
      [30, 130, 1, rainfall(930, 330, 62)],
      [480, 680, 1.35, aboard(motif('water', oval(0, -126, 250, 44)),
        [-60, -116, 1.05, mopping({ eyes: 'wide', gaze: [1, 1] })], [240, -140, 0.7, splash()])],
    ],
  },
  'sa-f1-l09-p7': {
    says: 'The sun shines, and Goat naps in the clean boat.',
    place: 'river-rocks', closeUp: [600, 420, 1.7],
    cast: [
      [840, 110, 1.2, sun()],
      [480, 660, 1.4, aboard(undefined, [-40, -108, 1.25, goat('lie', { shadow: false, eyes: 'closed' })], [-230, -176, 1, GLEAM], [264, -186, 1, GLEAM])],
      [470, 300, 1.5, snores()],
    ],
  },

  'sa-f2-l09-p1': {
    says: 'A cat sings beside a fish.',
    place: 'yard',
    cast: [
      [400, 670, 2.8, cat('sit', SINGING)],
      [610, 330, 2, notes()],
      [720, 684, 1.7, [plate(), put(fish({ eyes: 'closed' }), { at: [4, -30], k: 0.85 })]],
    ],
  },
  'sa-f2-l09-p3': {
    says: 'A cook shows King Eze a pot of fish.',
    place: 'hut',
    cast: [
      [130, 690, 1.2, person('cook', 'show', { face: 'glad', far: [44, 84, 'open'] })],
      [430, 680, 1.3, POT_OF_FISH],
      [670, 690, 1.2, person('eze', 'stand', { face: 'licking' }), LEFT],
    ],
  },
  'sa-f2-l09-p4': {
    says: 'The cook shoos the cat away from the pot.',
    place: 'hut',
    cast: [
      [130, 670, 1, POT_OF_FISH],
      [370, 690, 1.2, person('cook', 'point', { face: 'scolding', gaze: [1, 0.7], lean: 8, near: [-70, -160, 'fist'], holdsNear: spoon(), far: [66, 78, 'point'] })],
      [750, 580, 1.55, cat('leap', { eyes: 'wide', gaze: [-1, 0], tilt: 0 })],
    ],
  },
  'sa-f2-l09-p5': {
    says: 'Cat sits in the yard, cries, and sings of fish.',
    place: 'yard', closeUp: [500, 330, 1.35],
    cast: [
      [400, 680, 2.4, cat('sit', SINGING)],
      [372, 462, 1.4, drop()], [490, 436, 1.4, drop()],
      [570, 480, 1.4, notes()],
      [700, 160, 1.15, thought(fish())],
    ],
  },
  'sa-f2-l09-p6': {
    says: 'Cat sings very loudly; King Eze runs out of the door with his hands on his ears.',
    place: 'day',
    cast: [
      [110, 620, 1.2, PALACE_FRONT],
      [320, 690, 1.1, person('eze', 'run', { ...EARS_SHUT, face: 'scared', lean: 8 })],
      [780, 680, 1.9, cat('sit', SINGING), LEFT],
      [650, 500, 2, noise(), LEFT], [660, 340, 1.9, notes()],
    ],
  },
  'sa-f2-l09-p7': {
    says: 'King Eze points at Cat, who licks her lips over a heap of fish.',
    place: 'under-tree',
    cast: [
      [170, 690, 1.2, person('eze', 'point', { face: 'calling', gaze: [1, 0.6], far: [66, 74, 'point'] })],
      [490, 684, 1.8, HEAP_OF_FISH],
      [780, 680, 2, cat('sit', { eyes: 'happy', mouth: 'lick' }), LEFT],
    ],
  },
};
