/*
 * Shows one call for quiet as a single large button: `overlay` picks the Igbo and English words
 * from `ATTENTION_CALL`, and a click anywhere on it calls `onNext`.
 */
import { ATTENTION_CALL } from '../../../rules/course/games/class-games/game-cues.ts';
import type { RitualOverlay as Overlay } from '../../../rules/lessons/messages/lesson-terms.ts';
import { KeyCap } from '../../frame/KeyLine.tsx';
import styles from './routines.module.css';

/**
 * Delays in seconds, so that the rings of 'CHAKPII' start a quarter of a second apart. Each value
 * is also its span's key, so no two may be equal.
 */
const RING_STARTS_SEC = [0, 0.25, 0.5];

/** The teacher's call for quiet, and the class's answer. */
export function RitualOverlay({ overlay, onNext }: { overlay: Overlay; onNext: () => void }) {
  const { igbo, en } = ATTENTION_CALL[overlay];
  return (
    <button
      type="button"
      class={styles.call}
      aria-live="assertive"
      data-testid="lesson-ritual"
      data-overlay={overlay}
      onClick={onNext}
    >
      {overlay === 'CHAKPII' &&
        RING_STARTS_SEC.map(start => (
          <span key={start} class={styles.wave} style={{ animationDelay: `${start}s` }} />
        ))}
      <b class={styles.callWord} lang="ig">
        {igbo}
      </b>
      <span>
        {en} · <KeyCap>I</KeyCap>
      </span>
    </button>
  );
}
