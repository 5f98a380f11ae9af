// Draws a sound story as a sheet of 20 stills with their times and captions:
//   node scripts/story-stills.mjs <sound> <out.png> [--teaching] [seconds ...]
// Given times are drawn instead, and larger. --teaching shows the teaching half of the full clip.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { findChromium } from './chromium.mjs';

const words = process.argv.slice(2);
const teaching = words.includes('--teaching');
const [sound, out, ...seconds] = words.filter(word => word !== '--teaching');
const times = seconds.map(Number);
if (!out || times.some(Number.isNaN)) {
  console.error(
    'Usage: node scripts/story-stills.mjs <sound> <out.png> [--teaching] [seconds ...]',
  );
  process.exit(2);
}

// Served, not built: only this story's files are read, so another one may be half written.
const cacheDir = await mkdtemp(join(tmpdir(), 'stills-'));
const server = await createServer({
  root: fileURLToPath(new URL('..', import.meta.url)),
  cacheDir,
  logLevel: 'error',
  optimizeDeps: { noDiscovery: true },
  server: { host: '127.0.0.1', port: 0, hmr: false, watch: null, preTransformRequests: false },
});
await server.listen();
const browser = await chromium.launch({ executablePath: findChromium() });
try {
  const page = await browser.newPage({ viewport: { width: 2000, height: 1000 } });
  page.on('pageerror', error => console.error(error.message));
  await page.goto(`${server.resolvedUrls.local[0]}scripts/story-stills/stills.html`);
  await page.evaluate(asked => globalThis.drawStills(...asked), [sound, times, teaching]);
  await page.locator('#sheet').screenshot({ path: out });
  console.log(out);
} catch (error) {
  console.error(error.message);
  process.exitCode = 1;
} finally {
  await browser.close();
  await server.close();
  await rm(cacheDir, { recursive: true, force: true });
}
