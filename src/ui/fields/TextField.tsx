import type { RefObject } from 'preact';
import { useRef } from 'preact/hooks';
import { classNames } from '../class-names.ts';
import styles from './Field.module.css';
import {
  Field,
  type FieldWords,
  fieldAria,
  type NativeInputProps,
  useChange,
  useFieldId,
} from './Field.tsx';
import { IgboCharBar } from './IgboCharBar.tsx';
import { putKeyboardAway } from './put-keyboard-away.ts';

export interface TextFieldProps extends Omit<NativeInputProps, 'ref'>, FieldWords {
  label: string;
  value: string;
  onValue: (value: string) => void;
  type?: 'text' | 'search' | 'password' | 'url' | 'date' | 'time';
  ref?: RefObject<(HTMLInputElement & HTMLTextAreaElement) | null>;
  /** Shows the keys for ị ọ ụ ṅ; switch it off for codes, dates and addresses. */
  igbo?: boolean;
  /** More than one makes it a text area of that many lines. */
  rows?: number;
}

interface Typed {
  currentTarget: { value: string };
}

/** Browsers take the 26 of a typed 19/12/26 for the year 26. */
const SHORT_YEAR = /^00(?=\d\d-)/;

export function TextField(props: TextFieldProps) {
  const { label, hint, error, labelHidden, class: extra, ...control } = props;
  const {
    value,
    onValue,
    disabled = false,
    igbo = true,
    rows = 1,
    type = 'text',
    ref,
    ...native
  } = control;
  const id = useFieldId(props.id);
  const change = useChange(onValue);
  const ownRef = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  const input = ref ?? ownRef;
  const completeYear = ({ value: date }: { value: string }) => {
    if (SHORT_YEAR.test(date)) change(date.replace(SHORT_YEAR, '20'));
  };
  const shared = {
    // For a password browsers don't heed `off`: they save a parent's PIN, and offer it to the child.
    autocomplete: type === 'password' ? 'one-time-code' : 'off',
    // A phone would make an English word of a name or a code.
    autocorrect: rows > 1 ? undefined : 'off',
    spellcheck: false,
    ...native,
    // Not while typing: a year begins as 0002.
    ...(type === 'date' && {
      onBlur: ({ currentTarget }: Typed) => completeYear(currentTarget),
      onKeyDown: ({ key, currentTarget }: Typed & { key: string }) => {
        if (key === 'Enter') completeYear(currentTarget);
      },
    }),
    ...fieldAria(id, props),
    id,
    ref: input,
    value,
    disabled,
    onInput: (event: Typed) => change(event.currentTarget.value),
  };
  return (
    <Field
      id={id}
      label={label}
      hint={hint}
      error={error}
      labelHidden={labelHidden}
      class={extra}
      tools={igbo && <IgboCharBar target={input} fieldLabel={label} disabled={disabled} />}
    >
      {rows > 1 ? (
        <textarea
          {...(shared as object)}
          rows={rows}
          class={classNames(styles.control, styles.area)}
        />
      ) : (
        <input
          onKeyDown={putKeyboardAway}
          {...shared}
          type={type as 'text'}
          class={styles.control}
        />
      )}
    </Field>
  );
}
