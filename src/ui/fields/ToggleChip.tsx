import type { ButtonHTMLAttributes, ComponentChildren } from 'preact';
import chip from '../Chip.module.css';
import { classNames } from '../class-names.ts';

interface ToggleChipProps extends Omit<ButtonHTMLAttributes, 'class' | 'onClick'> {
  pressed: boolean;
  onValue: (pressed: boolean) => void;
  class?: string;
  children?: ComponentChildren;
}

/** A chip that stays pressed: for filters and tags, of which several may be on. */
export function ToggleChip(props: ToggleChipProps) {
  const { pressed, onValue, class: extra, children, ...rest } = props;
  return (
    <button
      type="button"
      {...rest}
      aria-pressed={pressed}
      class={classNames(chip.toggle, extra)}
      onClick={() => onValue(!pressed)}
    >
      {children}
    </button>
  );
}
