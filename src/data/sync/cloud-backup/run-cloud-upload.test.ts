/*
 * Runs uploads of one club against a backup server started for each test, then checks both what
 * that server holds and what the device noted. Every test starts from a freshly set up device with
 * a club, a child and a cloud status that is turned on. Swapping `server.answer` stages refusals,
 * or changes that happen while an upload is still waiting.
 */
import { openDB } from 'idb';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BackupTrigger } from '../../../rules/sync/backup/backup-trigger.ts';
import { newCloudBackupState } from '../../../rules/sync/backup/cloud-status.ts';
import { databaseExists } from '../../../store/small-database.ts';
import { getStore } from '../../../store/store.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { damageRow } from '../../../testing/damage.ts';
import { TEST_PIN } from '../../../testing/memory-store.ts';
import { type BackupServer, startBackupServer } from '../../../testing/sync/backup-server.ts';
import { openBundleFile } from '../bundle-transfer.ts';
import {
  changeCloudStatus,
  deleteCloudBackupStore,
  getCloudStatus,
  getCloudUploads,
  saveCloudStatus,
} from './cloud-backup-store.ts';
import { runCloudUpload } from './run-cloud-upload.ts';

const TOKEN = 't'.repeat(43);
const TURNED_ON = newCloudBackupState(TOKEN, '2026-03-01T08:00:00.000Z');
/**
 * Months count from 0 here, so this is 7 March 2026 in local time, and NAME holds the same digits
 * in any time zone.
 */
const NOW = new Date(2026, 2, 7, 14, 5, 9);
const NAME = '20260307-140509.qvb';

let server: BackupServer;

beforeEach(async () => {
  server = await startBackupServer();
  vi.stubEnv('VITE_CLOUD_BACKUP_ADDRESS', server.base);
  // A bare EventTarget will do, because the upload just dispatches an event on `window`.
  vi.stubGlobal('window', new EventTarget());
  await deleteCloudBackupStore();
  await setUpDevice();
  await saveCloudStatus(TURNED_ON);
});

afterEach(async () => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
  await Promise.all([server.close(), deleteCloudBackupStore(), getStore().wipeDevice()]);
});

/**
 * Run a second time within a test, this leaves the cloud status in place, so its token is still
 * encrypted under the key of the wiped device.
 */
async function setUpDevice(): Promise<void> {
  const store = getStore();
  await store.wipeDevice();
  const firstTeacher = { display_name: 'Ada', seat: null, roles: ['ADMIN' as const] };
  await store.initDevice({ pin: TEST_PIN, deviceName: 'Laptop', firstTeacher });
  await store.cohorts.put(aClub());
  await store.students.put(aChild({ display_name: 'Adaeze' }));
}

const run = (trigger: BackupTrigger) => runCloudUpload(aClub(), trigger, NOW, { online: true });

/** Does something on this device while the server holds back its answer. */
function meanwhile(work: () => unknown): void {
  // The upload waits for this answer, so `work` has ended before the result is noted.
  server.answer = async response => {
    await work();
    response.writeHead(201).end();
  };
}

test('the club goes up sealed, once a day by itself, and the token lies encrypted', async () => {
  expect(await run('DAILY')).toEqual({ kind: 'ok', name: NAME });
  expect(await run('DAILY')).toEqual({ kind: 'skipped' });
  // The clock stands still in these tests, so the second file of the same second gets "-2".
  expect(await run('SESSION_END')).toEqual({ kind: 'ok', name: '20260307-140509-2.qvb' });
  const file = server.files.get(`${TOKEN}/${NAME}`)!;
  expect(await openBundleFile(file, aClub().transfer_secret)).toMatchObject({
    bundle: { kind: 'FULL', students: [{ display_name: 'Adaeze' }] },
  });
  const database = await openDB('qv-cloud-backup');
  // Reads the rows past the store functions, to see the token as it lies on the device.
  expect(JSON.stringify(await database.getAll('cloud'))).not.toContain(TOKEN);
  database.close();
  expect(await getCloudStatus()).toMatchObject({ token: TOKEN, last_ok_day: '2026-03-07' });
});

test.each([
  ['a full server', 'FULL', () => void Object.assign(server, { answer: refuse })],
  ['a damaged record', 'SERVER', () => damageRow(getStore(), 'students')],
  ['a token stored under an earlier key', 'SERVER', setUpDevice],
])('%s is noted as a failure, beside the last success', async (_, reason, trouble) => {
  // A good upload has to come first: its name and its one file must survive the failure.
  await run('MANUAL');
  await trouble();
  expect(await run('MANUAL')).toMatchObject({ kind: 'failed', reason });
  expect(await getCloudUploads()).toMatchObject({ last_name: NAME, error: { reason } });
  expect(server.files.size).toBe(1);
});

/**
 * The table above reaches this constant inside an arrow function, so it is read when the test
 * runs. Naming it there directly would throw, as it is not set yet.
 */
const refuse: BackupServer['answer'] = response => response.writeHead(413).end();

test('an upload that ends after a lock is noted, and leaves a switch as it was set meanwhile', async () => {
  meanwhile(async () => {
    await changeCloudStatus(TURNED_ON, stored => ({ ...stored, auto: false }));
    getStore().lock();
  });
  await run('SESSION_END');
  expect(await getCloudUploads()).toMatchObject({ auto: false, last_name: NAME, error: null });
});

test('an upload that ends after "Turn off" does not bring the token back', async () => {
  meanwhile(deleteCloudBackupStore);
  await run('SESSION_END');
  // Noting the result must not even create the database again.
  expect(await databaseExists('qv-cloud-backup')).toBe(false);
});

test('a build without a server address uploads nothing', async () => {
  vi.stubEnv('VITE_CLOUD_BACKUP_ADDRESS', 'backup.example.org');
  expect(await run('MANUAL')).toEqual({ kind: 'skipped' });
});
