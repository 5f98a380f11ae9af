/*
 * Draws the four pictures of one story, keyed by page id. Each scene joins a sentence that tells
 * what is seen, a place for the background, and a cast whose rows give position, size and drawing,
 * with LEFT added for some. The animals come from the kit and take their pose, face and limbs as
 * options, while the wind and the cloths are drawn here. The story hangs on the cloths: a thin one
 * in p2, the folded thick one in the thought of p2 and in the arms of Dez in p3, and the same
 * cloth worn in p4.
 */
import { dez, nneNne } from '../../kit/animals/friends.ts';
import { box } from '../../kit/form.ts';
import { type Drawing, mark, motif, put, scatter, shape, within } from '../../kit/pen.ts';
import { waistUp } from '../../kit/people/bust.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { egg } from '../../kit/things/food.ts';
import { stall } from '../../kit/things/furniture.ts';
import { roundHut } from '../../kit/things/outdoors.ts';
import { flutter, thought } from '../../kit/things/signs.ts';
import { coin } from '../../kit/things/tools.ts';

/**
 * Three open strokes that start at x 0, -30 and -40, so the gust has a ragged left edge. One
 * drawing serves both gusts of p1, at sizes 1.5 and 1.2.
 */
const WIND = mark(
  'M0 0Q80-24 150 0Q190 20 200-8Q204-30 180-28M-30 40Q70 20 180 44M40 78Q110 64 190 84Q224 98 226 72',
  5,
  'straw',
);
/** Folded, 120 wide. */
const THICK_CLOTH: Drawing = [
  shape('royal-red', box(-62, -74, 124, 74, 14), {
    shade: 6,
    inside: [motif('gold', box(-70, -52, 140, 10, 0)), motif('gold', box(-70, -24, 140, 10, 0))],
  }),
  mark('M-62-38L50-38', 3),
];
/** Hangs round the shoulders of a sitting tortoise. */
const THIN_CLOTH: Drawing = shape(
  'glass',
  'M-54-128Q4-146 62-128L74-74Q40-86 10-70Q-30-84-66-66Z',
  { inside: mark('M-30-120L-44-70M6-130L8-74M40-124L54-82', 2) },
);
/**
 * The cloth of THICK_CLOTH unfolded round a sitting tortoise, so its red and gold must change
 * together with those above. The gold bands run from -110 to 110, wider than the cloth, which
 * leaves no gap at its curved sides.
 */
const WARM_CLOTH: Drawing = shape(
  'royal-red',
  'M-60-132Q6-156 68-132C100-90 104-30 92-4Q0 20-84-4C-96-40-90-100-60-132Z',
  {
    shade: 8,
    inside: [
      motif('gold', 'M-110-44Q0-20 110-44L110-30Q0-6-110-30Z'),
      motif('gold', 'M-110-84Q0-60 110-84L110-70Q0-46-110-70Z'),
      mark('M8-140Q22-60 10 20', 3),
    ],
  },
);

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'g6w3-p1': {
    says: 'A cold, dusty wind blows; Dez comes to the hut where his grandmother stands at the door.',
    place: 'fog',
    cast: [
      [100, 140, 1.5, WIND], [420, 90, 1.2, WIND],
      [700, 640, 1.9, roundHut()],
      [690, 670, 1.2, nneNne({ face: 'glad', far: [84, -160] }), LEFT],
      [230, 690, 1.55, dez({ pose: 'walk', face: 'glad', lean: 8, far: [92, -160] })],
    ],
  },
  'g6w3-p2': {
    says: 'Grandmother shivers under a thin cloth; Dez thinks of a thick one.',
    place: 'hut',
    cast: [
      [660, 690, 2, nneNne({ pose: 'sit', face: 'worried', near: [-6, -74], far: [28, -78], hugs: THIN_CLOTH }), LEFT],
      [440, 500, 1.7, flutter(), LEFT], [880, 500, 1.7, flutter()],
      [190, 690, 1.5, dez({ face: 'thinking', far: [40, -136] })],
      [390, 150, 1.15, thought(put(THICK_CLOTH, { at: [0, 34], k: 0.9 }))],
    ],
  },
  'g6w3-p3': {
    says: 'At the market Dez has sold three eggs and buys a thick red cloth with the money.',
    place: 'market',
    cast: [
      [620, 700, 1.4, [within(stall('yellow'), put(waistUp('trader', 'reach', { face: 'glad', far: [60, 90, 'open'] }), { at: [20, -126], k: 0.8, flip: true })), scatter(egg(), '44-130 80-130 116-130')]],
      [230, 690, 1.5, dez({ face: 'happy', far: [100, -150], holdsFar: put(coin(), { at: [16, -10], k: 1 }), near: [14, -70], hugs: put(THICK_CLOTH, { at: [10, -46], k: 0.8 }) })],
    ],
  },
  'g6w3-p4': {
    says: 'Grandmother is warm in the thick red cloth, and Dez sits close beside her.',
    place: 'hut',
    cast: [
      [600, 690, 2.05, nneNne({ pose: 'sit', face: 'happy', near: [-20, -60], far: [30, -60], hugs: WARM_CLOTH }), LEFT],
      [290, 690, 1.75, dez({ pose: 'sit', face: 'happy', far: [86, -110] })],
    ],
  },
};
