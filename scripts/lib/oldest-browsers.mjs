import { readFileSync } from 'node:fs';
import { root } from './install.mjs';

const { browserslist } = JSON.parse(readFileSync(`${root}package.json`, 'utf8'));

/** The oldest browsers that the application runs in, as package.json names them: `{ chrome: 105 }`. */
export const OLDEST_BROWSERS = Object.fromEntries(
  browserslist.map(line => {
    const [name, version] = line.split(' ');
    return [name, Number(version)];
  }),
);

/** The same in Vite's words: what scripts and styles are built for. */
export const BUILD_TARGET = browserslist.map(line => line.replace(' ', ''));
