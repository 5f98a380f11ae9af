/*
 * Turns the count of records not yet exported into a coloured pill with a sentence.
 */
import { countText } from '../../base/figure-text.ts';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import styles from './UnexportedLine.module.css';

/** How many records this device has not sent yet. Undefined while they are counted. */
export function UnexportedLine({ count }: { count: number | undefined }) {
  // The check is against undefined because 0 is a real answer with its own tone and text. While
  // the count is unknown the wrapper stands empty.
  return (
    <div class={styles.unexported}>
      {count !== undefined && (
        <StatusPill
          tone={count === 0 ? 'good' : 'careful'}
          data-testid="unexported-count"
          data-done={count === 0}
        >
          {unexportedText(count)}
        </StatusPill>
      )}
    </div>
  );
}

function unexportedText(count: number): string {
  return count === 0
    ? 'Everything on this device has been exported.'
    : `${countText(count, 'record')} not exported yet.`;
}
