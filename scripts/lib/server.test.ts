/*
 * Runs the real server on a temporary folder and asks it over HTTP, once with addresses that must
 * not be found, once while files vanish, and twice with its port already taken. Each test gets its
 * own folder and server.
 */
import { cpSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, get, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { listen } from './server.mjs';
import { startServer } from './start-server.mjs';

let folder: string;
let server: Server;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'lumbrel-server-'));
  // These must be there before the start: the server reads `_headers` and `404.html` once, when it
  // is made.
  for (const name of ['_headers', '404.html', 'manifest.webmanifest']) {
    cpSync(new URL(`../../public/${name}`, import.meta.url), join(folder, name));
  }
  writeFileSync(join(folder, 'index.html'), 'the entry page');
  // Port 0 takes any free port, so the tests never meet a running application; `portOf` finds out
  // which.
  server = (await startServer(folder, 0)).server!;
});

afterEach(() => {
  server.close();
  rmSync(folder, { recursive: true });
});

const portOf = (running: Server) => (running.address() as AddressInfo).port;

/** Sends the path as it stands; `fetch` would tidy it first. */
function ask(path: string): Promise<{ status?: number; body: string }> {
  return new Promise((resolve, reject) => {
    get({ host: '127.0.0.1', port: portOf(server), path, agent: false }, async answer => {
      resolve({ status: answer.statusCode, body: await text(answer) });
    }).on('error', reject);
  });
}

// Each address fails at another point: a doubled slash, a file used as a folder, a null byte, a
// broken escape, a way out of the folder, the hidden `_headers`, no leading slash, a name too
// long. The request afterwards shows that no error ended the server.
test.each([
  '//',
  '//index.html',
  '/index.html/',
  '/index.html/x',
  '/%00',
  '/%E0%A4%A',
  '/..%2F..%2Fetc%2Fpasswd',
  '/%5Fheaders',
  '*',
  `/${'a'.repeat(300)}`,
])('the address %s is not found, and the server goes on', async path => {
  const { status, body } = await ask(path);
  expect(status).toBe(404);
  expect(body).toContain('Page not found');
  expect(await ask('/?from=link')).toEqual({ status: 200, body: 'the entry page' });
});

test('the server outlives a new build, which empties its folder for a moment', async () => {
  for (const name of ['index.html', '404.html']) rmSync(join(folder, name));
  // The page is looked up anew for each request, but the not-found text is kept in memory, so this
  // answer needs no 404.html.
  expect((await ask('/')).status).toBe(404);
  writeFileSync(join(folder, 'index.html'), 'the new entry page');
  expect((await ask('/')).body).toBe('the new entry page');
});

test('a second start points to the first and takes no other port', async () => {
  // The second start finds the port taken and asks there for manifest.webmanifest, which is why
  // that file is copied too.
  const second = await startServer(folder, portOf(server));
  expect(second).toMatchObject({ ok: true, server: null });
  expect(second.message).toContain(
    `already running in another window: http://127.0.0.1:${portOf(server)}/`,
  );
});

test('a port that another program holds stops the start', async () => {
  const other = createServer((_request, response) => response.end('{"name":"Something else"}'));
  await listen(other, 0);
  const start = await startServer(folder, portOf(other));
  // Taken before `close`, after which the server has no port to tell.
  const address = `http://127.0.0.1:${portOf(other)}/`;
  other.close();
  expect(start).toMatchObject({ ok: false, server: null });
  expect(start.message).toContain(`The club's records belong to ${address}`);
});
