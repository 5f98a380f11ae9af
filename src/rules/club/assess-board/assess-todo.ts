import type { QueueTier } from '../../assessment/big/queue-tier.ts';
import type { Launch } from '../../assessment/hub/launch.ts';
import type { AssessmentFormId } from '../../assessment/placement/placement-bundle.ts';
import type { WaveFormId } from '../../model/club-constants.ts';

/** In the order in which a card lists them. */
export const TODO_KINDS = ['BIG', 'SKILL', 'PLACEMENT'] as const;
export type AssessTodoKind = (typeof TODO_KINDS)[number];

export type TodoReason =
  QueueTier | 'NOMINATED' | 'MOVE_UP_CHECK' | 'STUCK' | 'BIG_ROUND' | 'ENTRY_BASELINE';

/** One assessment that a child is due for. */
export interface AssessTodo {
  student_id: string;
  kind: AssessTodoKind;
  reason: TodoReason;
  /** Why, in a line. */
  detail: string;
  /** Null for a skill check, and for a round in which the child has met every form. */
  form: AssessmentFormId | null;
  launch: Launch;
  /** Only for a child who has no order of big forms yet: to be stored before the run opens. */
  wave_sequence?: WaveFormId[];
  /** It belongs to the session at hand, not to later. */
  for_session: boolean;
}
