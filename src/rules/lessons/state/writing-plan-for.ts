import { letterStrokesFor } from '../../media/writing/letter-rows.ts';
import { type WritingPlan, writingTiming } from '../../media/writing/writing-plan.ts';
import type { LessonContent } from './lesson-content.ts';

/** When each stroke of a writing step is drawn. */
export function writingPlanFor(
  graphemes: readonly string[],
  { writing }: Pick<LessonContent, 'writing'>,
): WritingPlan {
  return writingTiming(letterStrokesFor(graphemes, writing?.letters ?? []));
}
