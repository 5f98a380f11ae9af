import type { ComponentChildren, HTMLAttributes } from 'preact';
import { Icon, type IconName } from '../Icon.tsx';
import styles from './EmptyState.module.css';

interface EmptyStateProps extends Omit<HTMLAttributes<HTMLDivElement>, 'class' | 'title' | 'icon'> {
  title: ComponentChildren;
  icon?: IconName;
  /** The way out: usually the button that makes the first one. */
  actions?: ComponentChildren;
  children?: ComponentChildren;
}

/** Stands where a list would be when there is nothing in it. */
export function EmptyState({ title, icon, actions, children, ...rest }: EmptyStateProps) {
  return (
    <div {...rest} class={styles.empty}>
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
