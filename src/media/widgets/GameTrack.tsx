/*
 * Renders `track` dots and lights those whose index is below `progress`: 3 of 5 lights the first
 * three, and a progress beyond the track lights them all.
 */
import styles from './GameTrack.module.css';

interface GameTrackProps {
  /** How many dots. */
  track: number;
  /** How many of them are lit. */
  progress: number;
  label: string;
}

export function GameTrack({ track, progress, label }: GameTrackProps) {
  return (
    <div
      class={styles.track}
      role="img"
      aria-label={label}
      data-testid="game-track"
      data-progress={progress}
    >
      {Array.from({ length: track }, (_, index) => (
        <span key={index} data-lit={index < progress ? '' : undefined} />
      ))}
    </div>
  );
}
