/*
 * Compares the lists that buildInputs gives for a temporary folder before and after one change at
 * a time. Equal lists mean that an earlier build still counts, different ones that a new build is
 * due. Each test starts with an empty folder, where sources that don't exist are left out of the
 * list.
 */
import { mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { buildInputs } from './build-inputs.mjs';

let folder: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'build-inputs-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
});

test('only a setting, from the environment or from .env, makes a build another one', () => {
  const plain = buildInputs(folder, {});

  // Only names that start with VITE_ count as settings.
  expect(buildInputs(folder, { PORT: '5000' })).toEqual(plain);
  expect(buildInputs(folder, { VITE_DEMO_PIN: '123456' })).not.toEqual(plain);

  writeFileSync(join(folder, '.env'), 'VITE_BOOK_BANK=on');
  const lending = buildInputs(folder, {});
  expect(lending).not.toEqual(plain);
  writeFileSync(join(folder, '.env'), 'VITE_BOOK_BANK=off');
  expect(buildInputs(folder, {})).not.toEqual(lending);
});

test('a copied version makes a build another one, also where its files are older than the build', () => {
  const page = join(folder, 'src/club/page.ts');
  // Sets the file's date by hand, so that a test decides it and not the clock.
  const copy = (text: string, date: string, byContent?: boolean) => {
    writeFileSync(page, text);
    utimesSync(page, new Date(date), new Date(date));
    return buildInputs(folder, {}, byContent);
  };
  mkdirSync(join(folder, 'src/club'), { recursive: true });
  const before = copy('old', '2027-01-05');
  // Both texts have three letters, so only the date tells them apart, and an earlier date counts
  // as well.
  expect(copy('new', '2027-01-03')).not.toEqual(before);
  expect(copy('old', '2027-01-05')).toEqual(before);

  const content = copy('old', '2027-01-05', true);
  expect(copy('new', '2027-01-05', true)).not.toEqual(content);
  // By content, a date that is a day off makes no difference.
  expect(copy('old', '2027-01-06', true)).toEqual(content);
});
