// Takes every screen as a picture (phone, tablet, laptop, projector; printed sheets also as PDF), with no
// data, a little and a year's worth, and checks each with axe and with the Tab key:
// npm run pictures -- /tmp/pictures [parts of the pictures' names, such as "children" or "year-1366"]
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { stripVTControlCharacters } from 'node:util';
import { chromium } from 'playwright-core';
import { findChromium } from './chromium.mjs';
import { listen, serveFolder } from './lib/server.mjs';
import { buildPage, NOW, open, settled } from './pictures/app-page.mjs';
import { faultsOf, jumps, watchJumps } from './pictures/faults.mjs';
import { NARROW_VISITS, VISITS } from './pictures/visits/in-order.mjs';
import { PROJECTOR_VISITS } from './pictures/visits/projector.mjs';
import { AMOUNTS } from './pictures/visits/visit.mjs';

const TOUCH = { hasTouch: true, isMobile: true, visits: [...NARROW_VISITS, ...VISITS] };
const SIZES = [
  { width: 360, height: 740, ...TOUCH },
  { width: 768, height: 1024, ...TOUCH },
  { width: 1366, height: 768, visits: VISITS, hasPrinter: true },
  { width: 1920, height: 1080, visits: PROJECTOR_VISITS },
  { width: 1024, height: 768, visits: PROJECTOR_VISITS },
];
/** A device mostly waits for its page to stand still. */
const AT_ONCE = availableParallelism();
/** A list of 500 children says no more below this. */
const MAX_HEIGHT = 2400;

const [target = join(tmpdir(), 'pictures'), ...only] = process.argv.slice(2);

const found = [];

/** Said at once: a whole run takes a quarter of an hour and more. */
function report(name, faults) {
  for (const fault of faults) {
    found.push(`${name}: ${fault}`);
    console.log(found.at(-1));
  }
}

/** A device with this much on it, through all its visits at one size. */
async function visitAll(browser, address, amount, size) {
  const { width, height, hasTouch, isMobile, hasPrinter, visits } = size;
  const viewport = { width, height };
  const device = await browser.newContext({ viewport, hasTouch, isMobile, locale: 'en-GB' });
  const page = await device.newPage();
  page.setDefaultTimeout(30_000);
  await page.clock.install({ time: NOW });
  await watchJumps(page);
  page.on('pageerror', error => report(`${amount} ${width}`, [error.message]));
  // A fault while a page draws ends there: the page says that something went wrong.
  page.on('console', message => {
    if (message.text().startsWith('A page has failed')) {
      report(`${amount} ${width} ${new URL(page.url()).hash}`, [message.text()]);
    }
  });
  await page.goto(address);
  await page.waitForFunction(() => 'fillDevice' in globalThis);
  if (amount !== 'new') await page.evaluate(name => globalThis.fillDevice(name), amount);
  for (const { path, shots } of visits) {
    await open(page, path);
    const [[firstShot, ...firstSteps]] = shots;
    if (firstSteps.length === 0) report(`${firstShot}-${amount}-${width}`, await jumps(page));
    for (const [shot, ...steps] of shots) {
      const name = `${shot}-${amount}-${width}`;
      try {
        for (const step of steps) {
          await step(page);
          await settled(page);
        }
        await takePicture(page, join(target, `${name}.png`), viewport);
        report(name, await faultsOf(page));
        if (hasPrinter) await printSheets(page, join(target, `${shot}-${amount}.pdf`));
      } catch (error) {
        // Playwright names what it waited for on the third line.
        const why = stripVTControlCharacters(error.message).split('\n').slice(0, 3).join(' ');
        report(name, [`not taken, nor the rest of its visit: ${why}`]);
        break;
      }
    }
  }
  await device.close();
}

const isWanted =
  (amount, width) =>
  ({ amounts, shots }) =>
    amounts.includes(amount) &&
    (only.length === 0 ||
      shots.some(([shot]) => only.some(part => `${shot}-${amount}-${width}`.includes(part))));

async function takePicture(page, path, { width, height }) {
  const { whole, top, hasDialog } = await page.evaluate(() => ({
    whole: document.documentElement.scrollHeight,
    top: scrollY,
    hasDialog: document.querySelector('dialog[open]') !== null,
  }));
  // A picture of the whole page would miss what is in sight.
  if (hasDialog || top + height > MAX_HEIGHT) return page.screenshot({ path });
  await page.evaluate(() => scrollTo(0, 0));
  // Not `fullPage`: for that picture a touch screen is drawn as if it had a mouse.
  await page.setViewportSize({ width, height: Math.min(Math.max(whole, height), MAX_HEIGHT) });
  // Rows that were out of sight are laid out only now.
  await settled(page, 3);
  await page.screenshot({ path });
  await page.setViewportSize({ width, height });
}

/** The first sheets say enough: a year's certificates are a hundred and more. */
async function printSheets(page, path) {
  if ((await page.locator('.print-page, .print-flow').count()) === 0) return;
  await page.pdf({ path, preferCSSPageSize: true, pageRanges: '1-4' });
}

// The fullest first: they take the longest.
const devices = [...AMOUNTS]
  .reverse()
  .flatMap(amount =>
    SIZES.map(size => {
      const visits = size.visits.filter(isWanted(amount, size.width));
      return { amount, size: { ...size, visits } };
    }),
  )
  .filter(({ size }) => size.visits.length > 0);
if (devices.length === 0) {
  console.error(`No picture is named like ${only.join(', ')}: see scripts/pictures/visits/`);
  process.exit(1);
}

const folder = await mkdtemp(join(tmpdir(), 'pictures-build-'));
await buildPage(folder);
await mkdir(target, { recursive: true });
const server = serveFolder(folder);
const address = `${await listen(server, 0)}app.html`;
try {
  const workers = Array.from({ length: AT_ONCE }, async () => {
    // A browser for each: in a shared one all pages wait for the one process that draws.
    const browser = await chromium.launch({ executablePath: findChromium() });
    try {
      for (let next = devices.shift(); next; next = devices.shift()) {
        await visitAll(browser, address, next.amount, next.size);
      }
    } finally {
      await browser.close();
    }
  });
  await Promise.all(workers);
  await writeFile(join(target, 'faults.txt'), found.map(line => `${line}\n`).join(''));
  console.log(`${found.length} faults; the pictures are in ${target}`);
} finally {
  server.closeAllConnections();
  server.close();
  await rm(folder, { recursive: true, force: true });
}
