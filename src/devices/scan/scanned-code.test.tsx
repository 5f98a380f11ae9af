/*
 * Checks what a scanned text leads to in a browser and in the native shell, and what becomes of an
 * address that arrives in a sync link's query. The tests read the results from shared state: the
 * hash, the two stored values and the codeAddress counter.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  codeAddress,
  storedHelperAddress,
  takeAddress,
} from '../../shell/phones/helper-address.ts';
import { lastRoom } from '../../shell/phones/last-room.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { takeScannedCode } from './scanned-code.ts';

const ROOM_LINK = 'http://10.0.0.7:8766/r/Room2345#Key4567890abcdef';
const SYNC_LINK = 'https://club.example.org/#/teacher/sync?helper=10.0.0.8%3A8765';

// Both values outlast a test, so they are emptied before each one.
beforeEach(() => {
  storedHelperAddress.write(null);
  lastRoom.write(null);
});

afterEach(() => void vi.unstubAllGlobals());

test('in a browser only a room link is taken', () => {
  const onRoom = vi.fn();
  expect(takeScannedCode(SYNC_LINK, onRoom)).toMatch(/^That is not the big-screen remote code/);
  expect(takeScannedCode(ROOM_LINK, onRoom)).toBeNull();
  expect(onRoom.mock.calls).toEqual([[{ url: ROOM_LINK, address: '10.0.0.7:8766' }]]);
  expect([storedHelperAddress.read(), lastRoom.read()]).toEqual(['10.0.0.7:8766', null]);
});

test('in the native shell both links lead on at once', () => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true });
  takeScannedCode(ROOM_LINK, () => {});
  expect([location.hash, lastRoom.read()?.room]).toEqual(['#/phone/remote', 'Room2345']);
  takeScannedCode(SYNC_LINK, () => {});
  expect(location.hash).toBe('#/teacher/sync?helper=10.0.0.8%3A8765');
});

// A private address loses its place in the hash and gains port 8765; a public one stays there and
// is neither stored nor counted.
test.each([
  ['10.0.0.8', '#/teacher/sync?session=s1', '10.0.0.8:8765', 1],
  ['8.8.8.8', '#/teacher/sync?helper=8.8.8.8&session=s1', '', 0],
])('a sync link to %s leaves the address %s', async (helper, hash, stored, taken) => {
  // The counter is not reset between rows, so only its growth is compared.
  const before = codeAddress.taken;
  replaceRoute('/teacher/sync', { helper, session: 's1' });
  await expect.poll(() => router.query.get('helper')).toBe(helper);
  takeAddress();
  expect([location.hash, `#/teacher/sync?${router.query}`]).toEqual([hash, hash]);
  expect([storedHelperAddress.read(), codeAddress.taken - before]).toEqual([stored, taken]);
});
