import { dog } from '../../kit/animals/dog.ts';
import { dez } from '../../kit/animals/friends.ts';
import { put } from '../../kit/pen.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { sun } from '../../kit/things/outdoors.ts';
import { tree } from '../../kit/things/plants.ts';
import { drop, snores, speed, thought } from '../../kit/things/signs.ts';
import { tap } from '../../kit/things/tools.ts';

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g1w4-p1': {
    says: 'Dez the tortoise and a dog start a race to a big tree.',
    place: 'road',
    cast: [
      [850, 540, 1, tree()], [560, 110, 1.2, sun()],
      [170, 690, 1.5, dez({ pose: 'walk', face: 'glad', lean: 8, far: [96, -100], near: [-90, -90] })],
      [410, 560, 0.8, speed()],
      [560, 650, 1.35, dog('run', { mouth: 'open' })],
    ],
  },
  'g1w4-p2': {
    says: 'The dog has stopped to drink at a tap; Dez is far behind on the road.',
    place: 'road',
    cast: [
      [140, 590, 0.62, dez({ pose: 'walk' })],
      [760, 690, 1.75, tap(), LEFT],
      [650, 470, 1.6, drop()], [648, 520, 1.6, drop()], [650, 572, 1.6, drop()],
      [460, 684, 1.65, dog('stand', { mouth: 'lick', tilt: -6 })],
    ],
  },
  'g1w4-p3': {
    says: 'The dog sleeps on the grass and dreams of a slow Dez.',
    place: 'under-tree',
    cast: [
      [450, 680, 1.9, dog('lie', { eyes: 'closed' })],
      [700, 560, 0.9, snores()],
      [720, 210, 1.45, thought([put(dez({ pose: 'walk' }), { at: [10, 62], k: 0.56 })])],
    ],
  },
  'g1w4-p4': {
    says: 'Dez walks past the sleeping dog.',
    place: 'under-tree',
    cast: [
      [250, 600, 1.3, dog('lie', { eyes: 'closed' })],
      [380, 430, 1.1, snores()],
      [640, 690, 1.75, dez({ pose: 'walk', face: 'glad', near: [-84, -90], far: [90, -100] })],
    ],
  },
  'g1w4-p5': {
    says: 'Dez sits under the tree and cheers; the dog comes running too late.',
    place: 'day',
    cast: [
      [690, 600, 1.75, tree()],
      [690, 690, 1.5, dez({ pose: 'sit', face: 'happy', near: [-84, -170], far: [90, -170] })],
      [70, 500, 1, speed()],
      [250, 680, 1.4, dog('run', { eyes: 'wide', mouth: 'open' })],
      [400, 420, 1.4, drop()], [436, 450, 1.2, drop()],
    ],
  },
};
