/** Groups and the mascot go by these names: a child who shares one does not hide a line about them. */
const GROUP_WORDS: ReadonlySet<string> = new Set(['ugo', 'odum', 'enyi', 'dez']);

/** Finds the words of the given children's names in a text, as they stand there. */
export function childNameFinder(displayNames: readonly string[]): (text: string) => string[] {
  const names = new Set(
    displayNames
      .flatMap(wordsOf)
      .map(plainWord)
      .filter(word => word.length > 1 && !GROUP_WORDS.has(word)),
  );
  return text => wordsOf(text).filter(word => names.has(plainWord(word)));
}

function wordsOf(text: string): string[] {
  return text.split(/[^\p{L}\p{M}]+/u);
}

function plainWord(word: string): string {
  return word.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
}
