/*
 * Derives three live figures from the marks: wrong, right and how far the child read. All three
 * start from the same settled copy, so they fit together.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import { lastMarkedIndex } from '../../../../rules/assessment/skill/last-item-events.ts';
import type { PartWork } from '../../../../rules/assessment/skill/part-work.ts';
import styles from '../../../runs/parts/StoryNumbers.module.css';
import { useLater } from '../../../runs/use-later.ts';

/** The figures of the open part. They redraw by themselves. */
export function SkillNumbers({ work }: { work: ReadonlySignal<PartWork> }) {
  const settled = useLater(work);
  const wrong = useComputed(
    () => settled.value.responses.filter(response => response === false).length,
  );
  // Turns the index of the last mark into a count: index 11 gives 12, and no mark gives 0.
  const readTo = useComputed(() => (lastMarkedIndex(settled.value.responses) ?? -1) + 1);
  // While the child reads, adults mark only what is wrong.
  const right = useComputed(() => readTo.value - wrong.value);
  // A count of 0 is shown as a dash. With 12 read and 3 wrong, the figures are 3, 9 and 12.
  const last = useComputed(() => readTo.value || '—');
  return (
    <div role="group" class={styles.numbers} aria-label="Numbers (teachers only)">
      <span>
        Wrong <b data-testid="skill-wrong">{wrong}</b>
      </span>
      <span>
        Right <b data-testid="skill-right">{right}</b>
      </span>
      <span>
        Read to <b data-testid="skill-last">{last}</b>
      </span>
    </div>
  );
}
