/*
 * Draws one bar for each placement level, measured against the fullest level and not against the
 * total.
 */
import type { LevelTotals } from '../../../rules/club/figures/club-figures.ts';
import { PLACEMENT_LEVELS } from '../../../rules/model/club-constants.ts';
import { LEVEL_LABELS } from '../../../rules/model/student.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { ProgressBar } from '../../../ui/status/ProgressBar.tsx';
import styles from './ReadingLevels.module.css';

/** How many active children stand at each level, by their newest result. */
export function ReadingLevels({ counts }: { counts: LevelTotals }) {
  // With counts of 2, 5 and 0 the longest bar stands for 5 and the first fills two fifths. The 1
  // keeps the maximum above zero when all levels are empty, since a bar can't be measured against
  // nothing.
  const most = Math.max(1, ...PLACEMENT_LEVELS.map(level => counts[level]));
  return (
    <Card title="Reading levels now" data-testid="reading-levels">
      {counts.total === 0 ? (
        <p class="muted">No placements yet.</p>
      ) : (
        <ul class={styles.levels}>
          {PLACEMENT_LEVELS.map(level => (
            <li key={level} data-level={level}>
              <b title={LEVEL_LABELS[level]}>{level}</b>
              <ProgressBar aria-hidden="true" label={level} value={counts[level]} max={most} />
              <span>{counts[level]}</span>
            </li>
          ))}
        </ul>
      )}
    </Card>
  );
}
