// Takes every screen as a picture (phone, tablet, laptop, projector; printed sheets also as PDF), with no
// data, a little and a year's worth, and checks each with axe and with the Tab key:
// npm run pictures -- /tmp/pictures [parts of screens' names]
import { copyFile, mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { stripVTControlCharacters } from 'node:util';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from './chromium.mjs';
import { listen, serveFolder } from './lib/server.mjs';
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
/** A Saturday in the club's 50th week, with a session on it. */
const NOW = new Date('2026-12-19T10:00:00');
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

async function buildPage(folder) {
  const input = fileURLToPath(new URL('./pictures/app.html', import.meta.url));
  await build({
    logLevel: 'error',
    build: { outDir: folder, emptyOutDir: true, rollupOptions: { input } },
  });
  // Sounds and the books' pictures are fetched from beside the page.
  await copyFile(join(folder, 'scripts/pictures/app.html'), join(folder, 'app.html'));
}

/** A device with this much on it, through all its visits at one size. */
async function visitAll(browser, address, amount, size) {
  const { width, height, hasTouch, isMobile, hasPrinter } = size;
  const visits = size.visits.filter(isWanted(amount));
  if (visits.length === 0) return;
  const viewport = { width, height };
  const device = await browser.newContext({ viewport, hasTouch, isMobile, locale: 'en-GB' });
  const page = await device.newPage();
  page.setDefaultTimeout(30_000);
  await page.clock.install({ time: NOW });
  await watchJumps(page);
  page.on('pageerror', error => report(`${amount} ${width}`, [error.message]));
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
  amount =>
  ({ amounts, shots }) =>
    amounts.includes(amount) &&
    (only.length === 0 || shots.some(([name]) => only.some(part => name.includes(part))));

/** By way of another page: what the visit before had opened is gone. */
async function open(page, path) {
  for (const to of ['/help', path]) {
    await page.evaluate(hash => {
      globalThis.layoutShifts.length = 0;
      location.hash = hash;
    }, `#${to}`);
    await settled(page);
  }
}

/** Until nothing loads and the page has stood still for a moment. */
async function settled(page) {
  await page.evaluate(async () => {
    const frame = () => new Promise(resolve => requestAnimationFrame(resolve));
    let quiet = 0;
    const watch = new MutationObserver(() => {
      quiet = 0;
    });
    watch.observe(document.body, { subtree: true, childList: true, attributes: true });
    const { isLoading } = globalThis;
    // A running clock never stands still; a year's records take long on a busy machine.
    const start = performance.now();
    while (quiet < 30 && performance.now() - start < (isLoading() ? 90_000 : 10_000)) {
      await frame();
      quiet = isLoading() ? 0 : quiet + 1;
    }
    watch.disconnect();
    await document.fonts.ready;
  });
}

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
  await page.screenshot({ path });
  await page.setViewportSize({ width, height });
}

/** The first sheets say enough: a year's certificates are a hundred and more. */
async function printSheets(page, path) {
  if ((await page.locator('.print-page, .print-flow').count()) === 0) return;
  await page.pdf({ path, preferCSSPageSize: true, pageRanges: '1-4' });
}

const folder = await mkdtemp(join(tmpdir(), 'pictures-build-'));
await buildPage(folder);
await mkdir(target, { recursive: true });
const server = serveFolder(folder);
const address = `${await listen(server, 0)}app.html`;
try {
  // The fullest first: they take the longest.
  const devices = AMOUNTS.toReversed().flatMap(amount => SIZES.map(size => ({ amount, size })));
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
