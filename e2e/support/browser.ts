import { type Browser, type BrowserContext, chromium } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { findChromium } from '../../scripts/chromium.mjs';
import { SLOWEST_STEP_MS } from './patience.ts';
import { readBeforePressing } from './reading-time.ts';

let browser: Browser;
const contexts: BrowserContext[] = [];

beforeAll(async () => {
  browser = await chromium.launch({ executablePath: findChromium() });
});

afterEach(async () => {
  await Promise.all(contexts.splice(0).map(context => context.close()));
});

afterAll(() => browser?.close());

type DeviceOptions = Parameters<Browser['newContext']>[0];

/** A laptop that has never seen the application: storage of its own, closed after the test. */
export async function newDevice(options: DeviceOptions = {}): Promise<BrowserContext> {
  const context = await browser.newContext({
    locale: 'en-GB',
    viewport: { width: 1366, height: 768 },
    serviceWorkers: 'block',
    ...options,
  });
  context.setDefaultTimeout(SLOWEST_STEP_MS);
  await readBeforePressing(context);
  contexts.push(context);
  return context;
}

/** Also fetches the whole application for use without a network: some 30 MB, so only where it matters. */
export const newKeepingDevice = (options: DeviceOptions = {}) =>
  newDevice({ serviceWorkers: 'allow', ...options });
