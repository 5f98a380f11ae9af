import type { HTMLAttributes } from 'preact';
import { clamp } from '../../base/clamp.ts';
import { classNames } from '../class-names.ts';
import styles from './ProgressBar.module.css';

interface ProgressBarProps extends Omit<HTMLAttributes<HTMLDivElement>, 'class' | 'label'> {
  label: string;
  /** Left out while nobody knows how long it takes. */
  value?: number;
  max?: number;
  class?: string;
}

/** A thin bar in the colour `--fill` of what it stands in, else in the accent colour. */
export function ProgressBar({ label, value, max = 100, class: extra, ...rest }: ProgressBarProps) {
  const share = value === undefined || max <= 0 ? null : clamp(value / max, 0, 1);
  return (
    <div
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={max}
      aria-valuenow={value}
      {...rest}
      class={classNames(styles.bar, value === undefined && styles.unknown, extra)}
    >
      <div
        class={styles.fill}
        style={share === null ? undefined : { transform: `scaleX(${share})` }}
      />
    </div>
  );
}
