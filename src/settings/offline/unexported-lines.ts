/*
 * Words the records that are not exported yet: one sentence for a total, and one line for each
 * table that has entries.
 */
import { countText } from '../../base/figure-text.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import type { UnexportedEntry } from '../../store/export-marks.ts';

const ELSEWHERE = '(not yet deleted on other devices)';

/**
 * Keyed by the table type, so a new table does not compile until it has a label. The second form
 * serves plurals that change inside the phrase, as in "deleted children (…)".
 */
const LABELS: Readonly<Record<UnexportedEntry['table'], readonly [one: string, more?: string]>> = {
  cohorts: ['club'],
  students: ['child profile'],
  assessments: ['assessment'],
  classSessions: ['class session'],
  vrnhForms: ['VRNH form'],
  tombstones: [`deleted child ${ELSEWHERE}`, `deleted children ${ELSEWHERE}`],
  sessionTombstones: [`deleted session ${ELSEWHERE}`, `deleted sessions ${ELSEWHERE}`],
  irrRuns: ['scoring practice'],
  quizAttempts: ['quiz answer'],
  bankBooks: ['book-bank book'],
  bookLoans: ['book loan'],
  diagnostics: ['skill check'],
  nextStepPlans: ['suggested plan'],
  liveObservations: ['class note'],
  homeLinks: ['home practice code'],
  homeSyncReports: ['home check-in'],
  teams: ['team'],
};

export function notExportedText(count: number): string {
  return `${countText(count, 'record has', 'records have')} not been exported yet`;
}

/** One line a table: "3 child profiles". */
export function unexportedLines(entries: readonly UnexportedEntry[]): string[] {
  // Only the size of each group is used. Two `tombstones` entries pass 2 and both label forms to
  // `countText`.
  return [...groupedBy(entries, entry => entry.table)].map(([table, { length }]) =>
    countText(length, ...LABELS[table]),
  );
}
