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

export interface TextFieldProps extends Omit<NativeInputProps, 'ref'>, FieldWords {
  label: string;
  value: string;
  onValue: (value: string) => void;
  type?: 'text' | 'search' | 'password' | 'email' | 'tel' | 'url' | 'date' | 'time';
  ref?: RefObject<(HTMLInputElement & HTMLTextAreaElement) | null>;
  /** Shows the keys for ị ọ ụ ṅ; switch it off for codes, dates and addresses. */
  igbo?: boolean;
  /** More than one makes it a text area of that many lines. */
  rows?: number;
}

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
  const shared = {
    autocomplete: 'off',
    spellcheck: false,
    ...native,
    ...fieldAria(id, props),
    id,
    ref: input,
    value,
    disabled,
    onInput: (event: { currentTarget: { value: string } }) => change(event.currentTarget.value),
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
        <input {...shared} type={type as 'text'} class={styles.control} />
      )}
    </Field>
  );
}
