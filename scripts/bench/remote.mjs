// Measures from a press on a phone to the club screen's picture, through the connection helper:
// node scripts/bench/remote.mjs
import { spawn } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { findChromium } from '../chromium.mjs';
import { buildHelper } from '../lib/build-helper.mjs';
import { PHONE, PROJECTOR, withBenchPage } from './harness/bench-page.mjs';
import { report, within } from './harness/goals.mjs';

const ROUNDS = 8;
const PRESSES = {
  'a step': ['nextstep', 'back'],
  '"Eyes on teacher"': ['quiet', 'quiet'],
  'another block': ['next-block', 'prev-block'],
};

const folder = await mkdtemp(join(tmpdir(), 'bench-helper-'));
/**
 * With port 0 the helper's port is known only once it runs, so portOf reads it from the helper's
 * output.
 */
const options = ['--port=0', '--listen=127.0.0.1', '--address=192.168.1.20', `--folder=${folder}`];
const helper = spawn(process.execPath, [await buildHelper(folder), ...options]);
const phoneBrowser = await chromium.launch({ executablePath: findChromium() });
try {
  const base = `http://127.0.0.1:${await portOf(helper)}`;
  await withBenchPage('remote', PROJECTOR, screen => measure(screen, base));
} finally {
  await phoneBrowser.close();
  helper.kill();
  // The built helper lies in this folder as well, so the helper is told to stop before the folder
  // is removed.
  await rm(folder, { recursive: true, force: true });
}

async function measure(screen, base) {
  const phone = await phoneBrowser.newPage(PHONE);
  await phone.goto(await screen.evaluate(address => globalThis.openRoom(address), base));
  await phone.getByTestId('club-remote-block').waitFor();

  console.log('500 children, no Wi-Fi between; the middle of several presses:');
  for (const [what, buttons] of Object.entries(PRESSES)) {
    const times = [];
    // Sixteen presses alternate between the two buttons of a pair, so that a step forward is
    // followed by one back. For "Eyes on teacher" both are the same button.
    for (let press = 0; press < 2 * ROUNDS; press += 1) {
      await screen.waitForTimeout(200);
      // The wait for the picture begins before the press, so a quick one is not missed. The
      // promise is wrapped in an object because evaluateHandle would otherwise wait for it here,
      // before anything is pressed.
      const watch = await screen.evaluateHandle(() => ({ painted: globalThis.nextPicture() }));
      const pressedAt = await phone
        .locator(`[data-testid=club-remote-${buttons[press % 2]}]:enabled`)
        .evaluate(button => {
          // performance.now() counts from the start of its own page. Adding timeOrigin gives a
          // time that can be compared between the phone's page and the screen's.
          const now = performance.timeOrigin + performance.now();
          button.click();
          return now;
        });
      times.push((await watch.evaluate(({ painted }) => painted)) - pressedAt);
    }
    report('press', what, within(0.5, times));
  }
}

function portOf(child) {
  return new Promise((resolve, reject) => {
    let shown = '';
    child.stdout.on('data', text => {
      // Output may arrive in pieces, so it is joined before the search. The line break in the
      // pattern keeps a port cut in half, such as 80 of 8080, from being taken.
      shown += text;
      const port = /Address for phones: [\d.]+:(\d+)\n/.exec(shown)?.[1];
      if (port) resolve(port);
    });
    // Matters while no port has been found; once the promise is resolved, a later close changes
    // nothing.
    child.on('close', () => reject(new Error(`The helper ended: ${shown}`)));
  });
}
