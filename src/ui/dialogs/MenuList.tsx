import type { RefObject } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { classNames } from '../class-names.ts';
import { Icon, type IconName } from '../Icon.tsx';
import { moveFocusByKey } from '../move-focus.ts';
import styles from './MenuList.module.css';

/** Either an action (`onClick`) or a place (`href`). */
export type MenuItem = {
  label: string;
  icon?: IconName;
  danger?: boolean;
  disabled?: boolean;
  testid?: string;
  /** A line sets it and what follows apart from the items above. */
  apart?: boolean;
  /** The list stays, for what the item says then. */
  staysOpen?: boolean;
  /** Gives the item the colour of a track or of the mentors. */
  track?: string;
} & ({ onClick: () => void; href?: undefined } | { href: string; onClick?: undefined });

interface MenuListProps {
  label: string;
  /** Shown above the items. */
  title?: string;
  'data-testid'?: string;
  items: readonly MenuItem[];
  beside: RefObject<HTMLElement | null>;
  onClose: () => void;
}

/** The open list. As a modal dialog it lies above everything and keeps the keys to itself. */
export function MenuList({ label, title, items, beside, onClose, ...rest }: MenuListProps) {
  const element = useRef<HTMLDialogElement>(null);

  useLayoutEffect(() => {
    const dialog = element.current!;
    dialog.showModal();
    placeBeside(dialog, beside.current!.getBoundingClientRect());
    dialog.querySelector<HTMLElement>('button:enabled, a[href]')?.focus();
    const { innerWidth: width, innerHeight: height } = window;
    // A window that only grows has lost its phone's keyboard: the menu took the focus from a field.
    const leave = () => {
      if (innerWidth !== width || innerHeight < height) onClose();
    };
    const leaveFromOutside = (event: Event) => event.target === dialog && onClose();
    addEventListener('resize', leave);
    dialog.addEventListener('click', leaveFromOutside);
    return () => {
      removeEventListener('resize', leave);
      dialog.close();
    };
  }, []);

  return (
    <dialog
      {...rest}
      ref={element}
      aria-label={label}
      class={styles.sheet}
      onCancel={event => {
        event.preventDefault();
        onClose();
      }}
    >
      {title && <p class={styles.title}>{title}</p>}
      <div
        role="menu"
        aria-label={label}
        class={styles.list}
        onKeyDown={event => moveFocusByKey(event, 'list')}
      >
        {items.map((item, i) => (
          <MenuEntry key={i} item={item} onClose={onClose} />
        ))}
      </div>
    </dialog>
  );
}

function MenuEntry({ item, onClose }: { item: MenuItem; onClose: () => void }) {
  const shared = {
    role: 'menuitem' as const,
    'data-testid': item.testid,
    'data-track': item.track,
    class: classNames(styles.item, item.danger && styles.danger, item.apart && styles.apart),
  };
  const words = (
    <>
      {item.icon && <Icon name={item.icon} />}
      {item.label}
    </>
  );
  if (item.href !== undefined) {
    return (
      <a {...shared} href={item.href} onClick={onClose}>
        {words}
      </a>
    );
  }
  const choose = () => {
    // Closed first: the focus is back in the page when the action opens a dialog of its own.
    if (!item.staysOpen) onClose();
    item.onClick();
  };
  return (
    <button type="button" {...shared} disabled={item.disabled} onClick={choose}>
      {words}
    </button>
  );
}

/** Below the button where there is room, else above it, and always within the window. */
function placeBeside(dialog: HTMLElement, button: DOMRect): void {
  const gap = 4;
  const { offsetWidth: width, offsetHeight: height } = dialog;
  const { clientWidth, clientHeight } = document.documentElement;
  const below = button.bottom + gap;
  const top = below + height <= clientHeight ? below : Math.max(gap, button.top - gap - height);
  const left = button.left + width <= clientWidth - gap ? button.left : button.right - width;
  dialog.style.setProperty('--top', `${top}px`);
  dialog.style.setProperty('--left', `${Math.max(gap, left)}px`);
}
