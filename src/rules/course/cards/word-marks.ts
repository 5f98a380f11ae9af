import type { SlideWord } from './mission-cards.ts';

/** A run of letters; glued ones are read as one group. */
export interface GlueRun {
  readonly text: string;
  readonly glue: boolean;
}

export interface MagicEParts {
  readonly before: string;
  readonly vowel: string;
  readonly middle: string;
  readonly e: string;
}

/** `ground` with gr and nd gives gr, ou, nd; null when the groups don't follow in the word. */
export function glueRuns({ word, glue }: SlideWord): GlueRun[] | null {
  const runs: GlueRun[] = [];
  let at = 0;
  for (const piece of glue) {
    const found = piece === '' ? -1 : word.indexOf(piece, at);
    if (found < 0) return null;
    if (found > at) runs.push({ text: word.slice(at, found), glue: false });
    runs.push({ text: piece, glue: true });
    at = found + piece.length;
  }
  if (at < word.length) runs.push({ text: word.slice(at), glue: false });
  return runs;
}

/** `smile` gives sm, i, l, e; null for a word without a magic e. */
export function magicESplit(word: string): MagicEParts | null {
  const match = /^(.*)([aeiou])([^aeiou])(e)$/su.exec(word);
  if (!match) return null;
  const [, before = '', vowel = '', middle = '', e = ''] = match;
  return { before, vowel, middle, e };
}

/** The words read so far at the end of each line; a lone dash is no word. */
export function lineWordCounts(lines: readonly string[]): number[] {
  let total = 0;
  return lines.map(line => {
    total += line.split(/\s+/).filter(piece => /[\p{L}\p{N}]/u.test(piece)).length;
    return total;
  });
}

/** Strips are printed four to a page. */
export function fourCopies<Item>(item: Item): [Item, Item, Item, Item] {
  return [item, item, item, item];
}
