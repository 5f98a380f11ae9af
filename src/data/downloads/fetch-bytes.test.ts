/*
 * Checks that the time limit counts silence and not the whole download, and that a refusal names
 * its status, with `fetch` stubbed and time-outs moved by hand.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fetchBytes } from './fetch-bytes.ts';

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** A server whose answer comes byte by byte, as the test sends it. */
function aSlowServer() {
  let line!: ReadableStreamDefaultController<Uint8Array>;
  const body = new ReadableStream({
    // Runs inside the constructor, so `line` is set before it is returned.
    start(opened) {
      line = opened;
    },
  });
  vi.stubGlobal('fetch', async (_url: string, { signal }: RequestInit) => {
    // A stub has to pass the abort on itself; without this the stalled read would never settle.
    signal?.addEventListener('abort', () => line.error(signal.reason));
    return new Response(body);
  });
  return line;
}

it('waits for a slow line as long as something keeps coming', async () => {
  const line = aSlowServer();
  const file = fetchBytes('https://example.org/a', 'default');
  for (const byte of [1, 2, 3]) {
    // Three times 29 s make 87 s, far over the limit of 30 s, but no single silence reaches it.
    await vi.advanceTimersByTimeAsync(29_000);
    line.enqueue(Uint8Array.of(byte));
  }
  line.close();
  expect([...(await file)]).toEqual([1, 2, 3]);
});

it('gives up on a line that stalls in the middle of a file', async () => {
  aSlowServer().enqueue(Uint8Array.of(1));
  // Caught before the clock moves, so the rejection is never left unhandled.
  const failure = fetchBytes('https://example.org/a', 'default').catch(String);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await failure).toBe('Error: the server stopped answering');
});

it('names the status of a refusal', async () => {
  vi.stubGlobal('fetch', async () => new Response('gone', { status: 404 }));
  await expect(fetchBytes('https://example.org/a', 'no-cache')).rejects.toThrow('HTTP 404');
});
