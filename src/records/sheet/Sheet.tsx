import type { ComponentChildren } from 'preact';
import { classNames } from '../../ui/class-names.ts';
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

interface SheetSectionProps {
  title: string;
  /** It says only that there is nothing: that is worth a line on the screen and no paper. */
  isEmpty?: boolean;
  children: ComponentChildren;
}

export function SheetSection({ title, isEmpty = false, children }: SheetSectionProps) {
  return (
    <section class={classNames(styles.section, isEmpty && 'no-print')}>
      <h2>{title}</h2>
      {children}
    </section>
  );
}

export function SheetNote({ children }: { children: ComponentChildren }) {
  return <p class={styles.note}>{children}</p>;
}
