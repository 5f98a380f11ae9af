/*
 * Opens the frames page in Chromium through a temporary Vite server and hands the caller a
 * function that photographs sheets. Both live only as long as the caller's work, and the browser
 * closes before the server, even on failure.
 */
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { findChromium } from '../../chromium.mjs';
import { inScratchFolder } from '../programs.ts';
import { ROOT } from '../shipping.ts';
import type { Sheet } from './in-page.ts';

/** Draws a sheet of frames and saves it as a PNG file. */
export type Shoot = (sheet: Sheet, file: string) => Promise<void>;

/**
 * Exists in the page, not in Node: the callback given to evaluate runs there and finds it as a
 * global.
 */
declare function drawSheet(sheet: Sheet): Promise<void>;

export function withCamera<T>(work: (shoot: Shoot) => Promise<T>): Promise<T> {
  return inScratchFolder(async cacheDir => {
    const server = await createServer({
      root: ROOT,
      cacheDir,
      logLevel: 'error',
      optimizeDeps: { noDiscovery: true },
      server: { host: '127.0.0.1', port: 0, hmr: false, watch: null, preTransformRequests: false },
    });
    // Port 0 lets the system choose, so the address is known only after this.
    await server.listen();
    try {
      return await inBrowser(
        `${server.resolvedUrls!.local[0]}scripts/sounds/motion/frames.html`,
        work,
      );
    } finally {
      await server.close();
    }
  });
}

async function inBrowser<T>(address: string, work: (shoot: Shoot) => Promise<T>): Promise<T> {
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const page = await browser.newPage();
    page.setDefaultTimeout(120_000);
    await page.goto(address);
    // Shots share one page, so each must be awaited before the next.
    return await work(async (sheet, path) => {
      const { width, height, columns, times } = sheet;
      const rows = Math.ceil(times.length / columns);
      await page.setViewportSize({ width: width * columns, height: height * rows });
      await page.evaluate(asked => drawSheet(asked), sheet);
      await page.screenshot({ path });
    });
  } finally {
    await browser.close();
  }
}
