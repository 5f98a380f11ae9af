import type { CheckType } from '../../../rules/assessment/notes/observations.ts';
import type { SignalType } from '../../../rules/assessment/skill/skill-enums.ts';

/** A note that is not saved yet. Children and tags stand in the order in which they were picked. */
export interface NoteDraft {
  readonly childIds: readonly string[];
  readonly signal: SignalType | null;
  readonly tags: readonly string[];
  /** Null while its field is closed. */
  readonly note: string | null;
  /** A check that was asked for and still needs its time. */
  readonly check: CheckType | null;
}

export const EMPTY_DRAFT: NoteDraft = {
  childIds: [],
  signal: null,
  tags: [],
  note: null,
  check: null,
};

export interface DraftProps {
  draft: NoteDraft;
  onEdit: (change: Partial<NoteDraft>) => void;
}

export function toggled(ids: readonly string[], id: string): string[] {
  return ids.includes(id) ? ids.filter(other => other !== id) : [...ids, id];
}
