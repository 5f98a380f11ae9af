// Runs every measurement in scripts/bench, one after the other, on this machine: npm run bench
import { readdirSync } from 'node:fs';
import { build, isBuilt } from './lib/build.mjs';
import { installPackages, root, run } from './lib/install.mjs';

installPackages();
if (!isBuilt() && build() !== 0) process.exit(1);
const names = readdirSync(`${root}scripts/bench`).filter(name => name.endsWith('.mjs'));
const failed = names.filter(name => {
  console.log(`\n— ${name}`);
  return run(process.execPath, [`scripts/bench/${name}`]) !== 0;
});
if (failed.length > 0) console.error(`\nNot measured: ${failed.join(', ')}`);
process.exitCode = failed.length;
