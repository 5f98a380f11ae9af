/*
 * Provides the fields for adding and for editing a book, with the buttons supplied by the caller.
 * Typing goes into a kept draft, and submitting hands a complete entry to onSubmit. The form does
 * not judge the entry itself: a refusal comes back through the error property, and the draft stays
 * as typed until a different start object arrives.
 */
import type { ComponentChildren } from 'preact';
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks';
import { COLOUR_BANDS } from '../../rules/model/club-constants.ts';
import {
  type BookEntry,
  MAX_COPIES,
  MAX_TITLE_LENGTH,
} from '../../rules/stories/bank/book-entry.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { NumberField } from '../../ui/fields/NumberField.tsx';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './BookBank.module.css';
import { ColourChip } from './ColourChip.tsx';

interface BookFormProps {
  /** The form for editing opens with the keyboard in it. */
  kind: 'add' | 'edit';
  /** The fields start afresh whenever another one is given. */
  start: BookEntry;
  error: string | null;
  onSubmit: (entry: BookEntry) => void;
  /** Its buttons. */
  children: ComponentChildren;
}

export function BookForm({ kind, start, error, onSubmit, children }: BookFormProps) {
  // Copies may be null here, unlike in BookEntry, for a number field that has been emptied. The
  // key joins kind and starting title, as in "edit The Goat", which keeps the drafts of different
  // forms apart.
  const draft = useKeptSignal<Omit<BookEntry, 'copies'> & { copies: number | null }>(
    `${kind} ${start.title}`,
    start,
  );
  // Start objects are compared by identity. On the first run both are the same, so a kept draft
  // survives; a later object replaces it. Callers must pass the same object between renders, or
  // the typing would be lost.
  const started = useRef(start);
  useLayoutEffect(() => {
    if (start !== started.current) draft.value = start;
    started.current = start;
  }, [start]);
  const { title, level_color, copies } = draft.value;
  const change = (changes: Partial<typeof draft.value>) => {
    draft.value = { ...draft.value, ...changes };
  };
  const titleField = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  useEffect(() => {
    if (kind === 'edit') titleField.current?.focus();
  }, []);
  return (
    <form
      class={`form ${styles.bookForm}`}
      data-testid={`book-${kind}-form`}
      onSubmit={event => {
        event.preventDefault();
        // An emptied field is sent as 0, below the field's minimum of 1, because the entry needs a
        // number.
        onSubmit({ title, level_color, copies: copies ?? 0 });
      }}
    >
      <TextField
        ref={titleField}
        label="Title"
        maxLength={MAX_TITLE_LENGTH}
        value={title}
        onValue={next => change({ title: next })}
        data-testid={`book-${kind}-title`}
      />
      <RadioGroup
        label="Level"
        segments
        value={level_color}
        options={COLOUR_BANDS.map(value => ({
          value,
          label: <ColourChip colour={value} />,
          testid: `book-${kind}-${value.toLowerCase()}`,
        }))}
        onValue={next => change({ level_color: next })}
      />
      <NumberField
        label="Copies"
        min={1}
        max={MAX_COPIES}
        value={copies}
        onValue={next => change({ copies: next })}
        data-testid={`book-${kind}-copies`}
      />
      <FormActions>{children}</FormActions>
      {error && <Alert tone="alert">{error}</Alert>}
    </form>
  );
}
