import type { ReadonlySignal } from '@preact/signals';
import { useState } from 'preact/hooks';
import type { PlacementSubtask } from '../../../rules/assessment/marks/marks.ts';
import { offRouteParts } from '../../../rules/assessment/paper/off-route.ts';
import { subtaskOfState } from '../../../rules/assessment/placement/placement-run.ts';
import type { PlacementRunState } from '../../../rules/assessment/placement/placement-state.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { useOfRun } from '../parts/part-view.ts';
import styles from './RouteChoice.module.css';

interface RouteChoiceProps {
  machine: ReadonlySignal<PlacementRunState>;
  /** What this sheet calls its parts. */
  kind: 'part' | 'section';
  /** A part's heading with its number, and its name alone. */
  titleOf: (part: PlacementSubtask) => string;
  labelOf: (part: PlacementSubtask) => string;
  onEnter: (part: PlacementSubtask) => void;
  /** Given where a mistake in the part before may have led here. */
  onBack?: () => void;
}

/** For a paper that went on with another part than the rules say. */
export function RouteChoice(props: RouteChoiceProps) {
  const { machine, kind, titleOf, labelOf, onEnter, onBack } = props;
  const [offered] = useState(() => offRouteParts(machine.peek()));
  const isOpen = useOfRun(machine, run => offRouteParts(run).length > 0);
  const [chosen, setChosen] = useState<PlacementSubtask | null>(null);
  const expected = subtaskOfState(machine.peek().state);
  if (offered.length === 0 || !expected) return null;
  if (chosen && isOpen) {
    return (
      <Alert
        tone="alert"
        data-testid="route-warning"
        actions={
          <>
            {onBack && <Button onClick={onBack}>Go back and check</Button>}
            <Button onClick={() => onEnter(chosen)}>Enter {labelOf(chosen)} anyway</Button>
            <Button onClick={() => setChosen(null)}>Cancel</Button>
          </>
        }
      >
        <b>This does not match the route.</b> By the rules, the next {kind} is {titleOf(expected)},
        not {titleOf(chosen)}.
        {onBack && ' A wrong mark or box in the part before can change the route — check it first.'}
      </Alert>
    );
  }
  return (
    // It stays once the part is begun: the words below must not move under the finger.
    <div class={styles.choice}>
      <p class="muted">Next by the rules. Does the paper have a different {kind} here?</p>
      {offered.map(part => (
        <Button key={part} size="small" disabled={!isOpen} onClick={() => setChosen(part)}>
          Paper has {titleOf(part)}
        </Button>
      ))}
    </div>
  );
}
