/*
 * A checkbox with its label, hint and problem line, tied together by one id. A change goes to the
 * owner first and then redraws the box, so a change that the owner refuses doesn't stay visible.
 */
import { classNames } from '../class-names.ts';
import styles from './Choice.module.css';
import {
  FieldError,
  FieldHint,
  type FieldWords,
  fieldAria,
  type NativeInputProps,
  useChange,
  useFieldId,
} from './Field.tsx';

interface CheckboxFieldProps extends NativeInputProps, Omit<FieldWords, 'labelHidden'> {
  checked: boolean;
  onValue: (checked: boolean) => void;
}

export function CheckboxField(props: CheckboxFieldProps) {
  const { label, hint, error, class: extra, checked, onValue, ...native } = props;
  // Called without an id, so an id among the passed attributes gives way to the fresh one, which
  // is set after the spread.
  const id = useFieldId();
  const change = useChange(onValue);
  return (
    <div class={classNames(styles.choice, extra)}>
      <input
        {...native}
        {...fieldAria(id, props)}
        id={id}
        type="checkbox"
        checked={checked}
        class={styles.mark}
        onChange={event => change(event.currentTarget.checked)}
      />
      <label for={id} class={styles.label}>
        {label}
      </label>
      {hint && <FieldHint id={id}>{hint}</FieldHint>}
      {error && <FieldError id={id}>{error}</FieldError>}
    </div>
  );
}
