import { useSignal } from '@preact/signals';
import { useCallback, useLayoutEffect, useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { serialQueue } from '../../base/serial-queue.ts';
import { loadSummaryReport } from '../../data/records/summary-report.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { type DateRange, isRangeInverted } from '../../rules/records/date-range.ts';
import type { SummaryReport } from '../../rules/records/report/summary-report.ts';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { useOnReturn } from '../../shell/windows/window-return.ts';

/**
 * The report of the dates last chosen; the one before stays until it is there. A year that is typed
 * passes through 0002, 0020 and 0202: what was asked for on the way is neither read nor shown.
 */
export function useSummaryReport(club: Cohort, range: DateRange) {
  const report = useSignal<SummaryReport | null>(null);
  const error = useSignal<string | null>(null);
  /** The dates that the report or the error is about. */
  const answered = useSignal<DateRange | null>(null);
  const inTurn = useMemo(serialQueue, []);
  /** Raised when another window or a merge may have changed the records. */
  const reading = useSignal(0);
  const readAgain = useCallback(() => {
    reading.value += 1;
  }, []);
  useAfterMerge(readAgain);
  useOnReturn(readAgain);

  useLayoutEffect(() => {
    if (isRangeInverted(range)) return;
    let isNewest = true;
    error.value = null;
    void inTurn(async () => {
      if (!isNewest) return;
      try {
        const made = await loadSummaryReport(club, range);
        if (isNewest) report.value = withoutWeeksToCome(made);
      } catch (failure) {
        if (isNewest) error.value = messageOf(failure);
      }
      if (isNewest) answered.value = range;
    });
    return () => {
      isNewest = false;
    };
  }, [club, range, reading.value]);

  return { report: report.value, error: error.value, isMaking: answered.value !== range };
}

/** A term's report is often made before its last day. */
function withoutWeeksToCome(report: SummaryReport): SummaryReport {
  const lastDay = localDate();
  return { ...report, weeks: report.weeks.filter(({ starts }) => starts <= lastDay) };
}
