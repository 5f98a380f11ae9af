/*
 * Draws one question and its answers as a fieldset of native radio buttons, in a list or in a row
 * of segments. The owner keeps the choice: `value` decides which button is checked, and a press
 * only reports the option's value through `onValue`. One field id gives the buttons their ids and,
 * without a `name`, the name that makes them a group.
 */
import type { ComponentChildren } from 'preact';
import { classNames } from '../class-names.ts';
import styles from './Choice.module.css';
import {
  FieldError,
  FieldHint,
  type FieldWords,
  fieldAria,
  useChange,
  useFieldId,
} from './Field.tsx';

export interface RadioOption<T extends string | number> {
  /**
   * Also the key of the option's element, so no two options of a group may share one.
   */
  value: T;
  label: ComponentChildren;
  hint?: ComponentChildren;
  disabled?: boolean;
  testid?: string;
}

interface RadioGroupProps<T extends string | number> extends FieldWords {
  /** Null while nothing is chosen. */
  value: T | null;
  onValue: (value: T) => void;
  options: readonly RadioOption<T>[];
  /** One row of big segments in place of a list. */
  segments?: boolean;
  /**
   * Set on the fieldset, so the browser disables the buttons inside it whatever an option's own
   * `disabled` says.
   */
  disabled?: boolean;
  /** Of the radio buttons; a fresh one when not given. */
  name?: string;
  'data-testid'?: string;
  /** Stands between the question and its options. */
  children?: ComponentChildren;
}

export function RadioGroup<T extends string | number>(props: RadioGroupProps<T>) {
  const { label, hint, error, labelHidden, value, onValue, options, segments, disabled } = props;
  const id = useFieldId();
  const change = useChange(onValue);
  return (
    <fieldset
      aria-describedby={fieldAria(id, props)['aria-describedby']}
      disabled={disabled}
      data-testid={props['data-testid']}
      class={classNames(styles.group, props.class)}
    >
      <legend class={classNames(styles.legend, labelHidden && 'visually-hidden')}>{label}</legend>
      {hint && <FieldHint id={id}>{hint}</FieldHint>}
      {props.children}
      <div class={segments ? styles.segments : undefined}>
        {options.map((option, index) => {
          // The second option of a field `f` gets `f-1`, and its button names `f-1-hint` as its
          // description.
          const optionId = `${id}-${index}`;
          const radio = {
            type: 'radio' as const,
            id: optionId,
            name: props.name ?? id,
            checked: option.value === value,
            disabled: option.disabled,
            'data-testid': option.testid,
            'aria-describedby': option.hint ? `${optionId}-hint` : undefined,
            onChange: () => change(option.value),
          };
          const words = option.hint && <FieldHint id={optionId}>{option.hint}</FieldHint>;
          // A segment's label wraps its button, hint included, so a press on the words chooses it.
          // In the list the label points to the button with `for`, and the hint stays outside the
          // label.
          return segments ? (
            <label key={option.value} class={styles.segment}>
              <input {...radio} class={styles.cover} />
              {option.label}
              {words}
            </label>
          ) : (
            <div key={option.value} class={styles.choice}>
              <input {...radio} class={classNames(styles.mark, styles.round)} />
              <label for={optionId} class={styles.label}>
                {option.label}
              </label>
              {words}
            </div>
          );
        })}
      </div>
      {error && <FieldError id={id}>{error}</FieldError>}
    </fieldset>
  );
}
