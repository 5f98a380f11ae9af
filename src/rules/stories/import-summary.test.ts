/*
 * Checks that a batch of outcomes is counted and put into one sentence, and that only newly added
 * or replaced stories can wait for review.
 */
import { expect, test } from 'vitest';
import {
  type ImportOutcome,
  importSummary,
  importSummaryLine,
  waitForReview,
} from './import-summary.ts';
import { setStoryReview } from './story-reviews.ts';

test('one line sums up a batch, and each failed file keeps its problems', () => {
  const summary = importSummary([
    { kind: 'ADDED', file: 'a', title: 'A' },
    { kind: 'FAILED', file: 'b', errors: ['The title is missing.'] },
    { kind: 'UNCHANGED', file: 'c', title: 'C' },
    { kind: 'UNCHANGED', file: 'd', title: 'D' },
  ]);
  // The failed entries are rebuilt from file and errors alone, so `kind` must not show up here.
  expect(summary.failed).toEqual([{ file: 'b', errors: ['The title is missing.'] }]);
  expect(importSummaryLine(summary)).toBe(
    'Added 1 story, replaced 0, 2 already added, 1 could not be added.',
  );
});

test('a book that the club has decided on does not wait for review when it is added again', () => {
  const story = { story_id: 'goat', content_sha256: 'a', text_sha256: 'b' };
  const reviews = setStoryReview(undefined, story, 'APPROVED', 'T1', '2026-03-07T10:00:00.000Z');
  const again = { kind: 'ADDED', file: 'goat', title: 'Goat', story } as const;
  const changed = { ...story, content_sha256: 'c', text_sha256: 'd' };
  const waits = (...outcomes: ImportOutcome[]) => waitForReview(importSummary(outcomes), reviews);
  expect(waits(again)).toBe(false);
  // Both fingerprints differ from the approved ones, so the old decision does not cover this
  // story, and one such story makes the batch wait.
  expect(waits(again, { ...again, kind: 'REPLACED', story: changed })).toBe(true);
  // An unchanged outcome never reaches the summary's stories, so nothing waits even though no
  // decision fits its fingerprints.
  expect(waits({ ...again, kind: 'UNCHANGED', story: changed })).toBe(false);
});
