import type { ComponentChildren, DetailsHTMLAttributes } from 'preact';
import { classNames } from '../class-names.ts';
import { Icon } from '../Icon.tsx';
import styles from './Fold.module.css';

interface FoldProps extends Omit<DetailsHTMLAttributes, 'class' | 'title'> {
  title: ComponentChildren;
  /** A few words at the end of the line that save opening it. */
  note?: ComponentChildren;
  class?: string;
  children?: ComponentChildren;
}

/** A section that folds; `open` says how it starts. */
export function Fold({ title, note, class: extra, children, ...rest }: FoldProps) {
  return (
    <details {...rest} class={classNames(styles.fold, extra)}>
      <summary class={styles.summary}>
        <Icon name="next" />
        <span class={styles.title}>{title}</span>
        {note && <span class={styles.note}>{note}</span>}
      </summary>
      <div class={styles.body}>{children}</div>
    </details>
  );
}
