/*
 * One sheet makes a book of eight pages. Folded the long way and slit in the middle, its panels form
 * a ring: along the bottom row to the right, then back along the top row, which is printed upside down.
 */

export const LITTLE_BOOK_TOP_ROW = [5, 4, 3, 2] as const;
export const LITTLE_BOOK_BOTTOM_ROW = [6, 7, 8, 1] as const;

const MOST_WORDS_IN_A_PHRASE = 3;
const MOST_LARGE_WORD_LINES = 5;
const LONG_PAGE = 80;
const MOST_SENTENCES_BELOW_PICTURE = 4;

/** The lines of the word page; a short phrase stays together. */
export function littleBookWords(text: string): string[] {
  const wordsOf = (part: string) => part.split(/\s+/).filter(Boolean);
  if (!text.includes('·')) return wordsOf(text);
  return text
    .split('·')
    .map(part => part.trim())
    .flatMap((part, index) =>
      index > 0 && wordsOf(part).length > MOST_WORDS_IN_A_PHRASE ? wordsOf(part) : part,
    )
    .filter(Boolean);
}

/** In points. */
export function wordPageFontSize(lines: readonly string[]): number {
  return lines.length > MOST_LARGE_WORD_LINES ? 19 : 26;
}

/** One sentence a line. What follows the last end mark is a line, too. */
export function littleBookLines(text: string): string[] {
  const sentences = text.match(/[.!?…]*[^.!?…]+(?:[.!?…]+[”"]?|$)/g) ?? [text];
  return sentences.map(sentence => sentence.trim()).filter(Boolean);
}

/** In points, for all lines of a story page. */
export function littleBookFontSize({ length }: string): number {
  if (length > 120) return 10;
  if (length > LONG_PAGE) return 12;
  return length > 48 ? 14 : 17;
}

/** In percent of the panel: a long text needs the room, and so do many short sentences in large type. */
export function littleBookPictureWidth(text: string): number {
  if (text.length > LONG_PAGE) return 70;
  return littleBookLines(text).length > MOST_SENTENCES_BELOW_PICTURE ? 85 : 100;
}
