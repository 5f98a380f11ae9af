import type { QueueTier } from '../../assessment/big/queue-tier.ts';
import type { Launch } from '../../assessment/hub/launch.ts';
import type { AssessmentFormId } from '../../assessment/placement/placement-bundle.ts';
import type { WaveFormId } from '../../model/club-constants.ts';

/** In the order in which a card lists them. */
export const TODO_KINDS = ['BIG', 'SKILL', 'PLACEMENT'] as const;
export type AssessTodoKind = (typeof TODO_KINDS)[number];

export type TodoReason =
  | QueueTier
  | 'NOMINATED'
  | 'MOVE_UP_CHECK'
  | 'STUCK'
  | 'BEGUN'
  | 'BIG_ROUND'
  | 'ROUND_ENDS'
  | 'ENTRY_BASELINE'
  | 'NO_BASELINE';

/** One assessment that a child is due for. */
export interface AssessTodo {
  student_id: string;
  kind: AssessTodoKind;
  reason: TodoReason;
  /** The child has no level yet, also where a teacher has asked for the placement. */
  is_first?: boolean;
  /** The club has met in an earlier week of the round, so another adult may have done it already. */
  may_be_done?: boolean;
  /** The child's level still stands: only if there is time. */
  can_wait?: boolean;
  /** It can't wait for the child's turn: an adult asks for it. */
  is_asked?: boolean;
  /** In the next weeks the child has a big assessment, which begins with a placement. */
  is_before_big?: boolean;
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

/** A big assessment that can wait leaves the card to the placement that is due before it. */
export function isFirstBig({ kind, for_session }: AssessTodo): boolean {
  return kind === 'BIG' && for_session;
}

/** A round that ends before the session leaves it its whole time. */
export function isBigOfSession(todo: AssessTodo): boolean {
  return isFirstBig(todo) && todo.reason !== 'ROUND_ENDS';
}

/** What can be done first comes first. */
export function inCardOrder(todos: readonly AssessTodo[]): AssessTodo[] {
  const placeOf = (todo: AssessTodo) =>
    todo.kind === 'BIG' && !isFirstBig(todo) ? TODO_KINDS.length : TODO_KINDS.indexOf(todo.kind);
  return [...todos].sort((a, b) => placeOf(a) - placeOf(b));
}
