import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import {
  type TimerLook,
  type TimerOverlay,
  timerLook,
  timerOverlay,
} from '../../rules/screen/timer/class-timer.ts';
import { swallowKey, useScreenKeys } from '../frame/screen-keys.ts';
import type { RunNow } from '../frame/use-run-status.ts';
import { useTimeout } from '../frame/use-timeout.ts';
import { SeatColumns, type SeatColumnsProps } from './SeatColumns.tsx';
import styles from './timer.module.css';

const SHOWN_MS = 12_000;

const TEXTS = {
  SWAP: ['Zones swap now!', 'Zone A goes to the game area. Zone B goes to the reading area.'],
  END: ['The class is over.', 'Thank you, everyone!'],
  PART: ['Time to change!', null],
} as const;

/** What the class is being told of the run's last move; a key or some seconds end it. */
export function useChangeOverlay(running: RunNow | null): TimerOverlay | null {
  // An object, so that the same call a second time is shown for its full time again.
  const shown = useSignal<{ kind: TimerOverlay } | null>(null);
  const last = useRef<TimerLook | null>(null);
  const clear = () => {
    shown.value = null;
  };

  useLayoutEffect(() => {
    const kind = running && timerOverlay(last.current, running.run.started_at, running.status);
    last.current = running && timerLook(running.run.started_at, running.status);
    if (kind) shown.value = { kind };
  });
  useTimeout(clear, shown.value && SHOWN_MS, [shown.value]);
  // Heard after the frame's key that lights a dark screen, and before all the others.
  useScreenKeys(
    event => {
      if (!shown.value || event.key.toLowerCase() === 'f') return;
      swallowKey(event);
      clear();
    },
    { first: true },
  );
  return shown.value?.kind ?? null;
}

export function ChangeOverlay({ kind, ...columns }: SeatColumnsProps & { kind: TimerOverlay }) {
  const [title, line] = TEXTS[kind];
  return (
    <div class={styles.overlay} role="alert" data-testid="screen-overlay" data-kind={kind}>
      <h2>{title}</h2>
      {line ? <p class={styles.call}>{line}</p> : <SeatColumns {...columns} />}
      <p>Press any key</p>
    </div>
  );
}
