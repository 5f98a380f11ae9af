import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { newKeepingDevice } from './support/browser.ts';
import { type Host, startHost } from './support/host.ts';
import { isKept, until } from './support/kept.ts';

let host: Host;

beforeEach(async () => {
  host = await startHost();
});

afterEach(() => host.close());

const heldVersion = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<string>(resolve => {
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = event => resolve(event.data.version);
        navigator.serviceWorker.controller?.postMessage({ type: 'GET_MANIFEST' }, [port2]);
      }),
  );

const isShown = (page: Page) =>
  page.getByRole('heading', { name: 'Set up Zembri Lumbrel' }).waitFor();

test('after one visit the application opens without a network, whatever the path', async () => {
  const page = await (await newKeepingDevice()).newPage();
  await page.goto(host.address);
  await isKept(page);
  host.isCut = () => true;
  await page.reload();
  await isShown(page);
  await page.goto(`${host.address}some/old/index.html`);
  await isShown(page);
  // As sound and video elements ask.
  const part = await page.evaluate(async () => {
    const answer = await fetch('./icons/icon-192.png', { headers: { Range: 'bytes=1-3' } });
    return [answer.status, await answer.text()];
  });
  expect(part).toEqual([206, 'PNG']);
});

test('a first visit over a line that breaks off goes on with what has arrived', async () => {
  const page = await (await newKeepingDevice()).newPage();
  let isLineGood = false;
  host.isCut = path => !isLineGood && path === '/manifest.webmanifest';
  await page.goto(host.address);
  await until(page, async () => (await (await caches.open('qv-files')).keys()).length > 2);
  await until(page, async () => !(await navigator.serviceWorker.getRegistration('./')));
  const arrived = await page.evaluate(async () =>
    (await (await caches.open('qv-files')).keys()).map(request => new URL(request.url).pathname),
  );
  isLineGood = true;
  host.requests.length = 0;
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await isKept(page);
  expect(host.requests.filter(path => arrived.includes(path))).toEqual([]);
});

test('a new version waits for an adult, fetches only what changed, and survives a cut line', async () => {
  const page = await (await newKeepingDevice()).newPage();
  await page.goto(host.address);
  await isKept(page);
  const first = await heldVersion(page);

  host.release('second build');
  await page.evaluate(async () => {
    const registration = await navigator.serviceWorker.getRegistration('./');
    await registration?.update().catch(() => undefined);
  });
  await page.reload();
  expect(await heldVersion(page), 'no version changes by itself').toBe(first);

  host.isCut = path => path === '/';
  await page.getByTestId('update-now').click();
  await page.getByText('Update failed: update failed to install').waitFor();
  expect(await heldVersion(page)).toBe(first);

  host.isCut = () => false;
  host.requests.length = 0;
  const reloaded = page.waitForEvent('load');
  await page.getByTestId('update-now').click();
  await reloaded;
  await isKept(page);
  expect(await heldVersion(page)).not.toBe(first);
  const fetched = host.requests.filter(path => path !== '/sw.js' && path !== '/version.json');
  expect(fetched).toEqual(['/']);
});

test('an update that is ready waits while somebody types', async () => {
  const page = await (await newKeepingDevice()).newPage();
  await page.goto(host.address);
  await isKept(page);
  host.release('second build');
  await page.reload();
  const field = page.getByLabel('Device name');
  await field.fill('Club laptop');
  // Pressed by a script, the button leaves the cursor in the field.
  await page.getByTestId('update-now').evaluate(button => (button as HTMLElement).click());
  await until(page, async () => {
    const registration = await navigator.serviceWorker.getRegistration('./');
    return registration?.waiting?.state === 'installed';
  });
  expect(await field.inputValue()).toBe('Club laptop');
  const reloaded = page.waitForEvent('load');
  await field.blur();
  await reloaded;
});
