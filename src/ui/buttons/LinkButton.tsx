import type { AnchorHTMLAttributes, ComponentChildren } from 'preact';
import { Icon } from '../Icon.tsx';
import { ButtonWords } from './ButtonWords.tsx';
import { type ButtonLook, buttonClass } from './button-look.ts';

export interface LinkButtonProps
  extends Omit<AnchorHTMLAttributes, 'size' | 'class' | 'icon' | 'href' | 'role'>,
    ButtonLook {
  href: string;
  children?: ComponentChildren;
}

/** A link that looks like a button: it leads somewhere, it does nothing else. */
export function LinkButton(props: LinkButtonProps) {
  const { variant, size, wide, icon, children, ...rest } = props;
  return (
    <a {...rest} class={buttonClass(props)}>
      {icon && <Icon name={icon} />}
      <ButtonWords>{children}</ButtonWords>
    </a>
  );
}
