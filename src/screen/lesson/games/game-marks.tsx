/*
 * Three small pictures for the games, drawn from their props alone and without state. The two SVG
 * marks take their fills from the shared palette and their ink from a CSS variable, and both are
 * hidden from assistive technology. The tick wraps the shared icon and is the one that can carry a
 * label.
 */
import { palette } from '../../../rules/media/palette.ts';
import { Icon } from '../../../ui/Icon.tsx';
import styles from './games.module.css';

/** A tortoise's shell. */
export function ShellMark() {
  return (
    <svg
      viewBox="0 0 120 80"
      stroke="var(--ink)"
      stroke-width="3.5"
      stroke-linecap="round"
      stroke-linejoin="round"
      aria-hidden="true"
    >
      <path d="M10 64C10 26 32 6 60 6s50 20 50 58Z" fill={palette.leaf} />
      <path d="M49 22h22l9 16-9 15H49l-9-15Z" fill={palette.green} />
      <path d="m49 22-6-13m28 13 6-13M40 38H15m65 0h25M49 53l-6 11m28-11 6 11" fill="none" />
      <rect x="3" y="63" width="114" height="13" rx="6.5" fill={palette.ochre} />
    </svg>
  );
}

/** The class's own mark. */
export function SunMark() {
  // The view box is centred on 0,0, so a ray needs nothing but a turn: ten rays in steps of 36
  // degrees, from 0 to 324, go once round. Another count needs another step (360 / count). Round
  // caps add 4 at each end of a ray, which then spans 31 to 49: clear of the disc's edge at 27.75
  // and inside the box's 50.
  return (
    <svg viewBox="-50 -50 100 100" stroke-linecap="round" aria-hidden="true">
      {Array.from({ length: 10 }, (_, ray) => (
        <path
          key={ray}
          d="M0-35V-45"
          transform={`rotate(${ray * 36})`}
          stroke={palette.amber}
          stroke-width="8"
        />
      ))}
      <g stroke="var(--ink)" stroke-width="3.5">
        <circle r="26" fill={palette.yellow} />
        <path d="M-9-8v4M9-8v4M-12 7Q0 19 12 7" fill="none" />
      </g>
    </svg>
  );
}

/** Sits in the corner of its cell. */
export function Tick({ label }: { label?: string }) {
  return (
    <span class={styles.tick} data-testid="game-tick">
      <Icon name="check" label={label} />
    </span>
  );
}
