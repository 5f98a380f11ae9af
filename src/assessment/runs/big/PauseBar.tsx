import { type ReadonlySignal, signal } from '@preact/signals';
import { classNames } from '../../../ui/class-names.ts';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { PaceBar } from '../grid/PaceBar.tsx';
import styles from './PauseBar.module.css';

/** The adult's choice holds for all parts and children until the application is started again. */
export const pauseBarSetting = signal(false);

const PAUSE_SEC = 3;

/** The adult's choice to be shown when a child has been stuck on one item for long enough. */
export function PauseBarChoice({ isRunning }: { isRunning: boolean }) {
  const isOn = pauseBarSetting.value;
  return (
    <div class={styles.choice}>
      <CheckboxField
        label="3 s pause bar"
        checked={isOn}
        onValue={on => {
          pauseBarSetting.value = on;
        }}
      />
      {isOn && (
        <span class={classNames('muted small', !isRunning && styles.waiting)} aria-hidden="true">
          3 s — point to the next one, say “Please go on”, mark this one wrong.
        </span>
      )}
    </div>
  );
}

/** Every change of `restarts` starts it afresh. */
export function PauseBar({ restarts }: { restarts: ReadonlySignal<number> }) {
  return pauseBarSetting.value ? <PaceBar restarts={restarts} seconds={PAUSE_SEC} /> : null;
}
