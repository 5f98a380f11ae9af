/** Where a word stands in a text; `to` is the place behind its last letter. */
export interface WordPlace {
  readonly from: number;
  readonly to: number;
}

const LETTER_BEFORE = /[\p{L}\p{M}\p{N}]$/u;
const LETTER_AFTER = /^[\p{L}\p{M}\p{N}]/u;

/**
 * Finds a word wherever it stands by itself, in any case. The word is plain text, never a pattern.
 * The letters around it are tested apart: letter classes in a pattern for each word take
 * milliseconds to compile, and a season has hundreds of glossed words.
 */
export function wholeWordPlaces(text: string, word: string, innerSigns = ''): WordPlace[] {
  const plain = word.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&');
  const places = Array.from(
    text.matchAll(new RegExp(`(?=(${plain}))`, 'giu')),
    ({ index, 1: found = '' }): WordPlace => ({ from: index, to: index + found.length }),
  );
  const isInner = (sign: string) => sign !== '' && innerSigns.includes(sign);
  return places.filter(
    ({ from, to }) =>
      !LETTER_BEFORE.test(text.slice(0, from)) &&
      !LETTER_AFTER.test(text.slice(to)) &&
      !isInner(text.charAt(from - 1)) &&
      !isInner(text.charAt(to)),
  );
}
