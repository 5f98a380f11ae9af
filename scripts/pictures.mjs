// Takes every built screen as a picture at three widths, with no data, a little and a year's worth, and
// checks each with axe and with the Tab key: npm run pictures -- /tmp/pictures [part of a screen's name]
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from './chromium.mjs';
import { listen, serveFolder } from './lib/server.mjs';
import { faultsOf, jumps, watchJumps } from './pictures/faults.mjs';
import { AMOUNTS, NARROW_VISITS, VISITS } from './pictures/visits.mjs';

const SIZES = [
  { width: 360, height: 740, hasTouch: true, isMobile: true },
  { width: 768, height: 1024, hasTouch: true, isMobile: true },
  { width: 1366, height: 768 },
];
const AT_ONCE = 4;
/** A Saturday in the club's 50th week, with a session on it. */
const NOW = new Date('2026-12-19T10:00:00');
/** A list of 500 children says no more below this. */
const MAX_HEIGHT = 2400;

const [target = join(tmpdir(), 'pictures'), only = ''] = process.argv.slice(2);

async function buildPage(folder) {
  const input = fileURLToPath(new URL('./pictures/app.html', import.meta.url));
  await build({
    logLevel: 'error',
    build: { outDir: folder, emptyOutDir: true, rollupOptions: { input } },
  });
}

/** A device with this much on it, through all its visits at one width; gives the faults found. */
async function visitAll(browser, address, amount, { width, height, ...kind }) {
  const visits = [...(width < 1000 ? NARROW_VISITS : []), ...VISITS].filter(isWanted(amount));
  if (visits.length === 0) return [];
  const viewport = { width, height };
  const device = await browser.newContext({ viewport, ...kind, locale: 'en-GB' });
  const page = await device.newPage();
  page.setDefaultTimeout(30_000);
  await page.clock.install({ time: NOW });
  await watchJumps(page);
  const found = [];
  page.on('pageerror', error => found.push(`${amount} ${width}: ${error.message}`));
  await page.goto(address);
  await page.waitForFunction(() => 'fillDevice' in globalThis);
  if (amount !== 'new') await page.evaluate(name => globalThis.fillDevice(name), amount);
  for (const { path, shots } of visits) {
    await open(page, path);
    const [[firstShot, ...firstSteps]] = shots;
    if (firstSteps.length === 0) {
      found.push(...(await jumps(page)).map(fault => `${firstShot}-${amount}-${width}: ${fault}`));
    }
    for (const [shot, ...steps] of shots) {
      const name = `${shot}-${amount}-${width}`;
      try {
        for (const step of steps) {
          await step(page);
          await settled(page);
        }
        await takePicture(page, join(target, `${name}.png`), viewport);
        found.push(...(await faultsOf(page)).map(fault => `${name}: ${fault}`));
      } catch (error) {
        found.push(`${name}: not taken: ${error.message.split('\n')[0]}`);
        break;
      }
    }
  }
  await device.close();
  return found;
}

const isWanted =
  amount =>
  ({ amounts, shots }) =>
    amounts.includes(amount) && shots.some(([name]) => name.includes(only));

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
    const until = performance.now() + 10_000;
    while (quiet < 30 && performance.now() < until) {
      await frame();
      const isLoading = document.querySelector('[class*=loading]') !== null;
      quiet = isLoading ? 0 : quiet + 1;
    }
    watch.disconnect();
    await document.fonts.ready;
  });
}

async function takePicture(page, path, { width, height }) {
  const whole = await page.evaluate(() => document.documentElement.scrollHeight);
  const clip = { x: 0, y: 0, width, height: Math.min(Math.max(whole, height), MAX_HEIGHT) };
  await page.screenshot({ path, fullPage: true, clip });
}

const folder = await mkdtemp(join(tmpdir(), 'pictures-build-'));
await buildPage(folder);
await mkdir(target, { recursive: true });
const server = serveFolder(folder);
const address = `${await listen(server, 0)}scripts/pictures/app.html`;
const browser = await chromium.launch({ executablePath: findChromium() });
try {
  // The fullest first: they take the longest.
  const devices = AMOUNTS.toReversed().flatMap(amount => SIZES.map(size => ({ amount, size })));
  const found = [];
  const workers = Array.from({ length: AT_ONCE }, async () => {
    for (let next = devices.shift(); next; next = devices.shift()) {
      found.push(...(await visitAll(browser, address, next.amount, next.size)));
    }
  });
  await Promise.all(workers);
  await writeFile(join(target, 'faults.txt'), found.map(line => `${line}\n`).join(''));
  console.log(found.join('\n'));
  console.log(`${found.length} faults; the pictures are in ${target}`);
} finally {
  await browser.close();
  server.closeAllConnections();
  server.close();
  await rm(folder, { recursive: true, force: true });
}
