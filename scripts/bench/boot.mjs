// Measures how soon the lock screen of an installed application can be used, with the processor slowed
// four times, the script that it loads, how late a digit of the PIN shows, and how soon the page behind it is
// there after the last: node scripts/bench/boot.mjs [built folder]
import { gzipSync } from 'node:zlib';
import { chromium } from 'playwright-core';
import { runnerImport } from 'vite';
import { findChromium } from '../chromium.mjs';
import { root } from '../lib/install.mjs';
import { listen, serveFolder } from '../lib/server.mjs';
import { report } from './harness/goals.mjs';

const SLOWER = 4;
const OPENINGS = 7;
const INSTALL_MS = 300_000;
/** Between two digits. */
const TYPING_MS = 300;

const { module: adult } = await runnerImport(`${root}e2e/support/adult.ts`);
const { PIN, press, startClub } = adult;
const server = serveFolder(process.argv[2] ?? `${root}dist`);
const address = await listen(server, 0);
const browser = await chromium.launch({ executablePath: findChromium() });
try {
  const device = await browser.newContext({ viewport: { width: 360, height: 740 } });
  const first = await startClub(device, address);
  await press(first, 'Lock');
  await first.waitForFunction(() => navigator.serviceWorker.controller, null, {
    timeout: INSTALL_MS,
  });
  const times = [];
  const afterPin = [];
  const digits = [];
  let scripts = [];
  for (let opening = 0; opening < OPENINGS; opening++) {
    const page = await device.newPage();
    const cdp = await device.newCDPSession(page);
    await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    // The pad is usable once the frame with its first key is drawn. The page itself tells the moment:
    // asking it would load the driver's own large script onto the slowed thread while it starts.
    await page.addInitScript(() => {
      const tell = () => console.info('usable', performance.now());
      const look = () => {
        const key = [...document.querySelectorAll('button')].find(b => b.textContent === '1');
        if (key && !key.disabled) setTimeout(tell);
        else requestAnimationFrame(look);
      };
      requestAnimationFrame(look);

      let typedAt = 0;
      let digitMs = 0;
      addEventListener('keydown', () => {
        typedAt = performance.now();
      });
      new PerformanceObserver(list => {
        for (const { name, duration } of list.getEntries()) {
          if (name === 'keydown') digitMs = Math.max(digitMs, duration);
        }
      }).observe({ type: 'event', durationThreshold: 16 });
      const lookForPage = () => {
        if (!document.querySelector('[data-testid=dashboard]')) requestAnimationFrame(lookForPage);
        else console.info('open', performance.now() - typedAt, digitMs);
      };
      requestAnimationFrame(lookForPage);
    });
    const told = page.waitForEvent('console', message => message.text().startsWith('usable '));
    await page.goto(address);
    const usableAt = Number((await told).text().split(' ')[1]);
    times.push(usableAt);
    scripts = await page.evaluate(
      before =>
        performance
          .getEntriesByType('resource')
          .filter(({ name, startTime }) => name.endsWith('.js') && startTime < before)
          .map(({ name }) => name),
      usableAt,
    );
    const opened = page.waitForEvent('console', message => message.text().startsWith('open '));
    await page.keyboard.type(PIN, { delay: TYPING_MS });
    const [, openMs, digitMs] = (await opened).text().split(' ').map(Number);
    afterPin.push(openMs);
    digits.push(digitMs);
    await page.close();
  }
  const sizes = await Promise.all(
    scripts.map(
      async name => gzipSync(Buffer.from(await (await fetch(name)).arrayBuffer())).length,
    ),
  );
  times.sort((a, b) => a - b);
  const middle = times[Math.floor(times.length / 2)];
  report('lockScreen', `lock screen usable, processor slowed ${SLOWER} times`, middle);
  console.log(`  worst ${Math.round(times.at(-1))} ms`);
  afterPin.sort((a, b) => a - b);
  const opening = afterPin[Math.floor(afterPin.length / 2)];
  console.log(`  from the last digit of the PIN to the dashboard: ${Math.round(opening)} ms`);
  console.log(`  until a digit shows, at worst: ${Math.max(...digits)} ms`);
  const total = sizes.reduce((sum, size) => sum + size, 0);
  report('lockScript', 'script before it, gzip', total / 1000);
} finally {
  await browser.close();
  server.close();
}
