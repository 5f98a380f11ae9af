// Measures the time from a family's link to the first sound, on a phone that has never seen the
// application: node scripts/bench/family-link.mjs [folder of a build]
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { setTimeout as pause } from 'node:timers/promises';
import { gzipSync } from 'node:zlib';
import { chromium } from 'playwright-core';
import { findChromium } from '../chromium.mjs';
import { root } from '../lib/install.mjs';
import { listen, serveFolder } from '../lib/server.mjs';
import { report } from './harness/goals.mjs';

const SLOWER = 6;
const OPENINGS = 3;
/**
 * 1.6 Mbit/s as bytes in a millisecond: 200, so a full packet of 4000 bytes takes 20 ms.
 */
const BYTES_A_MS = 1_600_000 / 8 / 1000;
const ROUND_TRIP_MS = 150;
const PACKET_BYTES = 4000;
/** Fundamental 1, the first lesson of Season A. */
const LINK = '#/home?k=00G0G08MM';

const dist = process.argv[2] ?? `${root}dist`;
const host = serveFolder(dist);
const hostAddress = await listen(host, 0);
const packed = new Map();
const browser = await chromium.launch({ executablePath: findChromium() });
try {
  await packFiles();
  const openings = [];
  for (let opening = 0; opening < OPENINGS; opening++) openings.push(await openLink());
  openings.sort((a, b) => a.soundAt - b.soundAt);
  // After sorting by the moment of the sound, index 1 of 3 is the middle. The other figures come
  // from that same opening, so they belong together.
  const { shownAt, soundAt, bytes, played } = openings[Math.floor(OPENINGS / 2)];
  const ms = time => `${Math.round(time)} ms`;
  report('familyLink', `link to first sound, slowed ${SLOWER} times on a 1.6 Mbit/s line`, soundAt);
  console.log(`  worst ${ms(openings.at(-1).soundAt)}`);
  console.log(
    `  first step shown after ${ms(shownAt)}; ${Math.round(bytes / 1000)} KB until the sound`,
  );
  if (played !== 'RECORDING')
    console.log('  the sound was the practice tone: its file had not come yet');
} finally {
  await browser.close();
  // Open connections are cut first, because close alone would wait for those still busy.
  host.closeAllConnections();
  host.close();
}

/** Ahead, so that packing takes none of the time that is measured. */
async function packFiles() {
  // The list in version.json names files without a leading slash, while requests come with one;
  // the slash is added so that both find the same entry in packed.
  const { files } = JSON.parse(readFileSync(`${dist}/version.json`, 'utf8'));
  for (const path of ['/', '/sw.js', '/version.json', ...files.map(({ url }) => `/${url}`)]) {
    await answerFor(path);
  }
}

/** As a static host sends it: text is packed. */
async function answerFor(path) {
  // Packed once for each path and kept across openings. A path that was not packed ahead is
  // fetched at its first request.
  if (!packed.has(path)) {
    const response = await fetch(hostAddress + path.slice(1));
    const plain = Buffer.from(await response.arrayBuffer());
    const isText = /text|json|svg/.test(response.headers.get('content-type'));
    const body = isText ? gzipSync(plain) : plain;
    // The length must be that of the body as sent, since packing changes it.
    const headers = { ...Object.fromEntries(response.headers), 'content-length': body.length };
    if (isText) headers['content-encoding'] = 'gzip';
    packed.set(path, { status: response.status, headers, body });
  }
  return packed.get(path);
}

/** One line for all downloads. The browser's own throttle would leave out the offline worker's. */
function slowLine() {
  // The moment when the line has sent what is queued so far, shared by the requests of one
  // opening. Two packets of 4000 bytes asked for at 1000 ms on an idle line leave at 1020 and 1040
  // ms, even if they belong to different files.
  let freeAt = 0;
  const line = { bytes: 0 };
  line.server = createServer(async (request, response) => {
    // What follows "?" is cut off, so it does not lead to a separate entry.
    const { status, headers, body } = await answerFor(request.url.split('?')[0]);
    // Requests wait out their round trip side by side; only their bytes queue for the line.
    await pause(ROUND_TRIP_MS);
    response.writeHead(status, headers);
    // A download that the browser has dropped stops here and takes no more of the line.
    for (let at = 0; at < body.length && !response.destroyed; at += PACKET_BYTES) {
      const packet = body.subarray(at, at + PACKET_BYTES);
      // max moves an idle line up to now, so unused time is not saved up for later packets.
      freeAt = Math.max(freeAt, performance.now()) + packet.length / BYTES_A_MS;
      await pause(freeAt - performance.now());
      line.bytes += packet.length;
      response.write(packet);
    }
    response.end();
  });
  return line;
}

async function openLink() {
  // A new line and a new browser context for each opening, so that nothing is cached and no
  // offline worker is installed from the one before.
  const line = slowLine();
  const address = await listen(line.server, 0);
  const phone = await browser.newContext({ viewport: { width: 360, height: 640 }, hasTouch: true });
  try {
    const page = await phone.newPage();
    const cdp = await phone.newCDPSession(page);
    await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    await page.addInitScript(noteMoments);
    // Goes on as soon as the answer begins to arrive; waiting for the whole load could put the tap
    // later than a family could make it.
    await page.goto(address + LINK, { waitUntil: 'commit' });
    const { x, y } = await (await page.waitForFunction(() => globalThis.listenAt)).jsonValue();
    await page.touchscreen.tap(x, y);
    await page.waitForFunction(() => globalThis.soundAt);
    // Read right after the sound, because downloads may go on while the page is asked for the
    // rest.
    const { bytes } = line;
    const played = await page.locator('[data-played]').getAttribute('data-played');
    const moments = await page.evaluate(() => ({
      shownAt: globalThis.shownAt,
      soundAt: globalThis.soundAt,
    }));
    return { ...moments, bytes, played };
  } finally {
    await phone.close();
    line.server.closeAllConnections();
    line.server.close();
  }
}

/** Runs in the page, whose clock starts with the tap on the link. */
function noteMoments() {
  // The browser's own play is kept and called inside the new one. The moment is noted once its
  // promise is fulfilled, thus when playback has begun, and ??= keeps the first sound only.
  const { play } = HTMLMediaElement.prototype;
  HTMLMediaElement.prototype.play = async function () {
    await play.call(this);
    globalThis.soundAt ??= performance.now();
  };
  // Looks again with each frame until the button is there and enabled.
  const look = () => {
    const listen = document.querySelector('[data-testid=home-listen]:enabled');
    if (!listen) return requestAnimationFrame(look);
    const { x, y, width, height } = listen.getBoundingClientRect();
    globalThis.shownAt = performance.now();
    // The middle of the button, where the tap goes: from x 20 and a width of 100 comes 70. Setting
    // it also ends the wait in openLink, so shownAt is noted before it.
    globalThis.listenAt = { x: x + width / 2, y: y + height / 2 };
  };
  requestAnimationFrame(look);
}
