import type { Passage, WatchIndex } from '../../rules/assessment/placement/placement-bundle.ts';

/** A passage from its printed lines. Words are told apart by blanks. */
export function passageOf(lines: readonly string[], watch: WatchIndex[]): Passage {
  const wordsByLine = lines.map(line => line.split(' '));
  const tokens = wordsByLine.flat();
  let wordsSoFar = 0;
  const line_breaks = wordsByLine.map(words => {
    wordsSoFar += words.length;
    return wordsSoFar - 1;
  });
  return { tokens, total_words: tokens.length, line_breaks, igbo_watch_indices: watch };
}
