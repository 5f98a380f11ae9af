import { cpSync, existsSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { buildInputs } from './build-inputs.mjs';
import { root, run, runPackage } from './install.mjs';

const dist = `${root}dist`;
// Not in `dist`, which is copied to the host as it is.
const inputsFile = `${root}.vite/built-with`;
/** A copy for as long as a build lasts: a full disk or a power cut leaves half of `dist`. */
const lastBuild = `${root}.vite/last-build`;
const UNLISTED_FILES = ['sw.js', '404.html', '_headers'];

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

/** Whether `dist` was built from the present sources, with the present settings. */
export function isBuilt() {
  if (!isWhole(dist) || !existsSync(inputsFile)) return false;
  const built = readFileSync(inputsFile, 'utf8').split('\n');
  return [false, true].some(byContent =>
    buildInputs(root, process.env, byContent).every(input => built.includes(input)),
  );
}

/** Makes the picture files, which are not committed; gives the exit code. */
export function drawPictures() {
  return run(process.execPath, ['scripts/draw-pictures.mjs']);
}

/** Builds the application for production into `dist`; gives the exit code. `quiet` leaves out its sizes. */
export function build({ quiet = false } = {}) {
  const undrawn = drawPictures();
  if (undrawn) return undrawn;
  const inputs = [false, true].flatMap(byContent => buildInputs(root, process.env, byContent));
  const failed =
    keepLastBuild() ||
    runPackage('vite/bin/vite.js', ['build', '--logLevel', 'warn']) ||
    run(process.execPath, ['scripts/finish-build.mjs'], {
      stdio: ['inherit', quiet ? 'ignore' : 'inherit', 'inherit'],
    });
  if (failed) return failed;
  writeFileSync(inputsFile, inputs.join('\n'));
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
