import { type ReadonlySignal, signal } from '@preact/signals';
import { CheckboxField } from '../../../ui/CheckboxField.tsx';
import { PaceBar } from '../grid/PaceBar.tsx';
import styles from './PauseBar.module.css';

/** The adult's choice holds for all parts and children until the application is started again. */
export const pauseBarSetting = signal(false);

const PAUSE_SEC = 3;

interface PauseBarProps {
  isRunning: boolean;
  /** Every change starts the bar afresh. */
  restarts: ReadonlySignal<number>;
}

/** Shows when a child has been stuck on one item for long enough. */
export function PauseBar({ isRunning, restarts }: PauseBarProps) {
  const isOn = pauseBarSetting.value;
  return (
    <div class={styles.pause}>
      <CheckboxField
        label="3 s pause bar"
        checked={isOn}
        onValue={on => {
          pauseBarSetting.value = on;
        }}
      />
      {isOn && isRunning && (
        <p class={styles.note} aria-hidden="true">
          <PaceBar restarts={restarts} seconds={PAUSE_SEC} />3 s — point to the next one, say
          “Please go on”, mark this one wrong.
        </p>
      )}
    </div>
  );
}
