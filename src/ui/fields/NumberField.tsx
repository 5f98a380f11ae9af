import { useState } from 'preact/hooks';
import { clamp } from '../../base/clamp.ts';
import { EVERY_PRESS_COUNTS } from '../buttons/double-press.ts';
import { Icon, type IconName } from '../Icon.tsx';
import styles from './Field.module.css';
import { Field, type FieldWords, fieldAria, type NativeInputProps, useFieldId } from './Field.tsx';
import { leaveOnWheel } from './leave-on-wheel.ts';
import { putKeyboardAway } from './put-keyboard-away.ts';

type NativeProps = Omit<NativeInputProps, 'min' | 'max' | 'step'>;

interface NumberFieldProps extends NativeProps, FieldWords {
  /** Null while nothing is typed. What is typed may lie outside `min` and `max`: check it. */
  value: number | null;
  onValue: (value: number | null) => void;
  min?: number;
  max?: number;
  step?: number;
  /** What is counted, shown after the number, such as "minutes". */
  unit?: string;
}

/** A number with large keys for one less and one more. */
export function NumberField(props: NumberFieldProps) {
  const { label, hint, error, labelHidden, class: extra, ...control } = props;
  const { value, onValue, min, max, step = 1, unit, disabled, ...native } = control;
  const id = useFieldId();
  // "1." and "1.0" are on the way to "1.05": a text stays as typed while it means the same number.
  const [typed, setTyped] = useState('');
  const shown = typed !== '' && Number(typed) === value ? typed : String(value ?? '');

  const move = (by: number) => {
    const next = value === null ? (min ?? 0) : value + by;
    onValue(clamp(next, min ?? -Infinity, max ?? Infinity));
  };
  const key = (name: string, icon: IconName, by: number, isAtEnd: boolean) => (
    <button
      type="button"
      class={styles.step}
      aria-label={name}
      aria-disabled={isAtEnd}
      // For fingers: in the field itself the arrow keys do the same.
      tabIndex={-1}
      disabled={disabled}
      onClick={() => move(by)}
    >
      <Icon name={icon} />
    </button>
  );

  return (
    <Field id={id} label={label} hint={hint} error={error} labelHidden={labelHidden} class={extra}>
      <div class={styles.number} {...EVERY_PRESS_COUNTS}>
        {key('One less', 'minus', -step, value !== null && min !== undefined && value <= min)}
        <input
          inputMode={Number.isInteger(step) ? 'numeric' : 'decimal'}
          autocomplete="off"
          onKeyDown={putKeyboardAway}
          {...native}
          {...fieldAria(id, props)}
          id={id}
          type="number"
          min={min}
          max={max}
          step={step}
          value={shown}
          disabled={disabled}
          class={styles.control}
          onWheel={leaveOnWheel}
          onInput={event => {
            const { value: text, valueAsNumber: number } = event.currentTarget;
            setTyped(text);
            onValue(Number.isNaN(number) ? null : number);
          }}
        />
        {key('One more', 'plus', step, value !== null && max !== undefined && value >= max)}
        {unit && <span class={styles.unit}>{unit}</span>}
      </div>
    </Field>
  );
}
