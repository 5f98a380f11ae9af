import { privateHelperAddress } from '../../rules/devices/helper/helper-address.ts';
import { observable } from '../observable.ts';
import { preference } from '../preference.ts';
import { rewriteAddress, router } from '../routing/router.ts';

const SYNC_PATH = '/teacher/sync';

/** Where this phone last found the laptop: typed, or taken from a code. */
export const storedHelperAddress = preference('qv-bridge-helper', text => text ?? '');

/**
 * `taken` rises with each address from a link; screens then read the stored one again. `used` is what it
 * was at the last sync.
 */
export const codeAddress = observable({ taken: 0, used: 0 });

/** Keeps the address that came with a sync link, and takes it out of the address bar. */
export function takeAddress(): void {
  const address = privateHelperAddress(router.query.get('helper'));
  // This code is loaded on demand, so the route may have moved on since it was asked for.
  if (!address || router.path !== SYNC_PATH) return;
  storedHelperAddress.write(address);
  const rest = new URLSearchParams(router.query);
  rest.delete('helper');
  rewriteAddress(SYNC_PATH, rest);
  router.query = rest;
  codeAddress.taken += 1;
}
