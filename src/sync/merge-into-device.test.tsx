import { afterEach, expect, test } from 'vitest';
import { previewMerge } from '../data/sync/apply-merge.ts';
import { forgetBackupFolder } from '../data/sync/backup/backup-folder.ts';
import { services } from '../shell/background/services.ts';
import { session } from '../shell/session/session.ts';
import { getStore } from '../store/store.ts';
import { aChild, aClub, aSession } from '../testing/club/club.ts';
import { signInAs } from '../testing/sign-in.ts';
import { chooseStick } from '../testing/sync/folders.ts';
import { aBundle } from '../testing/sync/states.ts';
import { mergeIntoDevice } from './merge-into-device.ts';

afterEach(async () => {
  delete services.runBackup;
  await forgetBackupFolder();
});

test('after a merge every page sees the merged club, and the activity log knows of it', async () => {
  await signInAs('TEACHER');
  const cohort = aClub({ name: 'Sunday readers', updated_at: '2099-01-01T00:00:00.000Z' });
  const bundle = aBundle({ cohort, students: [aChild()] }, 'ROSTER');
  await mergeIntoDevice(await previewMerge(session.cohort, bundle), new Map(), { source: 'cloud' });
  expect(session.cohort?.name).toBe('Sunday readers');
  const entries = await getStore().auditLog();
  expect(entries.filter(({ action }) => action === 'IMPORT_MERGE')).toMatchObject([
    {
      target_id: 'club-1',
      details: { kind: 'ROSTER', records_written: 2, records_deleted: 0, source: 'cloud' },
    },
  ]);
});

test('a session that a phone ended is backed up, as one that was ended here', async () => {
  await signInAs('LEAD_TEACHER');
  const held = await getStore().classSessions.put(aSession());
  const updated_at = '2099-01-01T00:00:00.000Z';
  const ended = { ...held, updated_at, updated_by_device: 'phone', ended_at: updated_at };
  const bundle = aBundle({ class_sessions: [ended] }, 'RESULTS_SUMMARY');
  await chooseStick();
  const triggers: string[] = [];
  services.runBackup = async () => async (_, trigger) => triggers.push(trigger);
  await mergeIntoDevice(await previewMerge(session.cohort, bundle));
  await expect.poll(() => triggers).toEqual(['SESSION_END']);
});
