/** White space between the end of a sentence and a capital or digit, quotation marks aside. */
const SENTENCE_GAP = /(?<=[.?!]["'”’)\]]*)\s+(?=["'“‘([]*[\p{Lu}\p{N}])/u;

const WORD_EDGES = /^[^\p{L}\p{N}]+|[^\p{L}\p{N}]+$/gu;

export function splitSentences(text: string): string[] {
  const trimmed = text.trim();
  return trimmed === '' ? [] : trimmed.split(SENTENCE_GAP);
}

/** The pieces between white space, with their punctuation. */
export function splitWords(text: string): string[] {
  return text.split(/\s+/).filter(piece => piece !== '');
}

/** The form in which a word of a story is looked up: lower case, without punctuation around it. */
export function normaliseWord(text: string): string {
  return text.toLowerCase().replace(WORD_EDGES, '');
}
