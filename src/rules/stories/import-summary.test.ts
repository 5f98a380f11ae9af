import { expect, test } from 'vitest';
import { importSummary, importSummaryLine } from './import-summary.ts';

test('one line sums up a batch, and each failed file keeps its problems', () => {
  const summary = importSummary([
    { kind: 'ADDED', file: 'a', title: 'A' },
    { kind: 'FAILED', file: 'b', errors: ['The title is missing.'] },
    { kind: 'UNCHANGED', file: 'c', title: 'C' },
    { kind: 'UNCHANGED', file: 'd', title: 'D' },
  ]);
  expect(summary.failed).toEqual([{ file: 'b', errors: ['The title is missing.'] }]);
  expect(importSummaryLine(summary)).toBe(
    'Added 1 story, replaced 0, 2 already added, 1 could not be added.',
  );
});
