import { useLayoutEffect, useRef } from 'preact/hooks';

const MODIFIER_KEYS = new Set(['Shift', 'Control', 'Alt', 'Meta']);

/**
 * Hears the keys of the whole window, but for the browser's own shortcuts and a modifier by itself.
 * With `first` it hears them before the window's other listeners.
 */
export function useScreenKeys(onKey: (event: KeyboardEvent) => void, { first = false } = {}): void {
  const latest = useRef(onKey);
  latest.current = onKey;
  useLayoutEffect(() => {
    const listener = (event: KeyboardEvent) => {
      if (event.ctrlKey || event.altKey || event.metaKey || MODIFIER_KEYS.has(event.key)) return;
      latest.current(event);
    };
    window.addEventListener('keydown', listener, first);
    return () => window.removeEventListener('keydown', listener, first);
  }, [first]);
}

/** The key has done its work and reaches nothing else. */
export function swallowKey(event: KeyboardEvent): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

export function isTyping({ target }: KeyboardEvent): boolean {
  if (!(target instanceof HTMLElement)) return false;
  return target.isContentEditable || target.matches('input, textarea, select');
}

/** Enter or Space on a control that has the keyboard's focus: that press is the control's. */
export function pressesControl({ key, target }: KeyboardEvent): boolean {
  if (!(target instanceof Element)) return false;
  if (key === 'Enter') return target.matches('button:enabled, a[href], summary');
  return key === ' ' && target.matches('button:enabled, summary');
}

/**
 * For `onClick` of a button, or of anything around buttons. After a pointer's click Space and Enter
 * must reach the board again; whoever came by keyboard keeps their place.
 */
export function blurAfterClick({ detail, target }: MouseEvent): void {
  if (detail > 0 && target instanceof Element) {
    target.closest<HTMLElement>('button, a, summary')?.blur();
  }
}
