/*
 * Asks, for each learner code that two children share, which of them keeps it. The state stays
 * with the parent: each pick is sent out as a copy of the choices with one entry set, under the
 * same kind of key as other conflicts.
 */
import { type CodeConflict, chosenSide, conflictKey } from '../../rules/sync/merge/conflicts.ts';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import styles from './ConflictList.module.css';
import type { ConflictListProps } from './ConflictList.tsx';

/** Two devices that each added a child gave out the same next code. */
export function SharedCodes(props: ConflictListProps<CodeConflict>) {
  const { conflicts, choices, onChoices, disabled } = props;
  return (
    <div class={styles.list}>
      <div>
        <h3>Two children with the same learner code</h3>
        <p class="muted">
          Pick who keeps it: the child whose papers have this code. The other child gets a new one.
        </p>
      </div>
      {conflicts.map(conflict => {
        const { local, incoming, new_code, are_both_here } = conflict;
        // The device is named only if it tells the two apart. When both children are already on
        // this one, “this device” and “other device” would be wrong, so the names stand alone.
        const [here, there] = are_both_here ? ['', ''] : [' (this device)', ' (other device)'];
        const key = conflictKey(conflict);
        // Either answer gives `new_code` to the child who loses the old one; only the child it
        // goes to differs.
        return (
          <div key={key} class={styles.conflict}>
            <RadioGroup
              data-testid="shared-code"
              name={key}
              label={`Who keeps ${local.learner_code}?`}
              options={[
                {
                  value: 'LOCAL',
                  label: `${local.display_name}${here} keeps it, ${incoming.display_name} gets ${new_code}`,
                },
                {
                  value: 'INCOMING',
                  label: `${incoming.display_name}${there} keeps it, ${local.display_name} gets ${new_code}`,
                },
              ]}
              value={chosenSide(conflict, choices)}
              onValue={side => onChoices(new Map(choices).set(key, side))}
              disabled={disabled}
            />
          </div>
        );
      })}
    </div>
  );
}
