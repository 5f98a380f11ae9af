/*
 * Sums up a merge report as a short row of numbers. New, updated and conflicts are shown even at
 * zero, while deletions appear only when there are some. Conflicts take on the careful tone from
 * one upwards.
 */
import type { MergeReport } from '../../rules/sync/merge/merge-bundle.ts';
import { classNames } from '../../ui/class-names.ts';
import styles from './MergeCounts.module.css';

export function MergeCounts({ report }: { report: MergeReport }) {
  const conflicts = report.conflicts.length;
  return (
    <ul class={styles.counts} data-testid="merge-counts">
      <Count number={report.added} words="new" />
      <Count number={report.updated} words="updated" />
      <Count
        number={conflicts}
        words={conflicts === 1 ? 'conflict' : 'conflicts'}
        tone={conflicts > 0 ? 'careful' : undefined}
      />
      {report.removed > 0 && <Count number={report.removed} words="to delete" tone="alert" />}
    </ul>
  );
}

/**
 * A tone is also the name of a class in the CSS module, so a new tone needs a class there too.
 */
function Count(props: { number: number; words: string; tone?: 'careful' | 'alert' }) {
  return (
    <li class={classNames(styles.count, props.tone && styles[props.tone])}>
      <b>{props.number}</b> {props.words}
    </li>
  );
}
