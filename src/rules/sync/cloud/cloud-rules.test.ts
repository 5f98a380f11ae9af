/*
 * Holds the rules for cloud addresses, tokens, folder names and server listings to fixed examples.
 * The expected folder and device tag are worked out here with `node:crypto` instead of being read
 * from the functions under test, so a change to salt, rounds or encoding fails.
 */
import { createHash, pbkdf2Sync } from 'node:crypto';
import { expect, test } from 'vitest';
import { checkCloudConfig, parseServerAddress } from './cloud-config.ts';
import { type BundleInfo, newestPerDevice, parseListingPage } from './cloud-listing.ts';
import { deriveCohortHash, deviceTag, newBundleId } from './cloud-names.ts';

// Scheme and host become lower case while the path keeps its capitals and loses its closing
// slashes. Plain http passes for `localhost` and `[::1]`, but not for a name that merely begins
// with localhost.
test.each([
  [' HTTPS://Backup.Example.org/Club// ', 'https://backup.example.org/Club'],
  ['http://localhost:8080/', 'http://localhost:8080'],
  ['http://[::1]', 'http://[::1]'],
  ['http://localhost.example.org', 'INSECURE'],
  ['http://192.168.1.4', 'INSECURE'],
  ['https://example.org:0', 'INVALID'],
  ['https://example.org:70000', 'INVALID'],
  ['https://ada@example.org', 'INVALID'],
  ['https://example.org/?x=1', 'INVALID'],
  ['example.org', 'INVALID'],
  [' ', 'EMPTY'],
])('the server address "%s" is %s', (typed, expected) => {
  const parsed = parseServerAddress(typed);
  expect(parsed.ok ? parsed.value : parsed.error).toBe(expected);
});

test.each(['', 'fifteen-letters', 'sixteen-letters!', 'long-enough-token\nX-Other: 1'])(
  'the token %j is refused',
  token => {
    expect(checkCloudConfig('https://example.org', token)).toMatchObject({ field: 'token' });
  },
);

test('folder and device keep the names that other devices know them by', async () => {
  const salt = 'lumbrel-cloud-sync/club-folder/v1';
  const folder = pbkdf2Sync('AB01CD23', salt, 600_000, 32, 'sha256').toString('hex');
  // Blanks and the hyphen go, letters become capitals, o is read as 0 and l as 1, so ` abol-cd23`
  // leads to the folder of `AB01CD23`.
  expect(await deriveCohortHash(' abol-cd23')).toBe(folder);
  const tag = createHash('sha256').update(`lumbrel-cloud-sync/device-tags/v1:${folder}:laptop`);
  expect(await deviceTag(folder, 'laptop')).toBe(tag.digest('hex').slice(0, 32));
  // Nothing is left of this code once blanks and hyphens are gone.
  await expect(deriveCohortHash(' - ')).rejects.toThrow(RangeError);
  // The time loses its milliseconds, and each byte of value 10 becomes `0a`, which makes 32 hex
  // digits of 16 bytes.
  expect(newBundleId('2026-03-07T14:05:09.123Z', new Uint8Array(16).fill(10))).toBe(
    `20260307140509-${'0a'.repeat(16)}`,
  );
});

function entry(device: string, created_at: string, seq: number): BundleInfo {
  const sha256 = 'a'.repeat(64);
  return { id: `bundle-${seq}`, size: 1, sha256, device, created_at, uploaded_at: '', seq };
}

test('of each other device the last upload counts', () => {
  const entries = [
    entry('a', '03-01', 1),
    entry('a', '03-09', 2),
    entry('b', '03-07', 4),
    entry('b', '03-07', 3),
    entry('own', '03-10', 5),
    entry('a', '03-02', 6),
  ];
  // `seq` decides, not `created_at`: of device a, 6 from 03-02 beats 2 from 03-09. Of b, 4 beats 3
  // although it stands first, and `own` is left out.
  expect(newestPerDevice(entries, 'own').map(({ seq }) => seq)).toEqual([6, 4]);
});

test.each([{ id: '../../info' }, { size: -1 }, { sha256: 'A'.repeat(64) }, { seq: 0 }])(
  'one entry with %j refuses the whole page',
  fault => {
    const good = entry('a', '03-01', 1);
    // The good entry has to pass alone first, or the refusal below would prove nothing about the
    // fault.
    expect(parseListingPage({ bundles: [good], next: null })).not.toBeNull();
    expect(parseListingPage({ bundles: [good, { ...good, ...fault }], next: null })).toBeNull();
  },
);
