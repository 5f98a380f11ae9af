/*
 * Holds drawings of household things, clothes and a few others as SVG text, put together from the
 * pen helpers. The parts of a drawing are joined in painting order, so a later part covers an
 * earlier one. Coordinates lie around (0, 0), with y growing downwards, which lets the scene code
 * place, scale and flip a figure as a whole. All the strings are built once, while the module
 * loads.
 */
import {
  ART_INK,
  bothSides,
  box,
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

/**
 * Colours are taken from the shared palette by name. Pink is used just once, in cloth, and is read
 * from PAINT there.
 */
const {
  red,
  orange,
  yellow,
  green,
  sky,
  blue,
  navy,
  purple,
  brown,
  wood,
  sand,
  cream,
  white,
  silver,
  grey,
  coal,
  skin,
} = PAINT;
/**
 * A drop 12 units high and 8 wide about its own middle: the tip is at (0, -6) and the round end is
 * an arc of radius 4 that reaches y = 6. The tap uses it twice, 14 units apart. In these paths a
 * minus sign also separates numbers, so “0-6” means x 0 and y -6.
 */
const DROP = 'M0-6C3-2 4 0 4 2A4 4 0 0 1-4 2C-4 0-3-2 0-6Z';

/**
 * Reordering parts changes the picture: the tin's dark opening lies over its body, the net's
 * threads over the fish, and the fan's white hub over the point where three blades, 120 degrees
 * apart, meet. Parts given to bothSides are written for the right side, with x from 0 upwards. The
 * key box is only a property name, so box(...) within the drawings still calls the pen helper.
 * Keys must differ from those of the other drawing sets, because all sets are spread into one
 * object where a later one wins.
 */
export const HOME_THINGS = {
  chair: [
    bothSides(tube(brown, 5, [10, 8], [11, 24])),
    bothSides(tube(wood, 6, [12, -28], [12, 4])),
    box(wood, -12, -27, 24, 8, 1),
    box(wood, -12, -13, 24, 7, 1),
    shape(wood, 'M-14 1H14L19 10H-19Z'),
    bothSides(tube(wood, 6, [16, 12], [16, 29])),
    box(wood, -19, 8, 38, 6, 2),
  ].join(''),
  mat: [
    bothSides(line('M16.5-7h3.5M18-2.5h3.5M19.5 2h3.5M21 6.5h3.5M22.5 11h3')),
    shape(sand, 'M-15-10H15L23 13H-23Z'),
    bothSides(patch(red, 'M10.5-9H13L20 12H16Z') + patch(green, 'M6.5-9H8.5L13 12H10Z')),
    patch(red, 'M0-7L6.5 1.5 0 10-6.5 1.5Z'),
    patch(yellow, 'M0-2L2.8 1.5 0 5-2.8 1.5Z'),
  ].join(''),
  tin: [
    turned(-30, 10, -20, oval(silver, 10, -20, 14, 6)),
    shape(silver, 'M-17-10V19C-17 28 17 28 17 19V-10Z'),
    shape(yellow, 'M-17-3C-12 3 12 3 17-3V14C12 20-12 20-17 14Z'),
    disc(red, 0, 9, 6),
    line('M-2 3h5', green),
    oval(coal, 0, -10, 17, 6),
  ].join(''),
  pin: [shape(silver, 'M14-19.5L16-18-20 25Z'), disc(red, 16, -20, 4)].join(''),
  tap: moved(
    2,
    -7,
    [
      shape(silver, 'M-26-9H-19V-5H-4V-13H6V-5C18-5 22 1 22 11H12C12 7 10 6 6 6H-19V10H-26Z'),
      tube(red, 6, [-9, -19], [11, -19]),
      line('M1-16V-13'),
      moved(17, 21, shape(blue, DROP)),
      moved(17, 35, shape(blue, DROP)),
    ].join(''),
  ),
  cup: [
    line('M11-7C22-9 22 8 10 7'),
    shape(red, 'M-17-14H12V5C12 11 8 14 4 14H-9C-13 14-17 11-17 5Z'),
    line('M-10-7V2', white),
  ].join(''),
  pot: [
    line('M-10-20q-4-4 0-8M0-20q-4-4 0-8M10-20q-4-4 0-8', grey),
    bothSides(line('M21-2C30-4 30 8 21 6')),
    shape(coal, 'M-22-9H22V8C22 20 14 25 6 25H-6C-14 25-22 20-22 8Z'),
    box(grey, -25, -14, 50, 7, 3.5),
    line('M-14 2V10', silver),
  ].join(''),
  lamp: [
    line('M-15 14C-22-8-18-26 0-26S22-8 15 14'),
    box(red, -7, -22, 14, 7, 2),
    shape(sky, 'M-8-13H8C14-4 14 4 9 11H-9C-14 4-14-4-8-13Z'),
    shape(orange, 'M0-9C6-2 6 8 0 8S-6-2 0-9Z'),
    shape(red, 'M-11 11H11L17 18V25Q17 28 14 28H-14Q-17 28-17 25V18Z'),
  ].join(''),
  fan: [
    tube(grey, 5, [0, 5], [0, 27]),
    shape(coal, 'M-15 30C-14 24 14 24 15 30Z'),
    disc(sky, 0, -11, 19),
    [0, 120, 240]
      .map(angle => turned(angle, 0, -11, shape(blue, 'M0-11C-9-15-8-26 1-26 8-24 6-16 0-11Z')))
      .join(''),
    disc(white, 0, -11, 4),
  ].join(''),
  jar: [
    shape(sky, 'M-12-14H12C18-10 17-6 17-2V19Q17 23 13 23H-13Q-17 23-17 19V-2C-17-6-18-10-12-14Z'),
    patch(orange, 'M-15.5 0H15.5V18Q15.5 21.5 12.5 21.5H-12.5Q-15.5 21.5-15.5 18Z'),
    box(red, -14, -23, 28, 9, 3),
    line('M-9-7V-4', white),
  ].join(''),
  jug: [
    line('M15-12C28-14 28 10 15 10'),
    shape(
      blue,
      'M-23-19L-14-22H15C13-12 18-4 18 8 18 18 14 23 8 23H-8C-14 23-18 18-18 8-18-2-14-8-16-13Z',
    ),
    line('M-9 0C-11 4-11 8-10 12', white),
  ].join(''),
  bag: [
    line('M-6-21C-6-29 6-29 6-21'),
    bothSides(shape(navy, 'M13-15C27-14 27 16 17 18L17 13C22 10 22-8 14-10Z')),
    shape(blue, 'M-17-6C-17-27 17-27 17-6L18 19Q18 24 13 24H-13Q-18 24-18 19Z'),
    line('M-12-7C-11-19 11-19 12-7'),
    box(yellow, -12, 3, 24, 16, 3),
    line('M-12 8H12M6 8v4'),
  ].join(''),
  umbrella: [
    line('M0-25V20C0 27-9 27-9 20'),
    shape(
      red,
      'M-24.5-2C-23.5-29 23.5-29 24.5-2 20-5.5 12.5-5.5 8-2 3.5-5.5-3.5-5.5-8-2-12.5-5.5-20-5.5-24.5-2Z',
    ),
    shape(yellow, 'M-8-2C-7-12.5-3.5-20 0-22.5 3.5-20 7-12.5 8-2 3.5-5.5-3.5-5.5-8-2Z'),
  ].join(''),
  box: [
    shape(brown, 'M-19-6L-12-15H20L14-6Z'),
    shape(sand, 'M-12-15L-10-25H22L20-15Z'),
    [-7, 2, 11].map(x => oval(cream, x + 1, -11, 3.2, 4.2)).join(''),
    [-12, -3, 6].map(x => oval(cream, x, -7, 3.2, 4.2)).join(''),
    shape(sand, 'M-19-6L-12-15-19-20-25.5-11Z'),
    shape(wood, 'M14-6L20-15V13L14 23Z'),
    box(sand, -19, -6, 33, 29),
    shape(sand, 'M14-6L20-15 25.5-7 20 2Z'),
    patch(wood, 'M-6-5H1V8H-6Z'),
  ].join(''),
  cloth: [
    shape(purple, 'M-22-16C-10-22 4-12 18-19 16-6 24 4 22 16 8 24-6 12-21 20-17 8-25-4-22-16Z'),
    [
      [-13, -9],
      [0, -7],
      [11, -8],
      [-6, 2],
      [7, 3],
      [-13, 10],
    ]
      .map(([x, y]) => dot(x!, y!, 3.8, yellow) + dot(x!, y!, 1.7, red))
      .join(''),
    shape(PAINT.pink, 'M22 16C18 12 16 8 16 3 12 10 8 14 2 17.5 9 19 15 20 22 16Z'),
  ].join(''),
  coat: [
    bothSides(
      shape(wood, 'M7-27L15-23C19-12 22-2 23 10L16 11 11-10Z') + line('M15.5 6.5L22.5 5.5'),
    ),
    shape(wood, 'M-7-29H7L12-23 11-2 17 31H-17L-11-2-12-23Z'),
    patch(ART_INK, 'M-5-28H5L0-14Z'),
    line('M0-12V31'),
    bothSides(
      shape(sand, 'M5-30L12-23 8-21 10.5-17 0-9Z') + box(sand, 5.5, 12, 7, 8, 1) + dot(4, -6, 1.5),
    ),
    box(brown, -11.5, -1, 23, 4.5),
    box(yellow, -3, -2, 6, 6.5, 1),
  ].join(''),
  hat: [
    oval(yellow, 0, 7, 24.5, 7),
    shape(
      yellow,
      'M-13.5 6.5C-13.5-9-11.5-15.5-5.5-14.5-2-13.5 2-13.5 5.5-14.5 11.5-15.5 13.5-9 13.5 6.5 7 10-7 10-13.5 6.5Z',
    ),
    shape(red, 'M-14 0C-7 3.5 7 3.5 14 0L13.5 6.5C7 10-7 10-13.5 6.5Z'),
  ].join(''),
  cap: [
    shape(blue, 'M-22 9C-24-12-12-18-2-18S18-12 18 5Z'),
    line('M-2-18C2-10 4-2 3 7'),
    shape(navy, 'M-22 9C-8 5 8 3 18 5 24 6 28 10 27 14 14 10-8 12-20 14-22 13-23 11-22 9Z'),
    disc(navy, -2, -18, 2.5),
  ].join(''),
  net: [
    tube(wood, 3.5, [-24, -27], [-8, -15]),
    shape(white, 'M-9-13C-9 8 0 28 9 28S24 8 24-13Z'),
    shape(orange, 'M2 12C6 5 14 6 17 12 14 17 6 18 2 12L-1 16V8Z'),
    line('M-8-6L16 23M1-8L21 13M11-8L23 3M23-6L1 22M14-8L-4 12M4-8L-7 2', grey),
    oval(red, 7.5, -13, 18, 7),
    oval(white, 7.5, -13, 14, 3.5),
  ].join(''),
  pie: [
    line('M-8-17q-4-4 0-8M8-17q-4-4 0-8', grey),
    shape(wood, `${crimpedEdge()}Q0 23-23 14Z`),
    line('M-14 11A14 14 0 0 1 14 11', brown),
    line('M-6 7l3-4M1 7l3-4', brown),
  ].join(''),
  leg: [
    shape(
      skin,
      'M-18-10L-2-22C10-14 15-8 14 0 13 8 8 13 8 18 15 19 23 20 23 26Q23 29 19 29H-6C-9 21-4 11-3 3-9 1-14-3-18-10Z',
    ),
    line('M17 28v-3M12 28v-2'),
    shape(blue, 'M-24-25L-4-31 6-18-15-1Z'),
  ].join(''),
};

/** The round side of a meat pie, pressed shut with a fork. */
function crimpedEdge(): string {
  // Gives point i of ten on a half circle of radius 23 about (0, 14), from the left end over the
  // top to the right end.
  const at = (i: number) => {
    // The angle falls from pi at i = 0 to 0 at i = 9, in steps of 20 degrees.
    const angle = Math.PI * (1 - i / 9);
    // The sine is subtracted because y grows downwards in SVG. For i = 3 the angle is 120 degrees
    // and the point is “-11.5 -5.9”. One decimal keeps the path short.
    return `${(23 * Math.cos(angle)).toFixed(1)} ${(14 - 23 * Math.sin(angle)).toFixed(1)}`;
  };
  // Nine small arcs join the ten points. Neighbours are about 8 units apart, so a radius of 4.2
  // makes each arc nearly a half circle, and the sweep flag 1 bends it outwards. The path stays
  // open at (23, 14); the pie adds the curve back to (-23, 14) and closes it, so a change to the
  // radius or the centre must be made there too.
  return `M${at(0)}${Array.from({ length: 9 }, (_, i) => `A4.2 4.2 0 0 1 ${at(i + 1)}`).join('')}`;
}
