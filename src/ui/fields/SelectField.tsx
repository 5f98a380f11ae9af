/*
 * Draws a labelled native select from a list of options. The owner keeps the choice: `value` picks
 * the option shown, and a change is only reported through `onValue`. The label, hint and error go
 * to the surrounding `Field`.
 */
import type { SelectHTMLAttributes } from 'preact';
import { classNames } from '../class-names.ts';
import styles from './Field.module.css';
import { Field, type FieldWords, fieldAria, useChange, useFieldId } from './Field.tsx';

export interface SelectOption<T extends string> {
  value: T;
  label: string;
  disabled?: boolean;
  /**
   * Spread on the option's element, so each key is written with its full `data-` prefix.
   */
  data?: Readonly<Record<`data-${string}`, string>>;
}

type NativeProps = Omit<SelectHTMLAttributes, 'class' | 'role' | 'label' | 'value' | 'size'>;

interface SelectFieldProps<T extends string> extends NativeProps, FieldWords {
  value: T;
  onValue: (value: T) => void;
  options: readonly SelectOption<T>[];
  /** The label stands before the control, as for whatever chooses what a page shows. */
  beside?: boolean;
}

export function SelectField<T extends string>(props: SelectFieldProps<T>) {
  const { label, hint, error, labelHidden, class: extra, ...control } = props;
  // `native` is spread on the select first, so the id, value, class and `onChange` that follow win
  // over a caller's.
  const { value, onValue, options, beside, ...native } = control;
  const id = useFieldId(props.id);
  const change = useChange(onValue);
  const look = classNames(beside && styles.beside, extra);
  return (
    <Field id={id} label={label} hint={hint} error={error} labelHidden={labelHidden} class={look}>
      <select
        {...native}
        {...fieldAria(id, props)}
        id={id}
        value={value}
        class={classNames(styles.control, styles.select)}
        onChange={event => change(event.currentTarget.value as T)}
      >
        {options.map(option => (
          <option
            key={option.value}
            value={option.value}
            disabled={option.disabled}
            {...option.data}
          >
            {option.label}
          </option>
        ))}
      </select>
    </Field>
  );
}
