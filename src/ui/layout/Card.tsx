import type { ComponentChildren, HTMLAttributes } from 'preact';
import { useId } from 'preact/hooks';
import { classNames } from '../class-names.ts';
import styles from './Card.module.css';

export interface CardProps extends Omit<HTMLAttributes<HTMLElement>, 'class' | 'title' | 'role'> {
  title?: ComponentChildren;
  /** Stands at the end of the title's line: a button, a count. */
  actions?: ComponentChildren;
  /** `accent` is the ink-blue card for the one thing that matters now. */
  tone?: 'plain' | 'accent' | 'sunk';
  class?: string;
  children?: ComponentChildren;
}

/** A white sheet on the paper ground; with a title it is a section that is named by it. */
export function Card({ title, actions, tone, class: extra, children, ...rest }: CardProps) {
  const titleId = useId();
  return (
    <section
      aria-labelledby={title ? titleId : undefined}
      {...rest}
      class={classNames(styles.card, tone && styles[tone], extra)}
    >
      {(title || actions) && (
        <div class={styles.head}>
          {title && (
            <h2 id={titleId} class={styles.title}>
              {title}
            </h2>
          )}
          {actions && <div class={styles.actions}>{actions}</div>}
        </div>
      )}
      {children}
    </section>
  );
}
