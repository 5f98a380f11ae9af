import type { Signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import { Button, type ButtonProps } from '../../ui/buttons/Button.tsx';
import styles from './Popover.module.css';

interface PopoverProps {
  isOpen: Signal<boolean>;
  /** What the button says, and its further attributes. */
  summary: ComponentChildren;
  button: ButtonProps & Record<`data-${string}`, string | number | boolean>;
  label: string;
  testid: string;
  children: ComponentChildren;
}

/** A button with a panel of fields. The panel hangs under the nearest positioned ancestor. */
export function Popover({ isOpen, summary, button, label, testid, children }: PopoverProps) {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!isOpen.value) return;
    const opener = place.current!.querySelector('button')!;
    const closeOutside = ({ type, target }: Event) => {
      const isAround = target instanceof Node && target.contains(place.current);
      // A press on the panel's words gives the focus to the page around it.
      if (type === 'focusin' && isAround) return;
      if (!place.current?.contains(target as Node)) isOpen.value = false;
    };
    const closeOnEscape = ({ key }: KeyboardEvent) => {
      if (key !== 'Escape') return;
      isOpen.value = false;
      opener.focus();
    };
    const listening = new AbortController();
    document.addEventListener('pointerdown', closeOutside, listening);
    document.addEventListener('focusin', closeOutside, listening);
    document.addEventListener('keydown', closeOnEscape, listening);
    return () => {
      listening.abort();
      // What was pressed in the panel is gone with it.
      if (document.activeElement === document.body) opener.focus({ preventScroll: true });
    };
  }, [isOpen.value]);

  return (
    <div ref={place}>
      <Button
        {...button}
        aria-expanded={isOpen.value}
        onClick={() => (isOpen.value = !isOpen.value)}
      >
        {summary} <span aria-hidden="true">▾</span>
      </Button>
      {isOpen.value && (
        <fieldset class={styles.panel} aria-label={label} data-testid={testid}>
          {children}
        </fieldset>
      )}
    </div>
  );
}
