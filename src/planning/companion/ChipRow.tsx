/*
 * Draws a labelled group of toggle chips from value and label pairs. The caller owns the choice: a
 * tap reports the chip's value, and the pressed chip moves when a new value is passed in.
 */
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import styles from './ChipRow.module.css';

interface ChipRowProps<Value extends string> {
  label: string;
  chips: readonly (readonly [value: Value, label: string])[];
  /**
   * Has to be the value of a chip, or none is pressed.
   */
  value: Value;
  testid: string;
  onValue: (value: Value) => void;
}

/** Chips of which exactly one is pressed. */
export function ChipRow<Value extends string>({
  label,
  chips,
  value,
  testid,
  onValue,
}: ChipRowProps<Value>) {
  return (
    <fieldset class={styles.row}>
      <legend>{label}</legend>
      {chips.map(([chip, text]) => (
        <ToggleChip
          key={chip}
          pressed={chip === value}
          data-testid={testid}
          onValue={() => onValue(chip)}
        >
          {text}
        </ToggleChip>
      ))}
    </fieldset>
  );
}
