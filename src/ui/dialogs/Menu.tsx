/*
 * Holds the open state of a menu and draws the button that opens it. A press sets the state, which
 * mounts the list; the list calls back to close, which unmounts it. The span around both gives the
 * list one element to measure, whichever kind of button is drawn.
 */
import { useRef, useState } from 'preact/hooks';
import { Button } from '../buttons/Button.tsx';
import type { ButtonLook } from '../buttons/button-look.ts';
import { IconButton } from '../buttons/IconButton.tsx';
import type { IconName } from '../Icon.tsx';
import { type MenuItem, MenuList } from './MenuList.tsx';

export interface MenuProps extends Pick<ButtonLook, 'variant' | 'size' | 'class'> {
  label: string;
  items: readonly MenuItem[];
  icon?: IconName;
  /** Only the icon shows; the label is then its name for screen readers. */
  iconOnly?: boolean;
  disabled?: boolean;
  'data-testid'?: string;
}

/** A button that opens a list of actions and places. */
export function Menu({ label, items, icon = 'more', iconOnly, variant, size, ...rest }: MenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  const place = useRef<HTMLSpanElement>(null);
  // The caller's attributes come first, so they can't replace the popup state or the click
  // handler. Variant and size are kept out, as only the button with words takes them.
  const shared = {
    ...rest,
    'aria-haspopup': 'menu' as const,
    'aria-expanded': isOpen,
    onClick: () => setIsOpen(true),
  };
  return (
    <span ref={place}>
      {iconOnly ? (
        <IconButton icon={icon} label={label} {...shared} />
      ) : (
        <Button icon={icon} variant={variant} size={size} {...shared}>
          {label}
        </Button>
      )}
      {isOpen && (
        <MenuList label={label} items={items} beside={place} onClose={() => setIsOpen(false)} />
      )}
    </span>
  );
}
