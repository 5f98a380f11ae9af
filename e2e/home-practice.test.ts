/*
 * Follows a family from a class's link to a finished practice while the network comes and goes.
 * One device makes the link and is closed, and another opens it, so that nothing but the link
 * passes between them. `host.isCut` decides for each path whether the host refuses it, and the
 * tests switch it at chosen moments: after everything is kept, before a given script, or in the
 * first minute.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { press, pressLink, startClub } from './support/adult.ts';
import { newDevice, newKeepingDevice } from './support/browser.ts';
import { addChild, makeClass } from './support/children.ts';
import { copyClassLink, finishGate } from './support/family.ts';
import { isKept } from './support/kept.ts';
import { host } from './support/own-host.ts';

async function linkFromHub(): Promise<string> {
  const laptop = await newDevice();
  const page = await startClub(laptop, host.address);
  await addChild(page, 'Ada');
  await makeClass(page, 'Sunrise', ['Ada']);
  const link = await copyClassLink(page);
  await laptop.close();
  return link;
}

/** A built file is called by its hash; the entry page's map has its name. */
async function scriptNames(page: Page, files: ReadonlySet<string>): Promise<string[]> {
  const map = await page.locator('script[type=importmap]').textContent();
  const imports: Record<string, string> = JSON.parse(map!).imports;
  // The map leads from a plain name to a built address. A name is returned when its address is
  // among the fetched files, so the tests can name scripts whose hashes change.
  return Object.keys(imports).filter(name => files.has(imports[name]!));
}

/** The practice never waits for a save, and no child leaves as fast as a test. A read queues behind it. */
const afterWrites = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<void>(resolve => {
        const opening = indexedDB.open('qv-home');
        opening.onsuccess = () => {
          const database = opening.result;
          const tables = [...database.objectStoreNames];
          // The transaction covers all the stores, not just the one that is counted, so it has to
          // wait for earlier writes to any of them. The count itself is thrown away.
          const read = database.transaction(tables).objectStore(tables[0]!).count();
          read.onsuccess = () => resolve(database.close());
        };
      }),
  );

test("a class's link opens on a new phone, and the practice goes on without a network", async () => {
  const link = await linkFromHub();
  const phone = await newKeepingDevice({ viewport: { width: 360, height: 640 }, hasTouch: true });
  const first = await phone.newPage();
  const fetched = new Set<string>();
  // The listener is set before the first `goto`, or the entry scripts would be missing. The
  // leading dot turns `/assets/x.js` into `./assets/x.js`, the form in which the import map writes
  // its addresses.
  first.on('request', request => fetched.add(`.${new URL(request.url()).pathname}`));
  await first.goto(link);
  await first.getByText('Keep the internet on during this practice.').waitFor();
  await first.getByRole('button', { name: 'Listen' }).tap();
  await first.locator('[data-testid=home-listen][data-played]').waitFor();
  await finishGate(first, '1. Sounds');
  const scripts = await scriptNames(first, fetched);
  expect(scripts).toContain('./assets/HomeApp.js');
  // A family's phone must not load later seasons or the adults' screens. The check for
  // `HomeApp.js` comes first, because an empty list of scripts would pass this one too.
  expect(scripts.filter(name => /season-[bc]|registry|Dashboard|Setup/.test(name))).toEqual([]);
  // The copy must be complete before the line is cut in the next steps; everything after that has
  // to come from the phone.
  await isKept(first);
  await first.close();
  host.isCut = () => true;

  const page = await phone.newPage();
  // Dropping the last two characters makes a damaged link. The practice from the whole link must
  // stay usable.
  await page.goto(link.slice(0, -2));
  await page.getByText('Part of this link is changed or cut off.').waitFor();
  await pressLink(page, 'Keep what I have');
  expect(await page.getByTestId('home-install').innerText()).not.toContain('internet');
  await finishGate(page, '2. Blend');
  await page.getByTestId('home-page-art').locator('img').first().waitFor();
  await finishGate(page, '3. Story');
  await page.getByText('You finished today’s practice.').waitFor();

  // Leaving the page at once could break off the save, and the finished practice would then be
  // missing after the return.
  await afterWrites(page);
  await page.goto('about:blank');
  await page.goto(host.address);
  await page.getByText('You finished today’s practice.').waitFor();
  await press(page, 'Parent gate');
  // The gate asks for a product: 6 and 7 in the question would need "42".
  const [a, b] = (await page.getByTestId('gate-question').innerText()).match(/\d+/g)!;
  await page.getByTestId('gate-answer').fill(String(Number(a) * Number(b)));
  await press(page, 'Open parent view');
  await page.getByText('Practised 1 of 7 days this week').waitFor();
  await pressLink(page, 'For club adults: set up this device');
  await page.getByLabel('Device name').waitFor();
});

test.each([
  ['the first script', 0, 'Zembri Lumbrel could not be loaded. No internet?'],
  ['the practice', 3, 'This page could not be loaded.'],
])(
  'when the line breaks before %s is there, the family can try again',
  async (_, arrived, notice) => {
    const page = await (await newDevice()).newPage();
    let isDown = false;
    const isScript = (path: string) => path.startsWith('/assets/');
    const refused: string[] = [];
    host.isCut = path => {
      // Once down, the line stays down for every path, not only for scripts. With `arrived` 0 the
      // first script itself is refused; with 3 the break waits until the host has that many script
      // requests on record.
      isDown ||= isScript(path) && host.requests.filter(isScript).length >= arrived;
      if (isDown) refused.push(path);
      return isDown;
    };
    await page.goto(`${host.address}#/home?k=00G0G08MM`);
    await page.getByText(notice).waitFor();
    // The running application asks whether the host answers, and would then load the page anew by itself.
    if (arrived > 0) await expect.poll(() => refused, { timeout: 60_000 }).toContain('/sw.js');
    // The line must be back before the button is pressed, as trying again fetches the missing
    // files.
    host.isCut = () => false;
    await press(page, 'Try again');
    await page.getByRole('button', { name: 'Listen' }).waitFor();
  },
);

test.each([
  ['an', 'Not all loaded yet'],
  ['no', 'open the link in an ordinary browser window'],
])(
  'when the line goes in the first minute, the child reads on and the family is told (%s offline copy)',
  async (copies, note) => {
    const phone = await newDevice({ viewport: { width: 360, height: 640 }, hasTouch: true });
    const page = await phone.newPage();
    // An init script runs before the page's own scripts, so it has to be added ahead of `goto`.
    // Deleting the property makes the browser look as if it had no service workers at all.
    if (copies === 'no') {
      // As in Firefox's private windows.
      await page.addInitScript(() => Reflect.deleteProperty(Navigator.prototype, 'serviceWorker'));
    }
    await page.goto(`${host.address}#/home?k=00G0G08MM`);
    await page.getByRole('button', { name: 'Listen' }).waitFor();
    // The cut comes as soon as the first step can be used. Sounds and Blend still work with what
    // has arrived, while the story has to say that it isn't loaded.
    host.isCut = () => true;
    await finishGate(page, '1. Sounds');
    await finishGate(page, '2. Blend');
    await page.getByText('Not loaded yet: read it together.').waitFor();
    await finishGate(page, '3. Story');
    await page.getByText(note).waitFor();
  },
);
