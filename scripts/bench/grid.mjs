// Measures a tap on a marking grid, with the processor slowed six times: node scripts/bench/grid.mjs
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { extname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { findChromium } from '../chromium.mjs';

const SLOWER = 6;
const FRAME_MS = 16;
const ORIGIN = 'http://localhost';
const PAGE = '/scripts/bench/grid.html';
const TYPES = { '.js': 'text/javascript', '.css': 'text/css', '.html': 'text/html' };

const folder = await mkdtemp(join(tmpdir(), 'bench-'));
const site = join(folder, 'site');
await build({
  root: fileURLToPath(new URL('../..', import.meta.url)),
  logLevel: 'error',
  build: { outDir: site, copyPublicDir: false, rollupOptions: { input: `.${PAGE}` } },
});

const browser = await chromium.launchPersistentContext(join(folder, 'profile'), {
  executablePath: findChromium(),
  viewport: { width: 360, height: 740 },
  hasTouch: true,
  isMobile: true,
  serviceWorkers: 'block',
});
try {
  const page = await browser.newPage();
  await page.route(`${ORIGIN}/**`, async route => {
    const { pathname } = new URL(route.request().url());
    const body = await readFile(join(site, pathname)).catch(() => null);
    const contentType = TYPES[extname(pathname)];
    await route.fulfill(body ? { body, contentType } : { status: 404 });
  });
  await page.goto(ORIGIN + PAGE);
  await page.getByLabel('Device name').waitFor();
  await page.evaluate(() => globalThis.openStory());
  await page.getByRole('button', { name: 'Start timer' }).tap();

  const cdp = await browser.newCDPSession(page);
  const words = page.locator('[data-testid="score-grid"] [data-index]');
  const count = await words.count();
  const tapAll = async () => {
    for (let index = 0; index < count; index += 2) {
      await words.nth(index).tap();
      await page.waitForTimeout(60);
    }
  };
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  const taps = tapTimes(await traced(cdp, tapAll));
  await page.evaluate(changeWordsOnly);
  const bare = tapTimes(await traced(cdp, tapAll));

  console.log(`${taps.length} taps on a story of ${count} words, processor slowed ${SLOWER} times`);
  print('marking a word and drawing it', taps.map(sum));
  print(
    '  of it marking',
    taps.map(({ mark }) => mark),
  );
  print(
    '  of it drawing',
    taps.map(({ draw }) => draw),
  );
  print('the browser alone, when one word changes its look', bare.map(sum));
  const late = taps.filter(tap => sum(tap) > FRAME_MS).length;
  console.log(`taps that took longer than a frame of ${FRAME_MS} ms: ${late} (goal: none)`);
} finally {
  await browser.close();
  await rm(folder, { recursive: true, force: true });
}

/** Runs in the page: from now on a tap goes past the application. */
function changeWordsOnly() {
  const onClick = event => {
    event.stopPropagation();
    event.target.closest('[data-index]').toggleAttribute('data-unread');
  };
  addEventListener('click', onClick, { capture: true });
}

async function traced(cdp, act) {
  const events = [];
  const collect = ({ value }) => events.push(...value);
  cdp.on('Tracing.dataCollected', collect);
  const traceConfig = { includedCategories: ['devtools.timeline', 'cc'] };
  await cdp.send('Tracing.start', { transferMode: 'ReportEvents', traceConfig });
  await act();
  const complete = new Promise(resolve => cdp.once('Tracing.tracingComplete', resolve));
  await cdp.send('Tracing.end');
  await complete;
  cdp.off('Tracing.dataCollected', collect);
  return events;
}

/**
 * For each click, the time that the page's thread worked on it and on the frame that shows it. Counted
 * in the thread's own time: what else this machine does meanwhile is no fault of the grid.
 */
function tapTimes(events) {
  const clicks = events.filter(
    ({ name, tdur, args }) => name === 'EventDispatch' && tdur && args.data?.type === 'click',
  );
  return clicks.flatMap(click => {
    const [frame] = events
      .filter(({ name, tid, ts }) => {
        return name === 'ProxyMain::BeginMainFrame' && tid === click.tid && ts > click.ts;
      })
      .sort((a, b) => a.ts - b.ts);
    return frame?.tdur ? [{ mark: click.tdur / 1000, draw: frame.tdur / 1000 }] : [];
  });
}

function sum({ mark, draw }) {
  return mark + draw;
}

function print(name, times) {
  const sorted = times.toSorted((a, b) => a - b);
  const at = share => `${sorted[Math.floor((sorted.length - 1) * share)].toFixed(1)} ms`;
  console.log(`${name}: ${at(0.5)}, nine in ten within ${at(0.9)}, longest ${at(1)}`);
}
