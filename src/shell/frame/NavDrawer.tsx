/*
 * Shows the groups, tabs and items of the navigation as links in a modal dialog. The parent owns
 * the open state: isOpen drives an effect that opens and closes the dialog, and each way out only
 * calls onClose. The parent must then set isOpen to false, or the drawer stays open. Following a
 * link calls onClose too.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { Button } from '../../ui/buttons/Button.tsx';
import { classNames } from '../../ui/class-names.ts';
import { itemHref, itemNote } from '../routing/nav-links.ts';
import type { NavGroup, NavItem, NavTab } from '../routing/nav-table.ts';
import styles from './NavDrawer.module.css';
import { NavIcon } from './NavIcon.tsx';

interface NavDrawerProps {
  nav: readonly NavGroup[];
  /** The id of the item that the shown page belongs to. */
  current: string | undefined;
  isOpen: boolean;
  onClose: () => void;
}

/** The whole navigation in a drawer over the page, for narrow windows. */
export function NavDrawer({ nav, current, isOpen, onClose }: NavDrawerProps) {
  const drawer = useRef<HTMLDialogElement>(null);

  // Runs before the browser paints, and again only when isOpen changes. The cleanup closes the
  // dialog and removes the mark on the root element, also when the drawer is unmounted while open.
  useLayoutEffect(() => {
    const dialog = drawer.current;
    if (!dialog || !isOpen) return;
    dialog.showModal();
    document.documentElement.dataset['navOpen'] = '';
    // Focus goes to the link of the shown page, or to the first link if no item is current.
    const first = dialog.querySelector<HTMLElement>('a[aria-current]') ?? dialog.querySelector('a');
    first?.focus();
    return () => {
      dialog.close();
      delete document.documentElement.dataset['navOpen'];
    };
  }, [isOpen]);

  const linkTo = (item: NavItem, label: string, isSub: boolean) => {
    const note = itemNote(item);
    return (
      <a
        key={item.id}
        class={classNames(styles.link, isSub && styles.sub)}
        href={itemHref(item)}
        aria-current={item.id === current ? 'page' : undefined}
        data-nav-item={item.id}
        onClick={onClose}
      >
        {label}
        {note && <small>{note}</small>}
      </a>
    );
  };

  const tabLinks = ({ id, label, items }: NavTab) => {
    const [only, ...others] = items;
    // A tab with a single item becomes one plain link under the tab's own label. With two items it
    // gets a heading and two indented links under the items' labels.
    if (only && others.length === 0) return linkTo(only, label, false);
    return (
      <div key={id}>
        <h3 class={styles.tab}>{label}</h3>
        {items.map(item => linkTo(item, item.label, true))}
      </div>
    );
  };

  return (
    <dialog
      ref={drawer}
      id="app-nav"
      class={classNames('frame', styles.drawer)}
      aria-label="Main"
      data-testid="app-nav"
      onClick={event => {
        // A click on the backdrop has the dialog itself as its target, while one on a link or
        // heading has that element.
        if (event.target === drawer.current) onClose();
      }}
      onKeyDown={event => {
        if (event.key !== 'Escape') return;
        // Without this the browser would close the dialog by itself while isOpen is still true.
        // Stopping the event also keeps Escape from handlers further out.
        event.preventDefault();
        event.stopPropagation();
        onClose();
      }}
      onCancel={event => {
        // The browser can ask to close a dialog by other means than the Escape key, and that
        // request has to go through isOpen as well.
        event.preventDefault();
        onClose();
      }}
    >
      <nav class={styles.panel} aria-label="Main">
        <div class={styles.head}>
          <strong>Menu</strong>
          <Button variant="quiet" icon="close" onClick={onClose}>
            Close
          </Button>
        </div>
        {nav.map(group => (
          <section key={group.id} class={styles.group}>
            <h2 class={hasOwnNameOnly(group) ? 'visually-hidden' : styles.name}>
              <NavIcon group={group.id} />
              {group.label}
            </h2>
            {group.tabs.map(tabLinks)}
          </section>
        ))}
      </nav>
    </dialog>
  );
}

/** Its heading would say the same as its only link. */
const hasOwnNameOnly = ({ label, tabs }: NavGroup): boolean =>
  tabs.length === 1 && tabs[0]?.label === label;
