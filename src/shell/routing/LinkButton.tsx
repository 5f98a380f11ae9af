import { ButtonWords } from '../../ui/buttons/ButtonWords.tsx';
import { type ButtonLook, buttonClass } from '../../ui/buttons/button-look.ts';
import { Icon } from '../../ui/Icon.tsx';
import { Link, type LinkProps } from './Link.tsx';

export interface LinkButtonProps extends Omit<LinkProps, 'size' | 'class' | 'alone'>, ButtonLook {}

/** A link that looks like a button: it leads somewhere, it does nothing else. */
export function LinkButton(props: LinkButtonProps) {
  const { variant, size, wide, icon, children, ...rest } = props;
  return (
    <Link {...rest} alone class={buttonClass(props)}>
      {icon && <Icon name={icon} />}
      <ButtonWords>{children}</ButtonWords>
    </Link>
  );
}
