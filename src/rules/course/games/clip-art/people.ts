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
  tube,
} from './pen.ts';

const { skin, red, yellow, navy, green, cream, white, brown } = PAINT;

/** Everybody holds out one hand: at (20, -4) for the children, (25, -8) for the adult. */
export const PEOPLE = {
  girl: [
    bothSides(disc(ART_INK, 12, -27, 5.5)),
    legs(),
    tube(skin, 6, [-7, -4], [-13, 9]),
    tube(skin, 6, [7, -4], [14, 4], [20, -4]),
    shape(yellow, 'M-7-8H7L15 18Q0 22-15 18Z'),
    line('M-13 13Q0 17 13 13', red),
    dot(-4, 2, 1.8, red),
    dot(4, 2, 1.8, red),
    dot(0, 8, 1.8, red),
    head(-20, 12.5, 'M-12-22C-12-37 12-37 12-22 6-27-6-27-12-22Z'),
    bothSides(line('M8.5-30l3 2.5', red)),
  ].join(''),
  boy: [
    legs(),
    tube(skin, 6, [-8, -4], [-14, 9]),
    tube(skin, 6, [8, -4], [14, 4], [20, -4]),
    shape(navy, 'M-9 9H9L10 22H2L0 17-2 22H-10Z'),
    shape(red, 'M-5-8H5L13-4 10 2 9 1V12H-9V1L-10 2-13-4Z'),
    patch(white, 'M-8 3H8V6.5H-8Z'),
    head(-20, 12.5, 'M-12.5-21C-13-37 13-37 12.5-21 9-27-9-27-12.5-21Z'),
  ].join(''),
  adult: [
    bothSides(tube(brown, 8, [5, 24], [5, 40])),
    bothSides(oval(ART_INK, 6.5, 43, 5, 2)),
    tube(skin, 6.5, [-10, -14], [-17, 8]),
    tube(skin, 6.5, [10, -14], [17, 0], [25, -8]),
    shape(green, 'M-6-20H6L15-15 20-4 14 0 11-4 13 28H-13L-11-4-16 4-21 0-15-15Z'),
    patch(cream, 'M-4-20H4L0-6Z'),
    line('M0-6V6', cream),
    head(-32, 11.5, 'M-11.5-33C-12-48 12-48 11.5-33 8-39-8-39-11.5-33Z'),
  ].join(''),
};

function legs(): string {
  return bothSides(tube(skin, 6, [5, 14], [5, 28]) + oval(PAINT.coal, 6, 31.5, 5, 2.5));
}

/** A friendly brown face with ears; the hair is a path of its own. */
function head(y: number, r: number, hair: string): string {
  return [
    bothSides(disc(skin, r, y + 2, 2.5)),
    disc(skin, 0, y, r),
    shape(ART_INK, hair),
    moved(0, y, `${bothSides(dot(4.5, 1, 1.7))}${line('M-4 5.5Q0 9.5 4 5.5')}`),
  ].join('');
}
