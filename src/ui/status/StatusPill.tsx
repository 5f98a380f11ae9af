import type { ComponentChildren, HTMLAttributes } from 'preact';
import { classNames } from '../class-names.ts';
import styles from './StatusPill.module.css';

export type Tone = 'good' | 'careful' | 'alert' | 'info';

interface StatusPillProps extends Omit<HTMLAttributes<HTMLSpanElement>, 'class'> {
  /** Colour only underlines what the words say. `sun` marks what comes next. */
  tone?: Tone | 'sun';
  class?: string;
  children?: ComponentChildren;
}

export function StatusPill({ tone, class: extra, ...rest }: StatusPillProps) {
  return <span {...rest} class={classNames(styles.pill, tone && styles[tone], extra)} />;
}
