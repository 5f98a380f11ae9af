import { isOneOf } from '../../../base/fields.ts';
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import { type QueueStatus, TIER_LABELS } from '../../../rules/assessment/queue/session-queue.ts';
import type { Progress } from '../../../rules/club/assess-board/assess-board.ts';
import type {
  AssessTodo,
  AssessTodoKind,
  TodoReason,
} from '../../../rules/club/assess-board/assess-todo.ts';
import { WAVE_FORMS } from '../../../rules/model/club-constants.ts';
import { StatusPill, type Tone } from '../../../ui/status/StatusPill.tsx';
import styles from './TodoBlock.module.css';

export const KIND_LABELS: Readonly<Record<AssessTodoKind, string>> = {
  PLACEMENT: 'Placement',
  SKILL: 'Skill check',
  BIG: 'Big assessment',
};

const REASON_LABELS: Readonly<Record<TodoReason, string>> = {
  ...TIER_LABELS,
  NOMINATED: 'Teacher nominated',
  MOVE_UP_CHECK: 'Move up?',
  STUCK: 'Look closer',
  BEGUN: 'Still to do',
  BIG_ROUND: 'This round',
  ROUND_ENDS: 'This round',
  ENTRY_BASELINE: 'Joined late',
  NO_BASELINE: 'Still to do',
};

const REASON_TONES: Readonly<Partial<Record<TodoReason, Tone>>> = {
  NEW: 'alert',
  CATCH_UP: 'alert',
  NOMINATED: 'careful',
};

const STATES = {
  DONE: { label: '✓ Done', tone: 'good' },
  IN_PROGRESS: { label: 'In progress', tone: 'info' },
  SAID_NO: { label: 'Said no', tone: 'careful' },
  STOPPED: { label: 'Stopped', tone: 'careful' },
} as const;

interface TodoBlockProps {
  todo: AssessTodo;
  progress: Progress;
  /** The card's head says it already. */
  isStatusShown: boolean;
  isForAnotherDay: boolean;
}

/** One thing that a child is due for. Once it is done, why it was due is no longer true. */
export function TodoBlock({ todo, progress, isStatusShown, ...child }: TodoBlockProps) {
  const { kind, reason, form, can_wait, is_before_big } = todo;
  const { status, is_unsaved } = progress;
  const isDone = status === 'DONE';
  return (
    <div class={styles.todo} data-testid="assess-todo" data-kind={kind} data-reason={reason}>
      <div class={styles.chips}>
        <StatusPill class={styles.kind} data-testid="assess-kind">
          {KIND_LABELS[isOneOf(WAVE_FORMS, form) ? 'BIG' : kind]}
        </StatusPill>
        {!isDone && (
          <StatusPill tone={REASON_TONES[reason]} data-testid="assess-reason">
            {REASON_LABELS[reason]}
          </StatusPill>
        )}
        {form && <span data-testid="assess-form">{FORM_LABELS[form]}</span>}
        {!isStatusShown && <StateBadge status={status} testid="assess-todo-state" />}
      </div>
      {is_unsaved && <p data-testid="assess-detail">All read, not saved yet</p>}
      {!isDone && !is_unsaved && (
        <p data-testid="assess-detail">
          {todo.detail}
          {/* "Due" alone reads as if the child had to be seen today. */}
          {can_wait &&
            (is_before_big ? ' · can wait for the big assessment' : ' · only if there is time')}
          {child.isForAnotherDay && ' · for another day'}
        </p>
      )}
    </div>
  );
}

export function StateBadge({ status, testid }: { status: QueueStatus; testid: string }) {
  if (status === 'TODO') return null;
  return (
    <StatusPill tone={STATES[status].tone} data-testid={testid}>
      {STATES[status].label}
    </StatusPill>
  );
}
