/** Puts a letter in place of the selection; the text stays NFC, so a search finds it again. */
export function insertAtCaret(
  value: string,
  start: number | null | undefined,
  end: number | null | undefined,
  letter: string,
): { value: string; caret: number } {
  const length = value.length;
  const from = isWithin(start, 0, length) ? start : length;
  const to = isWithin(end, from, length) ? end : from;
  const head = (value.slice(0, from) + letter).normalize('NFC');
  return { value: (head + value.slice(to)).normalize('NFC'), caret: head.length };
}

function isWithin(place: number | null | undefined, low: number, high: number): place is number {
  return typeof place === 'number' && place >= low && place <= high;
}

const IGBO_DOT = /[ịọụỊỌỤ]|[iouIOU]\u0323/;

/** Whether a text has a dotted Igbo vowel, which needs room below the line. */
export function hasIgboDot(text: string): boolean {
  return IGBO_DOT.test(text);
}
