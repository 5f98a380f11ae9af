/*
 * Holds drawings of sky, plants, food and water as SVG text about (0, 0), with later parts painted
 * over earlier ones. Repeated parts are computed: rays and petals by turning one shape, raindrops,
 * beans and the rings of the web by the functions at the end. Those run while NATURE is being
 * built, which works because function declarations are hoisted; as constants they would not be
 * ready yet. COB is exported apart from NATURE, so other drawings can use it as corn does.
 */
import {
  bothSides,
  disc,
  dot,
  line,
  moved,
  oval,
  PAINT,
  patch,
  shape,
  tube,
  turned,
} from './pen.ts';

const {
  red,
  orange,
  yellow,
  lime,
  green,
  forest,
  sky,
  blue,
  pink,
  brown,
  wood,
  sand,
  cream,
  white,
  silver,
  grey,
} = PAINT;
/**
 * Fills both patches of the puddle, the large one and the small one beside it, so that they look
 * like the same water.
 */
const MUDDY_WATER = '#a08764';

/** A cob of corn in its husk, as the plant bears it and children hold it. */
export const COB = [
  shape(yellow, 'M-7 15C-13-3-7-19 0-19S12-1 4 15Z'),
  line('M-5-9H4M-7-2H6M-7 5H6M-3-15V13M2-15V13', orange),
  shape(lime, 'M-6 20C-14 11-12 2-10-3-6 5-2 9 0 12 2 9 6 4 9-2 11 5 9 15 0 20Z'),
].join('');

/**
 * Turned parts depend on their centre: the sun's eight rays go round (0, 0) in steps of 45
 * degrees, but the flower's six petals go round (0, -12), the middle of the bloom, and the yellow
 * disc there covers their inner ends. In the nest the eggs come after the back rim and before the
 * front, so that they seem to lie inside. A new key here reaches ART_FIGURES only once the
 * catalogue lists it.
 */
export const NATURE = {
  sun: [
    Array.from({ length: 8 }, (_, i) =>
      turned(i * 45, 0, 0, shape(orange, 'M-5.5-20H5.5L0-31Z')),
    ).join(''),
    disc(yellow, 0, 0, 18),
    bothSides(dot(6, -3, 2.2)),
    line('M-7 4Q0 11 7 4'),
  ].join(''),
  tree: [
    shape(brown, 'M-6 8L-7 34-12 41H12L7 34 6 8Z'),
    shape(
      green,
      'M-18 14C-34 14-37-4-26-11-28-26-13-35-4-33 6-45 28-36 25-20 38-15 36 10 20 13 12 19-8 20-18 14Z',
    ),
    line('M-16-12q4-6 9-6M8-20q6-1 9 5M-6 3q5 3 10 0', forest),
  ].join(''),
  hill: [
    shape(lime, 'M2 13.5C6 0 11-5 16-5S23 4 25.5 13.5Z'),
    shape(green, 'M-25.5 13.5C-20 4-14-13.5-3-13.5S13 6 20 13.5Z'),
    patch(sand, 'M-4-12.5C1-9-6-6-5-2S5 3 3 12.6H-4C0 5-9 3-8.5-2S-2-9-4-12.5Z'),
    line('M-15 8l-1-3M-13 8l1-3M8 7l-1-3M10 7l1-3', forest),
  ].join(''),
  cloud: shape(
    white,
    'M-14 13.5A9.5 9.5 0 0 1-16-5.5 10 10 0 0 1-3-10 11 11 0 0 1 16-4.5 9 9 0 0 1 15 13.5Z',
  ),
  rain: [
    line(Array.from({ length: 18 }, (_, i) => raindrop(i % 6, Math.floor(i / 6))).join(''), blue),
    shape(silver, 'M-18-9A7 7 0 0 1-18-23 9 9 0 0 1-4-27 11 11 0 0 1 15-24 7.5 7.5 0 1 1 19-9Z'),
  ].join(''),
  nest: [
    tube(brown, 4.5, [-23, 17], [8, 15], [23, 8]),
    shape(green, 'M14 15C20 13 25 17 25 23 18 24 14 21 14 15ZM21 6C17 1 19-5 24-7 27-2 26 3 21 6Z'),
    oval(brown, -3, -5, 17, 5),
    turned(-12, -8, -8, oval(sky, -8, -8, 4.8, 6.2)),
    turned(12, 2, -8, oval(sky, 2, -8, 4.8, 6.2)),
    shape(
      sand,
      'M-21-6L-25-9-20-9C-12-1 6-1 14-9L19-10 16-5 20-3 15-1 17 4 12 4C10 10 6 11 2 12L-1 14-4 12C-10 12-15 9-17 5L-22 6-19 1-24-1Z',
    ),
    line('M-18-2Q-10 4-1 2M3 2Q9 1 12-2M-13 6Q-4 9 7 6M-22-12l6 5M12-7l5-7', brown),
  ].join(''),
  // Brown, and with a narrow top: an even white oval reads as the letter o.
  egg:
    shape(
      sand,
      'M0-14C6-14 10.5-4 10.5 3 10.5 9.5 6 13.5 0 13.5-6 13.5-10.5 9.5-10.5 3-10.5-4-6-14 0-14Z',
    ) + line('M-5 0Q-5-5-2-8', white),
  apple: [
    line('M0-12Q0-19 5-22'),
    shape(green, 'M2-15C6-23 14-23 18-19 14-12 7-11 2-15Z'),
    shape(
      red,
      'M0-11C8-17 20-13 20 1 20 14 10 22 4 21 1 20-1 20-4 21-10 22-20 14-20 1-20-13-8-17 0-11Z',
    ),
    line('M-13 0Q-13-6-8-7', white),
  ].join(''),
  heart: shape(red, 'M0 20C-14 10-23 1-22-9-21-21-5-23 0-11 5-23 21-21 22-9 23 1 14 10 0 20Z'),
  star: shape(yellow, 'M0-24L7-8.5 24-7 11 5 15 22 0 13-15 22-11 5-24-7-7-8.5Z'),
  log: [
    shape(brown, 'M-3.5-11L1-20H8L6.5-11Z'),
    shape(brown, 'M-15.5-11H16C25-11 25 12.5 16 12.5H-15.5Z'),
    oval(sand, -15.5, 1, 8, 11.5),
    oval(sand, -15.5, 1, 3.5, 6),
    line('M0-2.5H9M-2.5 4.5H12.5'),
  ].join(''),
  leaf: [
    line('M-14 15L-23 24'),
    shape(green, 'M-15 16C-27-8-6-24 24-23 25 7 9 28-15 16Z'),
    line('M-14 15L12-12M-5 6V-7M-5 6H8M4-4V-13M4-4H13', forest),
  ].join(''),
  seed: [
    turned(-14, -12, 9, bean(-12, 9)),
    line('M11 3C13-4 9-7 11-12', green),
    shape(lime, 'M11-11C10-17 15-20 20-19 20-13 16-10 11-11Z'),
    turned(12, 12, 9, bean(12, 9)),
  ].join(''),
  sprout: [
    shape(lime, 'M-1.5 14C-3 6 0 0-1-5H2C3 0 0 6 2 14Z'),
    shape(lime, 'M0-4C-1-12-8-15-15-12-13-5-7-2 0-4ZM1-4C1-14 8-18 15-16 15-8 8-3 1-4Z'),
    shape(brown, 'M-22 21C-16 14-8 13 0 13S16 14 22 21Z'),
    shape(wood, 'M-1 14C-8 17-12 11-8 7-5 5-2 9-1 14ZM2 14C9 17 13 11 9 7 6 5 3 9 2 14Z'),
  ].join(''),
  corn: [
    line('M0 32V-30', green),
    line('M0-24l-6-7M0-24l6-7M0-24v-8', wood),
    shape(
      green,
      'M0 20C-8 4-16 0-25 6-18 10-12 20 0 28ZM0 20C8 4 16 0 25 6 18 10 12 20 0 28ZM0-4C-6-16-14-18-21-13-14-10-10 0 0 6Z',
    ),
    moved(11, -5, COB),
  ].join(''),
  flower: [
    line('M0 4V30', green),
    shape(green, 'M0 28C-12 28-16 20-17 14-8 14-1 18 0 28ZM0 28C12 28 16 20 17 14 8 14 1 18 0 28Z'),
    Array.from({ length: 6 }, (_, i) => turned(i * 60, 0, -12, oval(pink, 0, -23, 6, 7.5))).join(
      '',
    ),
    disc(yellow, 0, -12, 7),
  ].join(''),
  water: [
    shape(blue, 'M-52-16Q-45.5-26-39-16T-26-16-13-16 0-16 13-16 26-16 39-16 52-16V24H-52Z'),
    line(
      'M-42-3q6-7 12 0t12 0M10-3q6-7 12 0t12 0M-18 8q6-7 12 0t12 0M-44 16q6-6 12 0M22 14q6-7 12 0t12 0',
      sky,
    ),
  ].join(''),
  web: [
    // Between two twigs and without its spider, which would be the first thing to be named.
    tube(wood, 4, [-28, -22], [28, -31]),
    tube(wood, 5, [-28, 31], [-27, -29]),
    line(`M0-27V30M-27 0H30M-21-21L21 21M21-21L-21 21${ring(9)}${ring(18)}${ring(27)}`, grey),
  ].join(''),
  moon: shape(yellow, 'M8-24A25 25 0 1 0 20 15 21 21 0 0 1 8-24Z'),
  puddle: [
    patch(
      MUDDY_WATER,
      'M-26 8C-27 1-17 2-11 0-4-4 4 1 11-1 23-3 30 5 21 9 27 15 14 19 5 16-2 23-18 21-15 15-21 15-25 13-26 8Z',
    ),
    patch(MUDDY_WATER, 'M13 22C13 18 24 18 24 21S13 26 13 22Z'),
    line('M-15 7C-13 14 13 14 15 7M-7 6Q0 10 7 6', sky),
    line('M-4 4Q-6-4-12-6M0 4V-8M4 4Q6-4 12-6', blue),
    dot(-16, -6, 2, blue),
    dot(0, -13, 2, blue),
    dot(16, -6, 2, blue),
    dot(-8, -12, 1.6, blue),
    dot(8, -12, 1.6, blue),
  ].join(''),
};

/** One round of a spider's web: threads that sag between the eight spokes. */
function ring(r: number): string {
  // Whole values of i fall on a spoke, halves midway between two spokes; the radius is given
  // separately because the two kinds of point use different ones.
  const at = (i: number, radius: number) => {
    // An eighth of a turn for each step, starting on the right: at(1, 9) is “6.4 6.4”.
    const angle = (i * Math.PI) / 4;
    // Sine and cosine leave tiny remainders at right angles, such as 6e-17 in place of 0; rounding
    // keeps them out of the path.
    return `${(radius * Math.cos(angle)).toFixed(1)} ${(radius * Math.sin(angle)).toFixed(1)}`;
  };
  // Each thread is a curve from one spoke to the next. Its control point lies at three quarters of
  // the radius, which pulls the middle inwards: with r = 27 the thread passes about 22.6 from the
  // centre, where a straight one would pass at 24.9.
  const threads = Array.from({ length: 8 }, (_, i) => `Q${at(i + 0.5, r * 0.75)} ${at(i + 1, r)}`);
  // The eighth thread ends at at(8, r), a full turn from the start, so the ring meets itself
  // without a closing command.
  return `M${at(0, r)}${threads.join('')}`;
}

/**
 * One short slanting stroke. It begins with its own M, so the 18 drops of six columns and three
 * rows can be joined into a single path.
 */
function raindrop(column: number, row: number): string {
  // Odd columns hang 3 units lower and each row moves 1 unit to the left, which breaks up the
  // plain grid. Column 1 in row 2 starts at x = 8.5 - 19 - 2 = -12.5 and y = 24 - 4 + 3 = 23.
  return `M${column * 8.5 - 19 - row} ${row * 12 - 4 + (column % 2) * 3}l-2.5 7`;
}

/**
 * The bean is drawn about its own middle and then moved to (x, y). The seed drawing turns each
 * bean about that same point, so both pairs of numbers must change together or the bean swings out
 * of place.
 */
function bean(x: number, y: number): string {
  return moved(
    x,
    y,
    shape(brown, 'M-11 0C-11-7-5-8-2-5.5Q0-4 2-5.5C5-8 11-7 11 0 11 10-11 10-11 0Z') +
      line('M-2.5-1.5Q0 0 2.5-1.5', cream),
  );
}
