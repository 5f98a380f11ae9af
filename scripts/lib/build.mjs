import {
  cpSync,
  existsSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import { buildSettings } from './build-settings.mjs';
import { root, run, runPackage } from './install.mjs';

const SOURCES = [
  'src',
  'art',
  'public',
  'index.html',
  'vite.config.ts',
  'package.json',
  'package-lock.json',
  'scripts',
];

const dist = `${root}dist`;
// Not in `dist`, which is copied to the host as it is.
const settingsFile = `${root}.vite/built-with`;
/** A copy for as long as a build lasts: a full disk or a power cut leaves half of `dist`. */
const lastBuild = `${root}.vite/last-build`;
const UNLISTED_FILES = ['sw.js', '404.html', '_headers'];

/** A source that can't be read counts as old: no build could use it, and the one before can still run. */
function newestChange(path) {
  try {
    const stat = statSync(path);
    if (!stat.isDirectory()) return stat.mtimeMs;
    return Math.max(stat.mtimeMs, ...readdirSync(path).map(name => newestChange(join(path, name))));
  } catch {
    return 0;
  }
}

/** Where a complete build lies, or null. */
export function builtFolder() {
  return [dist, lastBuild].find(isWhole) ?? null;
}

/** Whether every file lies there in its full size. */
function isWhole(folder) {
  try {
    const { files } = JSON.parse(readFileSync(`${folder}/version.json`, 'utf8'));
    return (
      files.every(({ url, size }) => statSync(`${folder}/${url}`).size === size) &&
      UNLISTED_FILES.every(name => statSync(`${folder}/${name}`).size > 0)
    );
  } catch {
    return false;
  }
}

/** Whether `dist` was built after the last change of any source file, and with the present settings. */
export function isBuilt() {
  if (!isWhole(dist) || !existsSync(settingsFile)) return false;
  if (readFileSync(settingsFile, 'utf8') !== buildSettings(root, process.env)) return false;
  const builtAt = statSync(`${dist}/version.json`).mtimeMs;
  return SOURCES.every(source => newestChange(`${root}${source}`) <= builtAt);
}

/** Makes the picture files, which are not committed; gives the exit code. */
export function drawPictures() {
  return run(process.execPath, ['scripts/draw-pictures.mjs']);
}

/** Builds the application for production into `dist`; gives the exit code. `quiet` leaves out its sizes. */
export function build({ quiet = false } = {}) {
  const settings = buildSettings(root, process.env);
  const failed =
    drawPictures() ||
    keepLastBuild() ||
    runPackage('vite/bin/vite.js', ['build', '--logLevel', 'warn']) ||
    run(process.execPath, ['scripts/finish-build.mjs'], {
      stdio: ['inherit', quiet ? 'ignore' : 'inherit', 'inherit'],
    });
  if (failed) return failed;
  writeFileSync(settingsFile, settings);
  dropLastBuild();
  return 0;
}

function keepLastBuild() {
  if (!isWhole(dist)) return 0;
  dropLastBuild();
  try {
    cpSync(dist, lastBuild, { recursive: true });
    return 0;
  } catch (error) {
    console.error(error.message);
    // The browser needs the room for the club's records.
    dropLastBuild();
    return 1;
  }
}

function dropLastBuild() {
  rmSync(lastBuild, { recursive: true, force: true });
}
