/*
 * Draws a note whose tone picks its icon, its colour class and whether it has the alert role. The
 * remaining attributes are spread after the role, so a caller can replace it, but before the
 * class, which is put together here.
 */
import type { ComponentChildren, HTMLAttributes } from 'preact';
import { classNames } from '../class-names.ts';
import { Icon, type IconName } from '../Icon.tsx';
import styles from './Alert.module.css';
import type { Tone } from './StatusPill.tsx';

export interface AlertProps extends Omit<HTMLAttributes<HTMLDivElement>, 'class' | 'title'> {
  /** `alert` is read out at once. */
  tone?: Tone;
  title?: ComponentChildren;
  /** What to do about it: a button or a link. */
  actions?: ComponentChildren;
  class?: string;
  children?: ComponentChildren;
}

/**
 * Typed by Tone, so that a new tone does not compile until it has an icon.
 */
const ICONS: Record<Tone, IconName> = {
  good: 'check',
  careful: 'warning',
  alert: 'warning',
  info: 'info',
};

export function Alert({
  tone = 'info',
  title,
  actions,
  class: extra,
  children,
  ...rest
}: AlertProps) {
  // Only a plain string is looked at: a tick inside nested elements does not hide the icon.
  const hasOwnTick = typeof children === 'string' && children.startsWith('✓');
  return (
    <div
      role={tone === 'alert' ? 'alert' : undefined}
      {...rest}
      class={classNames(styles.note, styles[tone], extra)}
    >
      {!hasOwnTick && <Icon name={ICONS[tone]} />}
      <div class={styles.words}>
        {title && <p class={styles.title}>{title}</p>}
        {children}
      </div>
      {actions && <div class={styles.actions}>{actions}</div>}
    </div>
  );
}
