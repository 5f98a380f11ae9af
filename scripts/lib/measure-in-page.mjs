import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from '../chromium.mjs';

const ORIGIN = 'http://localhost';

/** Builds a module and gives what one of its functions answers in an empty page of a real browser. */
export async function measureInPage(moduleUrl, functionName) {
  const [{ output }] = await build({
    configFile: false,
    logLevel: 'error',
    build: { write: false, lib: { entry: fileURLToPath(moduleUrl), formats: ['es'] } },
  });
  const scripts = new Map(output.map(chunk => [`${ORIGIN}/${chunk.fileName}`, chunk.code]));
  const entry = `/${output.find(chunk => chunk.isEntry).fileName}`;

  // With a profile the database lies on the disk, as a user's does.
  const profile = await mkdtemp(join(tmpdir(), 'bench-'));
  const browser = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    // Each measurement pays for its own garbage only.
    args: ['--js-flags=--expose-gc'],
  });
  try {
    const page = await browser.newPage();
    await page.route(`${ORIGIN}/**`, route => {
      const body = scripts.get(route.request().url());
      return body
        ? route.fulfill({ contentType: 'text/javascript', body })
        : route.fulfill({ contentType: 'text/html', body: '<!doctype html><title>Bench</title>' });
    });
    await page.goto(`${ORIGIN}/`);
    return await page.evaluate(
      async ([path, name]) => (await import(path))[name](),
      [entry, functionName],
    );
  } finally {
    await browser.close();
    await rm(profile, { recursive: true, force: true });
  }
}
