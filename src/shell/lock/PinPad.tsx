/*
 * Collects six digits from on-screen keys, the window's keyboard or the demo PIN, and hands them
 * to onComplete. Digits from all three go through one function, which appends them and starts the
 * check at the sixth; Clear and Delete go through another. Two signals hold the entry and whether
 * a check is running, and both functions ignore input while the pad is disabled or busy. Once the
 * check settles, the pad is empty and ready again.
 */
import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect, useId, useLayoutEffect, useRef } from 'preact/hooks';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { DEMO_PIN } from '../build-settings.ts';
import styles from './PinPad.module.css';

const PIN_LENGTH = 6;
const DIGITS = ['1', '2', '3', '4', '5', '6', '7', '8', '9'];

interface Props {
  label: string;
  /** Gets the six digits; the pad shows "Checking…" until it settles, and is empty afterwards. */
  onComplete: (pin: string) => Promise<void>;
  disabled?: boolean;
  message?: ComponentChildren;
  /** Demo builds type their PIN by themselves. */
  autoFill?: boolean;
}

export function PinPad({ label, onComplete, disabled = false, message, autoFill = true }: Props) {
  const digits = useSignal('');
  const busy = useSignal(false);
  // Lets the demo PIN go in once per mount. The effect that types it runs after every render, so
  // without this mark a refused PIN would be typed again and again.
  const filled = useRef(false);
  const pad = useRef<HTMLDivElement>(null);
  const labelId = useId();
  const fillsItself = DEMO_PIN !== '' && autoFill;
  const isOff = disabled || busy.value;

  // With five digits typed, the next one makes six and starts the check; anything shorter returns
  // early.
  async function type(digit: string): Promise<void> {
    // Reads the signals at the moment of the press, so a seventh digit is dropped even before the
    // keys are drawn as disabled.
    if (disabled || busy.value || digits.value.length >= PIN_LENGTH) return;
    digits.value += digit;
    if (digits.value.length < PIN_LENGTH) return;
    // Set before the first await, so a press right after the sixth digit already finds the pad
    // busy.
    busy.value = true;
    try {
      await onComplete(digits.value);
    } finally {
      // Runs after a rejected check too; otherwise the pad would stay on "Checking…" and take no
      // more digits.
      digits.value = '';
      busy.value = false;
    }
  }

  function edit(change: (typed: string) => string): void {
    if (!disabled && !busy.value) digits.value = change(digits.value);
  }
  // Slicing an empty entry gives an empty one, so Backspace on an empty pad does no harm.
  const removeLast = () => edit(typed => typed.slice(0, -1));

  // Before the first paint, so that no early key is lost.
  useLayoutEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      // Shortcuts such as Ctrl+1 keep their meaning, and a digit typed into a field stays there.
      if (event.ctrlKey || event.metaKey || event.altKey || isTextInput(event.target)) return;
      const isDigit = /^\d$/.test(event.key);
      // Held down, a digit would use up the attempts, and so would Enter on its button.
      if (event.repeat && (isDigit || event.key === 'Enter')) return event.preventDefault();
      if (isDigit) void type(event.key);
      else if (event.key === 'Backspace') removeLast();
      else return;
      // Reached for digits and Backspace alone. Tab, a first Enter and other keys have returned
      // above and keep their default action.
      event.preventDefault();
    };
    // The effect has no dependency list, so the listener is replaced after each render and sees
    // the current disabled and onComplete.
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  });

  useEffect(() => {
    // A pad that starts switched off isn't marked as filled, so the PIN goes in after a later
    // render, once it is on.
    if (!fillsItself || filled.current || isOff) return;
    filled.current = true;
    for (const digit of DEMO_PIN) void type(digit);
  });

  // Where nothing else has the focus, a screen reader starts here and says the label.
  useEffect(() => {
    focusIfLost(pad.current);
  }, []);

  return (
    <div ref={pad} class={styles.pad} role="group" aria-labelledby={labelId} tabIndex={-1}>
      <p id={labelId} class={styles.label}>
        {label}
      </p>
      <Slots count={digits.value.length} />
      {fillsItself && <p class={styles.note}>Demo: PIN filled in automatically.</p>}
      <div class={styles.status}>
        {busy.value ? <p role="status">Checking…</p> : message && <p role="alert">{message}</p>}
      </div>
      <div class={styles.keys} {...EVERY_PRESS_COUNTS}>
        {DIGITS.map(digit => (
          <Key key={digit} disabled={isOff} onPress={() => void type(digit)}>
            {digit}
          </Key>
        ))}
        <Key plain disabled={isOff} onPress={() => edit(() => '')}>
          Clear
        </Key>
        <Key disabled={isOff} onPress={() => void type('0')}>
          0
        </Key>
        <Key plain disabled={isOff} label="Delete" onPress={removeLast}>
          ⌫
        </Key>
      </div>
    </div>
  );
}

/**
 * A count of 2 fills slots 0 and 1. The marks are hidden from screen readers, which get the
 * sentence instead.
 */
function Slots({ count }: { count: number }) {
  return (
    <div class={styles.slots} aria-live="polite">
      <span class="visually-hidden">{`${count} of ${PIN_LENGTH} digits entered`}</span>
      {Array.from({ length: PIN_LENGTH }, (_, slot) => (
        <span key={slot} class={slot < count ? styles.filled : styles.slot} aria-hidden="true" />
      ))}
    </div>
  );
}

interface KeyProps {
  children: string;
  disabled: boolean;
  onPress: () => void;
  /**
   * Names a key whose text is only a symbol, such as ⌫; without it the text is the name.
   */
  label?: string;
  plain?: boolean;
}

function Key({ children, disabled, onPress, label, plain = false }: KeyProps) {
  return (
    <button
      type="button"
      class={plain ? styles.plainKey : styles.key}
      disabled={disabled}
      aria-label={label}
      onClick={onPress}
    >
      {children}
    </button>
  );
}

/**
 * Covers every input element, a checkbox too, so the pad leaves the keys alone while one has the
 * focus. A null target gives false.
 */
function isTextInput(target: EventTarget | null): boolean {
  return (
    target instanceof HTMLInputElement ||
    target instanceof HTMLTextAreaElement ||
    target instanceof HTMLSelectElement
  );
}
