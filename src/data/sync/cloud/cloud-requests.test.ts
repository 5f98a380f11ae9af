/*
 * Checks how chunk size, uploads, listings and downloads cope with a sync server that answers
 * well, badly or not at all. Requests go to a `SyncServer` object in place of the network, and
 * `server.interfere` can put another answer in place of its own. Waits between tries are written
 * down, not slept.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { sha256Hex } from '../../../base/sha256.ts';
import { answer, cutLine, SYNC_CONFIG, SyncServer } from '../../../testing/sync/sync-server.ts';
import type { CloudLine } from './cloud-line.ts';
import { downloadBundle, fetchChunkSize, listBundles, uploadBundle } from './cloud-requests.ts';

const FOLDER = 'f'.repeat(64);
/**
 * In chunks of 1000 this makes pieces of 1000, 1000 and 500 bytes. As 1000 is no multiple of 251,
 * the pieces start with different values, and one in the wrong place would show.
 */
const BYTES = Uint8Array.from({ length: 2500 }, (_, index) => index % 251);

let server: SyncServer;
let line: CloudLine;
let waits: number[];

beforeEach(() => {
  server = new SyncServer();
  waits = [];
  line = { ...SYNC_CONFIG, request: server.fetch, sleep: async ms => void waits.push(ms) };
});

/**
 * `received` is what the device believes the server has. Above 0 it makes the upload ask for the
 * status first.
 */
async function upload(received = 0): Promise<number> {
  const sha256 = await sha256Hex(BYTES);
  const names = { bundle_id: 'bundle-1', cohort_hash: FOLDER, device: 'a', created_at: '07:00' };
  return uploadBundle(
    line,
    { ...names, size: 2500, sha256, received },
    BYTES,
    1000,
    async () => {},
  );
}

/**
 * With the first 1000 bytes held, the first request asks for bytes 1000 to 1999.
 */
async function download(held = [BYTES.slice(0, 1000)]) {
  const info = await server.hold(FOLDER, 'a', '07:00', BYTES);
  return downloadBundle(line, { cohort_hash: FOLDER, info }, held, 1000, async () => {});
}

/**
 * Requests without an offset, such as a status query, show up as null.
 */
const offsets = () => server.requests.map(({ url }) => new URL(url).searchParams.get('offset'));
/**
 * Header and body are set apart from each other, so a test can make them disagree.
 */
const range = (text: string, length: number) =>
  new Response(BYTES.slice(1000, 1000 + length), {
    status: 206,
    headers: { 'Content-Range': `bytes ${text}` },
  });

test("a chunk is the server's largest, but never above 256 KiB", async () => {
  expect(await fetchChunkSize(line)).toBe(1000);
  server.maxChunk = 1_000_000;
  expect(await fetchChunkSize(line)).toBe(262_144);
});

test.each([
  ['a Wi-Fi login page', () => new Response('<h1>Sign in</h1>'), 'UNSUPPORTED', []],
  [
    'another protocol',
    () => answer(200, { protocol: 2, max_chunk: 1, max_bundle: 1 }),
    'UNSUPPORTED',
    [],
  ],
  ['a refused token', () => answer(403), 'AUTH', []],
  ['a wrong path', () => answer(404), 'SERVER: 404', []],
  ['a busy server', () => answer(429), 'NETWORK', [1000, 3000]],
  ['a dead line', cutLine, 'NETWORK', [1000, 3000]],
])('%s is told apart', async (_, interfere, message, expectedWaits) => {
  server.interfere = interfere;
  await expect(fetchChunkSize(line)).rejects.toMatchObject({ message });
  // No waits means that the first answer was final; two waits mean three tries.
  expect(waits).toEqual(expectedWaits);
});

test('a chunk whose answer is lost is not stored twice', async () => {
  line = {
    ...line,
    async request(url, init) {
      const response = await server.fetch(url, init);
      // The server has already stored the chunk at this point, and just its answer is lost.
      return server.requests.length === 2 ? cutLine() : response;
    },
  };
  expect(await upload()).toBe(0);
  // The second 1000 is the repeated chunk.
  expect(offsets()).toEqual(['0', '1000', '1000', '2000']);
  expect(server.files.get('bundle-1')?.bytes).toEqual(BYTES);
  expect(server.requests[0]?.url).toMatch(
    /\?offset=0&size=2500&sha256=\w+&device=a&created=07%3A00$/,
  );
});

test('a server that never answers is given up, a slow line with a piece of a file much later', async () => {
  const limits: number[] = [];
  const timeout = vi.spyOn(AbortSignal, 'timeout').mockImplementation(ms => {
    // An aborted signal makes every try fail at once, so the test need not wait for the real
    // limits.
    limits.push(ms);
    return AbortSignal.abort();
  });
  onTestFinished(() => timeout.mockRestore());
  const request = (_: string, { signal }: RequestInit) =>
    new Promise<never>((_, refuse) => {
      if (signal?.aborted) refuse(signal.reason);
    });
  line = { ...line, request };
  await expect(fetchChunkSize(line)).rejects.toThrow('NETWORK');
  await expect(upload()).rejects.toThrow('NETWORK');
  await expect(download()).rejects.toThrow('NETWORK');
  // The first three limits belong to the three tries for the chunk size, the rest to pieces of a
  // file.
  expect(new Set(limits.slice(0, 3))).toEqual(new Set([60_000]));
  expect(new Set(limits.slice(3))).toEqual(new Set([600_000]));
});

test('the server says where an upload goes on: from the start, or not at all', async () => {
  expect(await upload(2000)).toBe(0);
  expect(await upload(2000)).toBe(2500);
  // The first null is a status query that found nothing, so three chunks follow. The last one
  // found the whole file, so nothing more is sent.
  expect(offsets()).toEqual([null, '0', '1000', '2000', null]);
});

// The last column counts requests. 20 is the cap on rounds, 4 * 3 + 8 for three chunks; 3 is one
// call with its retries; 2 is the first try and the one restart after a wrong checksum.
test.each([
  [202, { received: 0 }, 'SERVER: upload did not finish', 20],
  [202, { received: 2500 }, 'NETWORK', 3],
  [409, { error: 'OFFSET', received: 2501 }, 'SERVER: CONFLICT', 1],
  [422, { error: 'CHECKSUM' }, 'CHECKSUM', 2],
  [413, {}, 'TOO_LARGE', 1],
])('an upload that always gets %i %j ends as %s', async (status, body, message, requests) => {
  server.interfere = () => answer(status, body);
  await expect(upload()).rejects.toMatchObject({ message });
  expect(server.requests).toHaveLength(requests);
});

test('a listing is read to its last page, and its cursor outlasts an empty one', async () => {
  // Five files at two a page take three pages.
  server.pageSize = 2;
  for (const device of 'abcde') await server.hold(FOLDER, device, '07:00', BYTES);
  const { bundles, next } = await listBundles(line, FOLDER, null);
  expect(bundles.map(({ device }) => device).join('')).toBe('abcde');
  expect(await listBundles(line, FOLDER, next)).toEqual({ bundles: [], next });
});

test.each([
  ['a shorter range', () => range('1000-1009/2500', 10)],
  ['the whole file', () => new Response(BYTES)],
])('a download takes %s in place of what it asked for', async (_, first) => {
  // Just the first answer is replaced. After the ten bytes the download goes on at 1010; the whole
  // file replaces the piece that was held.
  server.interfere = () => (server.requests.length === 1 ? first() : undefined);
  expect(await download()).toEqual(BYTES);
});

// The 2500 zero bytes have the right length, so nothing but the final checksum can tell them from
// the file.
test.each([
  ['another start', () => range('0-999/2500', 1000), 'NETWORK'],
  ['another total', () => range('1000-1999/2600', 1000), 'NETWORK'],
  ['a cut body', () => range('1000-1999/2500', 999), 'NETWORK'],
  ['a login page', () => new Response('Sign in'), 'NETWORK'],
  ['a removed file', () => answer(410), 'GONE'],
  ['other bytes', () => new Response(new Uint8Array(2500)), 'CHECKSUM'],
])('a download refuses %s', async (_, interfere, message) => {
  server.interfere = interfere;
  await expect(download()).rejects.toMatchObject({ message });
});
