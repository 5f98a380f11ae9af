import type { ButtonHTMLAttributes } from 'preact';
import { classNames } from '../class-names.ts';
import { Icon, type IconName } from '../Icon.tsx';
import styles from './IconButton.module.css';

interface IconButtonProps extends Omit<ButtonHTMLAttributes, 'class' | 'icon' | 'label'> {
  icon: IconName;
  /** What the button does: its name for screen readers and its tooltip. */
  label: string;
  /** With a frame, like a plain button. */
  framed?: boolean;
  class?: string;
}

export function IconButton({ icon, label, framed, class: extra, ...rest }: IconButtonProps) {
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      {...rest}
      class={classNames(styles.button, framed && styles.framed, extra)}
    >
      <Icon name={icon} />
    </button>
  );
}
