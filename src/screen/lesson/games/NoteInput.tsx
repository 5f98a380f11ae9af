/*
 * A one-line form for notes, with Add, Undo and a place for the reason a note was refused. The
 * field keeps its own text, and the parent's answer to `onAdd` decides whether it is cleared.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import look from '../../frame/look.module.css';
import { isTyping, pressesControl, useScreenKeys } from '../../frame/screen-keys.ts';
import styles from './games.module.css';

interface NoteInputProps {
  label: string;
  maxLength: number;
  canUndo: boolean;
  /** Says why the text was not taken; it then stays in the field. */
  onAdd: (text: string) => string | null;
  onUndo: () => void;
}

/** The adult types what the children say. Escape gives the keys back to the lesson. */
export function NoteInput({ label, maxLength, canUndo, onAdd, onUndo }: NoteInputProps) {
  const field = useRef<HTMLInputElement>(null);
  const refusal = useSignal<string | null>(null);
  const forgetRefusal = () => {
    refusal.value = null;
  };

  // Enter pressed elsewhere on the screen jumps to the field. Presses while typing or on a control
  // are left alone, so they still submit the form or press the button.
  useScreenKeys(event => {
    if (event.key !== 'Enter' || isTyping(event) || pressesControl(event)) return;
    // Keeps this same press from also acting in the field that is about to get the focus.
    event.preventDefault();
    field.current?.focus();
  });

  function add(event: Event) {
    // Without this the browser would submit the form itself and load the page again.
    event.preventDefault();
    const input = field.current!;
    const text = input.value.trim();
    // Blank text is neither sent nor refused: the field is just emptied. For other text, null
    // means taken.
    refusal.value = text === '' ? null : onAdd(text);
    if (!refusal.value) input.value = '';
    input.focus();
  }

  return (
    <form class={styles.noteForm} data-testid="note-input" onSubmit={add}>
      <label>
        {label}
        <input
          ref={field}
          type="text"
          placeholder="Type what the children say (no names)"
          autocomplete="off"
          spellcheck={false}
          maxLength={maxLength}
          data-testid="note-text"
          onInput={forgetRefusal}
          onKeyDown={event => event.key === 'Escape' && event.currentTarget.blur()}
        />
      </label>
      <button type="submit" class={look.button}>
        Add
      </button>
      <button
        type="button"
        class={look.button}
        disabled={!canUndo}
        data-testid="note-undo"
        onClick={() => {
          // A refusal may no longer hold once a note is gone, so it is cleared, while the typed
          // text stays ready to send again.
          onUndo();
          forgetRefusal();
          field.current?.focus();
        }}
      >
        Undo
      </button>
      {refusal.value && (
        <p class={styles.refusal} role="alert">
          {refusal.value}
        </p>
      )}
    </form>
  );
}
