/*
 * Draws a row of tab buttons above one shared panel. The choice belongs to the caller: a clicked
 * or focused tab only reports its value through `onValue`, and the row changes once a new `value`
 * comes back. Arrow keys just move the focus, and the focus handler then makes the choice.
 */
import type { ComponentChildren } from 'preact';
import { useId, useLayoutEffect, useRef } from 'preact/hooks';
import { moveFocusByKey } from '../move-focus.ts';
import styles from './Tabs.module.css';

export interface Tab<T extends string> {
  value: T;
  label: ComponentChildren;
  testid?: string;
  data?: Record<`data-${string}`, string>;
}

interface TabsProps<T extends string> {
  /** Names the row for screen readers. */
  label: string;
  tabs: readonly Tab<T>[];
  /**
   * Must match one of the tabs: otherwise each button gets tabIndex -1 and the Tab key passes the
   * row by.
   */
  value: T;
  onValue: (value: T) => void;
  /** The panel of the chosen tab. */
  children?: ComponentChildren;
}

export function Tabs<T extends string>({ label, tabs, value, onValue, children }: TabsProps<T>) {
  const id = useId();
  const row = useRef<HTMLDivElement>(null);
  // Kept for the effect below, which compares it only when it is a string: a label of elements may
  // be a new object at each drawing.
  const chosen = tabs.find(tab => tab.value === value)?.label;
  // Where the row is wider than the page, the chosen tab is in sight, also when its text has grown.
  useLayoutEffect(() => {
    // Centres the tab: one 100 wide at offset 500 in a row 300 wide gives 500 - (300 - 100) / 2 =
    // 400.
    const tab = row.current?.querySelector<HTMLElement>('[aria-selected=true]');
    if (tab)
      row.current!.scrollLeft = tab.offsetLeft - (row.current!.clientWidth - tab.offsetWidth) / 2;
  }, [value, typeof chosen === 'string' && chosen]);
  // One press can bring both a focus and a click; the second is dropped once `value` has changed.
  const choose = (next: T) => next !== value && onValue(next);
  return (
    <div class={styles.tabs}>
      <div
        ref={row}
        role="tablist"
        aria-label={label}
        class={styles.row}
        onKeyDown={moveFocusByKey}
      >
        {tabs.map(tab => (
          <button
            key={tab.value}
            type="button"
            role="tab"
            id={`${id}-${tab.value}`}
            aria-selected={tab.value === value}
            aria-controls={`${id}-panel`}
            tabIndex={tab.value === value ? 0 : -1}
            data-testid={tab.testid}
            {...tab.data}
            class={styles.tab}
            onClick={() => choose(tab.value)}
            onFocus={() => choose(tab.value)}
          >
            {typeof tab.label === 'string' ? (
              <span class="tab-label" data-label={tab.label}>
                {tab.label}
              </span>
            ) : (
              tab.label
            )}
          </button>
        ))}
      </div>
      <div
        role="tabpanel"
        id={`${id}-panel`}
        aria-labelledby={`${id}-${value}`}
        class={styles.panel}
      >
        {children}
      </div>
    </div>
  );
}
