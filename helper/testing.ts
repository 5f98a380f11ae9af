/*
 * Starts a real helper for a test and gives the test ways to talk to it over HTTP. tryToStart
 * hands back whatever startHelper answers, so a test can look at a refused start too; aHelper
 * builds on it and throws instead. The request functions of aHelper all end in call, which plays a
 * device by choosing the address it sends from. Folders and running helpers are cleared away
 * through onTestFinished, so call these functions while a test runs.
 */
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { type IncomingMessage, request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { onTestFinished } from 'vitest';
import { HelperWindow } from './helper-window.ts';
import { startHelper } from './start-helper.ts';

/* For tests: a real helper in this process. Other addresses of the loopback network play the phones. */

export const [LAPTOP, PHONE, OTHER_PHONE] = ['127.0.0.1', '127.0.0.5', '127.0.0.6'];
export const APP_ORIGIN = 'https://club.example.org';

const PAGE = { script: 'start()', style: 'p{}' };

interface CallOptions {
  from?: string;
  headers?: Record<string, string | undefined>;
  body?: string;
}

export function aFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'lumbrel-helper-'));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

export async function tryToStart(ports: number[], folder = aFolder(), said: string[] = []) {
  const started = await startHelper({
    ports,
    folder,
    listenOn: LAPTOP,
    version: '1.2.3',
    pages: { remote: PAGE, bridge: PAGE, probe: PAGE },
    lan: () => ['192.168.1.20'],
    appOrigins: () => [APP_ORIGIN],
    window: new HelperWindow(line => said.push(line)),
  });
  // Only a start that succeeded has something to stop.
  if (started.ok) onTestFinished(started.stop);
  return started;
}

export async function aHelper(folder = aFolder()) {
  const said: string[] = [];
  // Port 0 lets the system pick a free one, so the real port is read from the result.
  const started = await tryToStart([0], folder, said);
  if (!started.ok) throw new Error(started.error);
  const { port, stop } = started;

  /** `call('GET /api/hello')`, as the hosted application on the laptop unless the options differ. */
  async function call(line: string, { from = LAPTOP, headers, body }: CallOptions = {}) {
    const [method, path] = line.split(' ');
    // An empty value drops a header: { origin: undefined } sends the request without an origin.
    const given = Object.entries({ origin: APP_ORIGIN, ...headers }).filter(([, value]) => value);
    // localAddress is what makes the helper see a phone instead of the laptop.
    const target = { host: LAPTOP, port, localAddress: from, method, path, agent: false };
    const sent = request({
      ...target,
      headers: { connection: 'keep-alive', ...Object.fromEntries(given) },
    });
    // once rejects if the request emits an error first, so a refused connection fails the call
    // instead of hanging.
    const [answer] = (await once(sent.end(body), 'response')) as [IncomingMessage];
    return { status: answer.statusCode, headers: answer.headers, text: await text(answer) };
  }

  const post = (box: string, id: string, body: string, { from, headers }: CallOptions = {}) =>
    call(`POST /api/${box}`, {
      from,
      body,
      headers: { 'content-type': 'text/plain', 'x-pack-id': id, ...headers },
    });

  const json = async (line: string) => JSON.parse((await call(line)).text);
  // Sorted, so that a test can compare without relying on the order in the answer.
  const ids = async (box: string): Promise<string[]> =>
    (await json(`GET /api/${box}`)).packs.map((pack: { id: string }) => pack.id).sort();

  return { port, folder, said, stop, call, post, json, ids };
}
