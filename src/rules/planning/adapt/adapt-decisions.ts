/*
 * Writes the answer to a suggestion into the plan: the decision goes to `adapt`, and the prompt
 * line to the blocks that can take it. An applied decision remembers its line and the blocks that
 * got it, and undoing, dismissing or applying again reads this to take the line out. That is why
 * the old decision must still be in the plan when the line is removed, and is replaced only
 * afterwards. Each change gives a new plan and leaves the old one as it was.
 */
import { withField } from '../../../base/fields.ts';
import {
  MAX_ADDED_PROMPTS,
  normaliseBlockContent,
} from '../../course/plan/block-types/block-settings.ts';
import type {
  AdaptDecision,
  AdaptUndo,
  LessonPlan,
  PlanBlock,
} from '../../course/plan/lesson-plan.ts';
import { cleanStaffNote } from '../../course/plan/staff-notes.ts';
import type { AdaptSuggestion } from './adapt-suggestions.ts';

/* What an adult's answer to a suggestion does to the plan. */

type Prompt = Pick<AdaptSuggestion, 'id' | 'prompt_line' | 'prompt_blocks'>;
type Applied = Extract<AdaptDecision, { decision: 'APPLIED' }>;

/** Open again when a block that should have the line has joined the plan since. */
export function suggestionState(plan: LessonPlan, suggestion: Prompt): 'APPLIED' | 'OPEN' {
  const isApplied = appliedDecision(plan, suggestion.id) !== undefined;
  // A full block doesn't count as lacking the line, otherwise the suggestion could never stop
  // being open.
  return isApplied && receivingBlocks(plan, suggestion).length === 0 ? 'APPLIED' : 'OPEN';
}

export function applySuggestion(plan: LessonPlan, suggestion: Prompt): LessonPlan {
  // The line of an earlier answer goes first. It may read "4 children" where the new one says "5
  // children", and without this both would stay.
  const cleared = withoutPromptLine(plan, suggestion.id);
  const prompt_line = cleanStaffNote(suggestion.prompt_line);
  const receiving = receivingBlocks(cleared, suggestion);
  const decision = { id: suggestion.id, decision: 'APPLIED' } as const;
  // With no line, or no block to take it, the answer still counts as applied; there is just
  // nothing to take out later.
  if (!prompt_line || receiving.length === 0) return withDecision(cleared, decision.id, decision);

  const blocks = cleared.blocks.map(block =>
    receiving.includes(block)
      ? { ...block, prompt_add: [...(block.prompt_add ?? []), prompt_line] }
      : block,
  );
  // A block that had the same text already isn't listed here, so undoing leaves its line alone.
  const prompt_in = receiving.map(block => block.instance_id);
  return withDecision({ ...cleared, blocks }, decision.id, { ...decision, prompt_line, prompt_in });
}

export function undoSuggestion(plan: LessonPlan, id: string): LessonPlan {
  const applied = appliedDecision(plan, id);
  // A dismissal isn't undone here: the plan comes back as the same object.
  if (!applied) return plan;
  const blocks = plan.blocks.map(block =>
    (applied.undo ?? [])
      .filter(entry => entry.instance_id === block.instance_id)
      .reduce(switchedOffAgain, block),
  );
  return withDecision(withoutPromptLine({ ...plan, blocks }, id), id, null);
}

export function dismissSuggestion(plan: LessonPlan, id: string): LessonPlan {
  return withDecision(withoutPromptLine(plan, id), id, { id, decision: 'DISMISSED' });
}

/** Takes one line out of one block: a plan file brings lines without the decision that could be undone. */
export function removePromptLine(plan: LessonPlan, index: number, line: string): LessonPlan {
  const blocks = plan.blocks.map((block, at) => (at === index ? withoutLine(block, line) : block));
  return { ...plan, blocks };
}

function appliedDecision(plan: LessonPlan, id: string): Applied | undefined {
  return plan.adapt?.find(
    (entry): entry is Applied => entry.id === id && entry.decision === 'APPLIED',
  );
}

/** The suggestion's blocks that lack its line and have room for it. */
function receivingBlocks(plan: LessonPlan, { prompt_line, prompt_blocks }: Prompt): PlanBlock[] {
  // Cleaned just as on applying. The raw text might not match the stored line, and the suggestion
  // would then seem open.
  const line = cleanStaffNote(prompt_line);
  if (!line) return [];
  return plan.blocks.filter(
    ({ instance_id, prompt_add = [] }) =>
      prompt_blocks.includes(instance_id) &&
      !prompt_add.includes(line) &&
      prompt_add.length < MAX_ADDED_PROMPTS,
  );
}

function withoutPromptLine(plan: LessonPlan, id: string): LessonPlan {
  // Uses the stored line rather than the suggestion's present one, whose count may have changed.
  // Without an applied decision no block is touched.
  const { prompt_line, prompt_in = [] } = appliedDecision(plan, id) ?? {};
  const blocks = plan.blocks.map(block =>
    prompt_in.includes(block.instance_id) ? withoutLine(block, prompt_line) : block,
  );
  return { ...plan, blocks };
}

function withoutLine(block: PlanBlock, gone: string | undefined): PlanBlock {
  // Takes out every copy of the line. When none is left the field goes, too, so that the block
  // equals one that never had a line.
  const left = block.prompt_add?.filter(line => line !== gone) ?? [];
  return withField(block, 'prompt_add', left.length > 0 ? left : undefined);
}

/** Older versions switched tools and questions on when a suggestion was applied. */
function switchedOffAgain(block: PlanBlock, { tools_on = [], qa_on = [] }: AdaptUndo): PlanBlock {
  const { tools_off = [], qa_off = [] } = block.content ?? {};
  // What was off before stays off: with nothing off yet, a `qa_on` of MORAL ends as a `qa_off` of
  // MORAL.
  const content = normaliseBlockContent(block.block_type, {
    ...block.content,
    tools_off: [...tools_off, ...tools_on],
    qa_off: [...qa_off, ...qa_on],
  });
  return withField(block, 'content', content);
}

function withDecision(plan: LessonPlan, id: string, decision: AdaptDecision | null): LessonPlan {
  // Keeps one decision for an id, the newest at the end; null just removes the old one.
  const others = plan.adapt?.filter(entry => entry.id !== id) ?? [];
  const adapt = decision ? [...others, decision] : others;
  return withField(plan, 'adapt', adapt.length > 0 ? adapt : undefined);
}
