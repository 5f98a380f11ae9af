/*
 * Turns a named colour or a hex one into hex, and makes it darker or lighter.
 */
import type { Colour } from '../../src/rules/media/characters.ts';
import { type ColourName, palette, shade } from '../../src/rules/media/palette.ts';

export const INK = '#2B1B14';
/** Black in line too, with its sheen in white: faces would else look white-haired. */
export const HAIR = '#2A2022';
export const SHEEN = '#6B5650';

export function hexOf(paint: Colour): string {
  return paint.startsWith('#') ? paint : palette[paint as ColourName];
}

export function darker(paint: Colour, amount = 0.18): Colour {
  return shade(hexOf(paint), amount) as Colour;
}

export function lighter(paint: Colour, amount = 0.3): Colour {
  // Moves a channel towards white by a share of what is left: 37 at 0.25 is 55 + 50 = 105, or 69.
  // Padding keeps two digits, without which the later channels would shift.
  const lift = (pair: string) => {
    const channel = Number.parseInt(pair, 16);
    return Math.round(channel + (255 - channel) * amount)
      .toString(16)
      .padStart(2, '0');
  };
  return hexOf(paint).replace(/\w\w/g, lift) as Colour;
}
