import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import styles from './TableFrame.module.css';

interface TableFrameProps {
  /** Selects the column head that is in sight at first, with one more column behind it. */
  startAt?: string;
  children: ComponentChildren;
}

/** A table that is wider than its card scrolls sideways behind its first column. */
export function TableFrame({ startAt, children }: TableFrameProps) {
  const frame = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const box = frame.current!;
    const head = startAt && box.querySelector<HTMLElement>(startAt);
    if (head) box.scrollLeft = head.offsetLeft + 2 * head.offsetWidth - box.clientWidth;
  }, []);
  return (
    <div ref={frame} class={styles.frame}>
      {children}
    </div>
  );
}
