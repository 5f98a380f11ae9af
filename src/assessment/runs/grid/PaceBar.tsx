import type { ReadonlySignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { afterTap } from '../after-tap.ts';
import styles from './PaceBar.module.css';

interface PaceBarProps {
  /** Every change starts the bar afresh. */
  restarts: ReadonlySignal<number>;
  seconds: number;
}

/** Fills while the child thinks; when it is full, the grid's edge lights up once. */
export function PaceBar({ restarts, seconds }: PaceBarProps) {
  const pace = useRef<HTMLSpanElement>(null);
  useEffect(
    () =>
      restarts.subscribe(() => {
        void afterTap().then(() => {
          pace.current?.removeAttribute('data-full');
          // Drawing the bar anew would cost every tap a frame; its animation only winds back.
          for (const animation of pace.current?.getAnimations({ subtree: true }) ?? []) {
            animation.currentTime = 0;
          }
        });
      }),
    [restarts],
  );
  return (
    <span ref={pace} class={styles.pace} style={{ '--beat': `${seconds}s` }} aria-hidden="true">
      <span class={styles.bar} onAnimationEnd={() => pace.current?.setAttribute('data-full', '')} />
      <span class={styles.light} />
    </span>
  );
}
