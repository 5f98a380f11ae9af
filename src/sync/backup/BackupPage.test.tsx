/*
 * Drives the backup page in a real browser the way a teacher would, pressing buttons and reading
 * the text that appears, then checks what lies behind it: files on a fake stick, caught downloads,
 * the audit log and the stored cloud status. Stubs, lapsed access and damaged rows are set up
 * before the mount or press that meets them. The folder and the cloud settings outlive a test
 * unless they are cleared, so the shared teardown removes both along with the mocks.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { forgetBackupFolder } from '../../data/sync/backup/backup-folder.ts';
import { runBackup } from '../../data/sync/backup/run-backup.ts';
import {
  deleteCloudBackupStore,
  getCloudStatus,
  saveCloudStatus,
} from '../../data/sync/cloud-backup/cloud-backup-store.ts';
import { newCloudBackupState } from '../../rules/sync/backup/cloud-status.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { mount } from '../../testing/mount.tsx';
import { lacks, press, says } from '../../testing/on-screen.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { catchDownloads } from '../../testing/sync/downloads.ts';
import { chooseStick, lapseAccess, namesIn, plugInStick } from '../../testing/sync/folders.ts';
import { BackupPage } from './BackupPage.tsx';
import { SampleSnapshotCard } from './SampleSnapshotCard.tsx';

beforeEach(async () => {
  await signInAs('TEACHER');
  // This single child is why the audit entry of the plain export counts 1 student and why the
  // exported text contains "Adaeze".
  await getStore().students.put(aChild({ display_name: 'Adaeze' }));
});

// A stubbed backup address left behind would make the cloud card appear in later tests, and a
// remembered folder would hide the "Choose folder" button they start from.
afterEach(async () => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
  await Promise.all([forgetBackupFolder(), deleteCloudBackupStore()]);
});

test('a chosen folder gets a backup on a press, and keeps it after "Stop"', async () => {
  const stick = await plugInStick();
  mount(<BackupPage />);
  await press('Choose folder');
  await says('backup-folder-last', 'No backup saved yet.');
  await press('Back up now');
  await says('backup-folder-note', /^Saved quorvel-backup-/);
  const [file] = await namesIn(stick);
  await says('backup-folder-last', `(${file})`);
  await page.getByText('Change or stop').click();
  await press('Stop');
  await expect.element(page.getByTestId('backup-folder-choose')).toBeVisible();
  // Comparing the whole list catches both a backup removed by "Stop" and a second one written by
  // it.
  expect(await namesIn(stick)).toEqual([file]);
});

test('the plain file is saved only after its warning, and lacks the transfer code', async () => {
  // Must come before the press, or the file would go to the browser's own download instead of this
  // list.
  const saved = catchDownloads();
  mount(<BackupPage />);
  await page.getByText('More').click();
  await press('Export as plain .json');
  await says('backup-plain-warning', 'not encrypted');
  await press('Yes, save the plain .json');
  await says('backup-plain-saved', /^Saved qv-FULL-\d{8}-\d{4}-plain\.json\./);
  const text = await saved[0]!.text();
  // The s flag lets the dots run across line breaks, so this checks that "warning" is the first
  // key, indented by two spaces, and that the text ends with a newline after the last brace.
  expect(text).toMatch(/^\{\n {2}"warning": .*"Adaeze".*\}\n$/s);
  expect(text).not.toContain('transfer_secret');
  expect(await getStore().auditLog()).toContainEqual(
    expect.objectContaining({
      action: 'EXPORT_PLAIN_JSON',
      details: { kind: 'FULL', students: 1 },
    }),
  );
  // No backup address is stubbed in this test, so the page must leave the cloud card out.
  await lacks('cloud-backup');
  await lacks('sample-snapshot');
});

test('after access has lapsed only a press asks for it, and then the backup is made', async () => {
  await chooseStick();
  const asked = lapseAccess('granted');
  mount(<BackupPage />);
  await expect.element(page.getByTestId('backup-folder-allow')).toBeVisible();
  // Called directly, as a backup that starts without a press. It must report the lapsed access on
  // the open page but must not bring up the browser's permission question.
  await runBackup(aClub(), 'DAILY');
  await says('backup-folder-error', 'press Allow access to the folder.');
  expect(asked).not.toHaveBeenCalled();
  await press('Allow access to the folder');
  // The same press that restores access also makes the backup; "Back up now" is not pressed here.
  await says('backup-folder-note', /^Saved /);
  await lacks('backup-folder-error');
  await lacks('backup-folder-allow');
});

test('a backup that a damaged record stops names that cause', async () => {
  await chooseStick();
  await damageRow(getStore(), 'students');
  mount(<BackupPage />);
  await press('Back up now');
  await expect.element(page.getByText(/^Could not back up: .*damaged/)).toBeVisible();
  await says('backup-folder-last', 'No backup saved yet.');
  await lacks('backup-folder-note');
});

test('the cloud backup is turned on, fails, uploads, deletes one backup and is turned off', async () => {
  // The fake server's memory: PUT adds a name, DELETE takes one out and GET lists what is left, so
  // the page's list follows from its own requests.
  const names = ['20260301-090000.qvb'];
  let isFull = true;
  vi.stubEnv('VITE_CLOUD_BACKUP_ADDRESS', 'https://backup.test');
  vi.spyOn(window, 'fetch').mockImplementation(async (url, { method } = {}) => {
    const name = String(url).split('/').pop()!;
    // Answers before the name is added, so a refused upload leaves the list as it was.
    if (method === 'PUT' && isFull) return new Response('10 MB used', { status: 413 });
    if (method === 'PUT') names.push(name);
    if (method === 'DELETE') names.splice(names.indexOf(name), 1);
    if (method !== 'GET') return new Response(null, { status: method === 'PUT' ? 201 : 204 });
    const at = '2026-03-01T09:00:00Z';
    // 1,572,864 bytes is 1.5 × 1024 × 1024, which the row must show as "1.5 MB".
    return Response.json({ backups: names.map(name => ({ name, bytes: 1_572_864, at })) });
  });
  mount(<BackupPage />);
  await press('Turn on');
  await says('cloud-token', /^[\w-]{43}$/);

  await press('Upload now');
  // The body of the 413 answer ends up in brackets at the end of the message. The next check is
  // for a separate alert, drawn from the stored status rather than from this press.
  await says('cloud-problem', /is full.*\(10 MB used\)$/);
  await says('cloud-error', /^Last upload failed .* try again\.$/);
  await says('cloud-last', 'Nothing uploaded yet.');
  isFull = false;
  await press('Upload now');
  await says('cloud-note', /^Uploaded \d{8}-\d{6}\.qvb\.$/);
  await lacks('cloud-error');

  // One backup was there from the start and one comes from the second upload; the refused one adds
  // nothing.
  await expect.element(page.getByTestId('cloud-entry')).toHaveLength(2);
  const older = page.getByTestId('cloud-entry').filter({ hasText: '1.5 MB · 20260301-090000.qvb' });
  await older.getByTestId('cloud-delete').click();
  // The opened question takes the place of its row's Delete button, so of two buttons one remains.
  await expect.element(page.getByTestId('cloud-delete')).toHaveLength(1);
  await press('Delete for good');
  await says('cloud-note', 'Deleted 20260301-090000.qvb.');
  await expect.element(page.getByTestId('cloud-entry')).toHaveLength(1);

  await page.getByTestId('cloud-auto').click();
  // The click returns before the change is stored, hence the polling.
  await expect.poll(getCloudStatus).toMatchObject({ auto: false });
  await press('Turn off');
  await press('Turn off and forget the token');
  await expect.element(page.getByTestId('cloud-turn-on')).toBeVisible();
  expect(await getCloudStatus()).toBeNull();
});

test('a token that can no longer be read says so, and can be turned off', async () => {
  await saveCloudStatus(newCloudBackupState('t'.repeat(43), '2026-03-01T09:00:00.000Z'));
  // Signing in again after the save is what leaves the stored token unreadable, so the order of
  // these two lines matters.
  await signInAs('TEACHER');
  vi.stubEnv('VITE_CLOUD_BACKUP_ADDRESS', 'https://backup.test');
  mount(<BackupPage />);
  await expect.element(page.getByRole('alert')).toHaveTextContent('token on this laptop cannot');
  // Turning off has to work without the token, otherwise the card would be stuck on its failure.
  await press('Turn off');
  await press('Turn off and forget the token');
  await expect.element(page.getByTestId('cloud-turn-on')).toBeVisible();
});

test('a snapshot that fails to save leaves the one before', async () => {
  mount(<SampleSnapshotCard />);
  await page.getByText('Demo only').click();
  await press('Save as sample data');
  await says('snapshot-saved', /^Snapshot saved /);
  // The card logs the original error on purpose; this keeps the expected failure out of the test
  // output.
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(getStore(), 'dumpAllTables').mockRejectedValue(new Error('Disk'));
  await press('Replace snapshot');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not save the snapshot.');
  // This button is drawn only while a saved time is known, so being able to press it shows that
  // the first snapshot outlived the failed save.
  await press('Forget snapshot');
  await lacks('snapshot-saved');
});
