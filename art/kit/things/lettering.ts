import type { Colour } from '../../../src/rules/media/characters.ts';
import { join, oval, putForm } from '../form.ts';
import { INK } from '../paint.ts';
import { type Drawing, mark, put, shape } from '../pen.ts';

/** Strokes of small letters, 40 high on the line y 0, each with the room it takes. */
const LETTERS = {
  a: [46, 'M32-40L32 0M32-20C32-47 0-47 0-20C0 7 32 7 32-20'],
  b: [44, 'M0-68L0 0M0-20C0-47 32-47 32-20C32 7 0 7 0-20'],
  c: [40, 'M29-33C18-47 0-40 0-20C0 0 18 7 29-7'],
  d: [46, 'M32-68L32 0M32-20C32-47 0-47 0-20C0 7 32 7 32-20'],
  e: [44, 'M0-21L32-21C30-48 0-46 0-20C0 2 22 4 31-7'],
  f: [38, 'M28-64C18-74 10-66 10-54L10 0M-2-38L25-38'],
  g: [46, 'M32-40L32 6C32 28 8 28 2 17M32-20C32-47 0-47 0-20C0 7 32 7 32-20'],
  h: [44, 'M0-68L0 0M0-24C6-46 30-46 30-24L30 0'],
  i: [20, 'M2-38L2 0M2-58L2-56'],
  m: [62, 'M0-40L0 0M0-26C4-45 24-45 24-26L24 0M24-26C28-45 48-45 48-26L48 0'],
  n: [44, 'M0-40L0 0M0-24C6-46 30-46 30-24L30 0'],
  o: [46, 'M0-20C0-47 34-47 34-20C34 7 0 7 0-20'],
  p: [44, 'M0-40L0 26M0-20C0-47 32-47 32-20C32 7 0 7 0-20'],
  r: [32, 'M0-40L0 0M0-22Q6-44 23-38'],
  s: [40, 'M25-35C14-46-2-38 1-28C4-19 26-22 26-10C26 2 6 4-1-6'],
  t: [38, 'M10-58L10-12C10 2 20 2 26-3M-2-38L25-38'],
  u: [44, 'M0-40L0-16C0 6 24 6 30-16M30-40L30 0'],
} as const;

/** A handwritten word about its middle; pictures hold no fonts. */
export function lettering(word: string, paint: Colour = INK): Drawing {
  let x = 0;
  const strokes = [...word].map(letter => {
    const known = LETTERS[letter as keyof typeof LETTERS];
    if (!known) throw new Error(`the letter "${letter}" is not drawn yet`);
    const placed = putForm(known[1], { at: [x, 0] });
    x += known[0];
    return placed;
  });
  return put(mark(join(...strokes), 6, paint), { at: [6 - x / 2, 26] });
}

/** A sound in a speech bubble about (0, 0); the tip points down, to the left unless `side` is 1. */
export function spoken(word: string, side: 1 | -1 = -1): Drawing {
  const width = Math.max(84, 30 + word.length * 23);
  return [
    shape(
      'white',
      join(oval(0, 0, width, 62), putForm('M-10 50L-84 84L-58 30Z', { flip: side === 1 })),
    ),
    lettering(word),
  ];
}
