/*
 * Builds the pictures of one lesson as a table from scene id to a caption, a place and a cast of
 * placed drawings. An actor gives x, y, scale and drawing, with an optional turn last; y grows
 * downwards, and what is listed later lies over what came before, so list order is part of the
 * picture. People reach their boat as two halves, made by `paddler` or `busy` and seated by
 * `crewed`. Animals go another way: `afloat` stands one in a reed boat and the scene lays `wake`
 * over it. Shared drawings are built once, on loading.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { goat } from '../../kit/animals/goat.ts';
import { sheep } from '../../kit/animals/sheep.ts';
import { bee } from '../../kit/animals/small-animals.ts';
import { bone, box, chain, join, oval } from '../../kit/form.ts';
import { lighter } from '../../kit/paint.ts';
import {
  cover,
  type Drawing,
  type Halves,
  mark,
  mirrored,
  put,
  scatter,
  shape,
  solid,
  within,
} from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { CAST, type Who } from '../../kit/people/cast.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import type { PoseName } from '../../kit/people/poses.ts';
import { standingDrummer } from '../../kit/people/standing-drummer.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { flags } from '../../kit/things/books.ts';
import { corn } from '../../kit/things/food.ts';
import { horn } from '../../kit/things/instruments.ts';
import { star, WATER } from '../../kit/things/outdoors.ts';
import { flutter, noise, questionMark, speed, splash } from '../../kit/things/signs.ts';
import { paddle } from '../../kit/things/tools.ts';
import { boat, waves } from '../../kit/things/vehicles.ts';

/**
 * The neck is a V down to 2 28, and the middle line starts at that same point, so the two must
 * move together. The bands are 80 wide, from -40 to 40, while the outline is at most 72 wide, so
 * they reach both edges without following its slant.
 */
const LIFE_JACKET = shape('fire', 'M-33 14L-15 3L2 28L17 3L33 14L36 84L-36 84Z', {
  inside: [mark('M2 28L2 84'), solid(join(box(-40, 44, 80, 6, 0), box(-40, 64, 80, 6, 0)))],
});
/**
 * `onChest` has to follow the spread, or a value from the cast entry would win. The spread makes a
 * new record, so `CAST.ada` stays as it was.
 */
const ADA = { ...CAST.ada, onChest: LIFE_JACKET };
/**
 * The rest of the record is needed too: `paddler` reads `skin` from it to paint the lower fist in
 * front of the hull.
 */
const OBI = { ...CAST.obi, onChest: LIFE_JACKET };
/**
 * The top edge is a shallow hump: its ends are at 590 and its control point at 550, which puts the
 * crest at 570 in the middle. It runs from -10 to 970, so no gap shows at the sides of a 960-wide
 * page. Scenes list it after the boat, and so it hides whatever of the hull lies lower.
 */
const BANK = shape(lighter('yard', 0.1), 'M-10 590Q480 550 970 590L970 730L-10 730Z');
/**
 * A bank for the left side only, bulging to a little short of x 400, so that the water at the
 * right stays open for the goat's boat at 690. The drummer's feet at 90 590 fall between its top,
 * 470, and its lower edge.
 */
const STARTING_BANK = shape(
  lighter('yard', 0.1),
  'M-10 470L300 470Q400 500 370 570Q330 640-10 660Z',
);

/** The paddle lies before the hull, so it is drawn apart from the child, with the lower fist on it. */
const paddler = (who: Who, acting: Acting = {}): Halves => ({
  back: waistUp(who, 'stand', {
    farInFront: true,
    near: { to: [4, 54], hand: 'fist' },
    far: { to: [50, 28], hand: 'fist' },
    ...acting,
  }),
  front: [put(paddle(), { at: [8, -18], rot: 44, k: 0.8 }), shape(who.skin, oval(16, -27, 11))],
});
/**
 * Gives a figure without a paddle the same two-part form as `paddler`, so that `crewed` can seat
 * either. With `front` false, nothing of this figure comes before the hull; whatever it holds goes
 * in through `acting` and stays in the back half.
 */
const busy = (who: Who, pose: PoseName, acting: Acting): Halves => ({
  back: waistUp(who, pose, acting),
  front: false,
});
/**
 * Each crew entry is a seat's x, the two halves and an optional turn. With no crew the lists are
 * empty and only the boat and its waves remain, which is how the moored boats are drawn.
 */
const crewed = (paint: Colour, ...crew: [x: number, who: Halves, how?: typeof LEFT][]) => {
  // Both halves of a person go through the same placement, so paddle and fist meet the body again
  // after the hull has been drawn between them. In a boat of scale 1.5 at 480 640, seat -110 lands
  // at x 480 - 165 = 315 and y 640 - 105 = 535, with the figure at 1.5 × 1.15 = 1.725. A missing
  // `how` spreads to nothing.
  const half = (side: keyof Halves) =>
    crew.map(([x, who, how]) => put(who[side], { at: [x, -70], k: 1.15, ...how }));
  // The order carries the depth: bodies inside the boat, then waves over the hull, then the front
  // halves over both. With the waves last, they would wash over the paddles.
  return [within(boat(paint), half('back')), put(waves(620), { at: [0, -14] }), half('front')];
};
/**
 * The handles come first so that the cup covers their ends, which lie inside its outline at 30 -74
 * and 22 -38. The foot is at y 26, not 0: in the sheep's boat, at -116 and scale 1.1, it comes
 * down to about -87, close to the deck line at -84.
 */
const TROPHY = [
  mirrored(mark('M30-74C66-80 60-36 22-38', 5, 'amber')),
  shape(
    'yellow',
    'M-36-86L36-86Q36-30 7-22L7 8L26 16L26 26L-26 26L-26 16L-7 8L-7-22Q-36-30-36-86Z',
    { shade: 6 },
  ),
  put(star(), { at: [0, -58], k: 0.6 }),
];
/**
 * The cup goes in the far hand, so it belongs to the back half and follows the arm when the figure
 * is turned, as Ada is.
 */
const withTrophy = (who: Who) =>
  busy(who, 'hips', { face: 'glad', far: [84, 120, 'fist'], holdsFar: put(TROPHY, { k: 0.8 }) });
/**
 * The corn is held by the far fist, and that hand is placed by `toFace`, so cob and mouth are
 * brought together by these numbers; changing the hand's place alone would carry the corn away
 * from the bite.
 */
const biting = (who: Who) =>
  person(who, 'floor', {
    face: 'glad',
    gaze: [1, 0.6],
    far: { toFace: [96, 84], hand: 'fist', way: 190, upper: 70 },
    holdsFar: put(corn(), { rot: -62, k: 0.85 }),
  });

/**
 * An unfinished path: it starts at the bow end of the keel, 150 0, goes round the stern and stops
 * on the deck at -120 -84. A bow must be added to close it.
 */
const REED_STERN = 'M150 0L-140 0C-220-10-250-90-226-160C-206-100-170-84-120-84';
/** Bundles of reeds, tied; `bites` of them are gone from the bow. */
const reedBoat = (bites: 0 | 1 | 2 = 0) => {
  // Each piece starts with a line along the deck and ends at 150 0, where the stern began, so any
  // of them closes the hull. The whole bow rises to 226 -160. One bite ends the deck at 120, two
  // end it at 70, and scallops step down from there to the keel. The type of `bites` keeps the
  // index within these three.
  const bow = [
    'L120-84C170-84 206-100 226-160C250-90 220-10 150 0Z',
    'L120-84Q126-58 152-64Q156-38 184-46Q184-26 204-30Q180-4 150 0Z',
    'L70-84Q70-56 98-58Q96-32 126-34Q124-8 150 0Z',
  ][bites];
  // The reed lines and ties are written for the whole hull, out to 232 at the right, even when the
  // bow is bitten short. They rely on `inside` to keep to the outline.
  return shape('straw', REED_STERN + bow, {
    shade: 8,
    inside: [
      mark(
        'M-232-120Q-200-62-120-62L120-62Q200-62 232-120M-230-80Q-196-42-120-42L120-42Q196-42 230-80M-210-44Q-180-22-120-22L120-22Q180-22 210-44',
        1.8,
      ),
      mark('M-150-90L-160 0M-50-90L-52 0M50-90L52 0M150-90L160 0', 6, 'wood-dark'),
    ],
  });
};
/**
 * The animal comes first and the hull over it. Its feet are at -24 and the deck is at -84, so the
 * lowest 60 units of it are hidden and it seems to stand in the boat, not on it.
 */
const afloat = (animal: Drawing, bites: 0 | 1 | 2 = 0) => [
  put(animal, { at: [-20, -24] }),
  reedBoat(bites),
];
/**
 * Kept out of `afloat` so that a boat can tilt while its water stays level: the goat's boat is
 * turned by -7 at the start, and its wake is an actor of its own without a turn.
 */
const wake = (width: number) => put(waves(width), { at: [0, -14] });
/**
 * There is no ground under an animal in a boat or in the water. Spread first in the acting, so
 * that a scene can add to it.
 */
const ABOARD = { shadow: false };
/**
 * Three reeds fan out from one point, 0 0, which is where the goat's mouth holds them. Their
 * outlines are joined into one list and painted as a single shape.
 */
const MOUTHFUL = shape(
  'straw',
  chain('0 0 52 -16', 3.4).concat(chain('0 0 58 4', 3.4), chain('0 0 46 22', 3.4)),
);
/**
 * The cloth is 108 by 72 and a check is 27 by 24, which makes four columns and three rows. Only
 * the six dark checks are listed: x 4 and 58 in the top and bottom rows, 31 and 85 in the middle
 * one. A new size for the cloth needs new points here.
 */
const START_FLAG = [
  shape('wood-dark', bone([0, 0], [0, -330], 5)),
  shape('white', box(4, -326, 108, 72, 0), {
    inside: scatter(solid(box(0, 0, 27, 24, 0)), '4-326 58-326 31-302 85-302 4-278 58-278'),
  }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sb10-drums': {
    says: 'Two men beat big drums on the river bank, under flags; a boat waits behind them.',
    place: 'river',
    cast: [
      [480, 20, 1, put(flags(960), { at: [-480, 0] })],
      [480, 500, 0.5, within(boat('leaf'))], [0, 0, 1, BANK],
      [110, 690, 1.12, standingDrummer('man')], [850, 690, 1.12, standingDrummer('papa', 'teal'), LEFT],
    ],
  },
  'ph-sb10-paddle': {
    says: 'Ada and Obi paddle back to back, and their boat turns in a ring.',
    place: 'river',
    cast: [
      [480, 600, 1, mark('M-400-70C-560 60-200 116 120 96M90 72L124 96L92 118M330 66C470 30 470-40 410-76M414-42L408-78L446-82', 8, 'navy')],
      [480, 590, 1.3, crewed('wood', [-130, paddler(ADA, { face: 'puffing' }), LEFT], [130, paddler(OBI, { face: 'worried' })])],
      [480, 250, 1.5, questionMark()],
    ],
  },
  'ph-sb10-row': {
    says: 'Ada and Obi pull their paddles together, and the boat shoots ahead.',
    place: 'river',
    cast: [
      [890, 600, 1.1, splash()],
      [520, 620, 1.3, crewed('wood', [-110, paddler(ADA, { face: 'calling' })], [120, paddler(OBI, { face: 'glad' })])],
      [140, 540, 1.7, speed()], [240, 380, 1.7, speed()],
    ],
  },
  'ph-sb10-corn': {
    says: 'Ada and Obi sit on the bank by their boat and bite into roasted corn.',
    place: 'river',
    cast: [[790, 570, 0.56, crewed('wood')], [0, 26, 1, BANK], [140, 690, 1.7, biting(ADA)], [450, 690, 1.7, biting(OBI)]],
  },

  'sb-f1-l10-p1': {
    says: 'A big bee sits on the bow of a green boat.',
    place: 'river',
    cast: [[440, 640, 1.35, crewed('leaf')], [440, 560, 1.2, paddle(), { rot: 70 }], [690, 410, 3.2, bee(), LEFT]],
  },
  'sb-f1-l10-p3': {
    says: 'Obi and Ada sit in a green boat.',
    place: 'river',
    cast: [[480, 640, 1.5, crewed('leaf', [-110, paddler(OBI)], [120, paddler(ADA, { face: 'glad' })])]],
  },
  'sb-f1-l10-p4': {
    says: 'A horn honks; the children puff, and the boat hardly moves.',
    place: 'river',
    cast: [
      [0, 0, 1, shape('yard', 'M-10 470Q200 470 220 540Q160 590-10 600Z')],
      [90, 550, 1.1, person('man', 'stand', { face: 'puffing', onFace: put(horn(), { at: [12, 32], rot: 10 }), farInFront: true, far: { toFace: [86, 66], hand: 'fist', way: 170 } })], [340, 110, 1.5, noise(), { rot: -14 }],
      [570, 660, 1.25, crewed('leaf', [-100, paddler(OBI, { face: 'puffing' })], [120, paddler(ADA, { face: 'sad' })])],
    ],
  },
  'sb-f1-l10-p5': {
    says: 'A bee lands on Obi’s neck, and he shrieks.',
    place: 'river-rocks',
    cast: [
      [540, 720, 2.1, crewed('leaf', [0, busy(OBI, 'stand', { face: 'scared', gaze: [-1, 0.8], turn: 7, lean: 6, tilt: 22, near: [-30, -50, 'open'], far: [90, 150, 'open'] })])],
      [412, 372, 1.6, bee(), { rot: 10 }],
      [0, 0, 1, mark('M300 320Q270 300 250 290M220 270Q190 240 200 210M220 186Q250 170 256 200', 3)],
    ],
  },
  'sb-f1-l10-p6': {
    says: 'Obi flaps at the bee with his paddle, and the boat speeds off.',
    place: 'river-rocks',
    cast: [
      [170, 600, 1.5, splash()],
      [570, 640, 1.25, crewed('leaf', [-110, busy(OBI, 'stand', { face: 'scared', gaze: [1, -1], far: [84, 120, 'fist'], holdsFar: put(paddle(), { rot: -130, k: 0.8 }) }), LEFT], [130, busy(ADA, 'cheer', { face: 'happy', lean: -10 })]), { rot: -5 }],
      [310, 170, 1.5, bee({ eyes: 'wide' })], [200, 290, 1.4, flutter(), { rot: -70 }], [110, 520, 1.4, speed()], [210, 670, 1.4, speed()],
    ],
  },
  'sb-f1-l10-p7': {
    says: 'Obi and Ada each hold up a cup; the bee between them has none.',
    place: 'river-rocks',
    cast: [
      [480, 670, 1.45, crewed('leaf', [-186, withTrophy(OBI)], [186, withTrophy(ADA), LEFT])],
      [470, 150, 1.7, bee({ gaze: [1, 1] })], [590, 130, 1.3, questionMark()],
    ],
  },

  'sb-f2-l10-p1': {
    says: 'A goat stands in a boat of reeds.',
    place: 'river',
    cast: [[480, 650, 1.7, [afloat(goat('stand', ABOARD)), wake(480)]]],
  },
  'sb-f2-l10-p3': {
    says: 'The goat and the sheep wait in their reed boats at the flag.',
    place: 'river',
    cast: [
      [840, 640, 1.05, START_FLAG],
      [630, 530, 0.85, [afloat(sheep('stand', ABOARD)), wake(480)]],
      [270, 700, 1.05, [afloat(goat('stand', ABOARD)), wake(480)]],
    ],
  },
  'sb-f2-l10-p4': {
    says: 'The drummer on the bank beats his drum, and the goat shoots off in his boat.',
    place: 'river',
    cast: [
      [0, 0, 1, STARTING_BANK], [90, 590, 0.95, standingDrummer('man')], [310, 370, 1.4, noise(), { rot: -30 }],
      [690, 650, 1.12, afloat(goat('stand', { ...ABOARD, eyes: 'happy', mouth: 'open' })), { rot: -7 }], [690, 666, 1.12, wake(480)],
      [400, 670, 1.5, speed()],
    ],
  },
  'sb-f2-l10-p5': {
    says: 'The goat bites a piece out of his boat.',
    place: 'river-rocks', closeUp: [640, 360, 1.7],
    cast: [[470, 660, 1.8, [afloat(goat('stand', { ...ABOARD, eyes: 'happy', neck: 112, tilt: 14, inMouth: MOUTHFUL }), 1), wake(480)]]],
  },
  'sb-f2-l10-p6': {
    says: 'The sheep sails past; water runs into the goat’s boat, and he stares at his feet.',
    place: 'river-rocks',
    cast: [
      [730, 530, 0.88, [afloat(sheep('stand', { ...ABOARD, eyes: 'happy' })), wake(480)]],
      [290, 690, 1.2, afloat(goat('stand', { ...ABOARD, eyes: 'wide', gaze: [0, 1], tilt: 24 }), 2), { rot: 10 }],
      [470, 672, 1, splash()], [290, 652, 1.7, waves(360)],
    ],
  },
  'sb-f2-l10-p7': {
    says: 'The sheep has the cup in her boat; the goat swims behind.',
    place: 'river-rocks',
    cast: [
      [670, 600, 1.15, [put(TROPHY, { at: [160, -116], k: 1.1 }), afloat(put(sheep('stand', { ...ABOARD, eyes: 'happy', mouth: 'open' }), { at: [-50, 0] })), wake(480)]],
      [180, 740, 1.25, goat('run', { ...ABOARD, eyes: 'wide' })], [190, 596, 1, [cover(WATER, box(-200, 20, 400, 110, 0)), waves(400)]],
    ],
  },
};
