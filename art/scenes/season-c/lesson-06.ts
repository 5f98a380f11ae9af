/*
 * Draws two props in several states and sets them into the lesson's scenes: a bell that is hung,
 * ringing, worn on a leg or a belt and carried off by a hen, and a red cloth that is hung, blown
 * about and worn by a sheep. The states are built from shared pieces, so the bell and the cloth's
 * print stay recognisable from picture to picture. Copies of cast members with changed clothes sit
 * beside them. List order is painting order, which is how fringes tuck behind hems and a cape lies
 * over wool.
 */
import { hen } from '../../kit/animals/birds.ts';
import type { FourLegActing, FourLegPose } from '../../kit/animals/four-legs.ts';
import { sheep } from '../../kit/animals/sheep.ts';
import { bone, box, join, oval, ovals, type Path } from '../../kit/form.ts';
import { go, times } from '../../kit/geometry.ts';
import { lighter } from '../../kit/paint.ts';
import {
  groundShadow,
  mark,
  mirrored,
  motif,
  put,
  shape,
  solid,
  tint,
  within,
} from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { CAST, type Who } from '../../kit/people/cast.ts';
import { gripAt } from '../../kit/people/grip.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import type { PoseName } from '../../kit/people/poses.ts';
import { LEFT, type Scenes, wordPicture } from '../../kit/scene.ts';
import { marketBag } from '../../kit/things/containers.ts';
import { table } from '../../kit/things/furniture.ts';
import { lid, pot } from '../../kit/things/kitchen.ts';
import { star } from '../../kit/things/outdoors.ts';
import { tree } from '../../kit/things/plants.ts';
import { flutter, notes, questionMark, speed } from '../../kit/things/signs.ts';

/** Hangs from (0, 0), 112 long. */
const BELL = [
  shape('thatch', oval(0, 10, 11)),
  shape('thatch', oval(0, 88, 48, 11)),
  shape('iron', join(oval(5, 101, 11), bone([2, 84], [5, 98], 3))),
  shape('yellow', 'M-50 88C-28 68-44 14 0 14C44 14 28 68 50 88Q0 76-50 88Z', {
    shade: 7,
    inside: [mark('M-44 70Q0 60 44 70', 2), tint('white', 'M10 26Q24 32 24 54Q16 36 10 26Z', 0.9)],
  }),
];
/**
 * The flutter marks stand at 62, clear of the bell's half width of 50. They are moved sideways
 * before the mirroring, which works about x = 0, and then lowered by 56, half the bell's length.
 * The hen takes the plain BELL without these marks.
 */
const RINGING = [BELL, put(mirrored(put(flutter(), { at: [62, 0] })), { at: [0, 56] })];
/**
 * At 0.52 the bell hangs about 58 long from a band 26 wide. The dance scene places it by hand at
 * 80, -76 in the same group as Obi, so it shares his scale but does not follow his leg: change the
 * legs there and this must be moved.
 */
const ANKLE_BELL = [shape('royal-red', box(-13, -5, 26, 9)), put(RINGING, { at: [4, 0], k: 0.52 })];

/**
 * Built from the outside in: the blue bowl, the yellow rim, the dots, then the white hollow that
 * leaves only a ring of yellow showing.
 */
const DISH = [
  shape('blue', 'M-170-90Q-130-12-60-12L60-12Q130-12 170-90Z', { shade: 10 }),
  shape('yellow', oval(0, -104, 176, 70)),
  motif(
    'royal-red',
    join(
      ...times(16, i => {
        // Sixteen steps of 22.5 degrees make exactly one full turn, so no dot falls on another.
        // The distance is 1 so that the next line can stretch x and y by different amounts.
        const [x, y] = go([0, 0], i * 22.5, 1);
        // 154 and 58 lie halfway between the rim's radii, 176 and 70, and the hollow's, 132 and
        // 46. A dot at the far side spans 145 to 163 and so stays on the yellow.
        return oval(x * 154, y * 58 - 104, 9, 6);
      }),
    ),
  ),
  shape('white', oval(0, -104, 132, 46)),
  mark(oval(0, -92, 84, 24), 2, 'metal'),
];

/**
 * A copy with festive clothes; the overrides must follow the spread to win, and CAST itself is
 * unchanged. The scenes with the sheep use 'nkechi' by name and so show her usual clothes.
 */
const NKECHI: Who = {
  ...CAST.nkechi,
  wears: 'wrapper',
  top: 'white',
  bottom: 'purple',
  beads: true,
};
/**
 * The size here belongs to the figure and is separate from the scale in a cast row. The dish scene
 * takes plain 'obi' instead.
 */
const OBI: Who = { ...CAST.obi, wears: 'skirt', bottom: 'royal-red', print: 'zigzag', size: 0.9 };

/**
 * The buckle is 21 high against a strap of 15, so it stands out 3 above and 3 below, and it comes
 * second to lie on top. Setting print to undefined after the spread is what removes the one she
 * may have from CAST.
 */
const BELTED_ADA: Who = {
  ...CAST.ada,
  top: lighter('pink', 0.4),
  // Among dots the bell is lost in line.
  print: undefined,
  onChest: [shape('royal-red', box(-34, 44, 68, 15)), shape('gold', box(-20, 41, 15, 21, 2))],
};
/**
 * Keeps the same clothes without the strap, for the scenes after the belt has flown off. It is
 * derived from BELTED_ADA so that the two cannot drift apart.
 */
const ADA: Who = { ...BELTED_ADA, onChest: undefined };
/**
 * The strap comes with BELTED_ADA, but the bell is added here as a hugged thing, so moving one
 * calls for moving the other. Acting is spread last, and a hugs in it would replace the bell.
 */
const wearingBell = (pose: PoseName, acting: Acting) =>
  person(BELTED_ADA, pose, { hugs: put(RINGING, { at: [10, 50], k: 0.62 }), ...acting });
/**
 * The holes are at the right end and the buckle at the left. In the middle the strap runs from
 * about y -17 to 1, and the bell's loop begins near -5, so the bell seems to hang from the strap.
 * The small red box in the buckle lets the belt show through it.
 */
const LOOSE_BELT = [
  shape('royal-red', 'M-110-40Q0 10 110-50Q126-46 116-32Q0 30-116-22Z', {
    inside: solid(ovals('66-20 82-26 98-33', 2.6)),
  }),
  put([shape('gold', box(-15, -16, 30, 32)), shape('royal-red', box(-7, -8, 14, 16, 1))], {
    at: [-118, -34],
    rot: 22,
  }),
  put(RINGING, { at: [0, -4], k: 0.8 }),
];
/** The belt has slid round, so that the bell rides on her back. */
const BELLED_HEN = [
  hen('run', { mouth: 'open' }),
  shape('royal-red', 'M-22-84L-6-86Q4-56-2-27L-18-30Q-12-56-22-84Z'),
  shape('gold', box(-18, -62, 21, 15, 2)),
  put(BELL, { at: [-26, -138], k: 0.52, rot: -10 }),
];
/** Single blades that bend and cross; under one outline they are the teeth of a saw. */
const LONG_GRASS = times(34, i => {
  // 13 and 34 share no factor, so the blades take 34 different places from -230 to 199, 13 apart.
  // The first ones land at -230, -61, 108 and -165: since height falls with i, going straight from
  // left to right would make the grass slope.
  const x = ((i * 13) % 34) * 13 - 230;
  // Tall blades come first and shorter ones are painted in front of them. The height starts at 190
  // and gets down to 78.8 at i = 32, with i % 3 breaking up the even fall.
  const high = 190 - i * 2.6 - (i % 3) * 14;
  // Odd blades lean right and even ones left, by 22 to 66, so neighbours cross: i = 3 gives 55 and
  // i = 4 gives -66.
  const bend = (i % 2 ? 1 : -1) * (22 + (i % 5) * 11);
  // The root is 14 wide on y = 0 and both sides meet at the tip. For i = 0 it runs from -237 to
  // -223 and the tip is at -252, -190. Every third blade, starting with the first, takes the other
  // green.
  return shape(
    i % 3 ? 'green' : 'leaf',
    `M${x - 7} 0Q${x - 10} ${-high * 0.75} ${x + bend} ${-high}Q${x + 6} ${-high * 0.62} ${x + 7} 0Z`,
    { width: 2.4 },
  );
});

/**
 * Places are x y pairs in the cloth's own coordinates; one dot size serves the three cloths.
 */
const printOn = (places: string) => motif('gold', ovals(places, 9));
/**
 * Keeps colour, shading and print alike while the outline changes, so that the hung, flying and
 * worn cloths read as one. The dots do not follow the outline and must be placed anew for a new
 * shape.
 */
const redCloth = (outline: Path, dots: string) =>
  shape('royal-red', outline, { shade: 6, inside: printOn(dots) });
/**
 * The threads start at y 140, above the hem, which curves between 145 and 150, and the cloth is
 * painted over their upper ends. The top edge drops 20 towards the right, the same way as the
 * branch in TREE.
 */
const HUNG_CLOTH = [
  mark(times(9, i => `M${i * 17 - 68} 140L${i * 17 - 68} 164`).join(''), 2.4),
  redCloth(
    'M-66-16L66 4Q76 80 72 150Q0 140-72 150Q-76 70-66-16Z',
    '-40 20 0 30 40 36 -22 68 22 74 -44 112 0 114 44 116',
  ),
];
/**
 * Here the fringe trails from the right edge. Each thread starts about 5 inside that edge, hidden
 * by the cloth, and shifts 3 to the right per step because the edge slants.
 */
const FLYING_CLOTH = [
  mark(times(6, i => `M${100 + i * 3} ${i * 20 - 66}L${126 + i * 3} ${i * 20 - 74}`).join(''), 2.4),
  redCloth(
    'M-110-40C-50-110 20-10 104-74L122 40C40 100-30 0-92 70Q-92 10-110-40Z',
    '-70-30 -20-26 30-18 80-26 -56 14 -2 12 46 28 92 18',
  ),
];
/**
 * Drawn in the sheep's coordinates, to lie on its back. The threads start at -72, behind a hem at
 * about -60 to -68, and show down to -50.
 */
const CAPE = [
  mark(times(8, i => `M${i * 16 - 88}-72L${i * 16 - 90}-50`).join(''), 2.4),
  redCloth(
    'M-84-142Q-30-176 36-152Q26-110 34-66Q-30-54-96-68Q-100-110-84-142Z',
    '-62-128 -24-138 10-132 -76-90 -40-98 0-92',
  ),
];
/**
 * The cape goes on top and stays put whatever the pose, so a new pose needs its back where
 * 'stand', 'walk' and 'run' have it. The scene with the cloth still in the air uses the bare
 * sheep.
 */
const dressedSheep = (pose: FourLegPose, acting: FourLegActing = {}) => [sheep(pose, acting), CAPE];
/**
 * The branch comes first so that the tree covers its root. At scale 2 and 860, 660 its tip falls
 * at 432, 340, which is what the hung cloth and Nkechi's reach are placed against; move the tree
 * and they must follow.
 */
const TREE = [shape('wood', bone([-4, -96], [-214, -160], 9, 5)), tree(false)];
/**
 * Open strokes, so they are marked and not filled: one curls up at its end, one curls down and one
 * stays straight. The storm scene turns them by the same -12 as the cloth, so both go one way.
 */
const WIND = mark(
  'M0 0L110 0C150 0 150-44 120-40M20 30L170 30C206 30 204 70 178 66M-10 62L100 62',
  4,
  'navy',
);

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc06-cloth': {
    says: 'Nkechi, who has beads, and little Obi show their bright new wrappers.',
    place: 'yard',
    cast: [
      [310, 690, 1.85, person(NKECHI, 'hips', { face: 'glad', near: [-50, -62, 'open'], far: [50, 62, 'open'] })],
      [660, 690, 1.8, person(OBI, 'hips', { face: 'happy' }), LEFT],
    ],
  },
  'ph-sc06-dish': {
    says: 'Obi looks into a wide, empty dish with a patterned rim.',
    place: 'yard',
    cast: [
      [480, 470, 1.7, waistUp('obi', 'stand', { face: 'sad', tears: 0, tilt: 16, gaze: [0, 1], turn: 2, near: { to: [-66, 78], hand: 'rest', way: 60 }, far: { to: [70, 78], hand: 'rest', way: -60 } })],
      [480, 730, 1.6, table(560)],
      [480, 545, 1.1, DISH],
    ],
  },
  'ph-sc06-bell': wordPicture('A shining bell hangs from a loop of string.', [mark('M0 4C-44-40 44-40 0 4', 4, 'royal-red'), RINGING]),
  'ph-sc06-dance': {
    says: 'Obi dances in front with the bell on his leg; Nkechi and a man dance behind him.',
    place: 'day',
    cast: [
      [170, 660, 1.15, person('man', 'dance', { face: 'happy' })],
      [440, 670, 1.4, person(NKECHI, 'dance', { face: 'happy' })],
      [720, 694, 1.75, [person(OBI, 'dance', { face: 'happy', legs: [[4, -12], [86, 50, 0]] }), put(ANKLE_BELL, { at: [80, -76] })]],
      [800, 190, 1.2, notes()],
    ],
  },

  'sc-f1-l06-p1': {
    says: 'A bell hangs on a red belt.',
    place: 'day',
    cast: [[490, 330, 3, LOOSE_BELT]],
  },
  'sc-f1-l06-p3': {
    says: 'Ada proudly wears the bell on her red belt.',
    place: 'yard',
    cast: [[470, 696, 2.05, wearingBell('hips', { face: 'glad', gaze: [0.2, 1], near: [-56, -80, 'open'], far: [56, 80, 'open'] })]],
  },
  'sc-f1-l06-p4': {
    says: 'Ada hops and spins, and the belt flies off behind her.',
    place: 'yard',
    cast: [
      [640, 660, 1.7, [mark('M-70-60C-150-20 150 10 110-50M-90-24C-110 14 60 24 96-4', 3), person(ADA, 'hop', { face: 'happy', lift: 34 })]],
      [220, 240, 1.45, LOOSE_BELT, { rot: 14 }], [350, 350, 1.1, speed(), { flip: true, rot: -24 }],
    ],
  },
  'sc-f1-l06-p5': {
    says: 'Ada has opened a bag; she lifts the lid of a pot and looks in.',
    place: 'back-yard',
    cast: [
      [150, 684, 1.55, within(marketBag())],
      [670, 684, 1.5, within(pot(null))],
      [400, 684, 1.75, person(ADA, 'stand', { face: 'worried', lean: 16, gaze: [1, 1], near: { at: [-84, -140], hand: 'fist' }, far: gripAt(140, -180), holdsFar: put(lid(), { at: [16, 34], rot: -20, k: 0.85 }) })],
      [760, 250, 1.5, questionMark()],
    ],
  },
  'sc-f1-l06-p6': {
    says: 'The bell rushes past above the long grass, and Ada stares.',
    place: 'day',
    cast: [
      [720, 340, 1.5, RINGING, { rot: 14 }], [570, 410, 1.5, speed()],
      [690, 700, 1.4, LONG_GRASS],
      [150, 690, 1.7, person(ADA, 'point', { face: 'surprised', gaze: [1, 0] })],
    ],
  },
  'sc-f1-l06-p7': {
    says: 'The hen runs along with the belt and its bell on.',
    place: 'under-tree', closeUp: [510, 330, 1.6],
    cast: [
      [170, 480, 2, speed()],
      [470, 680, 3.5, BELLED_HEN],
    ],
  },

  'sc-f2-l06-p1': {
    says: 'A sheep wears a red cloth.',
    place: 'under-tree',
    cast: [[450, 670, 2.5, dressedSheep('stand')]],
  },
  'sc-f2-l06-p3': {
    says: 'Nkechi hangs a red cloth on the branch of a tree.',
    place: 'day',
    cast: [
      [860, 660, 2, TREE],
      [570, 376, 1.45, HUNG_CLOTH],
      [300, 690, 1.75, person('nkechi', 'reach', { face: 'glad', gaze: [1, 0], far: { at: [92, -180], hand: 'rest', way: 110 }, near: { at: [70, -140], hand: 'rest', way: 100 } })],
    ],
  },
  'sc-f2-l06-p4': {
    says: 'The storm blows the cloth off the tree.',
    place: 'storm',
    cast: [
      [90, 670, 1.6, TREE, { flip: true, rot: -6 }],
      [630, 190, 1.3, FLYING_CLOTH, { rot: -12 }], [330, 290, 0.9, WIND, { rot: -12 }],
      [720, 708, 1.15, person('nkechi', 'recoil', { face: 'surprised', gaze: [1, -1], tilt: -10 })],
    ],
  },
  'sc-f2-l06-p5': {
    says: 'Nkechi dashes after the cloth, which comes down on the sheep.',
    place: 'day',
    cast: [
      [660, 680, 1.6, sheep('startled', { eyes: 'wide' })],
      [590, 370, 1.1, FLYING_CLOTH, { rot: 8 }], [580, 270, 1.1, speed(), { rot: 70 }],
      [220, 684, 1.55, person('nkechi', 'run', { face: 'calling', gaze: [1, 0], far: [84, 104, 'open'] })],
    ],
  },
  'sc-f2-l06-p6': {
    says: 'The sheep spins and jumps in the cloth.',
    place: 'under-tree',
    cast: [
      [480, 670, 1, groundShadow(0, 170)],
      [470, 620, 2, mark('M-80-40C-170 0 170 20 110-44M-80 2C-60 30 60 30 90 4', 2.4)],
      [500, 500, 2.1, dressedSheep('run', { eyes: 'happy', mouth: 'open', shadow: false }), { rot: -16 }],
    ],
  },
  'sc-f2-l06-p7': {
    says: 'Nkechi claps for the sheep, who stands proudly in the cloth.',
    place: 'day', closeUp: [440, 320, 1.3],
    cast: [
      [200, 690, 1.75, person('nkechi', 'clap', { face: 'happy' })],
      [690, 680, 2.1, dressedSheep('walk', { eyes: 'happy', tilt: -14 }), LEFT],
      [700, 260, 1, star()], [810, 300, 0.8, star()],
    ],
  },
};
