import { expect, test } from 'vitest';
import { type CloudBackupState, isUploadDue, newCloudBackupState } from './cloud-status.ts';
import { cleanCloudToken, isCloudToken, newCloudToken } from './cloud-token.ts';

const NOW = new Date(2026, 2, 7, 14, 5);
const TODAY = '2026-03-07';
const failed = (minutesAgo: number) => ({
  error: { at: new Date(NOW.getTime() - minutesAgo * 60_000).toISOString(), reason: 'NETWORK' },
});

test.each([
  ['DAILY', {}, true],
  ['DAILY', { last_ok_day: TODAY }, false],
  ['SESSION_END', { last_ok_day: TODAY }, true],
  ['SESSION_END', { auto: false }, false],
  ['MANUAL', { auto: false, last_ok_day: TODAY }, true],
  ['CATCH_UP', {}, false],
  ['CATCH_UP', { is_owed: true, last_ok_day: TODAY }, true],
  ['CATCH_UP', { is_owed: true, auto: false }, false],
  ['CATCH_UP', { is_owed: true, ...failed(1) }, false],
  ['CATCH_UP', { is_owed: true, ...failed(6) }, true],
] as const)('%s with %j makes an upload due: %s', (trigger, fields, isDue) => {
  const state = { ...newCloudBackupState('token', '2026-03-01T08:00:00.000Z'), ...fields };
  expect(isUploadDue(state as CloudBackupState, trigger, NOW)).toBe(isDue);
});

test('a new token is taken back when typed in groups, but not with a letter more or less', () => {
  // These bytes give both letters in which the URL-safe alphabet differs.
  const token = newCloudToken(count => new Uint8Array(count).fill(0xfb));
  expect(token).toMatch(/^-_v7/);
  expect(isCloudToken(cleanCloudToken(token.replace(/.{8}/g, '$& \n')))).toBe(true);
  expect([token.slice(1), `${token}a`, `+${token.slice(1)}`].filter(isCloudToken)).toEqual([]);
});
