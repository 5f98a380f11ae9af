import { WORDS } from '../words/decodability.ts';

export interface SentenceToken {
  readonly kind: 'word' | 'gap';
  readonly text: string;
}

/** The whole text in order, so that the board can draw the words as sound buttons. */
export function sentenceTokens(text: string): SentenceToken[] {
  const tokens: SentenceToken[] = [];
  let at = 0;
  for (const { 0: word, index } of text.matchAll(WORDS)) {
    if (index > at) tokens.push({ kind: 'gap', text: text.slice(at, index) });
    tokens.push({ kind: 'word', text: word });
    at = index + word.length;
  }
  if (at < text.length) tokens.push({ kind: 'gap', text: text.slice(at) });
  return tokens;
}
