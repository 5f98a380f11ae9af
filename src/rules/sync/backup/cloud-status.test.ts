/*
 * Checks when a backup is uploaded, by trigger, network and last success, and that a token
 * survives being copied by hand.
 */
import { expect, test } from 'vitest';
import { newCloudBackupState, shouldUploadBackup } from './cloud-status.ts';
import { cleanCloudToken, isCloudToken, newCloudToken } from './cloud-token.ts';

const TODAY = '2026-03-07';
const WIFI = { online: true, type: 'wifi' };
const MOBILE = { online: true, type: 'cellular' };

// A connection without a type, as in the first row, counts as allowed. The last row shows that a
// press of the button overrides all three limits at once: automatic uploads off, today's upload
// done, and mobile data.
test.each([
  ['DAILY', {}, { online: true }, true],
  ['DAILY', { last_ok_day: TODAY }, WIFI, false],
  ['DAILY', {}, { online: false }, false],
  ['SESSION_END', { last_ok_day: TODAY }, WIFI, true],
  ['SESSION_END', {}, MOBILE, false],
  ['SESSION_END', { auto: false }, WIFI, false],
  ['MANUAL', { auto: false, last_ok_day: TODAY }, MOBILE, true],
] as const)('%s with %j on %j uploads: %s', (trigger, fields, network, uploads) => {
  const state = { ...newCloudBackupState('token', '2026-03-01T08:00:00.000Z'), ...fields };
  expect(shouldUploadBackup(state, trigger, TODAY, network)).toBe(uploads);
});

test('a new token is taken back when typed in groups, but not with a letter more or less', () => {
  // These bytes give both letters in which the URL-safe alphabet differs.
  const token = newCloudToken(count => new Uint8Array(count).fill(0xfb));
  expect(token).toMatch(/^-_v7/);
  expect(isCloudToken(cleanCloudToken(token.replace(/.{8}/g, '$& \n')))).toBe(true);
  // These have 42 characters, 44, and 43 with a `+` from the ordinary base64 alphabet.
  expect([token.slice(1), `${token}a`, `+${token.slice(1)}`].filter(isCloudToken)).toEqual([]);
});
