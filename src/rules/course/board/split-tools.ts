import { spliced } from '../../../base/spliced.ts';
import type { GroupPanel, GroupWidget } from '../lesson/lesson-script.ts';
import type { SoundButtonWord } from '../words/sound-buttons.ts';

/*
 * The tools of one Fundamental class at the big screen, used one after another: the lesson's own and
 * those that the board adds.
 */

export type SplitTool =
  | GroupWidget
  | { readonly type: 'QUICK_CARDS'; readonly cards: readonly string[] }
  /** Dictation of a review lesson's words, or of words picked for a lesson without any. */
  | ({ readonly type: 'MASK_DICTATION'; readonly words: readonly SoundButtonWord[] } & (
      | { readonly review: true }
      | { readonly auto: true }
    ));
export type SplitToolType = SplitTool['type'];

/** The layers of the board: sound pairs, words, and the preview of sentences. */
export type SplitView = 'PAIRS' | 'WORDS' | 'PREVIEW';

export const SPLIT_TOOL_NAMES: Readonly<Record<SplitToolType, string>> = {
  QUICK_CARDS: 'Quick cards',
  SOUND_BUTTONS: 'Sound buttons',
  ARM_TAP: 'Arm tapping',
  MASK_DICTATION: 'Listen and build',
  MINIMAL_PAIRS: 'Which word?',
  TRICKY_WORDS: 'Tricky words',
  SENTENCES: 'Read together',
  WORD_CHAIN: 'Chain',
};

/** Quick cards come first; what is dictated follows the word chain. */
export function splitTools(
  { widgets }: Pick<GroupPanel, 'widgets'>,
  quickCards: readonly string[] = [],
  reviewWords: readonly SoundButtonWord[] = [],
  autoWords: readonly SoundButtonWord[] = [],
): SplitTool[] {
  const dictations: SplitTool[] = [
    { type: 'MASK_DICTATION', words: reviewWords, review: true } as const,
    { type: 'MASK_DICTATION', words: autoWords, auto: true } as const,
  ].filter(({ words }) => words.length > 0);
  const afterChain = widgets.findIndex(({ type }) => type === 'WORD_CHAIN') + 1;
  const own: readonly SplitTool[] = widgets;
  const tools = spliced(own, afterChain, 0, ...dictations);
  return quickCards.length > 0 ? [{ type: 'QUICK_CARDS', cards: quickCards }, ...tools] : tools;
}

export function sentenceTools({ widgets }: Pick<GroupPanel, 'widgets'>): SplitTool[] {
  return widgets.filter(({ type }) => type === 'SENTENCES');
}

export function toolLabel(tool: SplitTool): string {
  return 'review' in tool ? 'Review' : SPLIT_TOOL_NAMES[tool.type];
}

export function toolItemCount(tool: SplitTool): number {
  switch (tool.type) {
    case 'QUICK_CARDS':
      return tool.cards.length;
    case 'MINIMAL_PAIRS':
      return tool.pairs.length;
    case 'SENTENCES':
      return tool.lines.length;
    case 'TRICKY_WORDS':
      return 1;
    default:
      return tool.words.length;
  }
}

export function toolView(type: SplitToolType): SplitView {
  if (type === 'MINIMAL_PAIRS') return 'PAIRS';
  return type === 'SENTENCES' ? 'PREVIEW' : 'WORDS';
}
