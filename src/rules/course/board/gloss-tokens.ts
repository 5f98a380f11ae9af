import { type WordPlace, wholeWordPlaces } from '../words/whole-words.ts';

/** A piece of a page's text; `gloss` is the place of its gloss in the page's list. */
export interface GlossToken {
  readonly text: string;
  readonly gloss: number | null;
}

interface Found extends WordPlace {
  readonly gloss: number;
}

/** Cuts a text at its glossed words. Longer glosses go first: `red mat` keeps `red` from matching. */
export function glossTokens(
  text: string,
  glosses: readonly { readonly word: string }[],
): GlossToken[] {
  const found: Found[] = [];
  for (const { word, gloss } of longestFirst(glosses)) {
    for (const { from, to } of wholeWordPlaces(text, word)) {
      if (!found.some(other => from < other.to && other.from < to)) found.push({ from, to, gloss });
    }
  }
  found.sort((a, b) => a.from - b.from);

  const tokens: GlossToken[] = [];
  let at = 0;
  for (const { from, to, gloss } of found) {
    if (from > at) tokens.push({ text: text.slice(at, from), gloss: null });
    tokens.push({ text: text.slice(from, to), gloss });
    at = to;
  }
  if (at < text.length) tokens.push({ text: text.slice(at), gloss: null });
  return tokens;
}

function longestFirst(glosses: readonly { readonly word: string }[]) {
  return glosses
    .map(({ word }, gloss) => ({ word: word.trim(), gloss }))
    .filter(({ word }) => word !== '')
    .sort((a, b) => b.word.length - a.word.length);
}
