/*
 * Draws the entries as ordinary links and marks the one whose id equals current. Arrow keys, Home
 * and End on a focused link are handed to moveFocusByKey, while other keys keep their usual
 * effect.
 */
import { moveFocusByKey } from '../../ui/move-focus.ts';
import styles from './TabBar.module.css';

export interface TabBarEntry {
  id: string;
  label: string;
  href: string;
  note?: string | null;
  testid?: string;
}

interface TabBarProps {
  entries: readonly TabBarEntry[];
  current: string | undefined;
  label: string;
  testid: string;
}

/**
 * Only keys that run along a row; up and down stay free for scrolling the page.
 */
const ROW_KEYS = new Set(['ArrowRight', 'ArrowLeft', 'Home', 'End']);

/** A row of links to the pages beside the shown one. */
export function TabBar({ entries, current, label, testid }: TabBarProps) {
  return (
    <nav
      class={styles.row}
      aria-label={label}
      data-testid={testid}
      onKeyDown={event => {
        // With a modifier these keys belong to the browser or the system, such as Alt and Left to
        // go back.
        const isShortcut = event.altKey || event.ctrlKey || event.metaKey;
        if (ROW_KEYS.has(event.key) && !isShortcut) moveFocusByKey(event);
      }}
    >
      {entries.map(({ id, label, href, note, testid }) => (
        <a
          key={id}
          class={styles.entry}
          href={href}
          aria-current={id === current ? 'page' : undefined}
          data-nav-entry={id}
          data-testid={testid}
        >
          <span class="tab-label" data-label={label}>
            {label}
          </span>
          {note && <span class={styles.note}> · {note}</span>}
        </a>
      ))}
    </nav>
  );
}
