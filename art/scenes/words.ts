/*
 * Draws one picture for each word, keyed by an id that ends in the word. wordPicture joins a
 * sentence with a drawing, and there is no place or cast as in the weekly scenes, so parts are set
 * around a common origin with put, arrange and scatter. Many pictures are a single drawing from
 * the kit with its default look. Those with more parts are built first as constants and then named
 * in the table, and both buses share one set of passengers.
 */
import { hen } from '../kit/animals/birds.ts';
import { dog } from '../kit/animals/dog.ts';
import { toad } from '../kit/animals/frog.ts';
import { goat } from '../kit/animals/goat.ts';
import { ant, beetle } from '../kit/animals/small-animals.ts';
import { bone, box, fluff, join, oval } from '../kit/form.ts';
import { go } from '../kit/geometry.ts';
import { arrange, mark, motif, put, scatter, shape, within } from '../kit/pen.ts';
import { CAST } from '../kit/people/cast.ts';
import { head } from '../kit/people/head.ts';
import { person } from '../kit/people/person.ts';
import { LEFT, type Scenes, wordPicture } from '../kit/scene.ts';
import { marketBag, tub } from '../kit/things/containers.ts';
import { yam } from '../kit/things/food.ts';
import { rolledMat, stool } from '../kit/things/furniture.ts';
import { cup, jar, jug, lid, pot } from '../kit/things/kitchen.ts';
import { cloud, log, puddle, rainfall, roundHut, sun } from '../kit/things/outdoors.ts';
import { blob, drop, flutter } from '../kit/things/signs.ts';
import { bubbles, lamp, paddle, standingFan, tap } from '../kit/things/tools.ts';
import { boat, bus, waves } from '../kit/things/vehicles.ts';

/**
 * The order of the list is the order of painting. The spoon comes first, so that the jar hides its
 * lower end at y -80 and only the handle stands out, up to y -146. The cream label holds a small
 * red fruit with a leaf, and the blob of jam comes last, over the mouth of the jar.
 */
const jamJar = [
  shape('metal', bone([8, -80], [34, -146], 4, 6)),
  jar('royal-red', [
    shape('cream', box(-27, -52, 54, 38, 6), { width: 3 }),
    shape('royal-red', 'M0-19C-18-30-13-44 0-42C13-44 18-30 0-19Z', { width: 3 }),
    motif('leaf', 'M-9-46L0-38L9-46L0-44Z'),
  ]),
  put(blob('royal-red'), { at: [-12, -98], k: 0.8 }),
];

/**
 * The bag is drawn with its bottom at y 0, so the -410 is the height at which it rests on the
 * roof. It is 180 wide and moved by -90, and so reaches from x -180 to 0. It stands before the bus
 * in the picture's list, which lets the bus cover its lower edge.
 */
const bagOnRoof = put(
  [shape('red', box(-90, -70, 180, 70, 20), { shade: 8 }), mark('M-44-70L-44 0M44-70L44 0', 4)],
  { at: [-90, -410] },
);

/**
 * Four people in a row, 178 apart: i * 178 - 270 gives x -270, -92, 86 and 264. A fifth name would
 * land at 442, so the list and these numbers belong to the width of the bus. Each is only an oval
 * for the shoulders, in the colour of that person's top, with the head painted over it. The const
 * assertion keeps the names exact, so that they can serve as keys of CAST.
 */
const passengers = (['titi', 'papa', 'ada', 'man'] as const).map((name, i) =>
  put([shape(CAST[name].top, oval(0, 84, 44, 40)), head(CAST[name])], {
    at: [i * 178 - 270, -272],
    k: 0.95,
  }),
);

/**
 * Already a finished picture, so the table takes it without another wordPicture. The string holds
 * pairs of x and y for eleven drops in rows of four, three and four, at heights of about 58, 103
 * and 147. The middle row is shifted sideways so that the drops don't stand in columns. The cloud
 * comes last and lies over what it touches.
 */
const rainOnPuddle = wordPicture('Rain falls from a cloud into a puddle.', [
  put(puddle(), { at: [-10, 196], k: 1.3 }),
  scatter(
    put(drop(), { k: 0.8, rot: 14 }),
    '-76 60 -30 56 16 62 62 56 -62 104 -14 100 34 106 -84 146 -38 148 10 144 56 148',
  ),
  put(cloud('rain-cloud'), { k: 1.3 }),
]);

/** Seen from its cut end, with an axe's notch and a mushroom on the bark. */
const CUT_LOG = [
  shape('wood-dark', 'M-60-150L250-226C300-230 316-120 270-92L20 40Z', {
    shade: 10,
    inside: mark(
      'M20-150L150-182M60-100L220-140M190-176L260-192M60-50L150-80M170-84L270-118M40-10L110-38',
      3,
    ),
  }),
  shape('wood-dark', 'M120-186L136-256L172-262L168-196Z'),
  arrange([
    [
      206,
      -212,
      1.1,
      [
        shape('cream', box(-7, -26, 14, 28, 4)),
        shape('red', 'M-28-22C-24-56 24-56 28-22Q0-14-28-22Z'),
      ],
    ],
  ]),
  shape('wood-light', oval(-24, -56, 84, 100)),
  mark(
    join(
      oval(-24, -56, 62, 75),
      oval(-24, -56, 42, 51),
      oval(-24, -56, 22, 27),
      oval(-24, -56, 6, 8),
    ),
    3,
    'wood',
  ),
  mark('M-24-56L34-100M-24-56L-66-18', 2.4, 'wood'),
];

/**
 * The handle is painted first so that the body covers both its ends, and the navy rim last, with
 * its lip out to x -98 on the side away from the handle. The flower has five petals, one every 72
 * degrees. They sit 32 from the middle, which is the centre's radius of 20 plus their own 12, so
 * they just touch it.
 */
const TALL_JUG = [
  shape('blue', 'M56-214C150-230 140-60 62-70L60-92C108-90 112-196 58-190Z'),
  shape(
    'blue',
    'M-46-240L-40-210C-66-150-72-60-58-6Q0 12 58-6C72-60 66-150 44-210L52-240Q10-226-46-240Z',
    {
      shade: 10,
      inside: motif(
        'white',
        join(
          oval(0, -96, 20),
          ...[0, 72, 144, 216, 288].map(way => oval(...go([0, -96], way, 32), 12)),
        ),
      ),
    },
  ),
  shape('navy', 'M-52-246Q-84-262-98-250Q-74-236-46-226Q10-212 54-236L56-250Q0-238-52-246Z'),
];

// biome-ignore format: one line for each picture
export const SCENES: Scenes = {
  'ph-sun': wordPicture('A round yellow sun has short rays.', sun()),
  'ph-ant': wordPicture('One big ant is seen from the side.', ant()),
  'ph-sat': wordPicture('A child sits on a low stool.', [put(stool(), { at: [-14, 0], k: 1.04 }), person('obi', 'sit', { legs: [[90, 6], [92, 14]], far: [30, 70, 'rest', 10] })]),
  'ph-tap': wordPicture('One drop falls from a water tap.', [tap(50), put(drop(), { at: [62, -122], k: 1.4 })]),
  'ph-L05-bus': wordPicture('A yellow bus has a bag on its roof.', [bagOnRoof, within(bus(), passengers)]),
  'ph-L05-cup': wordPicture('A tin cup has a handle.', cup()),
  'ph-L05-dog': wordPicture('A brown dog wags its tail.', [dog('stand', { mouth: 'lick' }), put(flutter(), { at: [-112, -126], k: 0.6, flip: true })]),
  'ph-L05-sun': wordPicture('A big hot sun stands over a road.', [
    put(sun(), { k: 2.4 }),
    shape('stone', 'M-40 200L40 200L200 280L-200 280Z'),
    mark('M0 208L0 222M0 238L0 268', 7, 'white'),
  ]),
  'ph-L06-bag': wordPicture('A striped market bag has two handles.', within(marketBag())),
  'ph-L06-fan': wordPicture('A standing fan with three blades blows.', [standingFan(), arrange([[104, -204, 1.1, flutter()], [-104, -204, 1.1, flutter(), LEFT]])]),
  'ph-L06-lamp': wordPicture('An oil lamp burns with a small flame.', lamp()),
  'ph-L06-log': wordPicture('A thick log lies on the ground.', log()),
  'ph-L07-pot': wordPicture('A black cooking pot has a lid.', [within(pot(null)), put(lid(), { at: [0, -97] })]),
  'ph-L07-hen': wordPicture('A speckled hen is seen from the side.', hen()),
  'ph-L07-mat': wordPicture('A woven mat is half rolled up.', rolledMat()),
  'ph-L07-bus': wordPicture('A bus drives through the rain with its lamps on.', [
    put(rainfall(880, 150, 76), { at: [-390, -570] }),
    motif('moon', 'M384-120L500-170L500-50L384-100Z'),
    within(bus(), passengers),
  ]),
  'ph-l09-goat': wordPicture('A goat has a short beard.', goat()),
  'ph-l09-jam': wordPicture('A spoon stands in an open jar of red jam.', jamJar),
  'ph-l09-jug': wordPicture('A clay jug is full of water.', jug()),
  'ph-l09-rain': rainOnPuddle,
  'ph-sb01-wet': wordPicture('A boy stands in a puddle, and water drips from him.', [
    put(puddle(), { k: 2 }),
    person('obi', 'stand', { face: 'worried', gaze: [0, 0.6], turn: 2, near: [-52, -30, 'open'], far: [52, 30, 'open'], shadow: false }),
    scatter(drop(), '-88-56 -96-22 90-56 98-22 -70-232 72-226 -76-196 -52-276 54-272 -14-140 14-122 -46-64 48-60'),
  ]),
  'ph-sb07-bug': wordPicture('A red bug with black spots is seen from above.', beetle()),
  'ph-sb07-hut': wordPicture('A round hut has a thatched roof.', roundHut()),
  'ph-sb07-log': wordPicture('A thick log shows the rings of its cut end.', CUT_LOG),
  'ph-sb07-tub': wordPicture('A tin tub is full of water and foam.', [within(tub(), shape('white', fluff(-20, -92, 62, 20, 10, 0.2))), put(bubbles(), { at: [30, -134] })]),
  'ph-sb09-boat': wordPicture('A wooden boat with a paddle floats on the water.', [within(boat(), put(paddle(), { at: [60, -100], rot: 220, k: 1.1 })), put(waves(640), { at: [0, -16] })]),
  'ph-sb09-jug': wordPicture('A tall blue jug has a handle and a lip.', TALL_JUG),
  'ph-sb09-rain': wordPicture('Thin, slanting rain falls from a dark cloud.', [put(rainfall(208, 130, 26), { at: [-100, 40] }), put(cloud('cloud-dark'), { k: 1.3 })]),
  'ph-sb09-toad': wordPicture('A brown toad with warts sits on the ground.', toad()),
  'ph-sc01-yam': wordPicture('A big yam is cut open at one end.', put(yam(), { rot: -18 })),
};
