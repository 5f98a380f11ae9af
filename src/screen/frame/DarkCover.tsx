/*
 * Fills in for the dark screen with one button, so that a click, Enter or Space calls `onWake`.
 */
import styles from './DarkCover.module.css';

interface DarkCoverProps {
  onWake(): void;
  testid?: string;
}

export function DarkCover({ onWake, testid = 'screen-dark' }: DarkCoverProps) {
  return (
    <button
      type="button"
      class={styles.cover}
      aria-label="Screen is dark. Press any key to light it."
      data-testid={testid}
      onClick={onWake}
    />
  );
}
