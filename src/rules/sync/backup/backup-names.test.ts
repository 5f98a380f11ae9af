/*
 * Checks the names that backups get and the order in which old ones are deleted, with dates in
 * local time so that the results hold in any time zone.
 */
import { expect, test } from 'vitest';
import {
  backupFileName,
  backupsToDelete,
  cloudBackupName,
  uniqueBackupName,
} from './backup-names.ts';

/**
 * Months count from 0, so 2 is March.
 */
const JUST_AFTER_MIDNIGHT = new Date(2026, 2, 7, 0, 5, 9);
const named = (time: string) => `quorvel-backup-${time}.qvbak`;

test('backups are named by the clock on the wall, and numbered when the name is taken', () => {
  const name = backupFileName(JUST_AFTER_MIDNIGHT);
  expect(name).toBe('quorvel-backup-2026-03-07-0005.qvbak');
  expect(uniqueBackupName(name, [name, named('2026-03-07-0005-2')])).toBe(
    named('2026-03-07-0005-3'),
  );
  expect(cloudBackupName(JUST_AFTER_MIDNIGHT, [])).toBe('20260307-000509.qvb');
  expect(cloudBackupName(JUST_AFTER_MIDNIGHT, ['20260307-000509.qvb'])).toBe(
    '20260307-000509-2.qvb',
  );
});

test('the oldest backups go first, by minute and then by number; other files never do', () => {
  // Number 10 is newer than 2, though plain text order says otherwise, and a name without a number
  // counts as 1.
  const newestFirst = [
    '2026-03-07-1001',
    '2026-03-07-1000-10',
    '2026-03-07-1000-2',
    '2026-03-07-1000',
    '2025-12-31-2359',
  ].map(named);
  // These merely resemble backups, and would be the oldest if they were listed.
  const others = ['photo.jpg', `${named('2015-01-01-0000')}.crswap`, named('2015-01-01-0000 copy')];
  const folder = [...others, ...[...newestFirst].sort()];
  expect(backupsToDelete(folder, 2)).toEqual(newestFirst.slice(2));
  expect(backupsToDelete(folder)).toEqual([]);
});
