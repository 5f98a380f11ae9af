/*
 * Runs the online backup panel and the download screen in a browser against a simulated sync
 * server that stands in for fetch. The first test follows one device through setup, failures, a
 * resumed upload and stopping; the other two put encrypted backups on the server and go through
 * them with and without the right to merge. Besides the texts on screen, they check the audit log,
 * the stored settings and the saved cursor.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { utf8Bytes } from '../../base/bytes.ts';
import { BUNDLE_FACILITIES } from '../../data/sync/bundle-transfer.ts';
import { getCloudConfig, saveCloudConfig } from '../../data/sync/cloud/cloud-settings.ts';
import { encryptBundle } from '../../rules/sync/bundle/sealed-bundle.ts';
import { deriveCohortHash } from '../../rules/sync/cloud/cloud-names.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { says } from '../../testing/on-screen.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { aBundle } from '../../testing/sync/states.ts';
import { answer, SYNC_CONFIG, SyncServer } from '../../testing/sync/sync-server.ts';
import { CloudGet } from './CloudGet.tsx';
import { OnlineBackupPanel } from './OnlineBackupPanel.tsx';

const CODE = aClub().transfer_secret;

let server: SyncServer;

beforeEach(() => {
  server = new SyncServer();
  // Small chunks make even a tiny club take several requests, so that an upload can break off in
  // the middle.
  server.maxChunk = 300;
  vi.stubGlobal('fetch', server.fetch);
});

// The stubbed fetch and any spy on navigator would otherwise leak into the next test, even when a
// test fails before it restores them itself.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const button = (name: string) => page.getByRole('button', { name, exact: true });
const alerts = (text: string) => expect.element(page.getByRole('alert')).toHaveTextContent(text);
const logged = async (action: string) =>
  (await getStore().auditLog()).filter(entry => entry.action === action).map(e => e.details);

async function fillSettings(address: string): Promise<void> {
  await page.getByLabelText('Server address').fill(address);
  await page.getByLabelText('Device token').fill(SYNC_CONFIG.token);
  await button('Save').click();
}

/**
 * Puts a backup with one child on the server. The id is used for the child and again when the
 * server stores the file, so calls with different ids give separate backups.
 */
async function holdChild(student_id: string, created_at: string): Promise<void> {
  const students = [aChild({ student_id })];
  const bundle = { ...aBundle({ cohort: aClub(), students }), created_at };
  // The spread comes first, so the iteration count given here wins over one from
  // BUNDLE_FACILITIES.
  const text = await encryptBundle(bundle, CODE, { ...BUNDLE_FACILITIES, iterations: 100_000 });
  // The server finds backups by a hash derived from the transfer code. Another code leads to
  // another hash, and so to none of these files.
  await server.hold(await deriveCohortHash(CODE), student_id, created_at, utf8Bytes(text));
}

test('the panel is set up, goes on after a failure, and sends nothing twice', async () => {
  await signInAs('LEAD_TEACHER', 'ADMIN');
  mount(<OnlineBackupPanel club={session.cohort} />);
  await button('Set up').click();
  // An http address must be refused by the form, which stays open so that the second call can fill
  // it again.
  await fillSettings('http://sync.test');
  await alerts('must start with https://');
  await fillSettings(SYNC_CONFIG.server);

  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  await button('Back up now').click();
  await alerts('This device is offline.');
  // Being offline has to be noticed before anything is sent. The empty list also gives the count
  // to 3 below a known start.
  expect(server.requests).toEqual([]);
  online.mockRestore();

  // Refuses the token just while the server's count of requests stands at 3. The upload breaks off
  // part-way, and by the next try the count has moved on, so that one goes through.
  server.interfere = () => (server.requests.length === 3 ? answer(401) : undefined);
  await button('Try again').click();
  await says('cloud-pending', 'A backup stopped part-way.');
  await says('online-backup', 'did not accept the device token');
  await button('Try again').click();
  await says('cloud-backup-done', /Backed up \(\d+ KB\)\. Continued from 1 KB/);
  // One entry for two tries: the broken one wrote none. It resumed from 300 because one chunk of
  // 300 bytes had got through, which the text above shows as 1 KB.
  expect(await logged('CLOUD_UPLOAD')).toMatchObject([{ kind: 'FULL', resumed_from: 300 }]);

  await button('Back up now').click();
  await button('Back up anyway').click();
  // The text must end right after the size, so the forced backup began from zero and did not
  // continue an earlier one.
  await says('cloud-backup-done', /KB\)\.$/);
  await button('Stop using online backup').click();
  await expect.element(button('Set up')).toBeVisible();
  expect(await getCloudConfig()).toBeNull();
});

test('a device without a club finds it by its code, and merges or skips each backup', async () => {
  await signInAs('LEAD_TEACHER', 'ADMIN');
  // Signing in leaves a club on the device. Deleting it from the store is not enough: the session
  // holds its own copy until refreshCohort.
  await getStore().cohorts.delete(aClub().cohort_id);
  await session.refreshCohort();
  // The newer backup is put on the server first, yet the preview begins with the one of 7 March,
  // so the order shown is not the order of storing.
  await holdChild('obi', '2026-03-08T10:00:00.000Z');
  await holdChild('ada', '2026-03-07T10:00:00.000Z');
  mount(<CloudGet />);
  await fillSettings(SYNC_CONFIG.server);
  await expect.element(button('Get backups')).toBeDisabled();
  await page.getByLabelText('Transfer code').fill('ZZZZ2222');
  await button('Get backups').click();
  await button('Try another code').click();
  // Typed in lower case to show that the code is normalised before it is used.
  await page.getByLabelText('Transfer code').fill(CODE.toLowerCase());
  await button('Get backups').click();

  await says('cloud-preview-info', 'Backup 1 of 2, made 7 Mar 2026');
  await button('Merge into this device').click();
  await says('cloud-preview-info', 'Backup 2 of 2');
  await page.getByTestId('merge-cancel').click();
  // The merged bundle brings a club and one child to a device that had neither, hence 2 records.
  // The skipped one leaves no child behind, as the next check shows.
  await says('cloud-done', '1 backup merged, 2 records saved; 1 skipped.');
  expect((await getStore().students.list()).map(child => child.student_id)).toEqual(['ada']);
  expect(await logged('IMPORT_MERGE')).toMatchObject([{ source: 'cloud', records_written: 2 }]);
  // A lead teacher has decided on both backups, so the cursor moves on even though one was
  // skipped.
  expect(await getStore().getCloudState(`since:${await deriveCohortHash(CODE)}`)).not.toBeNull();
});

test('backups that an admin may not merge go on waiting for a lead teacher', async () => {
  await signInAs('ADMIN');
  await saveCloudConfig(SYNC_CONFIG.server, SYNC_CONFIG.token);
  await holdChild('ada', '2026-03-07T10:00:00.000Z');
  mount(<CloudGet />);
  await button('Get backups').click();
  await says('merge-not-allowed', 'Only a lead teacher');
  await button('Back').click();
  await says('cloud-done', '0 backups merged, 0 records saved; 1 skipped.');
  // Leaving the preview counts as skipped in the tally, but the cursor is not saved, so the same
  // backup is offered again next time.
  expect(await getStore().getCloudState(`since:${await deriveCohortHash(CODE)}`)).toBeNull();
});
