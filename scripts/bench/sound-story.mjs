// Measures the frames of the sound stories on a projector, with the processor slowed four times:
// node scripts/bench/sound-story.mjs [sound ...]
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from '../chromium.mjs';
import { listen, serveFolder } from '../lib/server.mjs';

const SLOWER = 4;
const FRAME_MS = 16;
const PAGE = 'scripts/bench/sound-story.html';

const site = await mkdtemp(join(tmpdir(), 'bench-'));
await build({
  root: fileURLToPath(new URL('../..', import.meta.url)),
  logLevel: 'error',
  build: { outDir: site, rollupOptions: { input: PAGE } },
});
const server = serveFolder(site);
const address = await listen(server, 0);
const browser = await chromium.launch({ executablePath: findChromium() });
try {
  const page = await browser.newPage({ viewport: { width: 1920, height: 1080 } });
  await page.goto(address + PAGE);
  const cdp = await page.context().newCDPSession(page);
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  const asked = process.argv.slice(2);
  const sounds = asked.length > 0 ? asked : await page.evaluate(() => globalThis.DRAWN_SOUNDS);

  console.log(`Processor slowed ${SLOWER} times. Goal: nine frames in ten within ${FRAME_MS} ms`);
  for (const sound of sounds) {
    await page.evaluate(name => globalThis.openStory(name), sound);
    await page.locator(`[data-sound="${sound}"] [data-testid="story-play"]:enabled`).waitFor();
    await browser.startTracing(page, { categories: ['cc'] });
    await page.evaluate(name => globalThis.runThrough(name), sound);
    const times = frameTimes(JSON.parse(await browser.stopTracing()).traceEvents);
    const at = share => `${times[Math.floor((times.length - 1) * share)].toFixed(1)} ms`;
    console.log(
      `${sound}: ${times.length} frames, ${at(0.5)}, nine in ten within ${at(0.9)}, longest ${at(1)}`,
    );
  }
} finally {
  await browser.close();
  server.close();
  await rm(site, { recursive: true, force: true });
}

/**
 * Script, style, layout and paint of each frame, in the time of the page's own thread: what else this
 * machine does is no fault of the story. Filling in the pixels is the work of other threads.
 */
function frameTimes(events) {
  return events
    .filter(({ name, tdur }) => name === 'ProxyMain::BeginMainFrame' && tdur)
    .map(({ tdur }) => tdur / 1000)
    .sort((a, b) => a - b);
}
