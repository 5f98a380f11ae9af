// Runs the measurements of scripts/bench, one after the other, and ends with a table of the goals:
// npm run bench [-- name ...]
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { goalTable, readFigures } from './bench/harness/goals.mjs';
import { build, isBuilt } from './lib/build.mjs';
import { requirePackages, root, run } from './lib/install.mjs';

/**
 * Only names ending in .mjs count, which leaves out the harness folder and the in-page scripts
 * beside them.
 */
const all = readdirSync(`${root}scripts/bench`)
  .filter(file => file.endsWith('.mjs'))
  .map(file => file.slice(0, -'.mjs'.length));
const asked = process.argv.slice(2);
if (asked.some(name => !all.includes(name))) {
  console.error(`The measurements are: ${all.join(', ')}`);
  process.exit(1);
}

requirePackages();
if (!isBuilt() && build() !== 0) process.exit(1);

const folder = mkdtempSync(join(tmpdir(), 'bench-'));
/**
 * Handed to the scripts as their environment; the figures are read back from the same path below.
 */
const env = {
  ...process.env,
  BENCH_SITE: join(folder, 'site'),
  BENCH_FIGURES: join(folder, 'figures'),
};
/**
 * The filter does the running: it keeps the names whose script ended with a code other than 0, and
 * one failure does not stop the next script.
 */
const failed = (asked.length > 0 ? asked : all).filter(name => {
  console.log(`\n— ${name}`);
  const start = performance.now();
  const code = run(process.execPath, [`scripts/bench/${name}.mjs`], { env });
  console.log(`(took ${Math.round((performance.now() - start) / 1000)} s)`);
  return code !== 0;
});
// Has to come before the folder is removed, since the figures lie in it.
console.log(`\n${goalTable(readFigures(env.BENCH_FIGURES), { everyGoal: asked.length === 0 })}`);
rmSync(folder, { recursive: true, force: true });

if (failed.length > 0) console.error(`\nFailed, and not in the table: ${failed.join(', ')}`);
process.exitCode = failed.length;
