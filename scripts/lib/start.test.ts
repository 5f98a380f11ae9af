/*
 * Starts the real start script as a child process in a small made-up project and watches what it
 * prints, which page it serves and how it ends. Each test first lays out builds or obstacles, then
 * calls `start`, which returns as soon as the child serves or has closed.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { cpSync, existsSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { buildInputs } from './build-inputs.mjs';
import { listen } from './server.mjs';

const SCRIPTS = fileURLToPath(new URL('..', import.meta.url));
const PAGE = 'the entry page';
/**
 * npm is sent here instead of to its registry, so the installation fails with or without a
 * network.
 */
const NO_NETWORK = 'http://127.0.0.1:9/';

let project: string;

/** A project whose new version wants a package that only the internet has. */
beforeEach(() => {
  project = mkdtempSync(join(tmpdir(), 'lumbrel-start-'));
  onTestFinished(() => rmSync(project, { recursive: true, force: true }));
  // The scripts find the project's root from their own place, so the copies work on this folder
  // and not on the real project.
  cpSync(join(SCRIPTS, 'start.mjs'), join(project, 'scripts/start.mjs'));
  cpSync(join(SCRIPTS, 'lib'), join(project, 'scripts/lib'), { recursive: true });
  const dependencies = { kept: '1.0.0', wanted: '1.0.0' };
  const packages = {
    '': { dependencies },
    'node_modules/kept': { version: '1.0.0' },
    'node_modules/wanted': { version: '1.0.0' },
  };
  write('package.json', JSON.stringify({ type: 'module', dependencies }));
  write('package-lock.json', JSON.stringify({ lockfileVersion: 3, requires: true, packages }));
  write('node_modules/kept/package.json', '{"name":"kept","version":"1.0.0"}');
  // This differs from the lock file's hash, so an installation is due. Since it exists, npm runs
  // "install" and not "ci", which would delete `kept`.
  write('node_modules/.installed', 'the lock file before');
});

function write(name: string, text: string): void {
  mkdirSync(join(project, name, '..'), { recursive: true });
  writeFileSync(join(project, name), text);
}

function putBuild(folder: string, page = PAGE): void {
  // The list always states the full page's 14 characters, so that a shorter `page` looks like a
  // file cut short.
  const files = [{ url: 'index.html', size: PAGE.length }];
  write(`${folder}/index.html`, page);
  // A line that starts with # is skipped by the header parser, so `_headers` holds no rules.
  for (const name of ['sw.js', '404.html', '_headers']) write(`${folder}/${name}`, '# none');
  write(`${folder}/version.json`, JSON.stringify({ files }));
}

/** Until it serves or ends. */
async function start(): Promise<{ said: string; page: string | null; exitCode: number | null }> {
  // Opened and closed only to learn a free port. PORT=0 would not do: the start script takes 0 for
  // unset and uses its usual port.
  const other = createServer();
  const address = await listen(other, 0);
  await new Promise(closed => other.close(closed));
  const env = {
    ...process.env,
    PORT: new URL(address).port,
    npm_config_registry: NO_NETWORK,
    npm_config_cache: join(project, 'npm-cache'),
    npm_config_fetch_retries: '0',
  };
  const child: ChildProcess = spawn(process.execPath, ['scripts/start.mjs'], { cwd: project, env });
  onTestFinished(() => void child.kill());
  // Output comes in pieces of any length, so the mark is sought in all that was said so far. It
  // stands in the last line of the message, which is printed once the server listens.
  let said = '';
  const ready = new Promise<void>(resolve => {
    for (const stream of [child.stdout, child.stderr]) {
      stream?.on('data', text => {
        said += text;
        if (said.includes('Ctrl+C')) resolve();
      });
    }
  });
  await Promise.race([ready, once(child, 'close')]);
  // No exit code means that the child still runs and can be asked for its page.
  const page = child.exitCode === null ? await (await fetch(address)).text() : null;
  return { said, page, exitCode: child.exitCode };
}

test('a new version without the internet leaves the one before running, and its packages in place', async () => {
  putBuild('dist');
  const { said, page } = await start();
  expect(page).toBe(PAGE);
  expect(said).toContain('The new version has to wait. The packages could not be installed.');
  expect(existsSync(join(project, 'node_modules/kept/package.json'))).toBe(true);
});

test('a build runs at once where its sources are gone or closed', async () => {
  putBuild('dist');
  // The record has one line more than the inputs found now, as if a source had been there at build
  // time and is gone.
  const inputs = [...buildInputs(project, process.env), 'src as it was then'];
  write('.vite/built-with', inputs.join('\n'));
  const { said, page } = await start();
  expect(page).toBe(PAGE);
  expect(said).not.toContain('Installing');
});

test('a build that a full disk has cut short gives way to the copy of the one before', async () => {
  // Here index.html has 6 of its 14 characters, while the copy is whole.
  putBuild('dist', 'the en');
  putBuild('.vite/last-build');
  expect((await start()).page).toBe(PAGE);
});

// Neither case has a build to fall back on, so the problem itself is the last thing said. In the
// second, `dist` is a file, so nothing can be created below it, whatever rights the user has, and
// the start ends before npm is tried.
test.each([
  [
    'without the internet',
    () => {},
    /^Installing the packages…\n\nThe packages could .* Connect to the internet .*\n$/,
  ],
  [
    'in a closed folder',
    () => write('dist', ''),
    /^\nNothing can be written into .*dist\/\. .*\n$/,
  ],
])('the first start %s ends with what is missing', async (_, prepare, last) => {
  prepare();
  const { said, exitCode } = await start();
  expect(exitCode).toBe(1);
  expect(said).toMatch(last);
});
