import { expect, test } from 'vitest';
import { SAMPLE_CLUB_ID } from '../../../rules/model/sample-club.ts';
import { encryptBundle, ITERATIONS } from '../../../rules/sync/bundle/sealed-bundle.ts';
import { aClub } from '../../../testing/club/club.ts';
import { aBundle } from '../../../testing/sync/states.ts';
import { BUNDLE_FACILITIES } from '../bundle-transfer.ts';
import { openPack } from './open-pack.ts';

test('a pack that takes longer to open than ours do opens only for a person', async () => {
  const facilities = { ...BUNDLE_FACILITIES, iterations: ITERATIONS + 1 };
  const pack = btoa(await encryptBundle(aBundle({}), aClub().transfer_secret, facilities));
  expect((await openPack(pack, aClub(), ITERATIONS)).ok).toBe(false);
  expect((await openPack(pack, aClub())).ok).toBe(true);
});

test('only a pack from practice is to be discarded', async () => {
  const reasonFor = async (cohort_id: string) => {
    const bundle = aBundle({ cohort: aClub({ cohort_id }) });
    const opened = await openPack(
      btoa(await encryptBundle(bundle, 'X', BUNDLE_FACILITIES)),
      aClub(),
    );
    return opened.ok || opened.reason;
  };
  expect(await reasonFor('club-2')).toMatch(
    /different club than the one on this laptop\. .*Leave the pack/,
  );
  expect(await reasonFor(SAMPLE_CLUB_ID)).toMatch(/discard it\.$/);
});
