/*
 * Reads the child the greeting and the prompt, and takes the answer. The tick box holds back the
 * yes, while the no can be given straight away. The card keeps nothing but the tick and hands the
 * answer to its parent through the two callbacks.
 */
import { useState } from 'preact/hooks';
import type { PlacementBundle } from '../../../rules/assessment/placement/placement-bundle.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { LEADS_ON } from '../../../ui/buttons/double-press.ts';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import styles from './AssentCard.module.css';

interface AssentCardProps {
  script: PlacementBundle['assent_script'];
  childName: string;
  onYes: () => void;
  onNo: () => void;
}

/** Nobody reads who does not want to. */
export function AssentCard({ script, childName, onYes, onNo }: AssentCardProps) {
  // Starts unticked at each mount, so a yes has to be given anew for every child or run that
  // mounts the card. Until then Start is disabled and `onYes` can't be called.
  const [saidYes, setSaidYes] = useState(false);
  return (
    <Card title="Ask the child">
      <p class={styles.greeting} lang="ig">
        {script.igbo_greeting}
      </p>
      <p class={styles.script}>{script.en_greeting}</p>
      <p class={styles.script}>{script.prompt_summary}</p>
      <CheckboxField
        label={`${childName} said yes to start`}
        checked={saidYes}
        onValue={setSaidYes}
      />
      <div class="row" {...LEADS_ON}>
        <Button variant="primary" size="large" disabled={!saidYes} onClick={onYes}>
          Start
        </Button>
        <Button size="large" onClick={onNo}>
          Child said no
        </Button>
      </div>
      <p class="muted">If the child says no, nothing is scored. You can try again another day.</p>
    </Card>
  );
}
