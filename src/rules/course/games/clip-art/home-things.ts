import {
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
const DROP = 'M0-6C3-2 4 0 4 2A4 4 0 0 1-4 2C-4 0-3-2 0-6Z';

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
    line('M-16-8h-3.5M-18-2.5h-3.5M-19 2.5h-3.5M-20.5 8h-3.5M-21.5 13.5h-2.5'),
    shape(red, 'M-13.5-13.5H15.5L8 13.5H-20.5Z'),
    patch(yellow, 'M-6.5-12H-1L-7 12H-12.5Z'),
    patch(green, 'M3.5-12H8L2 12H-2.5Z'),
    shape(red, 'M15.5-13.5C22.5-16 26-9 21.5-6.5L14.5 13.5C12.5 18 4.5 17 8 12.5Z'),
    line('M19-9C15.5-11 14.5-5.5 18-5.5'),
  ].join(''),
  tin: [
    turned(-30, 10, -20, oval(silver, 10, -20, 14, 6)),
    shape(silver, 'M-17-10V19C-17 28 17 28 17 19V-10Z'),
    shape(yellow, 'M-17-3C-12 3 12 3 17-3V14C12 20-12 20-17 14Z'),
    disc(red, 0, 9, 6),
    line('M-2 3h5', green),
    oval(coal, 0, -10, 17, 6),
  ].join(''),
  pin: [
    shape(silver, 'M4-9L8-6-17 23Z'),
    disc(red, 10, -12, 9),
    line('M6-14Q7-17 10-17', white),
  ].join(''),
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
    line('M-11-9C-11-29 11-29 11-9'),
    shape(red, 'M-20-10H20L24 20Q24 24 20 24H-20Q-24 24-24 20Z'),
    shape(yellow, 'M-20-10H20L21 3Q0 13-21 3Z'),
    disc(red, 0, 6, 4),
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
    shape(sand, 'M-20-3.5L-15.5-19H15.5L20-3.5Z'),
    [-12.5, 0, 12.5].map(x => oval(cream, x, -5.5, 5.5, 7)).join(''),
    [-13.5, 0, 13.5].map(x => oval(cream, x, 1, 6.5, 7.5)).join(''),
    shape(wood, 'M-23.5 2Q-17 7-13.5 7T-3.5 2H3.5Q7 7 13.5 7T23.5 2L20.5 17H-20.5Z'),
  ].join(''),
  cloth: [
    line('M-24.5-19H24.5'),
    shape(purple, 'M-19-19H19V18Q12.5 23.5 6.5 18T-6.5 18-19 18Z'),
    [
      [-11, -8],
      [11, -8],
      [0, 1],
      [-11, 10],
      [11, 10],
    ]
      .map(([x, y]) => dot(x!, y!, 4.5, yellow) + dot(x!, y!, 2, red))
      .join(''),
    bothSides(box(sand, 11, -23.5, 4.5, 8, 1)),
  ].join(''),
  coat: [
    bothSides(shape(red, 'M8-24L18-18 25 12 16 15 11-4Z')),
    shape(red, 'M-8-25H8L13-20V27H-13V-20Z'),
    line('M0-14V27'),
    shape(yellow, 'M-8-26L0-14-7-9-12-22ZM8-26L0-14 7-9 12-22Z'),
    dot(4.5, -3, 2),
    dot(4.5, 6, 2),
    dot(4.5, 15, 2),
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
    tube(wood, 5, [-24, 28], [-2, 2]),
    shape(sky, 'M-9-6C-2 14 14 24 24 18 26 8 22-8 16-22Z'),
    line('M-2-8L17 18M5-13L23 8M11-18L23-4M-4 2L18-13M2 11L21-1M10 17L23 9'),
    turned(-32, 3, -13, oval(white, 3, -13, 16, 7)),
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
  const at = (i: number) => {
    const angle = Math.PI * (1 - i / 9);
    return `${(23 * Math.cos(angle)).toFixed(1)} ${(14 - 23 * Math.sin(angle)).toFixed(1)}`;
  };
  return `M${at(0)}${Array.from({ length: 9 }, (_, i) => `A4.2 4.2 0 0 1 ${at(i + 1)}`).join('')}`;
}
