import type { ComponentChildren } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import { focusIfLost } from '../ui/focus-if-lost.ts';
import styles from './Step.module.css';

interface Props {
  title?: string;
  children: ComponentChildren;
}

/** One step of a task that replaces the one before it; give each its own `key`. The keyboard goes on here. */
export function Step({ title, children }: Props) {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => focusIfLost(place.current), []);
  return (
    <div ref={place} class={styles.step} tabIndex={-1}>
      {title && <h3>{title}</h3>}
      {children}
    </div>
  );
}
