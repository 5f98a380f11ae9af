// Installs what is missing, then checks everything: format, types, floors, tests, build and journeys.
import { spawnSync } from 'node:child_process';
import { findChromium } from './chromium.mjs';
import { build, drawPictures } from './lib/build.mjs';
import { requirePackages, run, runPackage } from './lib/install.mjs';

/**
 * Returns only when a browser is found: at once, or after an installation, which needs root and
 * apt-get. Otherwise it ends the run with code 1 before any step has started.
 */
function needChromium() {
  if (findChromium()) return;
  // On Windows there is no getuid, so this is false. A missing apt-get gives a status of null, not
  // an exception.
  const mayInstall = process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0;
  if (mayInstall) {
    console.log('Installing Chromium from the system’s packages…');
    run('apt-get', ['update', '-qq']);
    run('apt-get', ['install', '-y', '-qq', 'chromium-headless-shell'], {
      stdio: ['ignore', 'ignore', 'inherit'],
    });
  }
  if (findChromium()) return;
  console.error(
    'The tests need Chromium or Chrome: install it, or name its full path in CHROMIUM_PATH.',
  );
  process.exit(1);
}

const types = (...args) => runPackage('typescript/bin/tsc', ['--noEmit', ...args]);
const vitest = (...args) => runPackage('vitest/vitest.mjs', ['run', ...args]);

/**
 * The order counts, as the first failure ends the run. A step returns something falsy when it went
 * well, and otherwise its exit code; so the worker's types are checked only after the main ones
 * pass.
 */
const STEPS = [
  ['Format and lint', () => runPackage('@biomejs/biome/bin/biome', ['check'])],
  ['Types', () => types() || types('-p', 'src/worker')],
  ['Floors', () => run(process.execPath, ['scripts/check-floors.mjs'])],
  ['Pictures', drawPictures],
  ['Tests of the rules', () => vitest('--project', 'node')],
  ['Tests of the screens', () => vitest('--project', 'browser')],
  ['Build', build],
  ['Journeys', () => vitest('--project', 'journeys')],
];

requirePackages();
needChromium();
for (const [name, step] of STEPS) {
  const startedAt = Date.now();
  console.log(`\n— ${name}`);
  // Steps must work synchronously: a promise would count as a failure.
  const failed = step();
  if (failed) {
    console.error(`\n${name}: failed. Mend what is named above, then run npm test again.`);
    process.exit(failed);
  }
  console.log(`${name}: good (${Math.round((Date.now() - startedAt) / 1000)} s)`);
}
