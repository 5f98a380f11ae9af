/*
 * Builds a table of small pictures, keyed by word, as filled SVG paths in a 100 by 100 box. A part
 * pairs a tone with an outline, which is a function from a growth to path data, so one outline
 * gives both the coloured area and the larger dark shape behind it. Parts pass through `edged` or
 * `marks`, and their results are spread into one list that runs from back to front. The table is
 * built while the module loads, so the constants it uses have to stand above it, while the
 * function declarations may stand below.
 */
import { block, circle, corners, crescent, hoop, type Outline, oval } from './outlines.ts';

export type PictureTone = 'ink' | 'gold' | 'red' | 'blue' | 'brown' | 'cream' | 'green';

/**
 * No stroke is stored. A dark edge is a separate, slightly larger ink shape that comes earlier in
 * the list.
 */
export interface PictureShape {
  /** SVG path data in a box of 100 by 100, to be filled with the tone. */
  readonly d: string;
  readonly tone: PictureTone;
}

export interface SimplePicture {
  /** The word with its article, for reading out. */
  readonly label: string;
  /**
   * The order matters: an ink silhouette comes before its tones, and details come after the area
   * they lie on. Sorting or merging the list would hide parts.
   */
  readonly shapes: readonly PictureShape[];
}

/**
 * Holds the outline as a function and not as finished path data, because `edged` needs it at two
 * sizes.
 */
type Part = readonly [tone: PictureTone, outline: Outline];

/**
 * The growth of a silhouette, in units of the box. A part needs about this much room to the
 * border, or its dark edge is cut off.
 */
const EDGE = 3.5;

/** Parts that lie on one dark silhouette, so that they stand out on a weak projector. */
function edged(...parts: Part[]): PictureShape[] {
  // All outlines of one call become a single ink path, so parts that touch share one edge with no
  // dark line between them, as the cabin and body of the car do. Parts in separate calls each get
  // their own edge, which then shows where the later one overlaps. The strings are joined without
  // a separator, so each outline has to start with its own absolute move.
  const silhouette = parts.map(([, outline]) => outline(EDGE)).join('');
  // The tones go on top at their true size, which leaves the grown rim of the silhouette visible
  // around them.
  return [{ d: silhouette, tone: 'ink' }, ...marks(...parts)];
}

function marks(...parts: Part[]): PictureShape[] {
  // Growth 0 and no silhouette: for details inside an area that already has its edge.
  return parts.map(([tone, outline]) => ({ d: outline(0), tone }));
}

/**
 * The widest line stays at y 58 while the rest moves outwards. With growth 3.5 the top goes from
 * 12 to 8.5 and the right side from 79 to 82.5; the arc then spans 58 + 7 = 65 back to 17.5, where
 * the left curve starts. A change to one number needs the matching change in the others, or the
 * path no longer meets.
 */
const egg: Outline = grow =>
  `M50 ${12 - grow}C${68 + grow} ${12 - grow} ${79 + grow} 38 ${79 + grow} 58` +
  `a${29 + grow} ${29 + grow} 0 0 1 ${-58 - 2 * grow} 0C${21 - grow} 38 ${32 - grow} ${12 - grow} 50 ${12 - grow}Z`;

/**
 * Each repeat is a crest and a trough of 11.5, so four of them run 92 wide, from x 4 to 96. The
 * way back, 7 lower, bends the same way at each place, which keeps the band equally thick.
 */
const waves: PictureShape = {
  d: `M4 86${'q5.75-8 11.5 0t11.5 0'.repeat(4)}v7${'q-5.75 8-11.5 0t-11.5 0'.repeat(4)}Z`,
  tone: 'blue',
};

/**
 * Four arcs of 12, so the line is 48 wide; `t` mirrors the bend each time. The number of arcs has
 * to be even, because the way back starts with a downward bend and must follow the last arc of the
 * way out.
 */
const SCRIBBLE = 'q6-12 12 0t12 0 12 0 12 0';
const SCRIBBLE_BACK = 'q-6 12-12 0t-12 0-12 0-12 0';

function wheels(...places: number[]): PictureShape[] {
  // Takes the x of each wheel. The ink circles also pass through `edged`, which makes them a
  // little larger, and all the cream hubs follow after all the tyres.
  return [
    ...edged(...places.map(x => ['ink', circle(x, 73, 9)] as const)),
    ...marks(...places.map(x => ['cream', circle(x, 73, 5)] as const)),
  ];
}

/** Eight pointed rays about the middle. */
function rays(): Outline[] {
  return Array.from({ length: 8 }, (_, i) => {
    // Angles count in eighths of a turn, clockwise from the top: `at(0, 45)` is (50, 5) and `at(2,
    // 45)` is (95, 50).
    const at = (eighths: number, r: number) => {
      const angle = (eighths * Math.PI) / 4;
      return [50 + r * Math.sin(angle), 50 - r * Math.cos(angle)] as const;
    };
    // The base corners lie 0.4 of a step to either side, which leaves a gap between neighbouring
    // rays. They sit at radius 20 so that the sun's disc of radius 21 covers them.
    return corners(at(i - 0.4, 20), at(i, 45), at(i + 0.4, 20));
  });
}

/**
 * `satisfies` checks every entry but keeps the exact keys, from which the type of the ids below is
 * derived. A plain type annotation would widen them to `string`.
 */
export const PICTURE_SHAPES = {
  sun: {
    label: 'the sun',
    shapes: [
      ...edged(...rays().map(ray => ['gold', ray] as const)),
      ...edged(['gold', circle(50, 50, 21)]),
    ],
  },
  cup: {
    label: 'a cup',
    shapes: [
      ...edged(['red', hoop(72, 50, 17, 9)]),
      ...edged(['red', block(16, 24, 54, 56, 10)]),
      ...marks(['cream', block(25, 34, 6, 26, 3)]),
    ],
  },
  hat: {
    label: 'a hat',
    shapes: [
      ...edged(['gold', oval(50, 70, 42, 12)]),
      ...edged(['gold', block(27, 24, 46, 46, 12)]),
      ...marks(['red', block(27, 54, 46, 13)]),
    ],
  },
  bed: {
    label: 'a bed',
    shapes: [
      ...edged(['brown', block(8, 24, 8, 58, 3)], ['brown', block(84, 44, 8, 38, 3)]),
      ...edged(['cream', block(18, 40, 24, 14, 6)]),
      ...edged(['blue', block(16, 52, 68, 18, 3)]),
      ...marks(['cream', block(16, 52, 20, 18, 3)]),
    ],
  },
  pen: {
    label: 'a pen',
    shapes: [
      ...edged(['gold', corners([17, 77], [23, 66], [28, 71])]),
      ...edged(['blue', corners([24, 64], [78, 10], [84, 16], [30, 70])]),
      ...marks(['cream', corners([59, 29], [62, 26], [68, 32], [65, 35])]),
      ...marks(['ink', corners([84, 17], [90, 23], [70, 43], [67, 40], [84, 23], [81, 20])]),
      { d: `M8 84${SCRIBBLE}v6${SCRIBBLE_BACK}Z`, tone: 'blue' },
    ],
  },
  egg: { label: 'an egg', shapes: edged(['cream', egg]) },
  bus: {
    label: 'a bus',
    shapes: [
      ...edged(['gold', block(6, 20, 88, 52, 8)]),
      ...marks(
        ...[12, 33, 54, 75].map(x => ['blue', block(x, 28, 15, 16, 2)] as const),
        ['ink', block(6, 50, 88, 4)],
        ['ink', block(6, 58, 88, 4)],
      ),
      ...wheels(28, 72),
    ],
  },
  drum: {
    label: 'a drum',
    shapes: [
      ...edged(['red', corners([12, 30], [88, 30], [78, 84], [22, 84])]),
      ...marks(
        ['gold', corners([14, 34], [20, 34], [38, 80], [32, 80])],
        ['gold', corners([50, 34], [56, 34], [38, 80], [32, 80])],
        ['gold', corners([44, 34], [50, 34], [68, 80], [62, 80])],
        ['gold', corners([80, 34], [86, 34], [68, 80], [62, 80])],
      ),
      ...edged(['cream', oval(50, 28, 38, 12)]),
    ],
  },
  clock: {
    label: 'a clock',
    shapes: [
      ...edged(['red', circle(50, 50, 41)]),
      ...edged(['cream', circle(50, 50, 31)]),
      ...marks(
        ['ink', block(47, 27, 6, 26, 3)],
        ['ink', block(47, 47, 21, 6, 3)],
        ...(
          [
            [50, 23],
            [77, 50],
            [50, 77],
            [23, 50],
          ] as const
        ).map(([x, y]) => ['ink', circle(x, y, 2)] as const),
      ),
    ],
  },
  sock: {
    label: 'a sock',
    shapes: [
      ...edged(
        ['cream', corners([48, 8], [76, 8], [76, 58], [48, 52])],
        ['cream', corners([48, 50], [70, 71], [38, 90], [22, 68])],
        ['red', circle(62, 58, 14.5)],
        ['red', circle(29, 79, 14)],
      ),
      ...marks(
        ['cream', corners([48, 40], [72, 40], [58, 56], [56, 76], [46, 85], [29, 63], [48, 50])],
        ...[8, 22, 36].map(y => ['red', block(48, y, 28, 7)] as const),
      ),
    ],
  },
  boat: {
    label: 'a boat',
    shapes: [
      ...edged(['brown', block(45, 10, 5, 54)]),
      ...edged(['gold', corners([54, 12], [84, 54], [54, 54])]),
      ...edged(['cream', corners([41, 24], [41, 54], [18, 54])]),
      ...edged(['red', corners([10, 64], [90, 64], [78, 86], [22, 86])]),
      waves,
    ],
  },
  tree: {
    label: 'a tree',
    shapes: [
      ...edged(['brown', corners([43, 56], [57, 56], [62, 92], [38, 92])]),
      ...edged(
        ['green', circle(30, 44, 19)],
        ['green', circle(70, 44, 19)],
        ['green', circle(50, 28, 21)],
        ['green', circle(50, 50, 16)],
      ),
    ],
  },
  moon: { label: 'the moon', shapes: edged(['gold', crescent(46, 54, 38, 24, 31)]) },
  fish: {
    label: 'a fish',
    shapes: [
      ...edged(['gold', corners([66, 50], [92, 28], [92, 72])]),
      ...edged(['gold', corners([38, 32], [54, 16], [62, 34])]),
      ...edged(['red', oval(42, 50, 34, 22)]),
      ...marks(['cream', circle(24, 45, 6)], ['ink', circle(23, 45, 3)]),
    ],
  },
  star: {
    label: 'a star',
    shapes: edged(['gold', starOutline()]),
  },
  ship: {
    label: 'a ship',
    shapes: [
      ...edged(['red', block(38, 20, 10, 24)], ['red', block(56, 20, 10, 24)]),
      ...edged(['cream', block(26, 40, 50, 20, 2)]),
      ...marks(
        ['blue', circle(36, 50, 4)],
        ['blue', circle(51, 50, 4)],
        ['blue', circle(66, 50, 4)],
      ),
      ...edged(['brown', corners([6, 58], [94, 58], [82, 86], [18, 86])]),
      waves,
    ],
  },
  ring: {
    label: 'a ring',
    shapes: [
      ...edged(['gold', hoop(50, 62, 28, 19)]),
      ...edged(['blue', corners([38, 10], [62, 10], [72, 22], [50, 42], [28, 22])]),
    ],
  },
  box: {
    label: 'a box',
    shapes: [
      ...edged(['brown', corners([14, 38], [50, 48], [50, 90], [14, 78])]),
      ...edged(['gold', corners([50, 48], [86, 38], [86, 78], [50, 90])]),
      ...edged(['cream', corners([14, 38], [50, 28], [86, 38], [50, 48])]),
    ],
  },
  car: {
    label: 'a car',
    shapes: [
      ...edged(
        ['red', corners([30, 24], [62, 24], [78, 50], [18, 50])],
        ['red', block(6, 46, 88, 26, 9)],
      ),
      ...marks(
        ['blue', corners([33, 30], [45, 30], [45, 46], [26, 46])],
        ['blue', corners([51, 30], [59, 30], [69, 46], [51, 46])],
        ['gold', circle(88, 56, 4)],
      ),
      ...wheels(28, 72),
    ],
  },
} as const satisfies Record<string, SimplePicture>;

/**
 * `Object.keys` is typed as `string[]`, hence the cast. The ids come in the order in which the
 * table lists them.
 */
export const PICTURE_SHAPE_IDS = Object.keys(PICTURE_SHAPES) as (keyof typeof PICTURE_SHAPES)[];

function starOutline(): Outline {
  const points = Array.from({ length: 10 }, (_, i) => {
    // Ten points in steps of 36 degrees, tips at radius 41 and notches at 18 in turn, starting
    // with a tip at the top.
    const [angle, r] = [(i * Math.PI) / 5, i % 2 ? 18 : 41];
    // The centre is at y 53 because a five-pointed star reaches less far down than up: this one
    // spans about 12 to 86, which is nearly central in the box.
    return [50 + r * Math.sin(angle), 53 - r * Math.cos(angle)] as const;
  });
  return corners(...points);
}
