/*
 * Draws a slanted track with an orb that travels from one vowel to the other, and under it the
 * spelling, a button that says the sound, and example words. The card does not count the slides
 * itself: the button plays the sound and calls back, and the count returns as a prop. From that
 * count follow the orb's place, its motion and whether the end vowel is lit.
 */
import { useId } from 'preact/hooks';
import { LetterCaps } from '../../../media/widgets/LetterCaps.tsx';
import type { DiphthongTrap } from '../../../rules/course/words/trap-drills.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Igbo } from '../../frame/Igbo.tsx';
import look from '../../frame/look.module.css';
import { LessonWord } from '../LessonWord.tsx';
import { playSound } from '../phoneme-sounds.ts';
import { useHasChanged } from '../use-has-changed.ts';
import styles from './traps.module.css';

interface DiphthongCardProps {
  item: DiphthongTrap;
  /** How often the sound has slid. */
  runs: number;
  marks: boolean;
  onGo: () => void;
}

/** A sound that slides from one vowel to another. */
export function DiphthongCard({ item, runs, marks, onGo }: DiphthongCardProps) {
  // The stroke finds its gradient by id in the whole page, so a fixed id would clash if two such
  // cards stood in it.
  const shading = useId();
  // Opening at 2 runs shows the orb arrived but still; going from 2 to 3 makes it slide. Falling
  // back to 0 is a change too, and the second test keeps the orb from sliding then. The orb is
  // keyed by the count because the classes are the same for a second and a third slide: only a new
  // element plays the motion again.
  const isSliding = useHasChanged(runs) && runs > 0;
  return (
    <div class={look.page} data-testid="trap-diphthong">
      <h1 class={look.heading}>Slide the sound</h1>
      <div class={styles.trackRoom}>
        <div class={styles.track}>
          <svg viewBox="0 0 1000 300" aria-hidden="true">
            <linearGradient id={shading}>
              <stop stop-color="var(--sun)" />
              <stop offset="1" stop-color="var(--mark-vowel)" />
            </linearGradient>
            <path
              d="M160 250 840 62"
              stroke={`url(#${shading})`}
              stroke-width="36"
              stroke-linecap="round"
            />
            <circle
              key={runs}
              class={classNames(
                styles.orb,
                runs > 0 && styles.arrived,
                isSliding && styles.sliding,
              )}
              cx="160"
              cy="250"
              r="26"
              data-testid="trap-orb"
            />
          </svg>
          <span class={styles.from} data-testid="trap-from">
            <LetterCaps parts={[item.from]} />
          </span>
          <span class={styles.to} data-testid="trap-to">
            <LetterCaps parts={[item.to]} lit={runs > 0 ? [0] : []} />
          </span>
        </div>
      </div>
      <div class={styles.examples}>
        <span data-testid="trap-spelling">
          <LetterCaps parts={[item.id]} />
        </span>
        <button
          type="button"
          class={look.button}
          aria-label={`Say ${item.id}`}
          onClick={() => {
            // The sound is not awaited, so the callback runs at once and the slide need not wait
            // for the audio to end.
            void playSound(item.phoneme_id);
            onGo();
          }}
        >
          ▶ {item.id}
        </button>
        {item.words.map(word => (
          <LessonWord key={word} word={word} marks={marks} />
        ))}
      </div>
      <p class={styles.hint}>
        <Igbo text={item.igbo} />
        <br />
        <span class={look.muted}>{item.en}</span>
      </p>
    </div>
  );
}
