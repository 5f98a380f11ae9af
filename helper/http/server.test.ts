/*
 * Runs whole helpers against real sockets and folders, and checks what a caller gets back, what
 * stays on disk and what the window says. Requests come from the laptop's side unless `from` names
 * a phone's address, and that peer address decides much of what is allowed. Tests about time fake
 * one clock only, so that the network goes on as usual. A helper started on the folder of an
 * earlier one stands for a restart.
 */
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { mkdirSync, readdirSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { type AddressInfo, connect, createServer } from 'node:net';
import { join } from 'node:path';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { parsePackList } from '../../src/rules/devices/packs/phone-packs.ts';
import { ARRIVING_FILE } from '../packs/inbox.ts';
import {
  APP_ORIGIN,
  aFolder,
  aHelper,
  LAPTOP,
  OTHER_PHONE,
  PHONE,
  tryToStart,
} from '../testing.ts';

afterEach(() => void vi.useRealTimers());

const from = PHONE;
/**
 * Repeats the inbox's own naming, so that a test can lay packs on disk before a helper opens the
 * folder.
 */
const fileOf = (folder: string, id: string) =>
  join(folder, 'inbox', `${Buffer.from(id).toString('hex')}.pack`);

test('a pack waits unchanged, over a restart and for weeks, until the laptop deletes it', async () => {
  const first = await aHelper();
  // 1,572,864 bytes divide evenly by 3, so Base64 makes 1,572,864 / 3 × 4 = 2,097,152 characters
  // of them. One character more is refused with 413 in a later test.
  const pack = randomBytes(1_572_864).toString('base64');
  await first.post('inbox', 'con', 'QQ==', { from });
  expect((await first.post('inbox', 'con', pack, { from })).status).toBe(201);
  // The two ids differ only in case. Their files are `636f6e.pack` and `434f4e.pack`, so they stay
  // apart on a disk that ignores case, and neither has the name `con`.
  await first.post('inbox', 'CON', 'Qg==', { from });
  const list = await first.json('GET /api/inbox');
  expect(parsePackList(list)?.find(({ id }) => id === 'con')?.bytes).toBe(2_097_152);
  await first.stop();
  // Stands for a write that was cut short. The name does not fit the pattern of hexadecimal digits
  // and `.pack`, so the next helper must not list it.
  writeFileSync(join(first.folder, 'inbox', ARRIVING_FILE), 'half a pa');

  // Thirty days pass for `Date` alone. The list must still be equal, times included, because the
  // inbox takes them from the files and has no age limit.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 30 * 86_400_000 });
  const { call, json, ids } = await aHelper(first.folder);
  expect(await json('GET /api/inbox')).toEqual(list);
  // Comparing first keeps two million characters out of the message when this fails.
  expect((await call('GET /api/inbox/con')).text === pack).toBe(true);
  const statuses = [];
  for (const line of ['DELETE', 'DELETE', 'GET']) {
    statuses.push((await call(`${line} /api/inbox/con`)).status);
  }
  // The second DELETE finds nothing and says so with 404. `CON` must survive the deletion of
  // `con`.
  expect([statuses, await ids('inbox')]).toEqual([[204, 404, 404], ['CON']]);
  // Another helper on the same folder shows that the deletion reached the disk and not just the
  // list in memory.
  expect(await (await aHelper(first.folder)).ids('inbox')).toEqual(['CON']);
});

test("the children's list and the probe code end after a day", async () => {
  const { call, post, json, ids } = await aHelper();
  await post('outbox', 'laptop-roster', 'QQ==');
  await call('POST /api/probe', { from, body: 'abcDEF2345' });
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 23 * 3_600_000 });
  expect((await call('GET /api/outbox/laptop-roster', { from })).text).toBe('QQ==');
  expect((await json('GET /api/probe')).token).toBe('abcDEF2345');
  // 23 hours and one more make the full day. The moments that passed before the clock was faked
  // only add to the age, so the text must be gone at exactly 24 hours too.
  vi.setSystemTime(Date.now() + 3_600_000);
  expect([await ids('outbox'), (await json('GET /api/probe')).token]).toEqual([[], null]);
});

test('what is no pack is refused on the way in', async () => {
  const { call, post, ids, folder } = await aHelper();
  // `Promise.all` keeps the order of the calls, so each status below belongs to the call in the
  // same place. `%2F` is not decoded when the path is split: the whole of `..%2F..%2Fsecret`
  // counts as one id and is refused as such.
  const answers = await Promise.all([
    post('inbox', '../../etc', 'QQ=='),
    post('inbox', 'x'.repeat(65), 'QQ=='),
    post('inbox', '', 'QQ=='),
    post('inbox', 'a', ''),
    post('inbox', 'a', '<script>'),
    post('inbox', 'a', 'QQ==', { headers: { 'content-type': 'text/html' } }),
    call('GET /api/inbox/..%2F..%2Fsecret'),
    post('inbox', 'a', 'A'.repeat(2_097_153)),
  ]);
  expect(answers.map(({ status }) => status)).toEqual([400, 400, 400, 400, 400, 400, 400, 413]);
  // The folder is read as well as the list, because a leftover `arriving.part` would show only
  // there.
  expect([await ids('inbox'), readdirSync(join(folder, 'inbox'))]).toEqual([[], []]);
});

// Each row reaches one limit exactly: 200 packs, or 50 × 2,000,000 = 100,000,000 bytes. In the
// second row the four bytes of a new pack are already too many.
test.each([
  { count: 200, size: 4 },
  { count: 50, size: 2_000_000 },
])('with $count packs of $size bytes a new one is refused and no old one goes', async full => {
  const folder = aFolder();
  mkdirSync(join(folder, 'inbox'));
  for (let n = 0; n < full.count; n += 1) {
    writeFileSync(fileOf(folder, `p${n}`), '');
    // Stretches the empty file to its size without writing any content. The inbox asks only for
    // the size when it opens, so this is enough to fill it.
    truncateSync(fileOf(folder, `p${n}`), full.size);
  }
  const { post, ids } = await aHelper(folder);
  expect((await post('inbox', 'new', 'QQ==', { from })).status).toBe(507);
  // A pack that replaces its own older copy is measured against the others only: 199 packs in the
  // first row, 98,000,000 bytes in the second. So it fits.
  expect((await post('inbox', 'p0', 'QQ==', { from })).status).toBe(201);
  expect((await ids('inbox')).length).toBe(full.count);
});

test('a disk that takes nothing is told to the phone and the window, and costs no older pack', async () => {
  const { call, post, folder, said } = await aHelper();
  await post('inbox', 'a', 'QQ==', { from });
  // A folder under the name of the arriving file makes opening it for writing fail. That happens
  // before the rename, so the older `a` must still be whole.
  const obstacle = join(folder, 'inbox', ARRIVING_FILE);
  mkdirSync(obstacle);
  expect(await post('inbox', 'a', 'Qg==', { from })).toMatchObject({
    status: 507,
    text: 'The laptop could not save the pack. Its disk may be full.',
  });
  expect(said.at(-1)).toContain('Its disk may be full.');
  expect((await call('GET /api/inbox/a')).text).toBe('QQ==');
  rmSync(obstacle, { recursive: true });
  // The inbox works in turns, and one that failed must not hold up the next.
  expect((await post('inbox', 'b', 'Qg==', { from })).status).toBe(201);
});

const LAPTOP_CALLS = [
  'GET /api/hello',
  'POST /api/room',
  'GET /api/inbox',
  'GET /api/inbox/a',
  'DELETE /api/inbox/a',
  'POST /api/outbox',
  'GET /api/probe',
];

test.each([
  ['a stranger on the network', { from }],
  ['a stranger who claims to be the laptop', { from, headers: { host: '127.0.0.1:8765' } }],
  ['a foreign page on the laptop', { headers: { origin: 'https://games.example' } }],
  ['a look-alike of the app', { headers: { origin: `${APP_ORIGIN}.games.example` } }],
  ['a page without an origin of its own', { headers: { origin: 'null' } }],
  ['a foreign name that points here', { headers: { host: 'games.example', origin: undefined } }],
  ['a .local name that points here', { headers: { host: 'x.local', origin: 'http://x.local' } }],
])("%s gets nowhere with the laptop's calls", async (_, who) => {
  const { call, post, ids } = await aHelper();
  await post('inbox', 'a', 'QQ==', { from });
  const pack = { 'content-type': 'text/plain', 'x-pack-id': 'laptop-roster' };
  const headers = { ...pack, ...('headers' in who && who.headers) };
  for (const line of LAPTOP_CALLS) {
    const body = line === 'POST /api/outbox' ? 'QQ==' : undefined;
    // The line is compared along with the status, so a failure names the call that got through.
    expect([line, (await call(line, { ...who, headers, body })).status]).toEqual([line, 403]);
  }
  // The phone's pack is still there and the outbox is empty, so the refused DELETE and POST
  // changed nothing.
  expect([await ids('inbox'), await ids('outbox')]).toEqual([['a'], []]);
});

test('only the application, the helper page and the native shell may leave a pack', async () => {
  const { call, post, port, said } = await aHelper();
  const status = async (headers: Record<string, string | undefined>) =>
    (await post('inbox', 'a', 'QQ==', { from, headers })).status;
  // In order: the helper's own page, a page on localhost at any port, the native shell, a caller
  // with neither origin nor shell header, and a web page that sends the shell header. The last is
  // not taken for native, because its origin begins with `https:`.
  expect([
    await status({ origin: `http://${LAPTOP}:${port}` }),
    await status({ origin: 'http://localhost:4173' }),
    await status({ origin: undefined, 'x-qv-bridge': '1' }),
    await status({ origin: undefined }),
    await status({ origin: 'https://games.example', 'x-qv-bridge': '1' }),
  ]).toEqual([201, 201, 201, 403, 403]);
  expect(said.at(-1)).toContain('Refused a page from https://games.example.');

  expect((await call('OPTIONS /api/inbox')).headers).toMatchObject({
    'access-control-allow-origin': APP_ORIGIN,
    'access-control-allow-headers': 'content-type, x-pack-id, x-qv-bridge',
    vary: 'Origin',
    'cache-control': 'no-store',
  });
  // The refusal comes before the origin is put into a header, so a foreign page gets no permission
  // along with its 403.
  const foreign = await call('OPTIONS /api/inbox', { headers: { origin: 'https://a.example' } });
  expect([foreign.status, foreign.headers['access-control-allow-origin']]).toEqual([
    403,
    undefined,
  ]);
  const asked = async (origin: string) =>
    (await call(`GET /api/app?origin=${encodeURIComponent(origin)}`, { from })).status;
  expect(await Promise.all([APP_ORIGIN, '*', 'https://b.example/?secret'].map(asked))).toEqual([
    204, 403, 403,
  ]);
  expect(said.join()).not.toContain('secret');
});

test('a phone that floods the helper must wait a minute, and others need not', async () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  const { call } = await aHelper();
  const status = async (from: string) =>
    (await call('POST /api/probe', { from, body: 'a' })).status;
  // Thirty is the whole allowance for a minute. The next try from the same address gets 429, while
  // another phone has a count of its own.
  for (let n = 0; n < 30; n += 1) expect(await status(PHONE)).toBe(204);
  expect([await status(PHONE), await status(OTHER_PHONE)]).toEqual([429, 204]);
  vi.advanceTimersByTime(60_000);
  expect(await status(PHONE)).toBe(204);
});

test('garbage and half requests leave the helper running and the inbox empty', async () => {
  const { json, ids, port } = await aHelper();
  // Starts after the request target: each attempt puts its method and path before this and ends
  // the headers with one more line break.
  const head = `HTTP/1.1\r\nHost: ${LAPTOP}\r\nX-Qv-Bridge: 1\r\n`;
  const upgrade = 'Connection: Upgrade\r\nUpgrade: websocket\r\n';
  // Twenty-two letters and `==` are Base64 for 16 bytes, the length that a WebSocket key must
  // have. So these handshakes are not refused for their key.
  const handshake = `${upgrade}Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: ${'A'.repeat(22)}==\r\n`;
  const attempts = [
    randomBytes(70_000),
    'GET / HTTP/1.0\r\n\r\n',
    `GET //%zz[ ${head}\r\n`,
    `GET /${'a'.repeat(70_000)} ${head}\r\n`,
    `CONNECT example.org:443 ${head}\r\n`,
    `GET /ws ${head}${upgrade}\r\n`,
    `GET /elsewhere ${head}${handshake}\r\n`,
    `GET /ws?role=__proto__ ${head}${handshake}\r\n${'\xff'.repeat(99)}`,
    `POST /api/inbox ${head}X-Pack-Id: a\r\nContent-Type: text/plain\r\nContent-Length: 99\r\n\r\nQQ==`,
  ];
  for (const bytes of attempts) {
    const socket = connect({ host: LAPTOP, port, localAddress: PHONE });
    // `resume` throws the answers away, since a socket with unread data would not close. The last
    // attempt promises 99 bytes and ends after four.
    await new Promise(closed => socket.on('close', closed).on('error', closed).resume().end(bytes));
  }
  expect(await json('GET /api/hello')).toEqual({
    app: 'qv-helper',
    version: '1.2.3',
    protocol: 4,
    lan: ['192.168.1.20'],
  });
  expect(await ids('inbox')).toEqual([]);
});

test('the pages run no script but their own, are never framed and keep their opener', async () => {
  const { call } = await aHelper();
  for (const path of ['/bridge?r=1', '/probe', '/remote', '/r/Room2345/?app=x']) {
    const { status, headers } = await call(`GET ${path}`, { from, headers: { origin: undefined } });
    expect([status, headers['cross-origin-opener-policy']]).toEqual([200, undefined]);
    // The semicolon right after the hash shows that the script rule has no second source.
    expect(headers['content-security-policy']).toMatch(
      /script-src 'sha256-[^' ]+';.*frame-ancestors 'none'/,
    );
  }
});

test("it passes over another program's port, but never runs beside another helper", async () => {
  const other = createServer(socket => {
    socket.on('error', () => socket.destroy());
    socket.resume().end('Printer ready');
  }).listen(0, LAPTOP);
  onTestFinished(() => void other.close());
  await once(other, 'listening');
  const taken = (other.address() as AddressInfo).port;
  // The only port offered belongs to a program that does not answer like a helper. With 0 as a
  // second choice the system picks a free port.
  expect(await tryToStart([taken])).toEqual({ ok: false, error: 'NO_FREE_PORT' });
  const first = await tryToStart([taken, 0]);
  if (!first.ok) throw new Error(first.error);
  // Port 0 comes first and would be free, yet the start must fail. So all the ports have to be
  // searched for a running helper before one is used.
  expect(await tryToStart([0, first.port])).toEqual({ ok: false, error: 'ALREADY_RUNNING' });
});
