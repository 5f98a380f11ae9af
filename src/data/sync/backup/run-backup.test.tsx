import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { backupsToDelete } from '../../../rules/sync/backup/backup-names.ts';
import { backupFolderAlert } from '../../../rules/sync/backup/folder-status.ts';
import { getStore } from '../../../store/store.ts';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { fillClub } from '../../../testing/club/full-club.ts';
import { damageRow } from '../../../testing/damage.ts';
import { memoryStore } from '../../../testing/memory-store.ts';
import { signInAs } from '../../../testing/sign-in.ts';
import {
  chooseStick,
  lapseAccess,
  namesIn,
  pullOut,
  putFile,
} from '../../../testing/sync/folders.ts';
import { applyMerge, previewMerge } from '../apply-merge.ts';
import { openBundleFile } from '../bundle-transfer.ts';
import { loadCohortState } from '../cohort-state.ts';
import { loadUnsent } from '../phones/unsent-results.ts';
import { backupFolderStatus, forgetBackupFolder } from './backup-folder.ts';
import { chooseBackupFolder, isFolderReady } from './folder-access.ts';
import { runBackup } from './run-backup.ts';

const CLUB = aClub();
const NOW = new Date(2026, 2, 7, 14, 5);
const named = (time: string) => `quorvel-backup-${time}.qvbak`;
const NEW = named('2026-03-07-1405');
const TEN = Array.from({ length: 10 }, (_, day) => named(`2026-02-1${day}-0900`));

let stick: FileSystemDirectoryHandle;

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  stick = await chooseStick();
  for (const name of TEN) await putFile(stick, name, 'an earlier backup');
});

afterEach(async () => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  await forgetBackupFolder();
});

const writables = () => vi.spyOn(FileSystemFileHandle.prototype, 'createWritable');

const fullStick = () =>
  new WritableStream({
    write: () => Promise.reject(new DOMException('', 'QuotaExceededError')),
  }) as FileSystemWritableFileStream;

async function fillUp() {
  writables().mockResolvedValue(fullStick());
  await runBackup(CLUB, 'SESSION_END', NOW);
}

test('an empty device that takes in the backup holds the same records as the old one', async () => {
  const old = getStore();
  await fillClub(old, {
    children: 30,
    classes: 4,
    sessions: 6,
    placements: 2,
    today: '2026-03-07',
  });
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
  await runBackup(CLUB, 'MANUAL', new Date(2026, 0, 31, 9, 0));
  await signInAs('LEAD_TEACHER');
  await chooseBackupFolder();
  await runBackup(club, 'SESSION_END', NOW);
  await runBackup(club, 'SESSION_END', NOW);
  const last = named('2026-01-31-0900');
  expect(await namesIn(stick)).toEqual([last, ...TEN.slice(2), named('2026-03-07-1405-2'), NEW]);
});

test('the first start of a day writes one backup, the end of a session always does', async () => {
  expect((await runBackup(null, 'MANUAL', NOW)).kind).toBe('skipped');
  expect((await runBackup(CLUB, 'DAILY', NOW)).kind).toBe('ok');
  expect((await runBackup(CLUB, 'DAILY', NOW)).kind).toBe('skipped');
  const second = await runBackup(CLUB, 'SESSION_END', NOW);
  expect(second).toEqual({ kind: 'ok', file: named('2026-03-07-1405-2') });
});

test('the newest backup is the last by its name, whenever the laptop loses its clock', async () => {
  const LOST = new Date(2015, 0, 1, 0, 3);
  const [attendance_records, ended_at] = [marks({ ada: 'P' }), LOST.toISOString()];
  const hold = (session_date: string) =>
    getStore().classSessions.put(
      aSession({ class_session_id: session_date, session_date, attendance_records, ended_at }),
    );
  async function backsUpAs(time: string, at: Date) {
    expect(await runBackup(CLUB, 'SESSION_END', at)).toEqual({ kind: 'ok', file: named(time) });
    const names = await namesIn(stick);
    expect(names).toHaveLength(10);
    expect(backupsToDelete(names, 0)[0]).toBe(named(time));
  }
  await hold('2026-03-07');
  await backsUpAs('2026-03-07-0000', LOST);
  await backsUpAs('2026-03-07-0001', LOST);
  await backsUpAs('2026-03-07-1405', NOW);
  await backsUpAs('2026-03-07-1406', LOST);
  await hold('2026-03-14');
  await backsUpAs('2026-03-14-0000', LOST);
});

test('what power cuts left behind pushes no backup out and does not fill the stick', async () => {
  for (let minute = 0; minute < 10; minute += 1) {
    await putFile(stick, named(`2026-03-01-090${minute}`), '');
    await putFile(stick, `${named(`2026-03-01-090${minute}`)}.crswap`, 'half a back');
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
  expect(await namesIn(stick)).toEqual(TEN);
  expect(await backupFolderStatus()).toMatchObject({ last_ok_at: null, error: { reason } });
});

test('a laptop whose own storage is full still saves a backup and says so', async () => {
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  expect(await runBackup(CLUB, 'MANUAL', NOW)).toEqual({ kind: 'ok', file: NEW });
  expect(await namesIn(stick)).toEqual([...TEN.slice(1), NEW]);
});

test('a missing stick is reported beside the last backup, until one succeeds again', async () => {
  await runBackup(CLUB, 'SESSION_END', NOW);
  vi.spyOn(FileSystemDirectoryHandle.prototype, 'getFileHandle').mockRejectedValueOnce(
    new DOMException('', 'NotFoundError'),
  );
  const nextDay = new Date(2026, 2, 8, 9, 0);
  await runBackup(CLUB, 'DAILY', nextDay);
  const status = await backupFolderStatus();
  expect(status?.last_file).toBe(NEW);
  expect(backupFolderAlert(status)?.detail).toMatch(/^The folder or USB stick is missing/);
  expect((await runBackup(CLUB, 'DAILY', nextDay)).kind).toBe('ok');
  expect(backupFolderAlert(await backupFolderStatus())).toBeNull();
});

test('a stick that is plugged in again gets what it missed, without a press', async () => {
  const at = (minute: number) => new Date(2026, 2, 7, 15, minute);
  await runBackup(CLUB, 'SESSION_END', NOW);
  const plugInAgain = await pullOut(stick);
  expect((await runBackup(CLUB, 'SESSION_END', at(0))).kind).toBe('failed');
  const noted = await backupFolderStatus();
  expect(noted?.error?.reason).toBe('NOT_FOUND');
  expect((await loadUnsent()).notInFolder).toBeNull();
  const isSealed = vi.spyOn(crypto.subtle, 'encrypt');
  expect((await runBackup(CLUB, 'CATCH_UP', at(1))).kind).toBe('skipped');
  expect(isSealed).not.toHaveBeenCalled();
  expect(await backupFolderStatus()).toEqual(noted);

  await plugInAgain();
  expect((await runBackup(CLUB, 'CATCH_UP', at(2))).kind).toBe('ok');
  expect(await namesIn(stick)).toEqual([named('2026-03-07-1502')]);
  expect((await backupFolderStatus())?.error).toBeNull();
  expect((await loadUnsent()).notInFolder).toBe(0);
  expect((await runBackup(CLUB, 'CATCH_UP', at(3))).kind).toBe('skipped');
});

test('another stick in the place of the last one gets its own backup, without a press', async () => {
  const later = (minutes: number) => new Date(NOW.getTime() + minutes * 60_000);
  await runBackup(CLUB, 'SESSION_END', NOW);
  const plugInAnother = await pullOut(stick);
  expect((await runBackup(CLUB, 'CATCH_UP', later(6))).kind).toBe('skipped');
  expect((await backupFolderStatus())?.error).toBeNull();
  await plugInAnother();
  expect((await runBackup(CLUB, 'CATCH_UP', later(7))).kind).toBe('ok');
  expect((await runBackup(CLUB, 'CATCH_UP', later(14))).kind).toBe('skipped');
  expect(await namesIn(stick)).toEqual([named('2026-03-07-1412')]);
});

test('a full stick is tried again only after a while; lapsed access gets its own advice', async () => {
  const later = (minutes: number) => new Date(NOW.getTime() + minutes * 60_000);
  writables().mockImplementation(async () => fullStick());
  expect((await runBackup(CLUB, 'CATCH_UP', NOW)).kind).toBe('failed');
  expect((await runBackup(CLUB, 'CATCH_UP', later(1))).kind).toBe('skipped');
  expect((await runBackup(CLUB, 'CATCH_UP', later(5))).kind).toBe('failed');
  lapseAccess('granted');
  expect((await runBackup(CLUB, 'CATCH_UP', later(6))).kind).toBe('failed');
  expect((await backupFolderStatus())?.error?.reason).toBe('PERMISSION');
  expect((await runBackup(CLUB, 'CATCH_UP', later(60))).kind).toBe('skipped');
});

test('a folder that can be read but takes no file is tried again after a while, or when it comes back', async () => {
  const at = (minute: number) => new Date(2026, 2, 7, 15, minute);
  writables().mockRejectedValue(new DOMException('', 'NotFoundError'));
  expect((await runBackup(CLUB, 'CATCH_UP', at(0))).kind).toBe('failed');
  expect((await runBackup(CLUB, 'CATCH_UP', at(1))).kind).toBe('skipped');

  const plugInAgain = await pullOut(stick);
  expect((await runBackup(CLUB, 'CATCH_UP', at(2))).kind).toBe('failed');
  expect((await runBackup(CLUB, 'CATCH_UP', at(3))).kind).toBe('skipped');
  await plugInAgain();
  vi.restoreAllMocks();
  expect((await runBackup(CLUB, 'CATCH_UP', at(4))).kind).toBe('ok');
});

test.each([
  ['has lost its access', () => lapseAccess('granted')],
  ['is unplugged', () => pullOut(stick)],
  ['was full the last time', fillUp],
  ['is no longer wanted', forgetBackupFolder],
])('a stick that %s will take no backup by itself', async (_, trouble) => {
  expect(await isFolderReady()).toBe(true);
  await trouble();
  expect(await isFolderReady()).toBe(false);
});

test('two runs at once write two files', async () => {
  await Promise.all([runBackup(CLUB, 'DAILY', NOW), runBackup(CLUB, 'SESSION_END', NOW)]);
  expect(await namesIn(stick)).toEqual([...TEN.slice(2), named('2026-03-07-1405-2'), NEW]);
});

test('two windows that are unlocked together write one daily backup', async () => {
  const results = await Promise.all([runBackup(CLUB, 'DAILY', NOW), runBackup(CLUB, 'DAILY', NOW)]);
  expect(results.map(({ kind }) => kind)).toEqual(['ok', 'skipped']);
  expect(await namesIn(stick)).toEqual([...TEN.slice(1), NEW]);
});

test.each([
  ['"Stop"', forgetBackupFolder, null],
  ['another folder', () => chooseStick('NEW'), { folder_name: 'NEW', last_file: null }],
])('%s, chosen while a backup is written, holds', async (_, change, status) => {
  const { createWritable } = FileSystemFileHandle.prototype;
  writables().mockImplementation(async function (this: FileSystemFileHandle) {
    await change();
    return createWritable.call(this);
  });
  await runBackup(CLUB, 'SESSION_END', NOW);
  expect(await backupFolderStatus()).toEqual(status && expect.objectContaining(status));
});

test('what comes after a backup makes the next one due, which takes the place of no other day’s', async () => {
  const store = getStore();
  const addNote = (student_id: string) => {
    const stamps = { updated_at: '2026-03-07T08:00:00.000Z', updated_by_device: 'phone' };
    return store.students.put(aChild({ student_id, ...stamps }), { keepStamp: true });
  };
  await runBackup(CLUB, 'SESSION_END', NOW);
  expect((await runBackup(CLUB, 'CATCH_UP', NOW)).kind).toBe('skipped');
  for (const minute of [10, 20, 30]) {
    await addNote(`child-${minute}`);
    const result = await runBackup(CLUB, 'CATCH_UP', new Date(2026, 2, 7, 14, minute));
    expect(result).toEqual({ kind: 'ok', file: named(`2026-03-07-14${minute}`) });
  }
  expect(await namesIn(stick)).toEqual([...TEN.slice(2), NEW, named('2026-03-07-1430')]);
  await runBackup(CLUB, 'DAILY', new Date(2026, 2, 14, 9, 0));
  expect(await namesIn(stick)).toEqual([...TEN.slice(2), NEW, named('2026-03-14-0900')]);

  await addNote('child-40');
  await runBackup(CLUB, 'CATCH_UP', new Date(2026, 2, 15, 9, 0));
  await runBackup(CLUB, 'DAILY', new Date(2026, 2, 16, 9, 0));
  expect((await namesIn(stick)).slice(-3)).toEqual(
    ['14', '15', '16'].map(day => named(`2026-03-${day}-0900`)),
  );
});

test('a laptop locked while it backs up blames no folder', async () => {
  await runBackup(CLUB, 'SESSION_END', NOW);
  getStore().lock();
  expect((await runBackup(CLUB, 'SESSION_END', NOW)).kind).toBe('skipped');
  expect((await backupFolderStatus())?.error).toBeNull();
});
