import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('../../', import.meta.url));

const lockFile = `${root}package-lock.json`;
const stampFile = `${root}node_modules/.installed`;

/** Runs a command in the project's folder, its output shown as it comes, and gives its exit code. */
export function run(command, args, options = {}) {
  const result = spawnSync(command, args, {
    cwd: root,
    stdio: 'inherit',
    // npm is a script on Windows, which only a shell can start.
    shell: process.platform === 'win32' && command === 'npm',
    ...options,
  });
  return result.status ?? 1;
}

/** Runs a package's own program with this Node, so that no shell and no PATH is needed. */
export function runPackage(script, args, options) {
  return run(process.execPath, [`${root}node_modules/${script}`, ...args], options);
}

/**
 * Installs the packages when the lock file names others than those installed.
 * A club's laptop has no network on most days: nothing is asked of it without need.
 */
export function installPackages() {
  const wanted = createHash('sha256').update(readFileSync(lockFile)).digest('hex');
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === wanted) return;
  console.log('Installing the packages…');
  if (run('npm', ['ci', '--no-audit', '--no-fund']) !== 0) {
    console.error('The packages could not be installed. Connect to the internet and try again.');
    process.exit(1);
  }
  writeFileSync(stampFile, wanted);
}
