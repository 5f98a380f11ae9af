import type { ReadonlySignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { classNames } from '../../../ui/class-names.ts';
import { PartBar, type PartBarProps } from './PartBar.tsx';
import styles from './TimerBar.module.css';

interface TimerBarProps extends Pick<PartBarProps, 'above' | 'actions'> {
  /** Begins the test ids. */
  name: 'story' | 'wave' | 'skill';
  /** As m:ss. A signal, so that a tick draws nothing else again. */
  time: ReadonlySignal<string>;
  isRunning: boolean;
  /** The seconds taken, once the timer has stopped. */
  seconds: number | null;
  /** Asks for the last item read. In a narrow bar it stands in the place of the numbers. */
  alert: ComponentChildren;
  numbers: ComponentChildren;
}

/** The bar of a timed part. It is no higher when time is up: the last rows stay in sight. */
export function TimerBar(props: TimerBarProps) {
  const { name, time, isRunning, seconds, alert, numbers, above, actions } = props;
  return (
    <PartBar
      class={classNames(
        styles.timed,
        name === 'story' && styles.story,
        name === 'skill' && !isRunning && seconds === null && styles.waiting,
      )}
      above={above}
      actions={actions}
    >
      <div class={styles.clock} data-stopped={seconds !== null || undefined}>
        <span
          role="timer"
          aria-label="Timer"
          class={styles.time}
          data-phase={isRunning ? 'running' : 'stopped'}
          data-testid={`${name}-timer`}
        >
          {time}
        </span>
        {!!seconds && <span data-testid={`${name}-t`}>T = {seconds} s</span>}
      </div>
      {alert && <div class={styles.alert}>{alert}</div>}
      <div class={styles.numbers}>{numbers}</div>
    </PartBar>
  );
}
