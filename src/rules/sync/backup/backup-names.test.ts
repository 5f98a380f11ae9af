import { expect, test } from 'vitest';
import {
  backupFileName,
  backupsToDelete,
  cloudBackupName,
  replacedBackups,
  uniqueBackupName,
} from './backup-names.ts';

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
  const newestFirst = [
    '2026-03-07-1001',
    '2026-03-07-1000-10',
    '2026-03-07-1000-2',
    '2026-03-07-1000',
    '2025-12-31-2359',
  ].map(named);
  const others = ['photo.jpg', `${named('2015-01-01-0000')}.crswap`, named('2015-01-01-0000 copy')];
  const folder = [...others, ...[...newestFirst].sort()];
  expect(backupsToDelete(folder, 2)).toEqual(newestFirst.slice(2));
  expect(backupsToDelete(folder)).toEqual([]);
});

const days = (month: string, count: number) =>
  Array.from({ length: count }, (_, day) => named(`${month}-${10 + day}-0900`));
const AHEAD = days('2027-02', 10);
const RIGHT = days('2026-03', 12);

test.each([
  ['of a clock that ran ahead', AHEAD, 12, [...RIGHT.slice(-5), ...AHEAD.slice(-5)]],
  [
    'of that clock, just after it was set right',
    AHEAD,
    2,
    [...RIGHT.slice(0, 2), ...AHEAD.slice(2)],
  ],
  ['of one day with a wrong clock', AHEAD.slice(0, 1), 12, [...RIGHT.slice(-9), AHEAD[0]]],
])('beside the backups %s, the newest good ones are kept', (_, before, runs, kept) => {
  let folder = before;
  for (const written of RIGHT.slice(0, runs)) {
    const replaced = replacedBackups(folder, written);
    folder = [...folder, written].filter(name => !replaced.includes(name));
  }
  expect(folder.sort()).toEqual(kept);
});
