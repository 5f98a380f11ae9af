/*
 * Checks when a child's later assessment replaces a given result, above all for paper sheets typed
 * in afterwards.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { hasLaterResult } from './newest-result.ts';

const child = { last_assessed_at: '2026-01-17T10:05:00.000Z' };
/**
 * Typed in three days after the child's last assessment, so only `assessed_on` can show a sheet is
 * old.
 */
const typedIn = { source: 'PAPER', completed_at: '2026-01-20T18:00:00.000Z' } as const;

test.each([
  ['the newest result', {}, false],
  ['one from before it', { assessed_on: '2026-01-10' }, true],
  ['an old sheet typed in since', { ...typedIn, assessed_on: '2026-01-10' }, true],
  ['a sheet of the same day typed in since', typedIn, false],
])('whether a later result has replaced %s', (_, fields, isLater) => {
  expect(hasLaterResult(child, aPlacement(fields))).toBe(isLater);
});
