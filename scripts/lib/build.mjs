import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { buildSettings } from './build-settings.mjs';
import { root, run, runPackage } from './install.mjs';

const SOURCES = [
  'src',
  'art',
  'public',
  'index.html',
  'vite.config.ts',
  'package-lock.json',
  'scripts',
];

// Not in `dist`, which is copied to the host as it is.
const settingsFile = `${root}node_modules/.built-with`;

function newestChange(path) {
  const stat = statSync(path);
  if (!stat.isDirectory()) return stat.mtimeMs;
  return Math.max(stat.mtimeMs, ...readdirSync(path).map(name => newestChange(join(path, name))));
}

/** Whether `dist` was built after the last change of any source file, and with the present settings. */
export function isBuilt() {
  const built = `${root}dist/version.json`;
  if (!existsSync(built) || !existsSync(settingsFile)) return false;
  if (readFileSync(settingsFile, 'utf8') !== buildSettings(root, process.env)) return false;
  const builtAt = statSync(built).mtimeMs;
  return SOURCES.every(source => newestChange(`${root}${source}`) <= builtAt);
}

/** Makes the picture files, which are not committed; gives the exit code. */
export function drawPictures() {
  return run(process.execPath, ['scripts/draw-pictures.mjs']);
}

/** Builds the application for production into `dist`; gives the exit code. */
export function build() {
  const settings = buildSettings(root, process.env);
  const failed =
    drawPictures() ||
    runPackage('vite/bin/vite.js', ['build', '--logLevel', 'warn']) ||
    run(process.execPath, ['scripts/finish-build.mjs']);
  if (!failed) writeFileSync(settingsFile, settings);
  return failed;
}
