import { classNames } from '../class-names.ts';
import type { IconName } from '../Icon.tsx';
import styles from './Button.module.css';

export interface ButtonLook {
  /**
   * `primary` acts, `sun` is the one thing to do next on the page, `next` one of many such things, as in
   * a list, `quiet` has no frame.
   */
  variant?: 'plain' | 'primary' | 'sun' | 'next' | 'danger' | 'quiet';
  size?: 'small' | 'normal' | 'large';
  /** As wide as its place. */
  wide?: boolean;
  icon?: IconName;
  class?: string;
}

/** The class names that buttons, links and file choosers share. */
export function buttonClass(look: ButtonLook): string {
  return classNames(
    styles.button,
    styles[look.variant ?? 'plain'],
    look.size && styles[look.size],
    look.wide && styles.wide,
    look.class,
  );
}
