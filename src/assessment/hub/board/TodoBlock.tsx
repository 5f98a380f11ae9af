/*
 * Draws one due assessment as a row of chips with a line of detail below, and holds the words and
 * tones for them. Reason and detail show until the status is `DONE`. The status has its own badge,
 * left out when the caller says that the card's head already shows it.
 */
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import { type QueueStatus, TIER_LABELS } from '../../../rules/assessment/queue/session-queue.ts';
import type {
  AssessTodo,
  AssessTodoKind,
  TodoReason,
} from '../../../rules/club/assess-board/assess-todo.ts';
import { StatusPill, type Tone } from '../../../ui/status/StatusPill.tsx';
import styles from './TodoBlock.module.css';

export const KIND_LABELS: Readonly<Record<AssessTodoKind, string>> = {
  PLACEMENT: 'Placement',
  SKILL: 'Skill check',
  BIG: 'Big assessment',
};

/**
 * The full `Record` makes the type check demand a label for each reason. `NEW` and `CATCH_UP` are
 * not written out here, so theirs come from `TIER_LABELS`; a key repeated below the spread would
 * win over it.
 */
const REASON_LABELS: Readonly<Record<TodoReason, string>> = {
  ...TIER_LABELS,
  NOMINATED: 'Teacher nominated',
  MOVE_UP_CHECK: 'Move up?',
  STUCK: 'Look closer',
  BIG_ROUND: 'This round',
  ENTRY_BASELINE: 'Joined late',
};

/**
 * Partial on purpose of the type: a reason without an entry passes an undefined tone to the pill.
 */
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
  status: QueueStatus;
  /** The card's head says it already. */
  isStatusShown: boolean;
}

/** One thing that a child is due for. Once it is done, why it was due is no longer true. */
export function TodoBlock({ todo, status, isStatusShown }: TodoBlockProps) {
  const { kind, reason, form, detail } = todo;
  const isDone = status === 'DONE';
  return (
    <div class={styles.todo} data-testid="assess-todo" data-kind={kind} data-reason={reason}>
      <div class={styles.chips}>
        <StatusPill class={styles.kind} data-testid="assess-kind">
          {KIND_LABELS[kind]}
        </StatusPill>
        {!isDone && (
          <StatusPill tone={REASON_TONES[reason]} data-testid="assess-reason">
            {REASON_LABELS[reason]}
          </StatusPill>
        )}
        {form && <span data-testid="assess-form">{FORM_LABELS[form]}</span>}
        {!isStatusShown && <StateBadge status={status} testid="assess-todo-state" />}
      </div>
      {!isDone && <p data-testid="assess-detail">{detail}</p>}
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
