/*
 * Checks the layout of ids and the mode that makes them repeatable. That mode is state shared by
 * the whole module, so each test must leave it switched off.
 */
import { expect, test } from 'vitest';
import { fixedId, newId, uuidv7, withFixedIds } from './ids.ts';

const NOON = Date.parse('2026-10-19T08:00:00Z');

test('an id shows its time first, then version, variant and random bytes', () => {
  expect(uuidv7(0, new Uint8Array(10))).toBe('00000000-0000-7000-8000-000000000000');
  expect(uuidv7(2 ** 48 - 1, new Uint8Array(10).fill(255))).toBe(
    'ffffffff-ffff-7fff-bfff-ffffffffffff',
  );
  // Version and variant overwrite high bits only: 0xab becomes 0x7b and 0xef becomes 0xaf.
  const random = new Uint8Array([0xab, 0xcd, 0xef, 1, 2, 3, 4, 5, 6, 7]);
  expect(uuidv7(0, random)).toMatch(/-7bcd-af01-020304050607$/);
});

test('a time or random bytes that do not fit are refused', () => {
  expect(() => uuidv7(2 ** 48, new Uint8Array(10))).toThrow(
    'uuidv7: timestamp out of range: 281474976710656',
  );
  expect(() => uuidv7(0, new Uint8Array(9))).toThrow('uuidv7: need 10 random bytes, got 9');
});

test('ids made for one moment differ', () => {
  expect(new Set(Array.from({ length: 50 }, () => newId(new Date(NOON)))).size).toBe(50);
});

test('fixed ids count up and are the same on every run', async () => {
  // The counter starts at 1, so the 256th id ends in hexadecimal 100, which shows the carry into
  // the next byte.
  const run = () => withFixedIds(NOON, async () => Array.from({ length: 256 }, () => newId()));
  const ids = await run();
  expect(ids[0]).toMatch(/000000000001$/);
  expect(ids[255]).toMatch(/000000000100$/);
  // Twelve hexadecimal digits of time and one hyphen.
  expect(ids[0]!.slice(0, 13)).toBe(uuidv7(NOON, new Uint8Array(10)).slice(0, 13));
  expect(await run()).toEqual(ids);
  expect(fixedId(NOON, 100)).toMatch(/00000000ff64$/);
});

test('fixed ids cannot be nested and end when the work fails', async () => {
  // The inner call is refused before it changes anything; the outer one then clears the mode as it
  // fails.
  await expect(withFixedIds(NOON, () => withFixedIds(NOON, async () => 1))).rejects.toThrow(
    'withFixedIds cannot be nested',
  );
  expect(newId()).not.toMatch(/00000000000\d$/);
});
