/*
 * Runs real backups into a folder that already holds ten, then looks at the file names left there,
 * the outcome returned and the status stored. Ten is the number at which one more backup pushes
 * out the oldest, so a wrong choice of what to remove shows at once. Trouble is brought in by
 * replacing methods on the file handle prototypes or by changing the stored state before or during
 * a run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { backupFolderAlert } from '../../../rules/sync/backup/folder-status.ts';
import { getStore } from '../../../store/store.ts';
import { aClub } from '../../../testing/club/club.ts';
import { fillClub } from '../../../testing/club/full-club.ts';
import { damageRow } from '../../../testing/damage.ts';
import { memoryStore } from '../../../testing/memory-store.ts';
import { signInAs } from '../../../testing/sign-in.ts';
import { chooseStick, lapseAccess, namesIn, putFile } from '../../../testing/sync/folders.ts';
import { applyMerge, previewMerge } from '../apply-merge.ts';
import { openBundleFile } from '../bundle-transfer.ts';
import { loadCohortState } from '../cohort-state.ts';
import { backupFolderStatus, forgetBackupFolder } from './backup-folder.ts';
import { chooseBackupFolder } from './folder-access.ts';
import { runBackup } from './run-backup.ts';

const CLUB = aClub();
/**
 * Months count from 0, so this is 7 March at 14:05 local time, which gives the name
 * 2026-03-07-1405.
 */
const NOW = new Date(2026, 2, 7, 14, 5);
const named = (time: string) => `quorvel-backup-${time}.qvbak`;
const NEW = named('2026-03-07-1405');
/**
 * One backup a day from 10 to 19 February, oldest first, so slice(1) is what remains once the
 * oldest has gone.
 */
const TEN = Array.from({ length: 10 }, (_, day) => named(`2026-02-1${day}-0900`));

let stick: FileSystemDirectoryHandle;

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  stick = await chooseStick();
  for (const name of TEN) await putFile(stick, name, 'an earlier backup');
});

// Forgetting the folder deletes its record, so the day of the last good backup cannot make a later
// test skip its run.
afterEach(async () => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  await forgetBackupFolder();
});

const writables = () => vi.spyOn(FileSystemFileHandle.prototype, 'createWritable');

/**
 * Opens normally and fails at the first write, as a disk without room does.
 */
const fullStick = () =>
  new WritableStream({
    write: () => Promise.reject(new DOMException('', 'QuotaExceededError')),
  }) as FileSystemWritableFileStream;

test('an empty device that takes in the backup holds the same records as the old one', async () => {
  const old = getStore();
  await fillClub(old, {
    children: 30,
    classes: 4,
    sessions: 6,
    placements: 2,
    today: '2026-03-07',
  });
  // Deletions come before the backup, so the new device must not end up with the deleted child or
  // session.
  await old.deleteStudent('child-003', { by_seat: null, by_roles: [] });
  await old.deleteClassSession('session-2026-02-07');
  const [club] = await old.cohorts.list();
  expect(await runBackup(club!, 'MANUAL', NOW)).toEqual({ kind: 'ok', file: NEW });

  const file = await (await stick.getFileHandle(NEW)).getFile();
  const opened = await openBundleFile(await file.text(), CLUB.transfer_secret);
  if (!opened.ok) throw new Error(opened.error);
  const { store } = await memoryStore({ now: NOW.toISOString() });
  await applyMerge(await previewMerge(null, opened.bundle, store), new Map(), store);
  const before = await loadCohortState(CLUB, old);
  // Thirty children less the deleted one. Without this, two empty states would also count as
  // equal.
  expect(before.students).toHaveLength(29);
  expect(await loadCohortState(CLUB, store)).toEqual(before);
});

test('the eleventh backup takes the place of the oldest, and of no other file', async () => {
  await putFile(stick, 'notes.txt', 'Buy chalk');
  await runBackup(CLUB, 'SESSION_END', NOW);
  expect(await namesIn(stick)).toEqual(['notes.txt', ...TEN.slice(1), NEW]);
});

test.each([
  ['begins with a new club', aClub({ cohort_id: 'new-club' })],
  ['has only the list of children', CLUB],
])('a laptop on the stick of a lost one that %s keeps its last backup', async (_, club) => {
  // Dated before the ten, so by date alone this backup would be the first to go.
  await runBackup(CLUB, 'MANUAL', new Date(2026, 0, 31, 9, 0));
  await signInAs('LEAD_TEACHER');
  // Choosing the folder again stores a record without a last file, so this laptop knows of no
  // earlier backup.
  await chooseBackupFolder();
  await runBackup(club, 'SESSION_END', NOW);
  await runBackup(club, 'SESSION_END', NOW);
  const last = named('2026-01-31-0900');
  // Eleven files stay: the ten newest, which are eight from February and two from now, and the
  // lost laptop's last one besides. The name with "-2" stands first because "-" sorts before ".".
  expect(await namesIn(stick)).toEqual([last, ...TEN.slice(2), named('2026-03-07-1405-2'), NEW]);
});

test('the first start of a day writes one backup, the end of a session always does', async () => {
  expect((await runBackup(null, 'MANUAL', NOW)).kind).toBe('skipped');
  expect((await runBackup(CLUB, 'DAILY', NOW)).kind).toBe('ok');
  // The run before noted today as done, so the daily one is no longer due. The session end below
  // ignores that and takes a second name within the same minute.
  expect((await runBackup(CLUB, 'DAILY', NOW)).kind).toBe('skipped');
  const second = await runBackup(CLUB, 'SESSION_END', NOW);
  expect(second).toEqual({ kind: 'ok', file: named('2026-03-07-1405-2') });
});

test('a laptop that has lost its clock keeps the backup it has just written', async () => {
  await runBackup(CLUB, 'SESSION_END', new Date(2015, 0, 1, 0, 3));
  // By its name the new file is the oldest of eleven, yet the one from 10 February goes instead.
  expect(await namesIn(stick)).toEqual([named('2015-01-01-0003'), ...TEN.slice(1)]);
});

test('empty files that power cuts left behind push no backup out', async () => {
  // Ten empty files, all newer by name than the real backups. If they counted towards the ten,
  // they would drive out the whole of February.
  for (let minute = 0; minute < 10; minute += 1) {
    await putFile(stick, named(`2026-03-01-090${minute}`), '');
  }
  await runBackup(CLUB, 'SESSION_END', NOW);
  expect(await namesIn(stick)).toEqual([...TEN.slice(1), NEW]);
});

test.each([
  ['a full stick', 'WRITE', () => writables().mockResolvedValue(fullStick())],
  [
    'a stick that loses what it is given',
    'WRITE',
    () => writables().mockResolvedValue(new WritableStream() as never),
  ],
  ['a damaged record', 'WRITE', () => damageRow(getStore(), 'cohorts')],
  ['access that has lapsed', 'PERMISSION', () => lapseAccess('granted')],
])('%s costs no backup and is never noted as one', async (_, reason, trouble) => {
  await trouble();
  expect((await runBackup(CLUB, 'SESSION_END', NOW)).kind).toBe('failed');
  // No half-written file is left, and no older backup was removed to make room for one that
  // failed.
  expect(await namesIn(stick)).toEqual(TEN);
  expect(await backupFolderStatus()).toMatchObject({ last_ok_at: null, error: { reason } });
});

test('a missing stick is reported beside the last backup, until one succeeds again', async () => {
  await runBackup(CLUB, 'SESSION_END', NOW);
  // Only the next call is refused, so the stick is back for the third run.
  vi.spyOn(FileSystemDirectoryHandle.prototype, 'getFileHandle').mockRejectedValueOnce(
    new DOMException('', 'NotFoundError'),
  );
  const nextDay = new Date(2026, 2, 8, 9, 0);
  await runBackup(CLUB, 'DAILY', nextDay);
  const status = await backupFolderStatus();
  expect(status?.last_file).toBe(NEW);
  expect(backupFolderAlert(status)?.detail).toMatch(/^The folder or USB stick is missing/);
  // A failed run does not use up the day: the daily backup is still due and clears the alert.
  expect((await runBackup(CLUB, 'DAILY', nextDay)).kind).toBe('ok');
  expect(backupFolderAlert(await backupFolderStatus())).toBeNull();
});

test('two runs at once write two files', async () => {
  await Promise.all([runBackup(CLUB, 'DAILY', NOW), runBackup(CLUB, 'SESSION_END', NOW)]);
  expect(await namesIn(stick)).toEqual([...TEN.slice(2), named('2026-03-07-1405-2'), NEW]);
});

test('two windows that are unlocked together write one daily backup', async () => {
  const results = await Promise.all([runBackup(CLUB, 'DAILY', NOW), runBackup(CLUB, 'DAILY', NOW)]);
  // Both find the backup due before the lock; the second looks again once it holds the lock, and
  // skips.
  expect(results.map(({ kind }) => kind)).toEqual(['ok', 'skipped']);
  expect(await namesIn(stick)).toEqual([...TEN.slice(1), NEW]);
});

test.each([
  ['"Stop"', forgetBackupFolder, null],
  ['another folder', () => chooseStick('NEW'), { folder_name: 'NEW', last_file: null }],
])('%s, chosen while a backup is written, holds', async (_, change, status) => {
  // Taken before the spy is set, or the replacement would call itself without end.
  const { createWritable } = FileSystemFileHandle.prototype;
  writables().mockImplementation(async function (this: FileSystemFileHandle) {
    // The change falls in the middle of the run, after the folder was read and before the outcome
    // is noted. The note must neither bring back a forgotten folder nor mark the new one with a
    // file it does not hold.
    await change();
    return createWritable.call(this);
  });
  await runBackup(CLUB, 'SESSION_END', NOW);
  expect(await backupFolderStatus()).toEqual(status && expect.objectContaining(status));
});

test('a laptop locked while it backs up blames no folder', async () => {
  await runBackup(CLUB, 'SESSION_END', NOW);
  getStore().lock();
  // Sealing the club needs the unlocked store. The folder record can still be read, which is why
  // the run gets that far and has to tell a lock from a fault.
  expect((await runBackup(CLUB, 'SESSION_END', NOW)).kind).toBe('skipped');
  expect((await backupFolderStatus())?.error).toBeNull();
});
