import type { ComponentChildren } from 'preact';
import styles from './ClassCards.module.css';

interface PartProps {
  title: string;
  /** A count that stands beside the title. */
  figure?: ComponentChildren;
  'data-testid'?: string;
  children: ComponentChildren;
}

/** One titled part of a card. */
export function Part({ title, figure, children, ...rest }: PartProps) {
  return (
    <section {...rest} class={styles.part}>
      <h3>
        {title} {figure && <span class={styles.figure}>{figure}</span>}
      </h3>
      {children}
    </section>
  );
}
