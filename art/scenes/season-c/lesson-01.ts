/*
 * Stages a day of drumming in the village, then two short tales: several players taking turns at
 * one drum, and a goat who drums with his tail. The seated players come from `atDrum` or
 * `igweAtDrum`, which fix stool, drum and figure to one another, so that a scene moves, scales or
 * turns them as one group. Sound marks, music and a flying cap are mostly separate actors in page
 * positions, and they must be moved by hand when a group moves. The goat is the exception:
 * `goatDrumming` carries its own noise and flutter, so these turn with him.
 */
import type { FourLegActing } from '../../kit/animals/four-legs.ts';
import { goat } from '../../kit/animals/goat.ts';
import { ovals, rays } from '../../kit/form.ts';
import { mark, mirrored, put, shape, solid } from '../../kit/pen.ts';
import { type Acting, person } from '../../kit/people/person.ts';
import { standingDrummer } from '../../kit/people/standing-drummer.ts';
import { LEFT, type Scenes } from '../../kit/scene.ts';
import { flags, openBook } from '../../kit/things/books.ts';
import { yam } from '../../kit/things/food.ts';
import { mat, stool } from '../../kit/things/furniture.ts';
import { chiefCap } from '../../kit/things/hats.ts';
import { drum } from '../../kit/things/instruments.ts';
import { cloud, rainfall, roundHut } from '../../kit/things/outdoors.ts';
import { tree } from '../../kit/things/plants.ts';
import {
  flutter,
  noise,
  notes,
  questionMark,
  snores,
  speed,
  thought,
} from '../../kit/things/signs.ts';

/**
 * The mark of a stroke on the drumhead, shared by four scenes. For Ada's single tap it stands
 * alone; in the other three a `noise` is drawn as well, so its being alone is what makes her tap
 * small. It is not part of the drum: in her scene the drum stands at x 340 + 112 × 2.05, about
 * 570, and the mark is set separately at 620 460. Where the group is turned the other way, as for
 * Obi, the mark needs its own place and turn too.
 */
const BEAT = mark(rays(3, 26, 54, 130, 230), 3.4);
/** On a stool, with the drum between the knees and one hand up. */
const atDrum = (who: 'ada' | 'obi' | 'titi', acting: Acting) => [
  stool(),
  put(drum(), { at: [112, 4], k: 0.75 }),
  person(who, 'sit', {
    near: { at: [74, -118], hand: 'open', way: 84 },
    far: { at: [92, -184], hand: 'open', way: 130 },
    ...acting,
  }),
];
/**
 * A larger seat for a larger sitter. The stool is 1.7 times the size used in `atDrum`, and the
 * drum moves out to match, 112 × 1.7 being about 190. Unlike `atDrum` it sets no hands, so an arm
 * the scene leaves out stays as the sitting pose has it. The figure is listed last and lies over
 * stool and drum. In a scene at x 330 and scale 1.4 the drum stands at 330 + 266 = 596, drawn at
 * 1.05 × 1.4 = 1.47. For the wild drumming `hat: null` takes the cap off, and the scene adds it
 * again in the air.
 */
const igweAtDrum = (acting: Acting) => [
  put(stool(), { k: 1.7 }),
  put(drum(), { at: [190, 4], k: 1.05 }),
  person('igwe', 'sit', acting),
];

/** Under the arm. */
const CARRIED_DRUM = put(drum(), { at: [-20, 92], rot: 62, k: 0.68 });
/** Spread out with its collar at the top: on its side, the sleeves read as loose limbs. */
const COAT = [
  mirrored(
    shape('teal', 'M56-150Q92-146 108-124L156-44L120-28L74-92Z', {
      inside: mark('M148-58L110-42'),
    }),
  ),
  shape('teal', 'M-30-156L30-156L70-146Q80-70 96 0Q0 12-96 0Q-80-70-70-146Z', {
    inside: [
      mark('M0-112L0 8'),
      mirrored(mark('M38-54L68-54L70-26L40-26Z')),
      solid(ovals('12-92 12-62 12-32', 5.5)),
    ],
  }),
  shape('navy', 'M-28-160L28-160L0-114Z'),
  mirrored(shape('cream', 'M26-164L52-146L36-136L42-122L0-108Z')),
];
/** The goat faces away from the drum, which stands under his tail. */
const goatDrumming = (acting: FourLegActing) => [
  put(drum(), { at: [-150, 4], k: 0.8 }),
  goat('stand', acting),
  shape('cream', 'M-66-140Q-120-176-152-114Q-112-134-72-118Z'),
  put(flutter(), { at: [-124, -166], rot: -110, k: 0.8 }),
  put(noise(), { at: [-200, -130], flip: true, rot: -24, k: 0.8 }),
];

// biome-ignore format: one line for each actor
export const SCENES: Scenes = {
  'ph-sc01-drums': {
    says: 'Two men beat big drums in the village square, under flags and beside a heap of yams.',
    place: 'day',
    cast: [
      [0, 20, 1, flags(960)], [480, 480, 0.6, roundHut()],
      [100, 680, 1.15, standingDrummer('papa')], [860, 680, 1.15, standingDrummer('man', 'teal'), LEFT],
      [480, 686, 0.9, yam()], [484, 644, 0.8, yam(), { flip: true, rot: 8 }],
    ],
  },
  'ph-sc01-mat': {
    says: 'Ada and Obi spread a big mat under a tree; a drum stands beside it.',
    place: 'day',
    cast: [
      [420, 490, 1.25, tree(false)], [570, 492, 0.85, drum()],
      [0, 0, 1, shape('red', 'M270 520Q470 450 660 520L740 690Q470 640 190 690Z', { inside: [mark('M300 500L230 690M326 494L264 690M630 500L700 690M604 494L666 690', 9, 'gold'), mark('M340 560L380 530L420 556L465 524L510 556L550 530L590 560M320 630L370 596L415 624L465 592L515 624L560 596L610 630', 4, 'gold')] })],
      [110, 680, 1.45, person('ada', 'bend', { face: 'glad', lean: 26, near: { at: [84, -76], hand: 'fist' }, far: { at: [108, -116], hand: 'fist' } })],
      [820, 690, 1.45, person('obi', 'bend', { face: 'glad', lean: 26, near: { at: [84, -80], hand: 'fist' }, far: { at: [108, -122], hand: 'fist' } }), LEFT],
    ],
  },
  'ph-sc01-welcome': {
    says: 'Ada takes shy Ugo by the hand and points to the mat.',
    place: 'day',
    cast: [
      [760, 690, 0.9, mat(400)], [770, 620, 0.7, openBook()],
      [160, 680, 1.65, person('ugo', 'stand', { face: 'worried', tilt: 10, gaze: [1, 0], far: { at: [70, -130], hand: 'rest' } })],
      [430, 680, 1.65, person('ada', 'stand', { face: 'glad', far: { at: [72, -130], hand: 'rest' }, near: [-66, -62, 'point'] }), LEFT],
    ],
  },
  'ph-sc01-clap': {
    says: 'Ugo claps proudly on the mat, and two children clap with him.',
    place: 'day',
    cast: [
      [480, 706, 1.15, mat(780)],
      [480, 630, 1.6, person('ugo', 'clap', { face: 'happy' })],
      [210, 676, 1.5, person('ada', 'floor', { arms: 'clap', face: 'glad', gaze: [1, -0.6] })],
      [760, 676, 1.5, person('obi', 'floor', { arms: 'clap', face: 'glad', gaze: [1, -0.6] }), LEFT],
      [590, 370, 1, flutter()], [400, 370, 1, flutter(), LEFT],
    ],
  },

  'sc-f1-l01-p1': {
    says: 'The Igwe sits beside a drum and waves.',
    place: 'back-yard',
    cast: [[330, 690, 1.4, igweAtDrum({ face: 'glad', far: [84, 156, 'open'] })]],
  },
  'sc-f1-l01-p3': {
    says: 'Ada sits at the drum and taps it once.',
    place: 'yard',
    cast: [[340, 684, 2.05, atDrum('ada', { gaze: [1, 1], far: [10, 30, 'rest'] })], [620, 460, 1.3, BEAT]],
  },
  'sc-f1-l01-p4': {
    says: 'Obi sits at the drum and beats it with both hands.',
    place: 'yard',
    cast: [[620, 684, 2.05, atDrum('obi', { face: 'glad', gaze: [1, 1] }), LEFT], [270, 460, 1.3, noise(), LEFT], [300, 380, 1.2, BEAT, { rot: -30 }]],
  },
  'sc-f1-l01-p5': {
    says: 'Titi sits at the drum, drums fast and laughs.',
    place: 'yard',
    cast: [[320, 684, 2.05, atDrum('titi', { face: 'happy', tilt: -12, far: { at: [100, -210], hand: 'open', way: 150 } })], [670, 470, 1.6, noise()], [640, 320, 1.5, notes()]],
  },
  'sc-f1-l01-p6': {
    says: 'The Igwe sits down gravely at the drum; Ada watches.',
    place: 'back-yard',
    cast: [[230, 690, 1.35, igweAtDrum({ face: 'thinking', gaze: [1, 1], far: [16, 60, 'rest'] })], [770, 684, 1.35, person('ada', 'coverMouth', { face: 'surprised' }), LEFT]],
  },
  'sc-f1-l01-p7': {
    says: 'The Igwe drums so wildly that his cap flies off.',
    place: 'back-yard', closeUp: [440, 330, 1.25],
    cast: [
      [340, 690, 1.35, igweAtDrum({ face: 'happy', hat: null, lean: 8, tilt: -22, near: { at: [140, -164], hand: 'open', way: 84 }, far: { at: [160, -310], hand: 'open', way: 150 } })],
      [220, 170, 1.5, chiefCap(), { rot: -34 }],
      [710, 490, 2, noise()], [690, 320, 1.6, notes()], [640, 440, 1.2, BEAT],
    ],
  },

  'sc-f2-l01-p1': {
    says: 'Obi beats his drum.',
    place: 'road',
    cast: [[610, 684, 1.75, drum()], [380, 684, 1.9, person('obi', 'hips', { face: 'glad', near: { at: [66, -142], hand: 'open', way: 84 }, far: [84, 140, 'open'] })], [740, 400, 1.4, noise()]],
  },
  'sc-f2-l01-p3': {
    says: 'Obi jogs up a road with his drum.',
    place: 'road',
    cast: [[440, 670, 1.8, person('obi', 'run', { face: 'glad', hugs: put(CARRIED_DRUM, { at: [30, 0] }), near: { to: [26, 74], hand: 'rest', way: 110 }, far: [40, 90, 'rest'] })], [230, 420, 1.6, speed()]],
  },
  'sc-f2-l01-p4': {
    says: 'Obi naps on his coat beside the drum.',
    place: 'road',
    cast: [[870, 610, 1.15, drum()], [210, 696, 1.25, COAT], [530, 676, 1.5, person('obi', 'lie', { face: 'asleep', shadow: false })], [400, 470, 1.7, snores()]],
  },
  'sc-f2-l01-p5': {
    says: 'Obi sits up, holds out a hand and thinks of rain; something taps on the drum.',
    place: 'road',
    cast: [
      [840, 670, 1.3, drum()], [760, 470, 1.4, noise(), { flip: true, rot: -30 }], [850, 470, 1.3, BEAT],
      [210, 696, 1.25, COAT], [440, 690, 1.7, person('obi', 'sitUp', { face: 'thinking', gaze: [0.6, -1], tilt: -12, far: [70, 100, 'open'], shadow: false })],
      [660, 170, 1.3, thought([put(rainfall(100, 50, 26), { at: [-56, 8] }), put(cloud('cloud-dark'), { at: [-10, -18], k: 0.68 }), put(questionMark(), { at: [76, 30], k: 0.8 })])],
    ],
  },
  'sc-f2-l01-p6': {
    says: 'Obi points: a goat taps the drum with his tail.',
    place: 'road', closeUp: [690, 430, 1.5],
    cast: [[720, 676, 1.45, goatDrumming({ eyes: 'happy' })], [140, 684, 1.6, person('obi', 'point', { face: 'surprised', gaze: [1, 0.4] })]],
  },
  'sc-f2-l01-p7': {
    says: 'The goat drums with his tail, and Obi jumps and dances.',
    place: 'road',
    cast: [[240, 676, 1.35, goatDrumming({ looksBack: true, mouth: 'open' }), LEFT], [750, 680, 1.5, person('obi', 'jump', { face: 'happy' }), LEFT], [430, 320, 1.5, notes()]],
  },
};
