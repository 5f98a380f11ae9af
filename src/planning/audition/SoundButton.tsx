import { classNames } from '../../ui/class-names.ts';
import styles from './SoundButton.module.css';

interface SoundButtonProps {
  /** Names the clip, as an audition's status does; `key` belongs to Preact. */
  clipKey: string;
  label: string;
  recorded: boolean;
  onclick: () => void;
  testid?: string;
  /** The label is something that children read. */
  kid?: boolean;
}

/** Plays a sound or word. Without a recording it can still be pressed: the press says why nothing plays. */
export function SoundButton(props: SoundButtonProps) {
  const { clipKey, label, recorded, onclick, testid, kid = true } = props;
  return (
    <button
      type="button"
      class={classNames(styles.button, !recorded && styles.missing)}
      aria-label={recorded ? `Play ${label}` : `${label}: no recording yet`}
      title={recorded ? undefined : 'No recording yet'}
      data-key={clipKey}
      data-recorded={recorded}
      data-testid={testid}
      onClick={onclick}
    >
      <span class={classNames(kid && 'kid-text')}>{label}</span>
      <SpeakerIcon on={recorded} />
    </button>
  );
}

export function SpeakerIcon({ on = true }: { on?: boolean }) {
  return (
    <svg class={styles.speaker} viewBox="0 0 24 24" aria-hidden="true">
      <path d="M3 9v6h4l5 4V5L7 9z" />
      <path d={on ? 'M15.5 9a4 4 0 0 1 0 6M18.5 6a8 8 0 0 1 0 12' : 'm16 9 6 6m0-6-6 6'} />
    </svg>
  );
}

export function RecordingsLegend() {
  return (
    <p class="muted small">
      <span class={styles.mark} /> recorded ·{' '}
      <span class={classNames(styles.mark, styles.missing)} /> no recording yet
    </p>
  );
}
