/*
 * Pins down the rules for a club's transfer code, form, settings and typed names by calling the
 * functions directly with fixed input. Random bytes come in through a parameter, so the tests
 * choose them and can predict the exact code. The tests share no changing state and can run in any
 * order.
 */
import { describe, expect, it } from 'vitest';
import {
  autoLockMsOf,
  bytesToMb,
  checkClubForm,
  defaultClubConfig,
  isOverStorageWarning,
  newTransferCode,
  normalizeName,
  storageWarnMbOf,
  weekOneMonday,
} from './club-config.ts';
import { CONFIG_DEFAULTS } from './club-constants.ts';

const MB = 1_048_576;

describe('the transfer code of a club', () => {
  it('uses every letter and digit that nobody mistakes for another, all equally often', () => {
    // 31 calls of 8 bytes give 0 to 247, exactly the bytes that are accepted, so the 31 characters
    // come up 248 / 31 = 8 times each.
    let next = 0;
    const everyByteInTurn = (count: number) => Uint8Array.from({ length: count }, () => next++);
    const codes = Array.from({ length: 31 }, () => newTransferCode(everyByteInTurn)).join('');
    expect([...new Set(codes)].sort().join('')).toBe('23456789ABCDEFGHJKMNPQRSTUVWXYZ');
    const timesUsed = new Set([...new Set(codes)].map(letter => codes.split(letter).length - 1));
    expect(timesUsed).toEqual(new Set([8]));
  });

  it('has eight characters also when some random bytes are no use', () => {
    // 248 and 255 are dropped, which leaves six characters; the second draw adds eight times Z
    // (index 30), and the surplus is cut off.
    const draws = [Uint8Array.of(0, 248, 255, 1, 2, 3, 4, 5), new Uint8Array(8).fill(30)];
    expect(newTransferCode(() => draws.shift()!)).toBe('234567ZZ');
  });
});

describe('the form of a new club', () => {
  it('wants a name and a real date', () => {
    expect(checkClubForm({ name: ' Lumbrel Aba ', start_date: '2026-03-12' })).toEqual({});
    expect(checkClubForm({ name: '  ', start_date: '2026-02-30' })).toEqual({
      name: 'Enter a name for this club.',
      start_date: 'Pick the date of week 1.',
    });
  });

  it('starts the club on the Monday of the chosen week', () => {
    // A Monday and the Sunday that ends the same week.
    expect(['2026-03-09', '2026-03-15'].map(weekOneMonday)).toEqual(['2026-03-09', '2026-03-09']);
  });
});

describe('the settings of a club', () => {
  it('change without changing what the next club starts with', () => {
    const config = defaultClubConfig();
    // Would throw if the copy still shared the frozen inner object of the defaults.
    Object.assign(config.group_size_ref, { min: 3 });
    Object.assign(config, { auto_lock_min: 3 });
    expect(defaultClubConfig()).toEqual(CONFIG_DEFAULTS);
    expect(autoLockMsOf(config)).toBe(180_000);
    expect(autoLockMsOf(null)).toBe(600_000);
    expect(autoLockMsOf({ ...config, auto_lock_min: 0 })).toBe(60_000);
  });

  it('warn when the data grows over the limit, 100 MB also for clubs with the old default', () => {
    expect(storageWarnMbOf({ ...defaultClubConfig(), storage_warn_mb: 50 })).toBe(100);
    expect(storageWarnMbOf({ ...defaultClubConfig(), storage_warn_mb: 60 })).toBe(60);
    // Exactly the limit is not yet over it.
    expect([100 * MB, 100 * MB + 1].map(bytes => isOverStorageWarning(bytes, 100))).toEqual([
      false,
      true,
    ]);
    expect(bytesToMb(1.5 * MB)).toBe(1.5);
  });
});

// The fourth row's characters survive the removal but show nothing, so the name becomes empty; the
// joiner inside the emoji has to stay.
it.each([
  [' O\u0323la\u0301 ', 'Ọlá'],
  ['\u200b Ada\u200beze', 'Adaeze'],
  ['\u200b\u200b', ''],
  ['\u200d \u200e\u3164\u2800', ''],
  ['Teachers 👩\u200d🏫', 'Teachers 👩\u200d🏫'],
])('the typed name %j is stored as %j', (typed, stored) => {
  expect(normalizeName(typed)).toBe(stored);
});
