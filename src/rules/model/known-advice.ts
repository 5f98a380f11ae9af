import type { Student } from './student.ts';

export type AdviceState = 'STAY' | 'FLAG_FOR_DIAGNOSTIC' | 'READY_TO_MOVE_UP';

export type MoveUpReason =
  | 'NO_TRACK'
  | 'NO_PLACEMENT'
  | 'ROTE_MEMORIZER'
  | 'BELOW_TRACK'
  | 'ABOVE_TRACK'
  | 'MET_THRESHOLD'
  | 'REGROUPED'
  | 'NO_PROGRESS'
  | 'TOP_TRACK'
  | 'BELOW_THRESHOLD';

/** What the device with all of a child's records makes of them, for those that lack some. */
export interface KnownAdvice {
  readonly state: AdviceState;
  readonly reasons: readonly MoveUpReason[];
  /** What is to be done before anybody decides on the child's class. */
  readonly todo?: 'WORD_CHECK' | 'SKILL_CHECK' | 'PLACE_AGAIN';
  /** The result and the level from which it follows. */
  readonly result: string;
  /** The checks that count with it. */
  readonly checks: string;
}

const resultOf = (child: Student) =>
  [
    child.last_assessed_at,
    child.current_group,
    child.group_assigned_at,
    child.level_kept_after,
  ].join(' ');

const checksOf = ({ skill_checked_at, word_check }: Student) =>
  [skill_checked_at, word_check?.checked_at].join(' ');

export function withKnownAdvice(
  child: Student,
  advice: Pick<KnownAdvice, 'state' | 'reasons' | 'todo'>,
): Student {
  const known_advice = { ...advice, result: resultOf(child), checks: checksOf(child) };
  return { ...child, known_advice };
}

/** None once the child has another result or level. */
export function knownAdvice(child: Student): KnownAdvice | undefined {
  const { known_advice } = child;
  // On the laptop no child has any, and each page asks for all of them.
  if (!known_advice) return undefined;
  return known_advice.result === resultOf(child) ? known_advice : undefined;
}

/** What is to be done by that advice; undefined without one, and once this device knows of a later check. */
export function knownTodo(child: Student): KnownAdvice['todo'] | null | undefined {
  const known = knownAdvice(child);
  if (!known) return undefined;
  return known.checks === checksOf(child) ? (known.todo ?? null) : undefined;
}
