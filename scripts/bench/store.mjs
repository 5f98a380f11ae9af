// Measures the encrypted store in a real browser: node scripts/bench/store.mjs
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from '../chromium.mjs';

const ORIGIN = 'http://localhost';

const entry = fileURLToPath(new URL('./store-in-page.ts', import.meta.url));
const [bundle] = await build({
  configFile: false,
  logLevel: 'error',
  build: { write: false, lib: { entry, formats: ['es'] } },
});
const code = bundle.output[0].code;

const profile = await mkdtemp(join(tmpdir(), 'bench-'));
const browser = await chromium.launchPersistentContext(profile, {
  executablePath: findChromium(),
  // Each measurement pays for its own garbage only.
  args: ['--js-flags=--expose-gc'],
});
try {
  const page = await browser.newPage();
  await page.route(`${ORIGIN}/**`, route =>
    route.request().url().endsWith('.js')
      ? route.fulfill({ contentType: 'text/javascript', body: code })
      : route.fulfill({ contentType: 'text/html', body: '<!doctype html><title>Bench</title>' }),
  );
  await page.goto(`${ORIGIN}/`);
  const times = await page.evaluate(async () => (await import('/store.js')).measureStore());
  const ms = time => `${time.toFixed(0)} ms`;
  const ratio = time => `${ms(time)}, ${(time / times.bare).toFixed(2)} times the bare work`;
  console.log(`bare decryption and JSON of 5,000 records of 2 KB: ${ms(times.bare)}`);
  console.log(`reading them from the store: ${ratio(times.list)} (goal: at most 1.50)`);
  console.log(`looking them up by club: ${ratio(times.query)}`);
  console.log(`storing 1,000 records in one transaction: ${ms(times.put)}`);
} finally {
  await browser.close();
  await rm(profile, { recursive: true, force: true });
}
