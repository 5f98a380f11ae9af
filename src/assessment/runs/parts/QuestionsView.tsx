import type { ComprehensionResponse } from '../../engine/marks/scoring.ts';
import type { ComprehensionQuestion } from '../../engine/placement/placement-bundle.ts';

export interface QuestionsViewProps {
  questions: readonly ComprehensionQuestion[];
  /** The answers stored so far. */
  responses: readonly ComprehensionResponse[];
  /** After this many seconds the adult is reminded of "No answer". */
  softSec: number;
  /** Questions that the child did not read far enough for. */
  locked?: readonly ComprehensionQuestion[];
  /** Called as soon as an answer is complete, and again when it changes. */
  onAnswer: (questionId: string, answer: Omit<ComprehensionResponse, 'q_id'>) => void;
  onDone: () => void;
}

export function QuestionsView(_props: QuestionsViewProps) {
  return null;
}
