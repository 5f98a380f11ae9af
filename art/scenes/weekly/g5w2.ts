import { type Drawing, put } from '../../kit/pen.ts';
import { bust } from '../../kit/people/bust.ts';
import { crowd } from '../../kit/people/crowd.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { drum } from '../../kit/things/instruments.ts';
import { mudPatch } from '../../kit/things/mud-patch.ts';
import { notes, splash, thought } from '../../kit/things/signs.ts';
import { van } from '../../kit/things/vehicles.ts';

/** Emeka's head in the window of his cab. */
const emekasVan = (face: 'glad' | 'worried' | 'happy'): Drawing => [
  van(),
  put(bust('man', { face }), { at: [106, -170], k: 0.44 }),
];

// biome-ignore format: a pose
const PUSHING: Acting = { lean: 22, tilt: -14, legs: [[-44, -40, 22], [10, -14]], near: { to: [72, 24], hand: 'open', way: 150 }, far: { to: [88, 10], hand: 'open', way: 150 } };

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g5w2-p1': {
    says: 'Emeka lifts drums into his green van; he thinks of the king.',
    place: 'yard',
    cast: [
      [690, 640, 1.35, van()],
      [390, 700, 1.05, drum()], [110, 690, 1.05, drum('red')],
      [230, 690, 1.25, person('man', 'hold', { face: 'glad', near: { to: [10, 62], hand: 'open' }, far: { to: [74, 56], hand: 'open' }, hugs: put(drum('teal'), { at: [80, 136], k: 0.9 }) })],
      [490, 130, 0.98, thought(put(bust('eze', { face: 'smile' }), { at: [0, 66], k: 0.74 }))],
    ],
  },
  'g5w2-p2': {
    says: 'The van is stuck in deep mud; its wheels spin and throw up mud.',
    place: 'road',
    cast: [
      [480, 640, 1.5, emekasVan('worried')],
      [470, 650, 1.6, mudPatch(250, 34)],
      [190, 610, 1.5, splash('mud'), LEFT], [700, 620, 1.3, splash('mud')],
    ],
  },
  'g5w2-p3': {
    says: 'Ada and Obi sing and push the van from behind.',
    place: 'road',
    cast: [
      [800, 600, 1.2, emekasVan('happy')], [760, 610, 1.3, mudPatch(200, 30)],
      [330, 620, 1.35, person('ada', 'reach', { ...PUSHING, face: 'singing' })],
      [150, 710, 1.4, person('obi', 'reach', { ...PUSHING, face: 'singing', lean: 50, tilt: -40, near: { to: [96, -4], hand: 'open', way: 150 }, far: { to: [106, -14], hand: 'open', way: 150 } })],
      [200, 190, 1.3, notes()],
    ],
  },
  'g5w2-p4': {
    says: 'The king beats a drum before the van, and Ada and Emeka dance.',
    place: 'market',
    cast: [
      [800, 560, 0.75, van()],
      [170, 690, 1.4, person('ada', 'dance', { face: 'happy' })],
      [420, 660, 1.15, person('eze', 'cheer', { face: 'happy' })],
      [560, 700, 1.25, drum()],
      [780, 690, 1.12, person('man', 'dance', { face: 'happy' }), LEFT],
      [580, 170, 1.4, notes()],
      [480, 744, 0.8, crowd(11)],
    ],
  },
};
