import type { StoryPack, SyntaxAnchor } from '../pack/story-pack.ts';
import { WORD_RULES } from './grammar-word-rules.ts';
import { ANCHOR_CATEGORIES, type AnchorCategory } from './story-stages.ts';

export const ANCHOR_LABELS: Readonly<Record<AnchorCategory, { label: string; hint: string }>> = {
  GENDER_PRONOUN: {
    label: 'he / she / it',
    hint: 'Point to a boy for "he", a girl for "she", a thing for "it".',
  },
  PLURAL_S: {
    label: 'Plural -s / -es',
    hint: 'Spread your fingers for "many" and stretch the s at the end.',
  },
  PAST_TENSE: {
    label: 'Past -ed',
    hint: 'Throw your thumb back over your shoulder: it already happened.',
  },
  ARTICLE: {
    label: 'a / the',
    hint: 'Tap the table once for "a" or "the" before the naming word.',
  },
};

/** A marked word, or the plain text between two of them. */
export interface AnchorRun {
  readonly text: string;
  readonly anchor: AnchorCategory | null;
}

const WORDS = /[A-Za-z]+(?:['’][A-Za-z]+)*/g;

/** Cuts a text into runs that give it back letter for letter. */
export function anchorTokens(
  text: string,
  active: ReadonlySet<AnchorCategory>,
  anchors: readonly SyntaxAnchor[],
): AnchorRun[] {
  const tests = ANCHOR_CATEGORIES.filter(category => active.has(category)).map(category => ({
    category,
    fits: wordTest(category, anchors),
  }));
  const runs: AnchorRun[] = [];
  let plainFrom = 0;
  for (const { 0: word, index } of text.matchAll(WORDS)) {
    const key = keyOf(word);
    const anchor = tests.find(({ fits }) => fits(key))?.category;
    if (!anchor) continue;
    runs.push({ text: text.slice(plainFrom, index), anchor: null }, { text: word, anchor });
    plainFrom = index + word.length;
  }
  runs.push({ text: text.slice(plainFrom), anchor: null });
  return runs.filter(run => run.text !== '');
}

/** How many words of the story each category marks when it alone is switched on. */
export function anchorCounts({ pages, view_stage }: StoryPack): Record<AnchorCategory, number> {
  const keys = pages.flatMap(page => page.text_en.match(WORDS) ?? []).map(keyOf);
  const counts = ANCHOR_CATEGORIES.map(category => [
    category,
    keys.filter(wordTest(category, view_stage.syntax_anchors)).length,
  ]);
  return Object.fromEntries(counts);
}

/**
 * The listed words of a category that are shown. For a plural the class stretches the s, so one
 * without it, such as "feet", would be learnt as "feets".
 */
export function anchorWords(category: AnchorCategory, anchors: readonly SyntaxAnchor[]): string[] {
  const listed = anchors.filter(anchor => anchor.category === category).map(({ token }) => token);
  return category === 'PLURAL_S' ? listed.filter(word => /s$/i.test(word)) : listed;
}

/** A pack that lists any words has listed them all: the rules only guess. */
function wordTest(category: AnchorCategory, anchors: readonly SyntaxAnchor[]) {
  if (anchors.length === 0) return WORD_RULES[category];
  const keys = new Set(anchorWords(category, anchors).map(keyOf));
  return (key: string) => keys.has(key);
}

function keyOf(word: string): string {
  return word.toLowerCase().replaceAll('’', "'");
}
