/*
 * Pins the version hash to fixed values and checks that a version depends on the set of files, not
 * on how they are listed.
 */
import { expect, test } from 'vitest';
import { precacheVersion, versionHash } from './precache-version.ts';

const page = { url: 'index.html', revision: 'a'.repeat(32) };
const script = { url: 'assets/index-1.js', revision: null };

test('the version hash agrees with known values', () => {
  expect(versionHash('abc')).toBe('11f9f91ac18c8d');
  // No entries join to the empty text, which still has a hash.
  expect(precacheVersion([])).toBe('0bdcb81aee8d83');
});

test('a build keeps its version when its files are listed in another order or twice', () => {
  const version = precacheVersion([page, script]);
  // The repeated script collapses in a set of keys, and sorting undoes the order.
  expect(precacheVersion([script, page, script])).toBe(version);
  expect(precacheVersion([{ ...page, revision: 'b'.repeat(32) }, script])).not.toBe(version);
});
