/*
 * Shows an evening scene during an eye rest and counts its seconds down. The end is a fixed moment
 * in `rest`, and the seconds left are worked out from the current time, so a late redraw doesn't
 * make the rest longer. There are two ways out: `onDone` when the count reaches zero, and `onWake`
 * when the view, which is one large button, is pressed.
 */
import { useEffect } from 'preact/hooks';
import { EYE_REST_CALL } from '../../../rules/course/games/class-games/game-cues.ts';
import {
  EYE_REST_MS,
  type EyeRest,
  eyeRestSecondsLeft,
} from '../../../rules/lessons/clocks/screen-time.ts';
import { KeyCap } from '../../frame/KeyLine.tsx';
import { useNow } from '../../frame/use-now.ts';
import styles from './routines.module.css';

interface EyeRestViewProps {
  rest: EyeRest;
  onDone: () => void;
  onWake: () => void;
}

const REST_SEC = EYE_REST_MS / 1000;
/**
 * The circumference of the ring, about 282.7. The 45 must equal the radius of the ring's circle,
 * or the dash no longer fits it.
 */
const RING = 2 * Math.PI * 45;
const FROND = 'M0 0C28-40 88-44 128 6L104-8 100 4 80-14 74-1 56-16 48-3 34-13 26 0Z';
/** Turn and size of each frond; the left ones are mirrored. */
const FRONDS = [
  [-58, 0.72],
  [-18, 0.95],
  [20, 0.92],
  [56, 0.7],
] as const;

export function EyeRestView({ rest, onDone, onWake }: EyeRestViewProps) {
  // Wakes at the next change of second: 400 ms from now if 20,400 are left, and a full second if
  // the remainder is 0. Null from the end on stops the ticking.
  const now = useNow(at => (at < rest.until_ms ? (rest.until_ms - at) % 1000 || 1000 : null));
  const left = eyeRestSecondsLeft(rest, now);
  // Runs after the render in which the number changed, not on each render, so a new `onDone`
  // function alone does not set it off. A rest that is already over when the view appears ends at
  // once.
  useEffect(() => {
    if (left === 0) onDone();
  }, [left]);

  // The ring is a single dash pushed along by the time gone: offset 0 at the start shows it whole,
  // half the time gives about 141.4 and half a ring, and at zero it is hidden. The turn by -90
  // degrees starts it at the top, as a circle's path begins on the right.
  return (
    <button
      type="button"
      class={styles.dusk}
      aria-label={`Eye rest: look far away for ${left} seconds. Press any key to come back.`}
      data-testid="lesson-eye-rest"
      onClick={onWake}
    >
      <Palm />
      <svg
        class={styles.hills}
        viewBox="0 0 1600 200"
        preserveAspectRatio="none"
        aria-hidden="true"
      >
        <path d="M0 110Q220 10 480 90T980 70 1600 50V200H0Z" opacity="0.45" />
        <path d="M0 90Q260 70 520 130T1100 130 1600 110V200H0Z" />
      </svg>
      <span class={styles.breath}>
        <svg viewBox="0 0 100 100" aria-hidden="true">
          <circle class={styles.moon} cx="50" cy="50" r="35" />
          <circle class={styles.ringGround} cx="50" cy="50" r="45" />
          <circle
            class={styles.ring}
            cx="50"
            cy="50"
            r="45"
            transform="rotate(-90 50 50)"
            stroke-dasharray={RING}
            stroke-dashoffset={RING * (1 - left / REST_SEC)}
          />
        </svg>
        <b data-testid="eye-rest-left">{left}</b>
      </span>
      <span class={styles.restCall}>
        <b lang="ig">{EYE_REST_CALL.igbo}</b> {EYE_REST_CALL.en} · {REST_SEC}s
      </span>
      <span class={styles.wayBack}>
        <KeyCap>Z</KeyCap> or any key: back to the lesson
      </span>
    </button>
  );
}

/**
 * Each frond of the table is drawn twice, and a negative x scale mirrors the second one. SVG
 * applies the transforms from right to left: the frond is turned and scaled about its own root at
 * 0,0 and then moved to the crown at 150,90. Both sides share the same turns, so the key needs the
 * side as well.
 */
function Palm() {
  return (
    <svg class={styles.palm} viewBox="0 0 300 300" aria-hidden="true">
      <path d="M104 300Q108 170 146 88l9 3Q126 176 130 300Z" />
      {[1, -1].flatMap(side =>
        FRONDS.map(([turn, size]) => (
          <path
            key={`${side} ${turn}`}
            d={FROND}
            transform={`translate(150 90) scale(${side * size} ${size}) rotate(${turn})`}
          />
        )),
      )}
      <circle cx="141" cy="99" r="8" />
      <circle cx="157" cy="101" r="8" />
    </svg>
  );
}
