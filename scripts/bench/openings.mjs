// Measures how soon a page stands there that has not been opened since the application was started, with the
// processor slowed four times: node scripts/bench/openings.mjs [built folder ...]
import { chromium } from 'playwright-core';
import { runnerImport } from 'vite';
import { findChromium } from '../chromium.mjs';
import { root } from '../lib/install.mjs';
import { listen, serveFolder } from '../lib/server.mjs';
import { within } from './harness/goals.mjs';

const SLOWER = 4;
const OPENINGS = 7;
const INSTALL_MS = 300_000;
const PAGES = {
  'Schedule Builder': ['/schedule', 'schedule-builder'],
  'To assess': ['/assessment', 'assess-card'],
  'club screen': ['/screen/club', 'club'],
  'lesson screen': ['/screen/lesson', 'lesson'],
};

/**
 * The helpers are TypeScript modules of the end-to-end tests; Vite's runner loads them so that
 * this plain script can call them.
 */
const steps = name => runnerImport(`${root}e2e/support/${name}.ts`).then(({ module }) => module);
const { startClub, typePin } = await steps('adult');
const { addChild } = await steps('children');
const { createSession } = await steps('club-day');

/**
 * With several folders, a laptop is started for each and the results carry the folder's name.
 */
const folders = process.argv.length > 2 ? process.argv.slice(2) : [`${root}dist`];
const browser = await chromium.launch({ executablePath: findChromium() });
const laptops = [];
for (const folder of folders) laptops.push(await startLaptop(folder));
try {
  console.log(
    `From the press on a link to the page, slowed ${SLOWER} times; the middle of ${OPENINGS}:`,
  );
  for (const [what, [path, testid]] of Object.entries(PAGES)) {
    // In turn: what else the machine does slows all builds alike.
    for (let opening = 0; opening < OPENINGS; opening++) {
      for (const laptop of laptops) laptop.times.push(await openingTime(laptop, path, testid));
    }
    for (const { folder, times } of laptops) {
      const from = folders.length > 1 ? ` (${folder})` : '';
      // splice(0) hands over the collected times and empties the list in one go, so the next page
      // starts without the times of this one.
      console.log(`  ${what}${from}: ${within(0.5, times.splice(0)).toFixed(0)} ms`);
    }
  }
} finally {
  await browser.close();
  for (const { server } of laptops) server.close();
}

/** With a club, a child and a session of today, and all files kept on the device. */
async function startLaptop(folder) {
  const server = serveFolder(folder);
  // Port 0 lets the system choose a free port, so several builds can be served side by side.
  const address = await listen(server, 0);
  const device = await browser.newContext({ viewport: { width: 1366, height: 768 } });
  const page = await startClub(device, address);
  await addChild(page, 'Ada');
  await createSession(page);
  // Waits up to five minutes for a service worker to control the page. The page is closed
  // afterwards, but its context stays open and keeps the club and the worker for the openings.
  await page.waitForFunction(() => navigator.serviceWorker.controller, null, {
    timeout: INSTALL_MS,
  });
  await page.close();
  return { folder, server, address, device, times: [] };
}

/**
 * Takes a new tab for one opening, so no module loaded by an earlier tab is still in memory. The
 * application starts on the settings page and is unlocked there. The processor is slowed after
 * that, so starting and typing the PIN are neither slowed nor counted.
 */
async function openingTime({ address, device }, path, testid) {
  const page = await device.newPage();
  await page.goto(`${address}#/settings`);
  await typePin(page);
  await page.getByRole('heading', { level: 1 }).waitFor();
  const cdp = await device.newCDPSession(page);
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  const ms = await page.evaluate(
    ([hash, id]) =>
      new Promise(resolve => {
        // The clock runs inside the page, which leaves the messages between this script and the
        // browser out of the time.
        const start = performance.now();
        location.hash = hash;
        const look = () => {
          if (!document.querySelector(`[data-testid=${id}]`)) requestAnimationFrame(look);
          else setTimeout(() => resolve(performance.now() - start));
        };
        requestAnimationFrame(look);
      }),
    [path, testid],
  );
  await page.close();
  return ms;
}
