/** A word as written, its marked letters in braces, and the second at which it is sung. */
export type SongWord = readonly [text: string, at: number];

export interface SongPage {
  /** Seconds. */
  readonly length: number;
  readonly lines: readonly (readonly SongWord[])[];
}

/** In stage units. The picture is as wide as its height demands, and centred. */
export interface PageLayout {
  readonly fontSize: number;
  readonly lineSpacing: number;
  readonly pictureHeight: number;
  readonly firstBaseline: number;
}

/** The light comes a little before the voice, so that they seem to come together. */
const LEAD_SEC = 0.04;
const LONGEST_LIT_SEC = 0.9;

export function pageLayout(lineCount: number): PageLayout {
  if (lineCount <= 4)
    return { fontSize: 48, lineSpacing: 64, pictureHeight: 430, firstBaseline: 505 };
  if (lineCount <= 7)
    return { fontSize: 40, lineSpacing: 52, pictureHeight: 300, firstBaseline: 368 };
  return { fontSize: 38, lineSpacing: 48, pictureHeight: 270, firstBaseline: 340 };
}

export function wordParts(word: string): { text: string; isMarked: boolean }[] {
  return word
    .split(/[{}]/)
    .map((text, place) => ({ text, isMarked: place % 2 === 1 }))
    .filter(({ text }) => text !== '');
}

/** The word that is being sung; none before the first and in a long pause. */
export function litWord<Word extends { readonly at: number }>(
  words: readonly Word[],
  t: number,
): Word | undefined {
  const current = words.findLast(({ at }) => at - LEAD_SEC <= t);
  return current && t < current.at + LONGEST_LIT_SEC ? current : undefined;
}
