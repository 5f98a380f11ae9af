/*
 * Finds the English text that a lesson step offers to the read-along pointer, and counts its
 * words. Both exported functions go through one lookup by step kind, so the text and the count
 * can't disagree.
 */
import { pointerWordCount } from '../../stories/reading/pointer-tokens.ts';
import { readingTier } from '../levels/level-tiers.ts';
import type { LessonContent } from './lesson-content.ts';
import type { LessonScreenState } from './lesson-state.ts';
import type { LessonStep } from './scene-steps.ts';

type ColumnView = Pick<LessonScreenState, 'focused_tier' | 't4_page'>;

/** The text that the pointer reads on a step; null where there is no word to point at. */
export function readAlongText(
  step: LessonStep,
  content: LessonContent,
  view: ColumnView,
): string | null {
  // A step without readable text comes back as an empty string, so a missing pack, story or page
  // needs no check of its own here.
  const text = textOf(step, content, view);
  return pointerWordCount(text) > 0 ? text : null;
}

export function readAlongWordCount(
  step: LessonStep,
  content: LessonContent,
  view: ColumnView,
): number {
  return pointerWordCount(textOf(step, content, view));
}

function textOf(step: LessonStep, content: LessonContent, view: ColumnView): string {
  switch (step.kind) {
    case 'PANEL':
      return content.pack?.mini_story.panels[step.index]?.text_en ?? '';
    case 'STORY_PAGE':
      return content.story?.page_texts[step.page] ?? '';
    case 'DARK': {
      const texts = content.tier_texts;
      // Only the third column is cut into pages, so `t4_page` matters for that one alone; a page
      // outside the list falls through to the empty string.
      const columns = { UGO: texts?.ugo, ODUM: texts?.odum, ENYI: texts?.enyi_pages[view.t4_page] };
      return columns[readingTier(view.focused_tier)] ?? '';
    }
    default:
      return '';
  }
}
