/*
 * Shows the count between a minus and a plus button, and dispatches a new total on each press.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import type { PartWork } from '../../../../rules/assessment/skill/part-work.ts';
import { Button } from '../../../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../../../ui/buttons/double-press.ts';
import type { SkillCheckVisit } from '../skill-check-visit.ts';

interface SelfCorrectionsProps {
  work: ReadonlySignal<PartWork>;
  dispatch: SkillCheckVisit['dispatch'];
}

/** How often the child put a word right by itself. */
export function SelfCorrections({ work, dispatch }: SelfCorrectionsProps) {
  // Derived on its own so that marking a word, which also changes the work, doesn't redraw this
  // row.
  const count = useComputed(() => work.value.self_corrections).value;
  // Sends the total, not a step: from 2, plus sends 3 and minus sends 1. Minus is disabled at 0,
  // so no negative total is sent.
  const set = (next: number) => dispatch({ type: 'SET_SELF_CORRECTIONS', count: next });
  return (
    <div class="row" {...EVERY_PRESS_COUNTS}>
      <span>Self-corrections</span>
      <Button
        aria-label="One fewer self-correction"
        disabled={count === 0}
        onClick={() => set(count - 1)}
      >
        −
      </Button>
      <b data-testid="skill-self-corrections">{count}</b>
      <Button aria-label="One more self-correction" onClick={() => set(count + 1)}>
        +
      </Button>
    </div>
  );
}
