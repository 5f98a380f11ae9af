import type { ComponentChildren, HTMLAttributes } from 'preact';
import { classNames } from '../class-names.ts';
import { Icon, type IconName } from '../Icon.tsx';
import styles from './EmptyState.module.css';

export interface EmptyStateProps
  extends Omit<HTMLAttributes<HTMLDivElement>, 'class' | 'title' | 'icon'> {
  title: ComponentChildren;
  icon?: IconName;
  /** The way out: usually the button that makes the first one. */
  actions?: ComponentChildren;
  class?: string;
  children?: ComponentChildren;
}

/** Stands where a list would be when there is nothing in it. */
export function EmptyState({
  title,
  icon,
  actions,
  class: extra,
  children,
  ...rest
}: EmptyStateProps) {
  return (
    <div {...rest} class={classNames(styles.empty, extra)}>
      {icon && (
        <span class={styles.icon}>
          <Icon name={icon} size={28} />
        </span>
      )}
      <div class={styles.title}>{title}</div>
      {children && <div class={styles.words}>{children}</div>}
      {actions && <div class={styles.actions}>{actions}</div>}
    </div>
  );
}
