/*
 * Shows one sound warning in either of two layouts, which share a label and a test id. The strip
 * picks a mouth picture by `focus` and ignores `labels` and `notes`; the card shows those two and
 * ignores `focus`.
 */
import type { RedAlertFocus } from '../../rules/course/lesson/red-alert-lines.ts';
import styles from './RedAlertBanner.module.css';

interface RedAlertBannerProps {
  text: string;
  /** A red strip for the projector, or a quiet card for the adults. */
  variant?: 'screen' | 'teacher';
  /** Chooses the strip's mouth picture. */
  focus?: RedAlertFocus | null;
  /** The card's chips. */
  labels?: readonly string[];
  /** The card's list. */
  notes?: readonly string[];
}

const LIPS_SHUT = 'M3 20 Q12 8 20 13 Q28 8 37 20 Q20 37 3 20 Z M3 20 H37';
const LIPS_OPEN = 'M3 18 Q12 5 20 9 Q28 5 37 18 Q34 34 20 34 Q6 34 3 18 Z M11 20 Q20 29 29 20';

/**
 * The lips end at x = 37, and the sign beside them must fit in the rest of the 64 units. For
 * CLUSTER, two circles span 42 to 54 and 50 to 62, so they overlap. The record type demands a
 * picture for each focus.
 */
const MOUTHS: Readonly<Record<RedAlertFocus, string>> = {
  FINAL_CONSONANT: `${LIPS_SHUT} M52 8 V32`,
  CLUSTER: `${LIPS_SHUT} M42 20 a6 6 0 1 0 12 0 a6 6 0 1 0 -12 0 M50 20 a6 6 0 1 0 12 0 a6 6 0 1 0 -12 0`,
  VOWEL_LENGTH: `${LIPS_OPEN} M47 15 h12 M47 25 h5`,
};

/** The one sound habit that the class watches in this lesson. */
export function RedAlertBanner(props: RedAlertBannerProps) {
  const { text, variant = 'screen', labels = [], notes = [] } = props;
  const region = {
    'aria-label': 'Sound to watch',
    'data-testid': 'red-alert',
    'data-variant': variant,
  };

  if (variant === 'screen') {
    // `??` covers null as well as a missing focus, which a default in the destructuring would not.
    const focus = props.focus ?? 'FINAL_CONSONANT';
    return (
      <aside {...region} class={styles.strip} data-focus={focus}>
        <p>
          <b>IGBO ALERT:</b> <span data-testid="red-alert-text">{text}</span>
        </p>
        <span class={styles.tile} aria-hidden="true">
          <svg viewBox="0 0 64 40">
            <path d={MOUTHS[focus]} />
          </svg>
        </span>
      </aside>
    );
  }

  // Empty lists leave no empty paragraph or list behind. Labels and notes serve as their own keys,
  // so each must be unique within its list.
  return (
    <aside {...region} class={styles.card}>
      <svg viewBox="0 0 32 32" aria-hidden="true">
        <path
          class={styles.lips}
          d="M1.5 16 Q6 9 9.5 11.5 Q13 9 17.5 16 Q9.5 26 1.5 16 Z M1.5 16 H17.5"
        />
        <path d="M21 13 q2 3 0 6 M24.3 10 q4 6 0 12 M27.6 7 q6 9 0 18" />
      </svg>
      <div>
        {labels.length > 0 && (
          <p class={styles.chips}>
            {labels.map(label => (
              <b key={label}>{label}</b>
            ))}
          </p>
        )}
        <p class={styles.text} data-testid="red-alert-text">
          {text}
        </p>
        {notes.length > 0 && (
          <ul>
            {notes.map(note => (
              <li key={note}>{note}</li>
            ))}
          </ul>
        )}
      </div>
    </aside>
  );
}
