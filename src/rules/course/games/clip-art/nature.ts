import {
  ART_INK,
  bothSides,
  disc,
  dot,
  line,
  moved,
  oval,
  PAINT,
  patch,
  shape,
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
  grey,
} = PAINT;
const DROP = 'M0-7C4-2 5 0 5 2.5A5 5 0 0 1-5 2.5C-5 0-4-2 0-7Z';

/** A cob of corn in its husk, as the plant bears it and children hold it. */
export const COB = [
  shape(yellow, 'M-7 15C-13-3-7-19 0-19S12-1 4 15Z'),
  line('M-5-9H4M-7-2H6M-7 5H6M-3-15V13M2-15V13', orange),
  shape(lime, 'M-6 20C-14 11-12 2-10-3-6 5-2 9 0 12 2 9 6 4 9-2 11 5 9 15 0 20Z'),
].join('');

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
    shape(green, 'M-24.5 13.5C-18 11-13.5-13.5 0-13.5S18 11 24.5 13.5Z'),
    patch(lime, 'M-2-12C5.5-11 3.5-3.5 0 0S-5.5 7-1 12H9C3.5 7 4.5 3.5 7 0 10-5.5 6.5-11.5 0-12Z'),
  ].join(''),
  cloud: shape(
    white,
    'M-14 13.5A9.5 9.5 0 0 1-16-5.5 10 10 0 0 1-3-10 11 11 0 0 1 16-4.5 9 9 0 0 1 15 13.5Z',
  ),
  rain: [-21, -6, 9, 24, -25, -11, 4, 19]
    .map((x, i) => {
      const y = i < 4 ? -14 + (i % 2) * 6 : 10 + (i % 2) * 6;
      return moved(x, y, turned(18, 0, 0, shape(blue, DROP)));
    })
    .join(''),
  nest: [
    turned(-10, -7, -7, oval(cream, -7, -7, 7, 9)),
    turned(10, 7, -7, oval(cream, 7, -7, 7, 9)),
    shape(brown, 'M-23.5-4.5C-16 1 16 1 23.5-4.5 25 23.5-25 23.5-23.5-4.5Z'),
    line(
      'M-17 2.5L-4.5 8M-12.5 12.5L2.5 3.5M-2 12.5L14.5 2.5M6.5 13.5L18 7M-19 0L-23.5-7M19 0L22.5-8',
      sand,
    ),
  ].join(''),
  egg: oval(cream, 0, 0, 10.5, 13.5) + line('M-5-4Q-4-8-1-9', white),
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
  seed: [turned(-55, -10, 6, melonSeed(-10, 6)), turned(15, 10, -1, melonSeed(10, -1))].join(''),
  sprout: [
    line('M0 12V-6', green),
    shape(lime, 'M0-4C-2-18-14-21-24-17-22-6-12 0 0-4Z'),
    shape(lime, 'M0-4C2-18 14-21 24-17 22-6 12 0 0-4Z'),
    shape(brown, 'M-24 20C-20 8-8 10 0 9S20 8 24 20Z'),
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
    line(`M0-30V30M-30 0H30M-21-21L21 21M21-21L-21 21${ring(10)}${ring(19)}${ring(28)}`, grey),
    line('M9 9L3 2M7 12L-1 9M7 15L0 18M9 18L4 25M17 9l6-7M19 12l8-3M19 15l7 3M17 18l5 7'),
    disc(ART_INK, 13, 14, 5),
    disc(ART_INK, 13, 7, 2),
  ].join(''),
  moon: shape(yellow, 'M8-24A25 25 0 1 0 20 15 21 21 0 0 1 8-24Z'),
  puddle: [
    shape(
      brown,
      'M-24.5 2.5C-25-5.5-15.5-4.5-10-8-2.5-12.5 4.5-8 11-9 21.5-10 27-2.5 22.5 2.5 15.5 9 4.5 6.5-4.5 8-14.5 11-23.5 10-24.5 2.5Z',
    ),
    patch(
      sky,
      'M-19 2C-18-2.5-11-2-6.5-4.5-1-7 5.5-4.5 11-4.5 18-4.5 20.5-2 18 0 12.5 4.5 3.5 2.5-4.5 4.5-11.5 6.5-19 6.5-19 2Z',
    ),
    line('M-11 2H-2M4.5-1h5.5', blue),
    oval(brown, 17, 10, 4, 2),
    oval(brown, -16, -11, 2.5, 1.5),
  ].join(''),
};

/** One round of a spider's web: threads that sag between the eight spokes. */
function ring(r: number): string {
  const at = (i: number, radius: number) => {
    const angle = (i * Math.PI) / 4;
    return `${(radius * Math.cos(angle)).toFixed(1)} ${(radius * Math.sin(angle)).toFixed(1)}`;
  };
  const threads = Array.from({ length: 8 }, (_, i) => `Q${at(i + 0.5, r * 0.75)} ${at(i + 1, r)}`);
  return `M${at(0, r)}${threads.join('')}`;
}

function melonSeed(x: number, y: number): string {
  return moved(
    x,
    y,
    shape(cream, 'M0-14C7-5 8 2 7 6A7 7 0 0 1-7 6C-8 2-7-5 0-14Z') +
      line('M0-6C3-1 3.5 3 3 5A3 3 0 0 1-3 5C-3.5 3-3-1 0-6Z', sand),
  );
}
