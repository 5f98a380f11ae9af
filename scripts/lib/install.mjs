import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdtempSync, readFileSync, rmdirSync, rmSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import util from 'node:util';

export const root = fileURLToPath(new URL('../../', import.meta.url));

const lockFile = `${root}package-lock.json`;
const stampFile = `${root}node_modules/.installed`;
/** Each may belong to somebody else, who ran a command as administrator. */
const WRITTEN_FOLDERS = ['', 'node_modules/', 'dist/', '.vite/'];
/** By itself npm waits 70 seconds without a network, and a quarter of an hour on a Wi-Fi without internet. */
const PATIENCE = ['--fetch-retry-mintimeout=1000', '--fetch-retry-maxtimeout=5000'];
const LITTLE_PATIENCE = [...PATIENCE, '--fetch-retries=1', '--fetch-timeout=10000'];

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
 * Installs the packages when the lock file names others than those installed: a club's laptop has no
 * network on most days. Gives the sentence that says what a build lacks, or null when all is there.
 * It is urgent when an earlier build can do the work.
 */
export function installPackages({ isUrgent = false } = {}) {
  // The bundler needs it; it came with Node.js 20.12.
  if (!('styleText' in util)) {
    return `Node.js 20.19 or newer is needed, and this is ${process.versions.node}. Get it from https://nodejs.org.`;
  }
  const closed = WRITTEN_FOLDERS.map(name => root + name).find(folder => !takesFiles(folder));
  if (closed) {
    return `Nothing can be written into ${closed}. Free some space, or copy the project into a folder of your own.`;
  }
  const wanted = createHash('sha256').update(readFileSync(lockFile)).digest('hex');
  const installed = existsSync(stampFile) ? readFileSync(stampFile, 'utf8') : null;
  if (installed === wanted) return null;
  console.log('Installing the packages…');
  // Half an installation must not pass for a whole one.
  rmSync(stampFile, { force: true });
  // "ci" begins by deleting every package; "install" puts the old ones back when it fails.
  const way = installed ? ['install', '--no-save'] : ['ci'];
  const patience = isUrgent ? LITTLE_PATIENCE : PATIENCE;
  const isDone = run('npm', [...way, '--no-audit', '--no-fund', '--silent', ...patience]) === 0;
  if (isDone || installed) writeFileSync(stampFile, isDone ? wanted : installed);
  return isDone
    ? null
    : 'The packages could not be installed. Connect to the internet and try again. If you are connected, "npm install" says what is wrong.';
}

/** For a command that can do nothing without the packages. */
export function requirePackages() {
  const problem = installPackages();
  if (!problem) return;
  console.error(problem);
  process.exit(1);
}

/** Tried out, because the rights that a folder shows say little on Windows and for administrators. */
function takesFiles(folder) {
  try {
    rmdirSync(mkdtempSync(`${folder}.try-`));
    return true;
  } catch (error) {
    return error.code === 'ENOENT';
  }
}
