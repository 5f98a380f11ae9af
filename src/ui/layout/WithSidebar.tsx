import type { ComponentChildren } from 'preact';
import styles from './WithSidebar.module.css';

interface WithSidebarProps {
  main: ComponentChildren;
  side?: ComponentChildren;
}

/** Two columns where there is room: the side one stays in view while the page scrolls. */
export function WithSidebar({ main, side }: WithSidebarProps) {
  return (
    <div class={styles.place}>
      <div class={side ? styles.columns : undefined}>
        {side && <aside class={styles.side}>{side}</aside>}
        <div class={styles.main}>{main}</div>
      </div>
    </div>
  );
}
