/** Groups and the mascot go by these names: a child who shares one does not hide a line about them. */
const GROUP_WORDS: readonly string[] = ['ugo', 'odum', 'enyi', 'dez'];

/** Finds the names of the given children in a text, as they stand there. */
export function childNameFinder(displayNames: readonly string[]): (text: string) => string[] {
  const nameWords = new Set(
    displayNames
      .flatMap(wordsOf)
      .map(plainWord)
      .filter(word => word.length > 1 && !GROUP_WORDS.includes(word)),
  );
  return text => wordsOf(text).filter(word => nameWords.has(plainWord(word)));
}

function wordsOf(text: string): string[] {
  return text.split(/[^\p{L}\p{M}]+/u);
}

function plainWord(word: string): string {
  return word.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
}
