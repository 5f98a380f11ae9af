/*
 * Holds things from school and play as strings of SVG markup, built once when the module loads.
 * Simple parts come from the helpers of the pen module, and nested lists are joined first where a
 * whole group is turned or moved. Later parts cover earlier ones, and several drawings rely on
 * this to hide ends and corners. The dashed trail on the map is written out as a path, since
 * `line` takes no dash pattern; like a plain `line`, it inherits its colour.
 */
import { ART_INK, box, disc, line, moved, oval, PAINT, patch, shape, tube, turned } from './pen.ts';

const { red, yellow, lime, green, blue, navy, purple, brown, wood, sand, cream, white } = PAINT;

/**
 * The pen is drawn upright and then turned by 40 degrees around (0, 0), which takes its tip from
 * (0, 26) to about (-16.7, 19.9). The head of the note turns around its own middle and so stays
 * where it is. The top of the drum has to come last to cover the upper corners of the yellow
 * zigzag, and the seat of the swing covers the ends of its ropes.
 */
export const SCHOOL_THINGS = {
  pen: [
    line('M-25 25q4-5 5 0t5 0 5 0 6 0', blue),
    turned(
      40,
      0,
      0,
      [
        shape(yellow, 'M-2.6 18H2.6L0 26Z'),
        box(blue, -2.6, -20, 5.2, 38),
        shape(navy, 'M-3.2-14V-29Q0-35 3.2-29V-14Z'),
        line('M3-28H6V-13'),
      ].join(''),
    ),
  ].join(''),
  desk: [
    tube(brown, 4.5, [-34, -14], [-32, 27]),
    tube(brown, 4.5, [-14, 12], [-14, 27]),
    box(wood, -37, -18, 7, 17, 2),
    box(wood, -35, 8, 25, 5.5, 2),
    tube(brown, 5, [0, 0], [0, 27]),
    tube(brown, 5, [32, 0], [32, 27]),
    box(wood, -3, -12, 38, 15),
    box(brown, 3, -7, 26, 6),
    shape(sand, 'M-8-10L-2-20H34L39-10Z'),
    shape(white, 'M16-16Q10-21 3-18L6-29Q12-31 16-27 20-31 26-29L29-18Q22-21 16-16Z'),
    line('M16-16V-27'),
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
    shape(blue, 'M-30-17L-10-23 10-17 30-23V17L10 23-10 17-30 23Z'),
    patch(
      lime,
      'M-25-8C-24-17-14-16-8-16S2-10 10-12 26-19 26-8 22 2 24 8 14 18 6 14-4 9-10 12-26 19-25 10-21-2-25-8Z',
    ),
    line('M-10-23V17M10-17V23', navy),
    shape(brown, 'M-7-3L-1-12 5-3Z'),
    `<path stroke-dasharray="2 4.5" d="M-19 8C-14-2-4 10 4 6S12 0 14-2"/>`,
    line('M15-11l7 7M22-11l-7 7', red),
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
