import { useSignal } from '@preact/signals';
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks';
import { countText } from '../../base/figure-text.ts';
import { synthChime } from '../../rules/course/games/chime.ts';
import { CLASS_STAR_CHEER } from '../../rules/course/games/game-tally.ts';
import { starPath } from '../../rules/media/mascots/outlines.ts';
import { playSynthSound } from '../audio/synth-sound.ts';
import styles from './ClassStars.module.css';

const PLACES = Array.from({ length: 12 }, (_, index) => index);
const STAR = starPath(12, 13, 11);
const CHEER_MS = 1600;

/** The stars of the whole class, never of one child. A new one comes with a chime and a cheer. */
export function ClassStars({ stars }: { stars: number }) {
  const known = useRef(stars);
  const rises = useSignal(0);
  /** The count that the last rise reached, while it is being cheered. */
  const cheered = useSignal<number | null>(null);

  useLayoutEffect(() => {
    if (stars > known.current) {
      rises.value++;
      cheered.value = stars;
      void playSynthSound(synthChime);
    }
    known.current = stars;
  }, [stars]);

  // By a timer, as there is no animation to end it where less motion is wanted.
  useEffect(() => {
    const timer = setTimeout(() => {
      cheered.value = null;
    }, CHEER_MS);
    return () => clearTimeout(timer);
  }, [rises.value]);

  return (
    <div
      class={styles.stars}
      role="img"
      aria-label={`Our class: ${countText(stars, 'star')}`}
      data-testid="class-stars"
      data-stars={stars}
    >
      <span class={styles.label}>Our class</span>
      {PLACES.map(place => (
        <svg
          key={place}
          viewBox="0 0 24 24"
          data-lit={place < stars ? '' : undefined}
          data-new={place === stars - 1 && cheered.value === stars ? '' : undefined}
        >
          <path d={STAR} />
        </svg>
      ))}
      {cheered.value !== null && (
        <span
          key={`cheer ${rises.value}`}
          class={styles.cheer}
          lang="ig"
          data-testid="class-stars-cheer"
        >
          {CLASS_STAR_CHEER.igbo}
        </span>
      )}
    </div>
  );
}
