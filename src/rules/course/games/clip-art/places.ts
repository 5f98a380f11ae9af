/*
 * Holds vehicles and buildings as finished strings of SVG markup, put together once when the
 * module loads. The order within each list is the order of painting, so bodies come before the
 * windows, doors and tyres that lie on them. Colours that a helper does not set, such as the
 * stroke of a plain `line`, are inherited from the element around the drawing.
 */
import { ART_INK, bothSides, box, disc, dot, line, PAINT, patch, shape } from './pen.ts';

const { red, yellow, green, sky, blue, navy, brown, wood, cream, white, silver, coal } = PAINT;

/**
 * Rows of windows are lists of left edges, and they leave room for the door: those of the bus are
 * 16 wide and end at -5 + 16 = 11, before the door at 14. Each row is joined on its own, or its
 * commas would end up in the markup.
 */
export const PLACES = {
  bike: [
    wheel(-14.5, 7, 9.5),
    wheel(14.5, 7, 9.5),
    line('M-14.5 7L-7-7H9L0 7H-14.5M0 7L-8-11M14.5 7L8-12.5', red),
    line('M-11.5-11.5H-4.5M8-12.5H13.5'),
  ].join(''),
  bus: [
    shape(yellow, 'M-52-22Q-52-28-46-28H40C48-28 52-12 52-4V20H-52Z'),
    patch(ART_INK, 'M-50.5 3H50.5V7H-50.5ZM-50.5 11H50.5V15H-50.5Z'),
    [-45, -25, -5].map(x => box(sky, x, -21, 16, 17, 2)).join(''),
    shape(sky, 'M31-21H39C43-18 45-10 46-4H31Z'),
    box(yellow, 14, -21, 14, 41, 2),
    box(sky, 17, -18, 8, 14, 1),
    disc(white, 48, 8.5, 3),
    tyre(-28, 20, 9.5),
    tyre(36, 20, 9.5),
  ].join(''),
  van: [
    shape(green, 'M-36-15Q-36-19-32-19H14C20-19 26-10 28-4L34-1Q36 0 36 3V14H-36Z'),
    shape(sky, 'M8-13H13C18-12 21-7 23-2H8Z'),
    line('M3-19V14M-22-13V4H3M-22-13H3M8 3h4M-5-3h4'),
    disc(yellow, 32.5, 4, 2.5),
    tyre(-20, 14, 7.5),
    tyre(20, 14, 7.5),
  ].join(''),
  house: [
    box(cream, -42, -6, 84, 44),
    shape(red, 'M-54-4L-34-38H34L54-4Z'),
    line('M-28-34L-36-8M-14-34L-18-8M0-34V-8M14-34L18-8M28-34L36-8', PAINT.brown),
    box(wood, -9, 8, 18, 30),
    dot(4, 24, 2),
    bothSides(box(sky, 18, 8, 17, 15) + line('M26.5 8V23')),
  ].join(''),
  school: [
    line('M-56-37V36'),
    shape(white, 'M-55-37H-31V-21H-55Z'),
    patch(green, 'M-53.5-35.5H-47V-22.5H-53.5ZM-39-35.5H-32.5V-22.5H-39Z'),
    box(cream, -42, -2, 98, 38),
    patch(green, 'M-40.5 22H54.5V34.5H-40.5Z'),
    shape(blue, 'M-48-2L-38-18H52L62-2Z'),
    box(white, -14, -29, 42, 19, 2),
    line('M-9-14l4-11 4 11M-8-18h6M4-14v-11h3q4 3 0 5 5 3 0 6ZM22-24q-7-1-7 4t7 5', red),
    box(brown, -2, 8, 17, 28),
    [-36, -19, 21, 38].map(x => box(sky, x, 5, 12, 12)).join(''),
  ].join(''),
  boat: [
    line('M-2-24.5V9'),
    shape(yellow, 'M2-23.5C16-16 21.5-3.5 21.5 4.5H2Z'),
    shape(white, 'M-5.5-16V4.5H-21.5C-18-3.5-12.5-11-5.5-16Z'),
    shape(red, 'M-24.5 9H24.5C22.5 18 18 22.5 12.5 22.5H-12.5C-18 22.5-22.5 18-24.5 9Z'),
  ].join(''),
  ship: [
    shape(silver, 'M4-18C0-26 8-29 11-25 16-31 24-26 21-20 18-17 8-16 4-18Z'),
    shape(red, 'M-10-13H0V0H-10ZM6-13H16V0H6Z'),
    box(white, -22, -3, 46, 12, 1),
    [-14, -3, 8, 18].map(x => dot(x, 3, 2.2, PAINT.blue)).join(''),
    shape(navy, 'M-37 8H37C35 18 30 25 24 25H-22C-30 25-35 16-37 8Z'),
    line('M-30 15H30', red),
  ].join(''),
};

/**
 * The hub grows with the tyre, 3.8 for a radius of 9.5. The callers centre a tyre on the lower
 * edge of the body, so half of it hangs below.
 */
function tyre(x: number, y: number, r: number): string {
  return disc(coal, x, y, r) + dot(x, y, r * 0.4, silver);
}

/**
 * With no fill, whatever lies behind shows between rim and hub.
 */
function wheel(x: number, y: number, r: number): string {
  return disc('none', x, y, r) + dot(x, y, 2);
}
