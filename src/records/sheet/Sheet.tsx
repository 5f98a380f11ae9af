import type { ComponentChildren } from 'preact';
import styles from './Sheet.module.css';

interface SheetProps {
  'data-testid': string;
  children: ComponentChildren;
}

/** Sections that are read on any screen and printed over as many A4 sheets as they need. */
export function Sheet({ children, ...rest }: SheetProps) {
  return (
    <article {...rest} class={`print-flow ${styles.sheet}`}>
      {children}
    </article>
  );
}

export function SheetSection({ title, children }: { title: string; children: ComponentChildren }) {
  return (
    <section class={styles.section}>
      <h2>{title}</h2>
      {children}
    </section>
  );
}

export function SheetNote({ children }: { children: ComponentChildren }) {
  return <p class={styles.note}>{children}</p>;
}
