import { expect, test } from 'vitest';
import { previewMerge } from '../data/sync/apply-merge.ts';
import { session } from '../shell/session/session.ts';
import { getStore } from '../store/store.ts';
import { aChild, aClub } from '../testing/club/club.ts';
import { signInAs } from '../testing/sign-in.ts';
import { aBundle } from '../testing/sync/states.ts';
import { mergeIntoDevice } from './merge-into-device.ts';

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
