/*
 * Compares the text that buildSettings gives for a temporary folder as one setting after another
 * changes, first in the environment, then in .env.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { buildSettings } from './build-settings.mjs';

test('only a setting, from the environment or from .env, makes a build another one', () => {
  const folder = mkdtempSync(join(tmpdir(), 'build-settings-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const plain = buildSettings(folder, {});

  expect(buildSettings(folder, { PORT: '5000' })).toBe(plain);
  expect(buildSettings(folder, { VITE_DEMO_PIN: '123456' })).not.toBe(plain);

  writeFileSync(join(folder, '.env'), 'VITE_BOOK_BANK=on');
  const lending = buildSettings(folder, {});
  expect(lending).not.toBe(plain);
  // The same file with another value: the text has to hold the contents, not just the names of the
  // files found.
  writeFileSync(join(folder, '.env'), 'VITE_BOOK_BANK=off');
  expect(buildSettings(folder, {})).not.toBe(lending);
});
