const SENTENCE = /[\s\S]+?[.!?]+[”)]*(?:\s+(?![a-z])|$)|[\s\S]+$/g;

/** Each with the blanks after it. A quoted question may stand in the middle of a sentence. */
export function sentencesOf(text: string): readonly string[] {
  return text.match(SENTENCE) ?? [];
}
