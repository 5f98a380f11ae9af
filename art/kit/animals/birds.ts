/*
 * Draws the birds as lists of shapes in which later items lie over earlier ones. hen and cock
 * differ in their tail and comb and hand both to fowl, which builds the rest; duck has its own
 * body, bill and feet but shares the wings. These three end in grounded, which adds the shadow and
 * sets a sitting bird down. chick and bird are simpler, place themselves and have no shadow.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import type { Point } from '../../../src/rules/media/point.ts';
import { bone, fluff, join, oval, ovals } from '../form.ts';
import { go } from '../geometry.ts';
import { darker, lighter } from '../paint.ts';
import { type Drawing, groundShadow, mark, motif, put, shape, solid } from '../pen.ts';
import { eyesAt } from '../people/eyes.ts';
import type { AnimalActing } from './animal-acting.ts';

export type BirdPose = 'stand' | 'run' | 'flap' | 'sit';

/**
 * Joins feathers from one root into a single outline. The measure is made for three directions,
 * with the middle feather longest: a length of 48 gives 41, 48 and 41.
 */
const fan = (root: Point, ways: number[], length: number, r: number) =>
  join(
    ...ways.map((way, i) => bone(root, go(root, way, length - 7 * Math.abs(i - 1)), r * 0.7, r, 3)),
  );

/**
 * The root of the wing is near (0, 0), so `at` sets the shoulder and `rot` swings the wing about
 * it.
 */
const SPREAD =
  'M6 4C14-30-4-72-44-92C-54-92-52-80-44-70C-62-78-70-68-54-52C-72-54-74-42-54-32C-66-28-62-18-44-14C-40 4-12 16 6 4Z';
const spreadWing = (paint: Colour) => [
  shape(paint, SPREAD),
  mark('M-44-70L-22-46M-54-52L-26-32M-54-32L-28-20', 2),
];
/**
 * Unlike the spread wing, this one is drawn where it lies on a fowl's body, so fowl uses it
 * without moving it; the duck and the small bird shift or scale it to fit.
 */
const foldedWing = (paint: Colour) => [
  shape(paint, 'M18-70C4-82-22-74-38-70C-38-62-32-60-28-59C-30-52-24-50-18-50C-8-38 26-44 18-70Z'),
  mark('M-28-59L-8-61M-18-50L-2-53', 2),
];

function claws(pose: BirdPose): Drawing {
  const foot = (x: number, way: number) => {
    // Directions count from 0, straight down, with 90 forwards. A standing leg leans by 5 and its
    // ankle ends about 4 above the ground; a running or flapping one leans by 36 and ends nearly
    // 10 above it.
    const ankle = go([x, -34], way, 30);
    // Two long toes forwards and a short one back. They are measured from the direction of the
    // leg, so the whole foot turns with it.
    const toes = [95, 60, -80].map(toe =>
      bone(ankle, go(ankle, way + toe, toe < 0 ? 8 : 16), 2.2, 1.6),
    );
    return shape('amber', join(bone([x, -36], ankle, 2.6, 2.4), ...toes));
  };
  const apart = pose === 'stand' ? 5 : 36;
  // A sitting bird gets false here, which draws nothing.
  return pose !== 'sit' && [foot(-6, -apart), foot(16, apart)];
}

/** A sitting bird is the standing one without its legs, set down. */
function grounded(bird: Drawing, pose: BirdPose, { shadow }: AnimalActing): Drawing {
  // A flapping bird is in the air and casts no shadow. The bodies of the fowl and the duck reach
  // down to y -28, so moving a sitting bird by 28 rests its belly on the ground.
  return [
    pose !== 'flap' && shadow !== false && groundShadow(0, 55),
    put(bird, { at: [0, pose === 'sit' ? 28 : 0] }),
  ];
}

/**
 * comb scales the comb and the wattle together: 1 for the hen, and 1.6 for the cock, whose wattle
 * grows from 6 by 11 to 9.6 by 17.6.
 */
function fowl(pose: BirdPose, acting: AnimalActing, tail: Drawing, comb: number): Drawing {
  const flaps = pose === 'flap';
  // A flapping bird calls out unless the acting names a mouth. Only 'open' opens the beak; 'lick'
  // leaves it shut.
  const isOpen = (acting.mouth ?? (flaps ? 'open' : 'shut')) === 'open';
  const body =
    'M-52-86C-34-76-4-80 8-98C12-112 12-138 36-138C58-138 60-116 58-102C70-66 52-28 4-28C-34-28-56-54-52-86Z';
  // The far wing, tail, legs, comb and beak come before the body so that it hides their roots.
  // What the bird carries comes before the beak, which then closes over it, and the near wing and
  // eye come last.
  const bird = [
    flaps && put(spreadWing(darker('cat')), { at: [2, -88], rot: 24, k: 0.95 }),
    tail,
    claws(pose),
    put(shape('royal-red', join(oval(-12, -7, 7, 10), oval(0, -13, 7, 12), oval(12, -8, 7, 9))), {
      at: [35, -134],
      k: comb,
    }),
    shape('royal-red', oval(56, -100, 6 * comb, 11 * comb)),
    put(acting.inMouth, { at: [76, -114] }),
    shape(
      'amber',
      isOpen ? 'M54-126L78-126L60-116L74-106L54-108Z' : 'M54-124Q70-122 77-114Q66-108 54-109Z',
    ),
    shape('clay', body, {
      shade: 7,
      inside: [
        motif('amber', 'M0-150L70-150L70-92L56-82L48-92L38-80L30-92L16-84L14-96L0-96Z'),
        motif('cream', ovals('36-66 46-76 44-56 28-48 12-38', 2.6)),
      ],
    }),
    flaps ? put(spreadWing('cat'), { at: [-2, -66], rot: -22 }) : foldedWing('cat'),
    eyesAt(acting.eyes ?? 'open', [40], -119, acting.gaze, 7),
  ];
  return grounded(bird, pose, acting);
}

export function hen(pose: BirdPose = 'stand', acting: AnimalActing = {}): Drawing {
  // Directions near -180 point up and near -90 straight back, so the tail stands up at rest and is
  // lowered behind the bird when it flaps.
  const tail =
    pose === 'flap'
      ? fan([-36, -48], [-92, -68, -44], 42, 8)
      : fan([-38, -72], [-162, -134, -104], 48, 9);
  return fowl(pose, acting, shape('wood-dark', tail), 1);
}

export function cock(pose: BirdPose = 'stand', acting: AnimalActing = {}): Drawing {
  const sickle = 'M6 6C0-70-66-92-84-30C-58-58-26-44-12 10Z';
  // Three copies of one feather, each turned 30 further and smaller than the last: rot 14, -16,
  // -46 at k 1.1, 0.94, 0.78. The smallest lies on top.
  const tail = (['navy', 'teal', 'leaf'] as const).map((paint, i) =>
    put(shape(paint, sickle), { at: [-38, -76], rot: 14 - i * 30, k: 1.1 - i * 0.16 }),
  );
  return fowl(pose, acting, tail, 1.6);
}

export function duck(pose: BirdPose = 'stand', acting: AnimalActing = {}): Drawing {
  const apart = pose === 'stand' ? 0 : 30;
  // The foot hangs from its hip at (0, 0) and is 36 long, so from y -36 an unturned one just
  // reaches the ground.
  const foot = (x: number, rot: number) =>
    put(shape('orange', 'M-3 0L3 0L3 24L28 26L22 31L27 36L-4 34Z'), { at: [x, -36], rot });
  const body =
    'M-72-92C-46-76-10-88 16-84C24-96 12-104 12-122C14-156 64-156 64-122C64-108 52-102 52-90C78-60 54-28 4-28C-40-28-66-50-72-92Z';
  const bird = [
    pose !== 'sit' && [foot(16, -apart), foot(-14, apart)],
    put(acting.inMouth, { at: [98, -112] }),
    shape(
      'orange',
      acting.mouth === 'open'
        ? 'M56-130Q76-128 96-138Q102-126 66-117Q92-112 92-102Q70-102 54-110Z'
        : 'M58-130Q72-120 96-122Q104-108 56-108Z',
    ),
    shape('white', body, { shade: 7 }),
    pose === 'flap'
      ? put(spreadWing('cream'), { at: [-2, -62], rot: -14 })
      : put(foldedWing('cream'), { at: [0, 10], k: 1.15 }),
    eyesAt(acting.eyes ?? 'open', [43], -127, acting.gaze, 7),
  ];
  return grounded(bird, pose, acting);
}

/**
 * Of the acting only the mouth and the eyes have an effect, and the eye is a plain dot unless it
 * is 'closed'. The down ends about 9 above the ground, so sitting moves the chick 10 lower.
 */
export function chick(
  pose: 'stand' | 'flap' | 'sit' = 'stand',
  acting: AnimalActing = {},
): Drawing {
  const bird = [
    pose !== 'sit' && mark('M-6-12L-7 0L1 0M7-12L8 0L16 0', 3, darker('orange')),
    shape(
      'orange',
      acting.mouth === 'open' ? 'M24-58L40-58L29-51L37-44L24-45Z' : 'M25-57L39-51L25-45Z',
    ),
    shape('yellow', join(fluff(0, -29, 24, 20, 11, 0.1), oval(11, -52, 17))),
    pose === 'flap'
      ? shape('amber', 'M0-30Q-8-58-24-58Q-24-34-8-26Z')
      : mark('M4-31Q0-16-14-28', 2.2),
    acting.eyes === 'closed' ? mark('M11-54Q16-49 21-54', 2.2) : solid(oval(16, -54, 3.4)),
  ];
  return put(bird, { at: [0, pose === 'sit' ? 10 : 0] });
}

/** A small bird of the bush. */
export function bird(
  pose: 'stand' | 'flap' = 'stand',
  acting: AnimalActing = {},
  paint: Colour = 'blue',
): Drawing {
  return [
    pose === 'stand' && mark('M-4-18L-6 0L4 0M8-18L8 0L18 0', 3),
    shape(darker(paint), 'M-22-40L-70-34L-62-26L-66-16L-18-24Z'),
    put(acting.inMouth, { at: [56, -58] }),
    shape(
      'amber',
      acting.mouth === 'open' ? 'M38-68L58-70L44-60L55-52L38-53Z' : 'M38-67L58-59L38-53Z',
    ),
    shape(paint, 'M-32-32C-14-42 0-48 4-64C10-86 44-80 42-56C42-10-12-4-32-32Z', {
      inside: motif('gold', oval(28, -26, 22, 22)),
    }),
    put(
      pose === 'flap'
        ? put(spreadWing(lighter(paint)), { at: [0, -60] })
        : foldedWing(lighter(paint)),
      { at: [0, 0], k: 0.64 },
    ),
    eyesAt(acting.eyes ?? 'open', [27], -63, acting.gaze, 5.5),
  ];
}
