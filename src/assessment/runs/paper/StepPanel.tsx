import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import styles from './StepPanel.module.css';

/** One part of the sheet. It opens at its heading; the keyboard goes on in it. */
export function StepPanel({ children }: { children: ComponentChildren }) {
  const panel = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const place = panel.current;
    if (!place) return;
    place.scrollIntoView({ block: 'start', behavior: 'instant' });
    if (!place.contains(document.activeElement)) place.focus({ preventScroll: true });
  }, []);
  return (
    <div ref={panel} class={styles.panel} tabIndex={-1}>
      {children}
    </div>
  );
}
