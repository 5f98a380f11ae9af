import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = [
  // The same engine without the browser's own windows: a new page costs less than half.
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'msedge',
];
const USUAL_PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
];

/** The full path of an installed Chromium, from CHROMIUM_PATH, the PATH or the usual places. */
export function findChromium() {
  const named = process.env.CHROMIUM_PATH;
  if (named && existsSync(named)) return named;
  const ending = process.platform === 'win32' ? '.exe' : '';
  for (const name of NAMES) {
    for (const folder of (process.env.PATH ?? '').split(delimiter)) {
      const path = join(folder, name + ending);
      if (folder && existsSync(path)) return path;
    }
  }
  return USUAL_PLACES.find(path => existsSync(path));
}
