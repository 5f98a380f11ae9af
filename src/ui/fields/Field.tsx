import type { ComponentChildren, PartialInputHTMLAttributes } from 'preact';
import { useState } from 'preact/hooks';
import { classNames } from '../class-names.ts';
import { Icon } from '../Icon.tsx';
import styles from './Field.module.css';

/** The attributes that a field hands through to its input. */
export type NativeInputProps = Omit<
  PartialInputHTMLAttributes<HTMLInputElement>,
  'class' | 'role' | 'label' | 'value' | 'type' | 'size' | 'checked' | 'disabled'
> & { disabled?: boolean };

/** What every field shows around its control. */
export interface FieldWords {
  label: ComponentChildren;
  /** What to type, said before it goes wrong. */
  hint?: ComponentChildren;
  /** What is wrong and how to mend it; shown under the control. */
  error?: ComponentChildren;
  /** The label is for screen readers only, where a table heading already says it. */
  labelHidden?: boolean;
  /** Goes to the whole field, not to its control. */
  class?: string;
}

interface FieldProps extends FieldWords {
  id: string;
  /** Stands between the hint and the control. */
  tools?: ComponentChildren;
  children: ComponentChildren;
}

/** The one layout of label, hint, control and problem line. */
export function Field({
  id,
  label,
  hint,
  error,
  labelHidden,
  tools,
  children,
  ...rest
}: FieldProps) {
  return (
    <div class={classNames(styles.field, rest.class)}>
      <div class={styles.head}>
        <div class={classNames(styles.words, labelHidden && 'visually-hidden')}>
          <label for={id} class={styles.label}>
            {label}
          </label>
          {hint && <FieldHint id={id}>{hint}</FieldHint>}
        </div>
        {tools}
      </div>
      {children}
      {error && <FieldError id={id}>{error}</FieldError>}
    </div>
  );
}

export function FieldHint({ id, children }: { id: string; children: ComponentChildren }) {
  return (
    <p id={`${id}-hint`} class={styles.hint}>
      {children}
    </p>
  );
}

export function FieldError({ id, children }: { id: string; children: ComponentChildren }) {
  return (
    <p id={`${id}-err`} class={styles.error}>
      <Icon name="warning" />
      <span>{children}</span>
    </p>
  );
}

/** The id that ties label, hint and problem line to the control: the given one, or a fresh one. */
export function useFieldId(given?: unknown): string {
  const [id] = useState(() => `tf-${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`);
  return typeof given === 'string' ? given : id;
}

/** Draws the control again after each change: what its owner did not take doesn't stay in it. */
export function useChange<T>(onValue: (value: T) => void): (value: T) => void {
  const [, redraw] = useState({});
  return value => {
    onValue(value);
    redraw({});
  };
}

/** The attributes by which a control names its hint and its problem line. */
export function fieldAria(id: string, { hint, error }: Pick<FieldWords, 'hint' | 'error'>) {
  const ids = [hint && `${id}-hint`, error && `${id}-err`].filter(Boolean);
  return {
    'aria-invalid': error ? ('true' as const) : undefined,
    'aria-describedby': ids.length > 0 ? ids.join(' ') : undefined,
  };
}
