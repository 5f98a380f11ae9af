import styles from './NoCardNote.module.css';

/** Beside “Show to child”: while the child reads from this screen, nothing can be marked on it. */
export const NoCardNote = () => (
  <small class={styles.note}>
    No card? Note mistakes on paper while the child reads here, then mark them.
  </small>
);
