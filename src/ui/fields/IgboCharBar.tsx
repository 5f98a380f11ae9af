import type { RefObject } from 'preact';
import { useState } from 'preact/hooks';
import { EVERY_PRESS_COUNTS } from '../buttons/double-press.ts';
import styles from './IgboCharBar.module.css';
import { insertAtCaret } from './insert-at-caret.ts';

/** The letters that most keyboards lack, each one precomposed character. */
export const IGBO_LETTERS = {
  lower: ['\u1ECB', '\u1ECD', '\u1EE5', '\u1E45'],
  upper: ['\u1ECA', '\u1ECC', '\u1EE4', '\u1E44'],
} as const;

interface IgboCharBarProps {
  /** The field to type into. */
  target: RefObject<HTMLInputElement | HTMLTextAreaElement | null>;
  fieldLabel: string;
  disabled?: boolean;
}

export function IgboCharBar({ target, fieldLabel, disabled = false }: IgboCharBarProps) {
  const [isCapital, setIsCapital] = useState(false);

  const type = (letter: string) => {
    const field = target.current;
    if (!field || disabled) return;
    const next = insertAtCaret(field.value, field.selectionStart, field.selectionEnd, letter);
    // Set by a script, a text may grow past the length that typing keeps to.
    if (field.maxLength >= 0 && next.value.length > field.maxLength) return;
    field.value = next.value;
    field.focus();
    field.setSelectionRange(next.caret, next.caret);
    field.dispatchEvent(new Event('input', { bubbles: true }));
    setIsCapital(false);
  };

  return (
    <div
      {...EVERY_PRESS_COUNTS}
      role="group"
      aria-label="Igbo letters"
      data-igbo-for={fieldLabel}
      class={styles.bar}
    >
      {IGBO_LETTERS[isCapital ? 'upper' : 'lower'].map(letter => (
        <button
          key={letter}
          type="button"
          class={styles.key}
          disabled={disabled}
          onPointerDown={keepFocus}
          onClick={() => type(letter)}
        >
          {letter}
        </button>
      ))}
      <button
        type="button"
        class={styles.key}
        aria-label="Capital letter"
        aria-pressed={isCapital}
        disabled={disabled}
        onPointerDown={keepFocus}
        onClick={() => setIsCapital(!isCapital)}
      >
        ⇧
      </button>
    </div>
  );
}

/** The field keeps its focus and its selection while a key is pressed. */
function keepFocus(event: Event) {
  event.preventDefault();
}
