import type { ReadonlySignal } from '@preact/signals';
import { ratePerMinute, type TimedWork } from '../../../../rules/assessment/big/timed-results.ts';

interface TimedSectionNumbersProps {
  /** The marks, and the last item as typed. */
  work: ReadonlySignal<TimedWork>;
  count: number;
  limit: number;
  seconds: number | null;
  isStoppedEarly: boolean;
}

/** What the marks and boxes give so far, to compare with the paper. */
export function TimedSectionNumbers(props: TimedSectionNumbersProps) {
  const { work, count, limit, seconds, isStoppedEarly } = props;
  const { incorrect, last_index } = work.value;
  const hasFinished = seconds !== null && seconds < limit;
  const last = last_index ?? (hasFinished ? count - 1 : null);
  const right = last === null ? null : last + 1 - incorrect.filter(index => index <= last).length;
  const rate = right !== null && seconds ? ratePerMinute(right, seconds) : null;
  return (
    <p data-testid="wave-paper-live">
      Right: <b>{isStoppedEarly ? 0 : (right ?? '—')}</b> · Per minute:{' '}
      <b>{isStoppedEarly ? 0 : (rate ?? '—')}</b>
    </p>
  );
}
