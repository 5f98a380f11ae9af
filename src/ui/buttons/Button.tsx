/*
 * Draws one native button from the shared look, an optional icon and its words. A caller may
 * replace the type, for instance with submit, but class, disabled and aria-busy come after the
 * spread and win over it.
 */
import type { ButtonHTMLAttributes, ComponentChildren } from 'preact';
import { Icon } from '../Icon.tsx';
import { ButtonWords } from './ButtonWords.tsx';
import { type ButtonLook, buttonClass } from './button-look.ts';

export interface ButtonProps
  extends Omit<ButtonHTMLAttributes, 'size' | 'class' | 'icon'>,
    ButtonLook {
  /** The button's work is under way: it turns a small wheel and takes no press. */
  busy?: boolean;
  children?: ComponentChildren;
}

export function Button(props: ButtonProps) {
  const { variant, size, wide, icon, busy = false, disabled, children, ...rest } = props;
  return (
    <button
      type="button"
      {...rest}
      class={buttonClass(props)}
      disabled={busy || disabled}
      aria-busy={busy || undefined}
    >
      {icon && <Icon name={icon} />}
      <ButtonWords>{children}</ButtonWords>
    </button>
  );
}
