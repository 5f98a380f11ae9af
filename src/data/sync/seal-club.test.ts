/*
 * Seals a club into a backup file and opens it again with the club's transfer secret. One test
 * restores the file into an empty store and compares the whole state, the other looks at which
 * club record went in.
 */
import { expect, test } from 'vitest';
import { aClub } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadSampleData } from '../demo/load-sample-data.ts';
import { applyMerge, previewMerge } from './apply-merge.ts';
import { openBundleFile } from './bundle-transfer.ts';
import { loadCohortState } from './cohort-state.ts';
import { sealClub } from './seal-club.ts';

test('the demo club comes back from its backup record by record', async () => {
  const { store: old } = await memoryStore();
  await loadSampleData('123456', old, { upcomingFrom: '2026-10-01' });
  const club = (await old.cohorts.list())[0]!;
  const opened = await openBundleFile(
    await (await sealClub(club, old)).text(),
    club.transfer_secret,
  );
  // Stops with the reason why the file did not open; below this line the bundle is known to be
  // there.
  if (!opened.ok) throw new Error(opened.error);

  const { store: empty } = await memoryStore();
  await applyMerge(await previewMerge(null, opened.bundle, empty), new Map(), empty);
  expect(await loadCohortState(club, empty)).toEqual(await loadCohortState(club, old));
});

test('a backup holds the club record as stored, not as this window last read it', async () => {
  const { store } = await memoryStore();
  const stored = await store.cohorts.put(aClub({ name: 'Renamed in another window' }));
  // The record passed in lacks the new name. Sealing that one instead of the stored one would fail
  // the comparison below.
  const file = await sealClub(aClub(), store);
  expect(await openBundleFile(await file.text(), stored.transfer_secret)).toMatchObject({
    bundle: { cohort: stored },
  });
});
