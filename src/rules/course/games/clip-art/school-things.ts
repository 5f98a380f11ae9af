import {
  ART_INK,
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

const { red, orange, yellow, green, sky, blue, purple, brown, wood, sand, cream, white, silver } =
  PAINT;

export const SCHOOL_THINGS = {
  pen: [
    line('M-25 21q-4 4 0 6t6-2 5 3 7-3 6 3 7-2', blue),
    turned(
      45,
      0,
      0,
      [
        shape(silver, 'M-4.5 12H4.5L1 22H-1Z'),
        box(white, -5.5, -14, 11, 27, 1),
        line('M0-9V8', blue),
        box(blue, -6.5, -31, 13, 19, 3),
        line('M2-26V-16', white),
      ].join(''),
    ),
  ].join(''),
  desk: [
    tube(brown, 6, [-31, -4], [-31, 24]),
    tube(brown, 6, [31, -4], [31, 24]),
    box(wood, -34, -4, 68, 14),
    box(sand, -11, -1, 22, 8, 1),
    dot(0, 3, 1.6),
    shape(wood, 'M-31-12H31L38-3H-38Z'),
    line('M20-16l-3-9M22-16V-26M24-16l4-8', orange),
    box(blue, 16, -19, 12, 12, 1),
    shape(red, 'M-22-15H0V-9H-22Q-25-12-22-15Z'),
    shape(green, 'M-19-21H2V-15H-19Q-22-18-19-21Z'),
  ].join(''),
  book: [
    shape(red, 'M-26-15H26V18H3Q0 21-3 18H-26Z'),
    shape(
      white,
      'M0-12C-6-18-16-19-23-17V13C-16 11-6 12 0 17 6 12 16 11 23 13V-17C16-19 6-18 0-12Z',
    ),
    line('M0-12V17M-17-9q6 0 11 3M-17-1q6 0 11 3M17-9q-6 0-11 3M17-1q-6 0-11 3'),
  ].join(''),
  map: [
    shape(cream, 'M-30-17L-10-23 10-17 30-23V17L10 23-10 17-30 23Z'),
    patch(lime(), 'M-28.5-15.5L-11.5-20.8V-4C-18-2-20 6-28.5 4Z'),
    patch(sky, 'M11.5-1C18 0 20 8 28.5 6V16L11.5 21Z'),
    line('M-10-23V17M10-17V23'),
    `<path stroke-dasharray="3 5" d="M-22 12C-14 0-4 12 4 2 8-4 12-8 16-8"/>`,
    line('M15-14l8 8M23-14l-8 8', red),
  ].join(''),
  gift: [
    shape(red, 'M0-13C-20-12-18-28-8-26-3-25 0-18 0-13ZM0-13C20-12 18-28 8-26 3-25 0-18 0-13Z'),
    box(purple, -20, -4, 40, 28, 2),
    box(purple, -24, -13, 48, 11, 2),
    patch(yellow, 'M-4-11.5H4V22.5H-4Z'),
    line('M-24-2H24'),
  ].join(''),
  drum: [
    shape(brown, 'M-22-17L-8 6-13 24H13L8 6 22-17Z'),
    line('M-17-13L-10 4-5-10 0 6 5-10 10 4 17-13', yellow),
    line('M-8 6H8'),
    oval(cream, 0, -17, 22, 7.5),
  ].join(''),
  kite: moved(
    -2,
    -2,
    [
      line('M-4 14C-16 18-2 23-12 31'),
      shape(blue, 'M-8 18L-14 14-13 22ZM-8 18L-2 14-3 23Z'),
      shape(red, 'M4-30L24-6-4 14-16-14Z'),
      shape(yellow, 'M4-30L0-8-16-14ZM24-6L0-8-4 14Z'),
    ].join(''),
  ),
  ball: [
    disc(white, 0, 0, 22),
    patch(ART_INK, 'M0-8L8-2 5 7H-5L-8-2Z'),
    line('M0-8V-15M8-2L15-5M5 7L9 13M-5 7L-9 13M-8-2L-15-5'),
    patch(
      ART_INK,
      'M-6-21H6L0-14ZM21-8L20 5 14-5ZM-21-8L-20 5-14-5ZM8 20L17 13 9 12ZM-8 20L-17 13-9 12Z',
    ),
  ].join(''),
  flag: [
    tube(wood, 4, [-22, -28], [-22, 30]),
    shape(white, 'M-20-25Q-10-30 2-25T26-25V3Q14 8 2 3T-20 3Z'),
    patch(green, 'M-18.5-24Q-12-27-6-26V2Q-12 0-18.5 2ZM12-23Q18-22 24.5-23.5V2Q18 5 12 4Z'),
  ].join(''),
  note: [
    shape(ART_INK, 'M-4 14V-23C4-18 16-16 14-2 12-8 4-10 0-10V14Z'),
    turned(-20, -8, 15, oval(ART_INK, -8, 15, 8, 6)),
  ].join(''),
  swing: [
    tube(brown, 5, [-14, -26], [-24, 27]),
    tube(brown, 5, [14, -26], [24, 27]),
    tube(brown, 5, [-18, -26], [18, -26]),
    line('M-8-24V8M8-24V8'),
    box(red, -12, 7, 24, 6, 2),
  ].join(''),
};

function lime() {
  return PAINT.lime;
}
