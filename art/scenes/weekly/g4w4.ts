/*
 * Shows a boat trip from calm water through a storm to the bank. A scene fills the boat with crew
 * and any water, onWater lays the river over the hull, and the cast row scales the whole. Waves
 * passed in with the crew come after them and so cover their legs; in p3 they lie at y -104
 * instead of -112, so the water has sunk a little.
 */
import { dez, ugoTheEagle } from '../../kit/animals/friends.ts';
import { box } from '../../kit/form.ts';
import { arrange, type Drawing, mark, put, scatter, shape, tint, within } from '../../kit/pen.ts';
import type { Scenes } from '../../kit/scene.ts';
import { nearBank } from '../../kit/things/brookside.ts';
import { jug } from '../../kit/things/kitchen.ts';
import { cloud, rainfall } from '../../kit/things/outdoors.ts';
import { tree } from '../../kit/things/plants.ts';
import { drop, splash } from '../../kit/things/signs.ts';
import { boat, sail, waves } from '../../kit/things/vehicles.ts';

/**
 * Drawn in scene measures, so it belongs at 0, 0 with scale 1. The tint goes 10 past the edges of
 * a 960 by 720 picture. Clouds come after the rain to hide its upper end, and in p2 the boat
 * follows all this, so it is not darkened.
 */
const STORM: Drawing = [
  tint('navy', box(-10, -10, 980, 740, 0), 0.34),
  put(rainfall(980, 400, 72), { at: [0, 120] }),
  arrange([
    [200, 90, 1.7, cloud('rain-cloud-dark')],
    [520, 70, 1.4, cloud('rain-cloud')],
    [820, 96, 1.8, cloud('rain-cloud-dark')],
  ]),
];
/**
 * These offsets also decide where things outside the boat must lie. In p3 the near hand of Dez
 * falls at x 560 + 1.6 * (-90 - 0.9 * 116) = 249 and y 410, and the jug is a separate row at 236,
 * 420; move one and the other must follow.
 */
const crew = (d: Drawing, u: Drawing): Drawing => [
  put(d, { at: [-90, -34], k: 0.9 }),
  put(u, { at: [120, -34], k: 0.9 }),
];
/**
 * The waves come last so that the hull seems to sit in the river and not on it.
 */
const onWater = (inBoat: Drawing): Drawing => [
  within(boat(), inBoat),
  put(waves(640), { at: [0, -22] }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g4w4-p1': {
    says: 'Dez the tortoise and Ugo the eagle sail on the river.',
    place: 'river',
    cast: [[470, 680, 1.5, onWater([put(sail(), { at: [10, -40], k: 0.95 }), crew(dez({ face: 'happy', shadow: false }), ugoTheEagle({ face: 'glad', shadow: false }))])]],
  },
  'g4w4-p2': {
    says: 'In a storm the rain fills the boat, and the two stand in the water.',
    place: 'river',
    cast: [
      [0, 0, 1, STORM],
      [480, 690, 1.6, onWater([crew(dez({ face: 'scared', shadow: false, near: [-80, -150], far: [86, -150] }), ugoTheEagle({ face: 'scared', near: 60, far: 60, shadow: false })), put(waves(460), { at: [0, -112] }), scatter(drop(), '-180-160 20-170 220-160')])],
    ],
  },
  'g4w4-p3': {
    says: 'Dez scoops the water out of the boat with a jug.',
    place: 'river',
    cast: [
      [560, 680, 1.6, onWater([crew(dez({ face: 'puffing', shadow: false, near: [-116, -150], far: [60, -90], lean: -6 }), ugoTheEagle({ face: 'happy', near: 110, far: 110, shadow: false })), put(waves(440), { at: [30, -104] })])],
      [236, 420, 1.5, jug(), { rot: -100 }],
      [170, 440, 1.3, shape('water', 'M-10-30Q-60-20-62 40L-66 190L-26 190L-22 50Q-20 20 6 14Z')],
      [110, 690, 1.3, splash()],
    ],
  },
  'g4w4-p4': {
    says: 'On land Dez ties the boat to a green tree with a rope.',
    place: 'river',
    cast: [
      [0, 0, 1, nearBank()],
      [270, 600, 1.5, tree(false)],
      [720, 690, 0.95, onWater(put(ugoTheEagle({ face: 'happy', near: 100, shadow: false }), { at: [40, -34], k: 1.1 }))],
      [0, 0, 1, [mark('M270 510Q360 620 470 590', 8, 'straw'), shape('straw', box(232, 490, 78, 13, 5)), shape('straw', box(232, 505, 78, 13, 5))]],
      [120, 690, 1.35, dez({ face: 'glad', far: [92, -132], near: [-50, -70] })],
    ],
  },
};
