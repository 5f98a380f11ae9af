/*
 * Runs the phone's direct calls to the laptop against a fake request with a fixed answer. The
 * tests look at the result or its reason, and at how many requests were made.
 */
import { expect, test, vi } from 'vitest';
import { getLaptopRoster, getNewestPack, laptopBase, postPackToHelper } from './direct-transfer.ts';

const BASE = 'http://192.168.1.20:8765';
const answering = (status: number, text: string) => vi.fn(async () => ({ status, text }));

test('only an address in the room is a laptop', () => {
  // The private address gets the scheme and the helper's port; a public address and a host name
  // give null.
  expect(['192.168.1.20', '8.8.8.8', 'example.org'].map(laptopBase)).toEqual([BASE, null, null]);
});

test('a pack one letter too long is not sent', async () => {
  // The length is 2048 × 1024 + 1, one above the limit, and the refusal comes before any request
  // is made.
  const request = answering(201, '');
  expect(await postPackToHelper(request, BASE, 'A'.repeat(2_097_153), 'id')).toEqual({
    ok: false,
    reason:
      'The package is 2048 KB but the laptop takes at most 2048 KB. Use Show QR codes instead.',
  });
  expect(request).not.toHaveBeenCalled();
});

test.each([
  [getLaptopRoster, 500, ' down\n', 'The laptop answered HTTP 500 down.'],
  [getLaptopRoster, 404, '', 'No list is waiting on the laptop.'],
  [getLaptopRoster, 200, 'AB CD', 'The package on the laptop is not valid.'],
  [getNewestPack, 404, '', 'The laptop answered HTTP 404.'],
  [getNewestPack, 200, '{"packs":[{"id":"../x"}]}', 'The package on the laptop is not valid.'],
  [getNewestPack, 200, '{"packs":[]}', 'Nothing is waiting on the laptop.'],
])('%# an answer that brings no pack says why', async (get, status, text, reason) => {
  const request = answering(status, text);
  expect(await get(request, BASE)).toEqual({ ok: false, reason: expect.stringContaining(reason) });
  // One call shows that `getNewestPack` stops at a bad or empty list and asks for no pack.
  expect(request).toHaveBeenCalledOnce();
});
