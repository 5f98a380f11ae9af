/*
 * Checks that the optional limit on iterations in `openPack` refuses a costly pack, and that
 * without it the same pack opens.
 */
import { expect, test } from 'vitest';
import { encryptBundle, ITERATIONS } from '../../../rules/sync/bundle/sealed-bundle.ts';
import { aClub } from '../../../testing/club/club.ts';
import { aBundle } from '../../../testing/sync/states.ts';
import { BUNDLE_FACILITIES } from '../bundle-transfer.ts';
import { openPack } from './open-pack.ts';

test('a pack that takes longer to open than ours do opens only for a person', async () => {
  // One above the limit is enough, since a pack exactly at it is still tried.
  const facilities = { ...BUNDLE_FACILITIES, iterations: ITERATIONS + 1 };
  const pack = btoa(await encryptBundle(aBundle({}), aClub().transfer_secret, facilities));
  expect((await openPack(pack, aClub(), ITERATIONS)).ok).toBe(false);
  expect((await openPack(pack, aClub())).ok).toBe(true);
});
