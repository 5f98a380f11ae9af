/*
 * Tests how the application installs, repairs and updates its copy on the device while the host is
 * made to fail. Each test steers the shared host through `isCut`, which decides for a path whether
 * the line is down, and reads `requests` to see what was really asked for. What the device holds
 * is read from its cache and its service worker.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { heldPromise } from '../src/testing/held-promise.ts';
import { goTo, openPage, startClub, typePin } from './support/adult.ts';
import { newDevice, newKeepingDevice } from './support/browser.ts';
import { addChild } from './support/children.ts';
import { INSTALL_MS, isKept, until } from './support/kept.ts';
import { host } from './support/own-host.ts';

/**
 * Asks the service worker in control of the page and waits for its answer on a private channel.
 * Without a controller nothing is sent and the promise stays open, so call it once the page is
 * controlled.
 */
const heldVersion = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<string>(resolve => {
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = event => resolve(event.data.version);
        navigator.serviceWorker.controller?.postMessage({ type: 'GET_MANIFEST' }, [port2]);
      }),
  );

/**
 * Opening a cache that is gone creates an empty one, so after a deletion this gives an empty list
 * and no error.
 */
const storedPaths = (page: Page) =>
  page.evaluate(async () =>
    (await (await caches.open('qv-files')).keys()).map(request => new URL(request.url).pathname),
  );

test('a first copy over a line that keeps breaking off goes on with what has arrived, and ends', async () => {
  const page = await (await newKeepingDevice()).newPage();
  // The line goes down when the copy comes to these folders, and stays so until the copy has given up.
  const breaks = ['/audio/', '/book-art/', '/motion/'];
  let isDown = false;
  // The first request for the folder in turn brings the line down, and `||=` keeps it down for
  // whatever follows: after "/audio/…" an icon fails too. With no folders left, the length test
  // stops before `breaks[0]` is read.
  host.isCut = path => (isDown ||= breaks.length > 0 && path.startsWith(breaks[0]!));
  await page.goto(host.address);

  let arrived = new Set<string>();
  const askedAgain = () => host.requests.filter(path => arrived.has(path));
  while (breaks.length > 0) {
    await expect.poll(() => isDown, { timeout: INSTALL_MS }).toBe(true);
    // The copy has given up when its registration is gone. Reading the cache earlier could miss
    // files that are still being stored.
    await until(page, async () => !(await navigator.serviceWorker.getRegistration('./')));
    // In the first round nothing has arrived yet, so this can fail from the second round on: there
    // it compares the round's requests with the files stored before it.
    expect(askedAgain()).toEqual([]);
    arrived = new Set(await storedPaths(page));
    // Emptied in place, so that the host goes on recording into the same array.
    host.requests.length = 0;
    breaks.shift();
    isDown = false;
    // The next folder is set and the line is up again before the page hears that it is online, as
    // the next attempt starts from there.
    await page.evaluate(() => dispatchEvent(new Event('online')));
  }
  await isKept(page);
  expect(arrived.size).toBeGreaterThan(1000);
  expect(askedAgain()).toEqual([]);

  host.isCut = () => true;
  for (const path of ['', 'some/old/index.html']) {
    await page.goto(host.address + path);
    await page.getByRole('heading', { name: 'Set up Zembri Lumbrel' }).waitFor();
  }
  // As sound and video elements ask.
  const part = await page.evaluate(async () => {
    // A PNG file starts with one byte that is no letter, followed by "PNG". Bytes 1 to 3, both
    // ends included, are therefore those letters, and 206 is the status for a part.
    const answer = await fetch('./icons/icon-192.png', { headers: { Range: 'bytes=1-3' } });
    return [answer.status, await answer.text()];
  });
  expect(part).toEqual([206, 'PNG']);
});

test('a copy that a cleaning program deleted is fetched again at the next start with a line', async () => {
  const page = await (await newKeepingDevice()).newPage();
  await page.goto(host.address);
  await isKept(page);
  const whole = (await storedPaths(page)).length;
  // Only the files go; the service worker stays registered, so the next start finds a worker with
  // nothing to serve.
  await page.evaluate(() => caches.delete('qv-files'));

  await page.reload();
  const stored = async () => (await storedPaths(page)).length;
  await expect.poll(stored, { timeout: INSTALL_MS }).toBe(whole);
  host.isCut = () => true;
  await page.reload();
  await page.getByRole('heading', { name: 'Set up Zembri Lumbrel' }).waitFor();
});

test('without a copy, a page that the line fails to bring leaves the application open', async () => {
  const page = await startClub(await newDevice(), host.address);
  await addChild(page, 'Ada');

  host.isCut = () => true;
  await openPage(page, '/report');
  await page.getByText('This page could not be loaded').waitFor();
  await until(page, async () => sessionStorage.getItem('qv-chunk-retry') === null);
  // Adding a child with the line still cut shows that the window kept its state and works on.
  await addChild(page, 'Obi');
});

test('a script that did not come loads the lock screen anew, but no window in which an adult types', async () => {
  const page = await startClub(await newDevice(), host.address);
  // The lock screen fetches these in the background.
  const forms = await page.evaluate(() => {
    // The import map leads from the plain name to the address the script is really fetched from,
    // which the route below has to match.
    const { imports } = JSON.parse(document.querySelector('script[type=importmap]')!.textContent);
    return new URL(imports['./assets/placement.js'], location.href).href;
  });
  const typing = heldPromise<void>();
  let isFetchedAnew = false;
  await page.route(forms, async route => {
    // The browser may ask twice: ahead, and when the script is needed.
    isFetchedAnew ||= route.request().resourceType() === 'fetch';
    if (!isFetchedAnew) return route.abort();
    // The application looks for a whole copy before it loads anything anew.
    await typing.promise;
    // Once the typing is over the promise stays resolved, so in the second half of the test a
    // renewed fetch passes without waiting.
    return route.continue();
  });

  await page.reload();
  await expect.poll(() => isFetchedAnew).toBe(true);
  await typePin(page);
  await goTo(page, 'Students');
  await page.getByRole('link', { name: '+ Add child' }).click();
  const name = page.getByLabel('Name', { exact: true });
  await name.fill('Ada');
  // The script may arrive only now, with a name half typed. A reload at this point would empty the
  // field, which the last check would notice.
  typing.resolve();
  await until(page, async () => sessionStorage.getItem('qv-chunk-retry') === null);
  expect(await name.inputValue()).toBe('Ada');

  // From here the script fails again, but nobody enters the PIN, so the page stays on the lock
  // screen.
  isFetchedAnew = false;
  let loads = 0;
  page.on('load', () => {
    loads += 1;
  });
  await page.reload();
  // One load is the reload above, the other is the application's own.
  await expect.poll(() => loads).toBe(2);
});

test('a new version waits for an adult, outlasts a cut line and fetches only what has changed', async () => {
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

  // Only the entry page fails. The look at the version file still succeeds, so the update is
  // offered and then breaks off while installing.
  host.isCut = path => path === '/';
  const updateNow = page.getByRole('button', { name: 'Update now' });
  await updateNow.waitFor();
  const looksAgain = () => expect.poll(() => host.requests).toContain('/version.json');
  // Cleared before the click, so that an earlier look for the version cannot satisfy the wait.
  host.requests.length = 0;
  await updateNow.click();
  await page.getByText('Update failed: update failed to install').waitFor();
  expect(await heldVersion(page)).toBe(first);
  await looksAgain();

  host.isCut = () => false;
  host.release('third build');
  host.requests.length = 0;
  await updateNow.click();
  // Refused, as the host has moved on; the newer build is then offered in its place.
  await looksAgain();
  await updateNow.waitFor();
  await page.getByText('Update failed').waitFor({ state: 'detached' });
  expect(await heldVersion(page)).toBe(first);

  host.requests.length = 0;
  const field = page.getByLabel('Device name');
  await field.fill('Club laptop');
  // Pressed by a script, the button leaves the cursor in the field.
  await updateNow.evaluate(button => (button as HTMLElement).click());
  // Installed but waiting means that the new worker is complete and has not taken over, because
  // the cursor is still in a field.
  await until(page, async () => {
    const registration = await navigator.serviceWorker.getRegistration('./');
    return registration?.waiting?.state === 'installed';
  });
  expect(await field.inputValue()).toBe('Club laptop');

  // The wait is set up before the field loses the cursor, or the load could be over before anybody
  // listens.
  const reloaded = page.waitForEvent('load');
  await field.blur();
  await reloaded;
  await isKept(page);
  expect(await heldVersion(page)).not.toBe(first);
  // The entry page is the one file fetched besides the worker script and the version file; the
  // rest came from the copy already held.
  const fetched = host.requests.filter(path => path !== '/sw.js' && path !== '/version.json');
  expect(fetched).toEqual(['/']);
});
