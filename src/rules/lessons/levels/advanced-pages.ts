import { pointerWordCount } from '../../stories/reading/pointer-tokens.ts';
import type { EnyiTask } from '../records/lesson-record.ts';
import type { GrammarTag } from './level-tiers.ts';
import { normaliseWord, splitSentences, splitWords } from './sentences.ts';

/** As much of the mini story as the Advanced column shows at once. */
export interface AdvancedPage {
  readonly tokens: readonly { readonly text: string; readonly tag: GrammarTag | null }[];
}

const PAGE_SENTENCES = 3;
const PAGE_WORDS = 28;

export function advancedPages(
  texts: readonly string[],
  { nouns, verbs }: Pick<EnyiTask, 'nouns' | 'verbs'>,
): AdvancedPage[] {
  const tagOf = (word: string): GrammarTag | null => {
    if (nouns.includes(word)) return 'NOUN';
    return verbs.includes(word) ? 'VERB' : null;
  };
  return groupIntoPages(texts.flatMap(splitSentences)).map(sentences => ({
    tokens: sentences.flatMap(splitWords).map(text => ({ text, tag: tagOf(normaliseWord(text)) })),
  }));
}

export function advancedPageText({ tokens }: AdvancedPage): string {
  return tokens.map(({ text }) => text).join(' ');
}

/** One tag for each word that the read-along pointer stops at. */
export function pageWordTags({ tokens }: AdvancedPage): (GrammarTag | null)[] {
  return tokens.filter(({ text }) => pointerWordCount(text) > 0).map(({ tag }) => tag);
}

function groupIntoPages(sentences: readonly string[]): string[][] {
  const pages: string[][] = [];
  for (const sentence of sentences) {
    const page = pages.at(-1);
    if (page && fitsPage([...page, sentence])) page.push(sentence);
    else pages.push([sentence]);
  }
  // A last sentence does not stand alone where the page before can spare one.
  const last = pages.at(-1);
  const before = pages.at(-2);
  const canSpare = before?.length === PAGE_SENTENCES;
  if (canSpare && last?.length === 1 && fitsPage([before.at(-1)!, ...last])) {
    last.unshift(before.pop()!);
  }
  return pages;
}

function fitsPage(sentences: readonly string[]): boolean {
  return sentences.length <= PAGE_SENTENCES && sentences.flatMap(splitWords).length <= PAGE_WORDS;
}
