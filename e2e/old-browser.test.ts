/*
 * Opens the application under different user agent texts and checks which of them get in and which
 * get a notice. Only the text changes, so the tests cover the reading of it and not what an old
 * browser can do.
 */
import { expect, test } from 'vitest';
import { newDevice } from './support/browser.ts';
import { host } from './support/own-host.ts';

/**
 * Anchored at both ends, this one requires that the page shows nothing besides the notice. The
 * other two fix only how the text begins.
 */
const PLAY_STORE =
  /^This phone’s browser is too old\. Update Chrome in the Play Store, then open the link in Chrome\.$/;
const SOFTWARE_UPDATE = /^This device’s system is too old\./;
/**
 * Any number fits, so a higher minimum does not break the test.
 */
const ANOTHER_BROWSER = /^This browser is too old\. Open this page in Chrome or Edge, version \d+,/;

const WEBKIT = 'AppleWebKit/605.1.15 (KHTML, like Gecko)';
const BLINK = 'AppleWebKit/537.36 (KHTML, like Gecko)';

// Together with the refused list below, these enclose the limits: Chrome 106 on Android opens and
// 103 does not.
test.each([
  `(Linux; Android 6.0; wv) ${BLINK} Version/4.0 Chrome/106.0.5249.126 Mobile Safari/537.36`,
  `(Windows NT 6.1; Win64; x64) ${BLINK} Chrome/109.0.0.0 Safari/537.36 Edg/109.0.1518.140`,
  `(iPad; CPU OS 16_7 like Mac OS X) ${WEBKIT} Version/16.6 Mobile/15E148 Safari/604.1`,
  `(Macintosh; Intel Mac OS X 10_15_7) ${WEBKIT} Version/17.0 Safari/605.1.15`,
])('the application opens in a browser that says %s', async agent => {
  const device = await newDevice({ userAgent: `Mozilla/5.0 ${agent}` });
  const page = await device.newPage();
  await page.goto(`${host.address}#/home`);
  await page.getByRole('heading', { name: 'Home practice' }).waitFor();
});

// On the iPhone the system decides: Chrome 118 is refused there because iOS is 15.8, and the
// advice concerns the system.
test.each([
  [`(Linux; Android 10; Infinix X650) ${BLINK} Chrome/103.0.0.0 Mobile Safari/537.36`, PLAY_STORE],
  // Links open in Opera Mini again, however new the phone's Chrome is.
  ['(Android; Opera Mini/88.0.2254/191.303; U; en) Presto/2.12.423 Version/12.16', PLAY_STORE],
  [`(Linux; U; Android 4.4.2) ${BLINK} Version/4.0 Mobile Safari/534.30`, PLAY_STORE],
  [
    `(iPhone; CPU iPhone OS 15_8 like Mac OS X) ${WEBKIT} CriOS/118.0.5993.92 Mobile/15E148 Safari/604.1`,
    SOFTWARE_UPDATE,
  ],
  [`(Windows NT 6.1) ${BLINK} Chrome/64.0.3282.140 Safari/537.36 Edge/18.17763`, ANOTHER_BROWSER],
  ['(Windows NT 6.1; rv:102.0) Gecko/20100101 Firefox/102.0', ANOTHER_BROWSER],
])('a browser that says %s is told what to do, and nothing else loads', async (agent, notice) => {
  const device = await newDevice({ userAgent: `Mozilla/5.0 ${agent}` });
  const page = await device.newPage();
  await page.goto(`${host.address}#/home?k=abc`);
  // Reading the text does not wait, so the notice has to stand by the time the page has loaded.
  expect(await page.locator('body').innerText()).toMatch(notice);
  // A browser looks ahead for the script and the style that the entry page names, and runs neither.
  expect(host.requests.filter(path => path.startsWith('/assets/')).length).toBeLessThanOrEqual(2);
});
