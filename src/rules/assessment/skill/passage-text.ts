export function passageWords(text: string): string[] {
  return text.split(/\s+/).filter(word => word !== '');
}

export function endsSentence(word: string): boolean {
  return /[.!?]["'”’)]*$/.test(word);
}

/** The index of each sentence's last word; the last word always ends one. */
export function sentenceEnds(words: readonly string[]): number[] {
  return [...words.keys()].filter(
    index => index === words.length - 1 || endsSentence(words[index]!),
  );
}

/** The word as word lists hold it, without capitals and without the marks around it. */
export function wordKey(word: string): string {
  return word.toLowerCase().replace(/[^a-z']/g, '');
}
