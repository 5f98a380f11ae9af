import { type ComponentChildren, createContext } from 'preact';
import { useContext, useLayoutEffect, useRef } from 'preact/hooks';
import { saveFailures } from '../../../shell/frame/save-failures.ts';
import { LEADS_ON } from '../../../ui/buttons/double-press.ts';
import { classNames } from '../../../ui/class-names.ts';
import { BarAlert } from './BarAlert.tsx';
import styles from './PartBar.module.css';

export interface PartBarProps {
  /** Stands above the rest. */
  above?: ComponentChildren;
  /** The main figure, at the left. */
  children?: ComponentChildren;
  /** The buttons that lead on. */
  actions: ComponentChildren;
  class?: string;
}

/** What the page has to say while a child reads: above the items it would move them, or not be seen. */
export const PartBarNews = createContext<ComponentChildren>(null);

/** Stays at the lower edge while the items scroll: the next step is always in reach of the thumb. */
export function PartBar({ above, children, actions, class: extra }: PartBarProps) {
  const room = useRef<HTMLDivElement>(null);
  const bar = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => keepRoom(room.current!, bar.current!), []);
  return (
    <div ref={room} class={classNames(styles.room, extra)} data-bar-room>
      <div ref={bar} class={styles.bar} data-bottom-bar>
        {useContext(PartBarNews)}
        <UnsavedElsewhere />
        {above && <div class={styles.above}>{above}</div>}
        <div data-bar-figure>{children}</div>
        <div class={styles.actions} data-bar-actions {...LEADS_ON}>
          {actions}
        </div>
      </div>
    </div>
  );
}

/** The frame's own banner is out of sight as soon as the items are scrolled to. */
function UnsavedElsewhere() {
  if (saveFailures.value.length === 0) return null;
  return (
    <BarAlert tone="careful" data-testid="unsaved-elsewhere">
      Other work is not saved yet: see the top of this page.
    </BarAlert>
  );
}

/**
 * The bar's room in the page never shrinks, since a page that is scrolled to its end would slide down.
 * What the keyboard reaches is scrolled to above the bar, however high that is.
 */
function keepRoom(room: HTMLElement, bar: HTMLElement): () => void {
  const page = document.documentElement.style;
  const observer = new ResizeObserver(() => {
    room.style.minHeight = `max(var(--bar-room, 0px), ${room.offsetHeight}px)`;
    page.scrollPaddingBottom = `${bar.offsetHeight + 8}px`;
  });
  observer.observe(bar);
  return () => {
    observer.disconnect();
    page.scrollPaddingBottom = '';
  };
}
