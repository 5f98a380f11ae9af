/*
 * Builds one page into a fresh temporary folder, serves it from a free local port and gives the
 * caller a browser page opened on it. Once the callback has settled, also by an error, the
 * browser, the server and the folder go, in that order.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from '../chromium.mjs';
import { listen, serveFolder } from './server.mjs';

/** Builds a page under scripts/ as the application is built, and hands it over in a laptop's window. */
export async function withBuiltPage(name, use) {
  const folder = await mkdtemp(join(tmpdir(), 'built-page-'));
  const entry = fileURLToPath(new URL(`../${name}`, import.meta.url));
  await build({
    logLevel: 'error',
    build: { outDir: folder, emptyOutDir: true, rollupOptions: { input: entry } },
  });
  const server = serveFolder(folder);
  const address = await listen(server, 0);
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const page = await browser.newPage({ viewport: { width: 1366, height: 768 } });
    // Vite keeps the entry's place below the project's root, so `x.html` is served at
    // scripts/x.html.
    await page.goto(`${address}scripts/${name}`);
    await use(page);
  } finally {
    await browser.close();
    server.closeAllConnections();
    server.close();
    await rm(folder, { recursive: true, force: true });
  }
}
