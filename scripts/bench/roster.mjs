// Measures the roster of a large club in a real browser: node scripts/bench/roster.mjs
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from '../chromium.mjs';
import { listen, serveFolder } from '../lib/server.mjs';

const ROUNDS = 7;

const folder = await mkdtemp(join(tmpdir(), 'bench-'));
const entry = fileURLToPath(new URL('./roster.html', import.meta.url));
await build({
  logLevel: 'error',
  build: { outDir: folder, emptyOutDir: true, rollupOptions: { input: entry } },
});
const server = serveFolder(folder);
const address = await listen(server, 0);
const browser = await chromium.launch({ executablePath: findChromium() });
try {
  const page = await browser.newPage({ viewport: { width: 1366, height: 768 } });
  await page.goto(`${address}scripts/bench/roster.html`);
  await page.waitForFunction(() => 'setUpClub' in globalThis);
  await page.evaluate(() => globalThis.setUpClub());
  const best = await page.evaluate(rounds => globalThis.measureRoster(rounds), ROUNDS);
  const ms = time => `${time.toFixed(0)} ms`;
  console.log('500 children, 50 sessions, 1,900 placements; the fastest of several rounds:');
  console.log(`the children are listed after ${ms(best.listed)} (goal: under 300 ms)`);
  console.log(`each child's next action is there after ${ms(best.actions)}`);
  console.log(`everything is there after ${ms(best.complete)}`);
  console.log(`a typed letter has filtered the list after ${ms(best.filtered)}`);
} finally {
  await browser.close();
  server.closeAllConnections();
  server.close();
  await rm(folder, { recursive: true, force: true });
}
