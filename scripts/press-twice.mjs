// Presses every button of every screen twice on one spot, and names each whose second press stores, opens
// or changes anything:
// node scripts/press-twice.mjs [--size 360x640] [--ms 200] [--mouse] [parts of the pictures' names]
import { mkdtemp, rm } from 'node:fs/promises';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { findChromium } from './chromium.mjs';
import { listen, serveFolder } from './lib/server.mjs';
import { buildPage, NOW, open, settled } from './pictures/app-page.mjs';
import { VISITS } from './pictures/visits/in-order.mjs';
import { PROJECTOR_VISITS } from './pictures/visits/projector.mjs';
import { LITTLE } from './pictures/visits/visit.mjs';
import { placeOf, pressable } from './press-twice/controls.mjs';
import { difference, outcomeOf } from './press-twice/outcome.mjs';

const { values: options, positionals: only } = parseArgs({
  options: {
    size: { type: 'string', default: '360x640' },
    ms: { type: 'string', default: '200' },
    mouse: { type: 'boolean', default: false },
  },
  allowPositionals: true,
});
const [width, height] = options.size.split('x').map(Number);
const pause = Number(options.ms);
/** A busy machine is slow. */
const PATIENCE_MS = 120_000;
/** A button that another run of the same steps does not bring up again is not waited for as long. */
const BUTTON_MS = 20_000;
const AT_ONCE = availableParallelism();
/** Where a clock ticks, no page stands still for long. */
const stood = page => settled(page, 12);
const touch = { hasTouch: !options.mouse, isMobile: !options.mouse };

// The last visit locks the device.
const visits = VISITS.toSpliced(-1, 0, ...PROJECTOR_VISITS);
const isWanted = ({ amounts, shots }) =>
  amounts.includes(LITTLE[0]) &&
  (only.length === 0 || shots.some(([name]) => only.some(part => name.includes(part))));

/** A device as another one was left: `state` is all that it had stored. */
async function switchOn(browser, state, path = '/') {
  const device = await browser.newContext({
    viewport: { width, height },
    ...touch,
    locale: 'en-GB',
    storageState: state,
  });
  const page = await device.newPage();
  page.setDefaultTimeout(PATIENCE_MS);
  // The set clock would also decide when a press came: that must stay the browser's own time.
  await device.addInitScript(() => {
    globalThis.ownTimeStamp = Object.getOwnPropertyDescriptor(Event.prototype, 'timeStamp');
  });
  await page.clock.install({ time: NOW });
  await page.addInitScript(() =>
    Object.defineProperty(Event.prototype, 'timeStamp', globalThis.ownTimeStamp),
  );
  await page.addInitScript(
    `globalThis.layoutShifts = []; globalThis.${pressable.name} = ${pressable}`,
  );
  await page.goto(`${address}#${path}`);
  await page.waitForFunction(() => 'fillDevice' in globalThis);
  if (state) await page.evaluate(() => globalThis.unlockAgain());
  return page;
}

async function take(page, steps) {
  for (const step of steps) {
    await step(page);
    await stood(page);
  }
}

/** What has changed since the first press, in words, or null. */
async function changeAfterPress(browser, { visit, shot, state, control }, { isPressedAgain }) {
  const page = await switchOn(browser, state, visit.path);
  try {
    await stood(page);
    for (const [, ...steps] of visit.shots.slice(0, shot + 1)) await take(page, steps);
    const place = await page.waitForFunction(placeOf, control.key, { timeout: BUTTON_MS });
    const [x, y] = await place.jsonValue();
    const cdp = await page.context().newCDPSession(page);
    const press = (timestamp, count) =>
      (options.mouse ? click : tap)(cdp, { x, y }, { timestamp, count });
    // The browser takes these times for its own, however slow the machine is: all that the first press
    // brings up is there when the second comes.
    const start = Date.now() / 1000;
    await press(start, 1);
    await stood(page);
    const once = await outcomeOf(page);
    if (isPressedAgain) await press(start + pause / 1000, 2);
    await stood(page);
    return difference(once, await outcomeOf(page));
  } finally {
    await page.context().close();
  }
}

async function tap(cdp, point, { timestamp }) {
  const send = (type, touchPoints) =>
    cdp.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp });
  await send('touchStart', [point]);
  await send('touchEnd', []);
}

async function click(cdp, point, { timestamp, count }) {
  const send = type =>
    cdp.send('Input.dispatchMouseEvent', {
      type,
      ...point,
      button: 'left',
      clickCount: count,
      timestamp,
    });
  await send('mousePressed');
  await send('mouseReleased');
}

/** One device goes through all screens, since a visit finds what those before it stored. */
async function findPresses(browser, found) {
  let page = await switchOn(browser);
  await page.evaluate(amount => globalThis.fillDevice(amount), LITTLE[0]);
  for (const visit of visits.filter(isWanted)) {
    const state = await page.context().storageState({ indexedDB: true });
    const seen = new Map();
    await open(page, visit.path);
    for (const [shot, [name, ...steps]] of visit.shots.entries()) {
      try {
        await take(page, steps);
        const controls = await page.evaluate(() =>
          globalThis.pressable().map(({ name, kind, key }) => ({ name, kind, key })),
        );
        for (const control of controls) {
          const count = seen.get(control.kind) ?? 0;
          seen.set(control.kind, count + 1);
          // The first and the second of a list stand for the rest.
          if (count < 2) found.push({ visit, shot, name, state, control });
        }
      } catch (error) {
        console.log(`${name}: not reached: ${error.message.split('\n')[0]}`);
        await page.context().close();
        page = await switchOn(browser, state);
        break;
      }
    }
  }
  await page.context().close();
}

/** Sounds, clocks and slow windows change a page by themselves: only what follows each second press counts. */
async function faultOf(browser, task) {
  let told = null;
  for (const isPressedAgain of [true, false, true, false]) {
    const change = await changeAfterPress(browser, task, { isPressedAgain });
    if ((change !== null) !== isPressedAgain) return null;
    told ??= change;
  }
  return told;
}

async function check(browser, task) {
  const what = `${task.name}: ${task.control.name}`;
  try {
    const fault = await faultOf(browser, task);
    pressed += 1;
    if (pressed % 50 === 0) console.log(`${pressed} pressed, ${tasks.length} more found`);
    if (!fault) return;
    faults += 1;
    console.log(`${what}: ${fault}`);
  } catch (error) {
    // On a busy machine a page may come too late.
    if (task.isSecondTry) untried.push(`${what}: ${error.message.split('\n')[0]}`);
    else tasks.push({ ...task, isSecondTry: true });
  }
}

const folder = await mkdtemp(join(tmpdir(), 'press-twice-'));
await buildPage(folder);
const server = serveFolder(folder);
const address = `${await listen(server, 0)}app.html`;
const tasks = [];
const untried = [];
let isFinding = true;
let pressed = 0;
let faults = 0;

async function work() {
  let browser = await chromium.launch({ executablePath: findChromium() });
  try {
    while (isFinding || tasks.length > 0) {
      const task = tasks.shift();
      if (!task) await new Promise(resolve => setTimeout(resolve, 500));
      else {
        await check(browser, task);
        // Many open windows may be too much for one.
        if (!browser.isConnected()) {
          browser = await chromium.launch({ executablePath: findChromium() });
        }
      }
    }
  } finally {
    await browser.close();
  }
}

async function find() {
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    await findPresses(browser, tasks);
  } finally {
    isFinding = false;
    await browser.close();
  }
}

try {
  await Promise.all([find(), ...Array.from({ length: AT_ONCE }, work)]);
  console.log(`${pressed} buttons pressed twice, ${faults} times the second press counted`);
  if (untried.length > 0) console.log(`Not tried:\n${untried.join('\n')}`);
} finally {
  server.closeAllConnections();
  server.close();
  await rm(folder, { recursive: true, force: true });
}
