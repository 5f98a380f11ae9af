/*
 * Handles the focus, pages and highlights of the level columns and walks the read-along pointer
 * through the lit text. The pointer and the page turns overflow into one another: a pointer past
 * its last word may turn a page, and a page turn past the story's end becomes a step of the lesson
 * through `stepBy`. Changing the column or the page clears the pointer, because its index counts
 * the words of the text shown before.
 */
import { withChanges } from '../../../base/fields.ts';
import { stepPointer } from '../../stories/reading/pointer-tokens.ts';
import { readingTier } from '../levels/level-tiers.ts';
import { isLevelColumnsStep } from '../messages/lesson-terms.ts';
import type { LessonScreenState } from '../state/lesson-state.ts';
import { readAlongWordCount } from '../state/read-along.ts';
import type { CommandHandlers, Situation } from './command-handler.ts';
import { stepBy } from './move-commands.ts';

/** The commands of the level columns and of the read-along pointer. */
export const READING_COMMANDS = {
  TIER(state, { tier }, situation) {
    // The key of the big column makes it small again. A null while no column is big changes
    // nothing, so the pointer keeps its word.
    const focused_tier = tier === state.focused_tier ? null : tier;
    if (!showsColumns(situation) || focused_tier === state.focused_tier) return state;
    return { ...state, focused_tier, active_word: null };
  },

  T4_PAGE: (state, { delta }, situation) =>
    showsColumns(situation) ? turnPage(state, delta, situation) : state,

  GRAMMAR(state, { tag }, situation) {
    if (!showsColumns(situation)) return state;
    return withChanges(state, { grammar_tag: tag === state.grammar_tag ? null : tag });
  },

  WORD(state, { delta }, situation) {
    const { lit, content } = situation;
    if (!lit) return state;
    const next = stepPointer(state.active_word, readAlongWordCount(lit, content, state), delta);
    // Any result but NEXT_STEP is the new place of the pointer.
    if (next !== 'NEXT_STEP') return withChanges(state, { active_word: next });
    if (!showsColumns(situation)) return stepBy(state, 1, situation);
    // Only the Advanced column has pages to turn; past the end of another column the pointer is
    // just cleared.
    const hasPages = readingTier(state.focused_tier) === 'ENYI';
    return hasPages ? turnPage(state, 1, situation) : { ...state, active_word: null };
  },

  WORD_AT(state, { index }, { lit, content }) {
    // Null takes the pointer away and needs no range check. With 6 words, 5 is the last index
    // accepted.
    if (!lit || (index !== null && index >= readAlongWordCount(lit, content, state))) return state;
    return withChanges(state, { active_word: index });
  },
} satisfies Partial<CommandHandlers>;

function showsColumns({ lit }: Situation): boolean {
  return lit !== null && isLevelColumnsStep(lit.kind);
}

/** Past either end of the Advanced story the lesson itself moves. */
function turnPage(
  state: LessonScreenState,
  delta: number,
  situation: Situation,
): LessonScreenState {
  const t4_page = state.t4_page + delta;
  // With 3 pages, going on from page 2 gives 3, which is no page, so the lesson steps on. Without
  // a page count each turn is a step.
  const isPage = t4_page >= 0 && t4_page < (situation.content.t4_pages ?? 0);
  return isPage ? { ...state, t4_page, active_word: null } : stepBy(state, delta, situation);
}
