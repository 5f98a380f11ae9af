/*
 * Checks that a backup runs only for a club and only where its database exists.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { Cohort } from '../../rules/model/club-config.ts';
import { SmallDatabase } from '../../store/small-database.ts';
import { runBackups } from './backups.ts';
import { services } from './services.ts';

const club = { cohort_id: 'C1' } as Cohort;
const folderBackup = vi.fn(async () => 'ok');
const cloudUpload = vi.fn(async () => 'ok');

afterEach(() => vi.unstubAllGlobals());

test('only the backups that were set up on this device run', async () => {
  services.runBackup = async () => folderBackup;
  services.runCloudUpload = async () => cloudUpload;
  vi.stubGlobal('window', { showDirectoryPicker: () => undefined });
  // Opening the database creates it, which marks the cloud backup as set up. The folder's database
  // is not created here.
  const cloud = new SmallDatabase({ name: 'qv-cloud-backup', version: 1, upgrade: () => {} });
  await cloud.use(async () => undefined);
  // Without a club nothing may start, so the single upload counted below belongs to the second
  // call.
  runBackups(null, 'DAILY');
  runBackups(club, 'SESSION_END');
  await expect.poll(() => cloudUpload).toHaveBeenCalledWith(club, 'SESSION_END');
  expect(cloudUpload).toHaveBeenCalledTimes(1);
  expect(folderBackup).not.toHaveBeenCalled();
});
