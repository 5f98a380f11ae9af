/*
 * Shows finished results about moving up and decides only how they look. The kind of the gates
 * chooses between a counted list of gates and a plain note, while the milestone and the line on
 * sounds depend on their own values and can stand beside either. The practice section always
 * closes the card and gets the state of the sound load, so the gates are shown without waiting for
 * it.
 */
import type { MoveUpGates } from '../../../rules/records/growth/move-up-gates.ts';
import type { Gate, GateStep } from '../../../rules/records/growth/placement-gate.ts';
import type { PractiseNext } from '../../../rules/records/growth/practise-next.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { ProgressBar } from '../../../ui/status/ProgressBar.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import styles from './MoveUpCard.module.css';
import { PractiseSection } from './PractiseSection.tsx';

interface MoveUpCardProps {
  gates: MoveUpGates;
  practise: PractiseNext;
  childId: string;
  /**
   * Handed on the other way round, as isLoading: while it is false and there is nothing to
   * practise, the section shows that it is loading.
   */
  hasSoundLoadEnded: boolean;
  /** Why the child's sounds could not be read. */
  soundFailure: string | null;
}

/** What stands between a child and the next track, and what to practise meanwhile. */
export function MoveUpCard({
  gates,
  practise,
  childId,
  hasSoundLoadEnded,
  soundFailure,
}: MoveUpCardProps) {
  // The counts are used only for the kind GATES, where the pill turns “good” once they are equal,
  // as in 3 of 3. The note is used only for the other kinds.
  const { kind, title, note, done, total, milestone, sounds_note: sounds } = gates;
  return (
    <Card
      title={<span data-testid="growth-gates-title">{title}</span>}
      actions={
        kind === 'GATES' && (
          <StatusPill tone={done === total ? 'good' : undefined} data-testid="growth-gates-count">
            {done} of {total} done
          </StatusPill>
        )
      }
      data-testid="growth-gates"
      data-kind={kind}
    >
      {milestone && (
        <p class={styles.milestone} data-testid="growth-milestone" data-kind={gates.milestone_kind}>
          {milestone}
        </p>
      )}
      {kind === 'GATES' ? (
        <ol class={styles.gates}>
          {gates.gates.map(gate => (
            <GateItem key={gate.id} gate={gate} />
          ))}
        </ol>
      ) : (
        <p data-testid="growth-gates-note">{note}</p>
      )}
      {sounds && (
        <p class="muted small" data-testid="growth-sounds-note">
          For information, not a step to move up: {sounds.secure} of {sounds.total} sounds secure ·{' '}
          {sounds.needs_work} need work.
        </p>
      )}
      <PractiseSection
        practise={practise}
        childId={childId}
        isLoading={!hasSoundLoadEnded}
        failure={soundFailure}
      />
    </Card>
  );
}

/**
 * Steps are listed from two on; a gate with one step or none shows just its label and the text for
 * now. The target is a mark laid over the progress bar at a percentage from the left, so 70 stands
 * at 70% of the width. The tick is hidden from screen readers, which get “Done” or “Not yet” in
 * words.
 */
function GateItem({ gate: { label, done, now, steps = [], progress } }: { gate: Gate }) {
  return (
    <li class={styles.gate} data-testid="growth-gate" data-done={done}>
      <span class={styles.mark} aria-hidden="true">
        {done && '✓'}
      </span>
      <div class={styles.words}>
        <b>
          <span class="visually-hidden">{done ? 'Done: ' : 'Not yet: '}</span>
          {label}
        </b>
        {steps.length > 1 && <Steps steps={steps} />}
        {progress && (
          <div class={styles.progress}>
            <ProgressBar label="Made-up words read right" value={progress.value} />
            <span class={styles.target} style={{ left: `${progress.target}%` }} />
          </div>
        )}
        <p class="muted small" data-testid="growth-gate-now">
          {now}
        </p>
      </div>
    </li>
  );
}

/**
 * The label is also the key, so the steps of one gate need different labels.
 */
function Steps({ steps }: { steps: readonly GateStep[] }) {
  return (
    <ul class={styles.steps}>
      {steps.map(({ label, done }) => (
        <li key={label} data-done={done}>
          <span aria-hidden="true">{done ? '✓' : '○'}</span>
          <span class="visually-hidden">{done ? 'done: ' : 'not yet: '}</span>
          {label}
        </li>
      ))}
    </ul>
  );
}
