import type { ComponentChildren, HTMLAttributes } from 'preact';
import styles from './Chip.module.css';
import { classNames } from './class-names.ts';

interface ChipProps extends Omit<HTMLAttributes<HTMLSpanElement>, 'class'> {
  class?: string;
  children?: ComponentChildren;
}

/** A small label. It takes the colours `--edge` and `--tint` of itself or of what it stands in. */
export function Chip({ class: extra, ...rest }: ChipProps) {
  return <span {...rest} class={classNames(styles.chip, extra)} />;
}
