import styles from './AuditionLine.module.css';
import type { Audition } from './audition.ts';

/** Says what came of the last press on a sound button; keeps its place while there is nothing to say. */
export function AuditionLine({ audition: { status } }: { audition: Audition }) {
  return (
    <p role="status" class={styles.line} data-ok={status?.ok}>
      {status?.text}
    </p>
  );
}
