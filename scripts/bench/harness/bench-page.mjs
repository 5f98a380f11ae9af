import { existsSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from '../../chromium.mjs';
import { root } from '../../lib/install.mjs';
import { listen, serveFolder } from '../../lib/server.mjs';
import { report } from './goals.mjs';

export const LAPTOP = { viewport: { width: 1366, height: 768 } };
export const PROJECTOR = { viewport: { width: 1920, height: 1080 } };
export const PHONE = { viewport: { width: 360, height: 740 }, hasTouch: true, isMobile: true };

/** Hands over a page of a real browser in which the exports of `in-page/<name>.ts` are globals. */
export async function withBenchPage(name, device, use) {
  const folder = await mkdtemp(join(tmpdir(), 'bench-'));
  // `npm run bench` names one folder for all measurements, and the first of them builds it.
  const site = process.env.BENCH_SITE ?? join(folder, 'site');
  if (!existsSync(join(site, 'index.html'))) await buildSite(site);
  const server = serveFolder(site);
  const address = await listen(server, 0);
  // With a profile the database lies on the disk, as a user's does.
  const browser = await chromium.launchPersistentContext(join(folder, 'profile'), {
    ...device,
    executablePath: findChromium(),
    args: ['--js-flags=--expose-gc'],
  });
  try {
    const page = await browser.newPage();
    await page.goto(address);
    await page.evaluate(module => globalThis.loadBench(module), name);
    return await use(page);
  } finally {
    await browser.close();
    server.closeAllConnections();
    server.close();
    await rm(folder, { recursive: true, force: true });
  }
}

/** What the module's `measure` answers. */
export function measureInPage(name, device = LAPTOP) {
  return withBenchPage(name, device, page => page.evaluate(() => globalThis.measure()));
}

/** Prints the figures of a module that measures with a `Stopwatch`. */
export async function reportTimes(name, device) {
  for (const { what, ms, goal } of await measureInPage(name, device)) {
    if (goal) report(goal, what, ms);
    else console.log(`  ${what}: ${ms.toFixed(0)} ms`);
  }
}

/** The application as it is always built, with another first script. */
async function buildSite(outDir) {
  const handler = html => html.replace('/src/main.tsx', '/scripts/bench/harness/load-bench.ts');
  await build({
    root,
    logLevel: 'error',
    plugins: [{ name: 'bench-entry', transformIndexHtml: { order: 'pre', handler } }],
    build: { outDir, emptyOutDir: true },
  });
}
