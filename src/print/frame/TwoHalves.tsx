import type { ComponentChildren } from 'preact';
import styles from './TwoHalves.module.css';

interface Props {
  top: ComponentChildren;
  bottom: ComponentChildren;
}

/** A `kit-portrait` sheet that is cut in two. */
export function TwoHalves({ top, bottom }: Props) {
  return (
    <div class={styles.halves}>
      {top}
      {bottom && <hr class={styles.cut} />}
      {bottom}
    </div>
  );
}
