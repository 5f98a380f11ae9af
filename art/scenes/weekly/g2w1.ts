import { hen } from '../../kit/animals/birds.ts';
import { cat } from '../../kit/animals/cat.ts';
import { dez } from '../../kit/animals/friends.ts';
import { put, scatter, within } from '../../kit/pen.ts';
import { person } from '../../kit/people/person.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { egg } from '../../kit/things/food.ts';
import { cap } from '../../kit/things/hats.ts';
import { nest } from '../../kit/things/nest.ts';
import { flutter, questionMark, speed, thought } from '../../kit/things/signs.ts';

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g2w1-p1': {
    says: 'Dez finds a blue cap on the road and wonders whose it is.',
    place: 'road',
    cast: [
      [330, 690, 2.1, dez({ face: 'thinking', gaze: [1, 0.5], near: [-62, -60], far: [104, -110], holdsFar: put(cap(), { at: [22, 4], k: 0.82 }) })],
      [730, 250, 2.2, questionMark()],
    ],
  },
  'g2w1-p2': {
    says: 'The cat has the cap on; it hangs down over the whole head.',
    place: 'road',
    cast: [
      [430, 690, 3.1, [cat('sit', { eyes: 'wide' }), put(cap(), { at: [6, -96], k: 1.12, rot: 6 })]],
      [690, 380, 1.8, flutter()],
      [850, 690, 1.2, dez({ face: 'happy' }), LEFT],
    ],
  },
  'g2w1-p3': {
    says: 'The hen pecks at the cap, which lies upside down; she thinks of a nest with eggs.',
    place: 'road',
    cast: [
      [330, 690, 2.1, hen('stand', { mouth: 'open', gaze: [1, 1] }), { rot: 30 }],
      [664, 616, 1.6, cap(), { rot: 180 }],
      [700, 200, 1.4, thought(put(within(nest(), scatter(egg(), '-30-40 0-44 30-40')), { at: [0, 34], k: 0.8 }))],
    ],
  },
  'g2w1-p4': {
    says: 'Obi wears the cap, which fits him, and thanks Dez.',
    place: 'road',
    cast: [
      [120, 500, 1, speed()],
      [340, 690, 1.75, person('obi', 'reach', { face: 'happy', hat: cap() })],
      [740, 690, 1.6, dez({ face: 'happy', near: [-80, -150], far: [84, -130] }), LEFT],
    ],
  },
};
