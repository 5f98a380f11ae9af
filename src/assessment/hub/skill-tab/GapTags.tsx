import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import styles from './rows.module.css';

/** The parts of a skill check in which the child has a gap. */
export function GapTags({ gaps }: { gaps: readonly string[] }) {
  if (gaps.length === 0) return null;
  return (
    <span class={styles.gaps}>
      <span class="visually-hidden">Gaps:</span>
      {gaps.map(gap => (
        <StatusPill key={gap} tone="alert">
          {gap}
        </StatusPill>
      ))}
    </span>
  );
}
