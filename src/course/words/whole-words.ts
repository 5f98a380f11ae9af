/** Finds a word wherever it stands by itself, in any case. The word is plain text, never a pattern. */
export function wholeWordPattern(word: string, innerSigns = ''): RegExp {
  const plain = word.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&');
  const inner = `[\\p{L}\\p{M}\\p{N}${innerSigns}]`;
  return new RegExp(`(?<!${inner})${plain}(?!${inner})`, 'giu');
}
