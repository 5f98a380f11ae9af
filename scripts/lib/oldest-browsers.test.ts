/*
 * Holds the `lib` of two tsconfig files against the oldest Chrome in package.json, so that the
 * type check accepts no function which that browser lacks.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { OLDEST_BROWSERS } from './oldest-browsers.mjs';

/** The first Chrome that has every function of a year's library. */
const CHROME_WITH: Record<string, number> = { ES2022: 99, ES2023: 110, ES2024: 119, ES2025: 136 };

test.each(['tsconfig.json', 'src/worker/tsconfig.json'])(
  'with the `lib` of %s the type check knows only functions that the oldest Chrome has',
  file => {
    const text = readFileSync(new URL(`../../${file}`, import.meta.url), 'utf8');
    // Only the first entry of `lib` counts. One that is missing or not in the table gives
    // undefined, which fails the comparison.
    const [, lib = ''] = /"lib": \["(\w+)"/.exec(text) ?? [];
    expect(CHROME_WITH[lib]).toBeLessThanOrEqual(OLDEST_BROWSERS['chrome']!);
  },
);
