/*
 * Draws a bee caught in a web, the twins who see it and the eagle who helps. Web and bee are
 * separate rows with nearly the same middle, and the bee comes later so that it lies on the
 * threads. In p4 the torn web stays by the tree while the bee has a place of its own near the
 * flower.
 */
import { ugoTheEagle } from '../../kit/animals/friends.ts';
import { bee } from '../../kit/animals/small-animals.ts';
import { oval } from '../../kit/form.ts';
import { go, times } from '../../kit/geometry.ts';
import { type Drawing, mark, put, shape } from '../../kit/pen.ts';
import { CAST } from '../../kit/people/cast.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { twig } from '../../kit/things/outdoors.ts';
import { tree } from '../../kit/things/plants.ts';
import { flutter, noise, speed } from '../../kit/things/signs.ts';

/** About its middle, 270 wide; of a torn one half the threads are left. */
const web = (isTorn = false): Drawing => {
  // Nine steps of 40 make the full 360. Five spokes, at 100, 140, 180, 220 and 260, span 160 and
  // leave the rest of the circle empty.
  const spokes = times(isTorn ? 5 : 9, i => i * 40 + 100);
  // Arrays turn into text with commas, so this gives one M with a run of points, and a path reads
  // the points after the first as lines. A torn ring has no Z, which would draw a thread across
  // the gap.
  const ring = (r: number) => `M${spokes.map(way => go([0, 0], way, r))}${isTorn ? '' : 'Z'}`;
  return mark(
    spokes.map(way => `M0 0L${go([0, 0], way, 136)}`).join('') +
      [36, 66, 96, 124].map(ring).join(''),
    3,
    'stone-dark',
  );
};

const TWINS = [CAST.nkechi, CAST.nkechi] as const;
/**
 * One acting serves both girls, so they move alike. The second stands 170 to the right and 10
 * lower and is painted in front; at scale 1.45 in p2 they stand at x 150 and 396.5.
 */
const twins = (acting: Acting): Drawing =>
  TWINS.map((who, i) => put(person(who, 'stand', acting), { at: [i * 170, i * 10] }));

/**
 * Seven petals at steps of 51 end at 306, which leaves 54 to close the circle, so the ring looks
 * even. The yellow middle comes last to cover their inner ends, and its lower edge at y -170 meets
 * the top of the stem.
 */
const FLOWER: Drawing = [
  mark('M0 0Q10-80 0-170', 6, 'leaf'),
  shape('green', 'M2-50Q40-90 70-70Q40-40 2-50Z'),
  shape('pink', times(7, i => oval(...go([0, -190], i * 51, 34), 22)).flat()),
  shape('yellow', oval(0, -190, 20)),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g5w1-p1': {
    says: 'A bee is caught in a big web beside a tree and buzzes.',
    place: 'day',
    cast: [
      [190, 640, 2, tree(false)],
      [590, 340, 2, web()],
      [590, 350, 1.9, bee({ eyes: 'wide' })],
      [740, 330, 1.4, flutter()], [440, 330, 1.4, flutter(), LEFT],
    ],
  },
  'g5w1-p2': {
    says: 'Twin girls hear the bee and look up at it in the web.',
    place: 'day',
    cast: [
      [820, 620, 1.7, tree(false)],
      [600, 250, 1.05, web()], [600, 254, 1, bee({ eyes: 'wide' }), LEFT],
      [470, 260, 1.1, noise(), LEFT],
      [150, 690, 1.45, twins({ face: 'surprised', gaze: [1, -0.7], tilt: -10, far: { toFace: [60, 10], hand: 'open', way: 170 } })],
    ],
  },
  'g5w1-p3': {
    says: 'Ugo the eagle comes flying with a long twig in his beak, and the twins point to the web.',
    place: 'day',
    cast: [
      [880, 620, 1.5, tree(false)],
      [770, 300, 0.9, web()], [770, 302, 0.85, bee({ eyes: 'wide' }), LEFT],
      [500, 380, 1.15, ugoTheEagle({ pose: 'fly', near: 100, far: 84, inBeak: put(twig(), { at: [-14, 0], k: 1.1 }) })],
      [90, 700, 1.2, twins({ face: 'glad', gaze: [1, -0.7], tilt: -8, far: [104, 122, 'point'] })],
    ],
  },
  'g5w1-p4': {
    says: 'The web is torn; the bee flies to a flower, and the twins wave to her.',
    place: 'day',
    cast: [
      [880, 600, 1.4, tree(false)], [800, 290, 0.9, web(true)],
      [640, 700, 1.6, FLOWER],
      [560, 250, 1.3, bee({ eyes: 'happy' })], [470, 250, 0.9, speed()],
      [130, 690, 1.4, twins({ face: 'happy', tilt: -8, far: [84, 156, 'open'] })],
    ],
  },
};
