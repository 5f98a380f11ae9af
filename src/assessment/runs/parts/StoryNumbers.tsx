/*
 * Turns the marks and times of a running story into its error count, reading speed and unlocked
 * questions. The run passes through a delayed signal into one set of figures, and each number on
 * the screen follows its own part of that set.
 */
import { useComputed } from '@preact/signals';
import { liveStoryStats } from '../../../rules/assessment/run-view/live-stats.ts';
import { useLater } from '../use-later.ts';
import { formOfRun, type PartViewProps } from './part-view.ts';
import styles from './StoryNumbers.module.css';

/** The figures of a story while it is read. They redraw by themselves. */
export function StoryNumbers(run: PartViewProps) {
  const form = formOfRun(run);
  const settled = useLater(run.machine);
  const stats = useComputed(() => liveStoryStats(form, settled.value.work));
  // Read as a plain value, since it changes the label and the layout. The other figures go into
  // the markup as signals and can change without a redraw.
  const hasBracket = useComputed(() => stats.value.questions !== null).value;
  const errors = useComputed(() => stats.value.errors);
  // Only a missing speed becomes a dash; a speed of 0 is shown as 0.
  const speed = useComputed(() => stats.value.cwpm ?? '—');
  const questions = useComputed(() => stats.value.questions);
  return (
    <div
      role="group"
      class={styles.numbers}
      aria-label="Story numbers (teachers only)"
      data-testid="story-live"
    >
      <span>
        {hasBracket ? 'Errors before ]' : 'Errors'} <b data-testid="story-errors">{errors}</b>
      </span>
      <span>
        Correct words / min <b data-testid="story-cwpm">{speed}</b>
      </span>
      {hasBracket && (
        <span>
          Questions unlocked <b data-testid="story-questions">{questions}</b>
        </span>
      )}
    </div>
  );
}
