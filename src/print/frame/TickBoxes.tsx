/*
 * Shows a group of tick boxes whose state belongs to the caller. A tick changes nothing here: it
 * hands the caller a complete new list of keys, and the boxes follow once that list comes back as
 * the chosen keys.
 */
import { classNames } from '../../ui/class-names.ts';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import styles from './TickBoxes.module.css';

interface Props<Key extends string> {
  legend: string;
  options: readonly { key: Key; label: string; hint?: string }[];
  chosen: readonly Key[];
  /** Gets the chosen keys in the order of the options. */
  onValue: (chosen: Key[]) => void;
  testid: string;
  /** Lines many options up in columns of at least this width. */
  columnWidth?: string;
}

export function TickBoxes<Key extends string>(props: Props<Key>) {
  const { legend, options, onValue, testid, columnWidth } = props;
  const chosen = new Set(props.chosen);
  // Walks the options, not the chosen keys, which keeps their order. With options a, b, c and c
  // chosen, ticking a gives a, c. A chosen key that is no longer among the options drops out at
  // the next tick.
  const tick = (changed: Key, isTicked: boolean) =>
    onValue(
      options.map(({ key }) => key).filter(key => (key === changed ? isTicked : chosen.has(key))),
    );
  return (
    <fieldset>
      <legend class={styles.legend}>{legend}</legend>
      <div
        class={classNames(styles.boxes, columnWidth && styles.columns)}
        style={{ '--column': columnWidth }}
      >
        {options.map(({ key, label, hint }) => (
          <CheckboxField
            key={key}
            label={label}
            hint={hint}
            checked={chosen.has(key)}
            data-testid={testid}
            onValue={isTicked => tick(key, isTicked)}
          />
        ))}
      </div>
    </fieldset>
  );
}
