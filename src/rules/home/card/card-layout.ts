/*
 * Turns the texts of a family card into centred lines, each with a baseline, size and colour,
 * without drawing anything. The caller passes in how text is measured, and its widths must be in
 * the same units as the card's. Placement runs from top to bottom, because the name depends on
 * whether there is a class, and each wrapped text starts where the one before it ended.
 */
import type { FamilyCardText } from './card-text.ts';

export const CARD_WIDTH = 1080;
export const CARD_HEIGHT = 1350;

const TEXT_WIDTH = 860;
const LOWEST_CHEER = 1200;
const COMPACT_LINES = 5;
const NAVY = '#1e3a8a';
const GREY = '#475569';

export interface CardFont {
  size: number;
  isBold: boolean;
}

/** One centred line; `y` is its baseline. */
export interface CardLine extends CardFont {
  text: string;
  y: number;
  colour: string;
}

export type Measure = (text: string, font: CardFont) => number;

/** A word wider than the line stands alone on it. */
export function wrapWords(text: string, fits: (line: string) => boolean): string[] {
  const lines: string[] = [];
  for (const word of text.split(/\s+/).filter(Boolean)) {
    // On the first word this reads "undefined …", which is why the length is checked before
    // `longer` is used.
    const longer = `${lines.at(-1)} ${word}`;
    if (lines.length > 0 && fits(longer)) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines;
}

/** Where each line of the card stands, and how large. */
export function cardLines(card: FamilyCardText, classColour: string, measure: Measure): CardLine[] {
  const lines: CardLine[] = [];

  function addFitted(
    text: string,
    y: number,
    colour: string,
    [largest, least]: [number, number],
    width = TEXT_WIDTH,
  ) {
    let size = largest;
    while (size > least && measure(text, { size, isBold: true }) > width) size -= 4;
    lines.push({ text, y, colour, size, isBold: true });
  }

  const wrapped = (text: string, font: CardFont) =>
    wrapWords(text, line => measure(line, font) <= TEXT_WIDTH);

  /** Gives the baseline after the last line. */
  function addWrapped(text: string, top: number, colour: string, font: CardFont, step: number) {
    const rows = wrapped(text, font);
    lines.push(...rows.map((row, i) => ({ text: row, y: top + i * step, colour, ...font })));
    return top + rows.length * step;
  }

  addFitted(card.clubName, 140, NAVY, [46, 30], 600);
  if (card.className) addFitted(card.className, 508, classColour, [50, 32]);
  // The name moves up when there is no class: its baseline is 658 with one and 588 without.
  const nameY = (card.className ? 548 : 478) + 110;
  addFitted(card.firstName, nameY, NAVY, [120, 60]);

  const large = { en: { size: 58, isBold: true }, ig: { size: 52, isBold: false } };
  const small = { en: { size: 50, isBold: true }, ig: { size: 44, isBold: false } };
  // The choice is made by wrapping both languages in the large fonts: up to five lines together
  // keep them, a sixth makes both small.
  const isCompact =
    wrapped(card.en, large.en).length + wrapped(card.ig, large.ig).length <= COMPACT_LINES;
  const fonts = isCompact ? large : small;
  const afterEnglish = addWrapped(card.en, nameY + 100, '#111827', fonts.en, isCompact ? 72 : 62);
  const afterIgbo = addWrapped(card.ig, afterEnglish + 24, GREY, fonts.ig, isCompact ? 66 : 56);

  // With one line in each language under a class, the cheer stands at 950. Longer texts push it
  // down, but no further than 1200, which leaves room for the date at 1255.
  addFitted(card.cheer, Math.min(afterIgbo + 30, LOWEST_CHEER), '#c2410c', [48, 30]);
  lines.push({ text: card.date, y: 1255, colour: GREY, size: 40, isBold: false });
  return lines;
}
