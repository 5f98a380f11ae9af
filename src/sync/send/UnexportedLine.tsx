import type { ComponentChildren } from 'preact';
import { countText } from '../../base/figure-text.ts';
import type { UnexportedEntry } from '../../store/export-marks.ts';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import styles from './UnexportedLine.module.css';

/** Results take none of these along. */
const OF_CHILDRENS_LIST: readonly UnexportedEntry['table'][] = ['students', 'teams', 'cohorts'];

interface Props {
  /** Undefined while they are read. */
  entries: readonly UnexportedEntry[] | undefined;
  /** What to say where the children's list has to be sent as well. */
  sendList: ComponentChildren;
}

/** How many records this device has not sent yet. */
export function UnexportedLine({ entries, sendList }: Props) {
  return (
    <div class={styles.unexported}>
      {entries && (
        <StatusPill
          tone={entries.length === 0 ? 'good' : 'careful'}
          data-testid="unexported-count"
          data-done={entries.length === 0}
        >
          {unexportedText(entries.length)}
        </StatusPill>
      )}
      {entries?.some(({ table }) => OF_CHILDRENS_LIST.includes(table)) && (
        <p data-testid="unexported-list">{sendList}</p>
      )}
    </div>
  );
}

export function unexportedText(count: number): string {
  return count === 0
    ? 'Everything on this device has been exported.'
    : `${countText(count, 'record')} not exported yet.`;
}
