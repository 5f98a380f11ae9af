import type { VNode } from 'preact';
import styles from './KitSheet.module.css';

interface Props {
  kind: 'kit-portrait' | 'mission' | 'club-script';
  label: string;
  /** The size of its type, as long as all fits. */
  points: number;
  /** One element, which is stretched over the printed area. */
  children: VNode;
  [data: `data-${string}`]: string | undefined;
}

/** One A4 page in a `FittedPreview`. */
export function KitSheet({ kind, label, points, children, ...data }: Props) {
  return (
    <article
      {...data}
      class={`print-page ${kind}`}
      aria-label={label}
      style={{ fontSize: `${points}pt` }}
    >
      <div class={styles.area} data-fit={label}>
        {children}
      </div>
    </article>
  );
}
