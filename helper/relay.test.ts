/*
 * Drives the relay of a running helper through real sockets, with laptop and phones told apart by
 * the local address they connect from. `aRoom` opens a room and gives out `join`, which resolves
 * once a socket is open. The relay turns callers away only after that, so its refusals are read
 * from `closeCode`, while an upgrade that is refused makes `join` itself fail.
 */
import { once } from 'node:events';
import { afterEach, expect, test, vi } from 'vitest';
import { type ClientOptions, WebSocket } from 'ws';
import { parseRoomLink, roomLink } from '../src/rules/devices/helper/phone-links.ts';
import { helperSocketUrl, type LinkRole } from '../src/rules/devices/remote/relay.ts';
import { PING_MS } from './relay.ts';
import { aHelper, LAPTOP, OTHER_PHONE, PHONE } from './testing.ts';

afterEach(() => void vi.useRealTimers());

const NO_SCREEN = '{"x":"no-screen"}';

async function aRoom() {
  const helper = await aHelper();
  const room = await helper.json('POST /api/room');
  async function join(role: LinkRole, options: ClientOptions & { key?: string } = {}) {
    const { key = room[`${role}_key`], ...rest } = options;
    const url = helperSocketUrl(`http://${LAPTOP}:${room.port}`, room.room, role, key)!;
    const socket = new WebSocket(url, { localAddress: role === 'phone' ? PHONE : LAPTOP, ...rest });
    const heard: string[] = [];
    // Listens before the wait for `open`, because the relay may send or close at once.
    socket.on('message', frame => heard.push(String(frame)));
    const closeCode = new Promise(resolve => socket.on('close', resolve));
    await once(socket, 'open');
    // Compares everything heard since joining, so later checks name the earlier frames again.
    const hears = (...frames: string[]) => expect.poll(() => heard).toEqual(frames);
    return { socket, closeCode, hears };
  }
  return { ...helper, room, join };
}

test('frames pass unchanged and in order; those too long and those not text are dropped', async () => {
  const { join, room, said } = await aRoom();
  expect(parseRoomLink(roomLink(LAPTOP, room.port, room.room, room.phone_key, null))).toBeTruthy();
  const [screen, phone] = [await join('screen'), await join('phone')];
  // 'ọ' takes 3 bytes in UTF-8, so this is 1365 × 3 + 1 = 4096 bytes in only 1366 characters. One
  // more 'a' is too long, which shows that bytes are counted.
  const full = `${'ọ'.repeat(1365)}a`;
  for (const frame of ['one', `${full}a`, Buffer.from('bytes'), full]) phone.socket.send(frame);
  screen.socket.send('status');
  // Order is kept, so once the last frame is here the two between were dropped and are not merely
  // late.
  await screen.hears('one', full);
  await phone.hears('status');
  expect(said.join()).not.toMatch(new RegExp(`${room.phone_key}|${room.screen_key}`));
});

test('a phone is told when there is no screen, but not when the screen replaces its own socket', async () => {
  const { join } = await aRoom();
  const phone = await join('phone');
  const first = await join('screen');
  const second = await join('screen');
  // A mistaken notice would be sent when the old socket closes, so 'status' must come after that.
  await first.closeCode;
  second.socket.send('status');
  await phone.hears(NO_SCREEN, 'status');
  second.socket.close();
  await phone.hears(NO_SCREEN, 'status', NO_SCREEN);
});

test('a second phone takes over, and the first is no longer obeyed', async () => {
  const { join } = await aRoom();
  const [screen, first] = [await join('screen'), await join('phone')];
  // While paused it does not read that it was replaced, so it can still send, and the relay has to
  // ignore the frame.
  first.socket.pause();
  const second = await join('phone', { localAddress: OTHER_PHONE });
  first.socket.send('from the first');
  first.socket.resume();
  expect(await first.closeCode).toBe(4001);
  second.socket.send('from the second');
  await screen.hears('from the second');
});

test('a newer room ends the old one for both ends and for latecomers', async () => {
  const { join, json } = await aRoom();
  const ends = [await join('screen'), await join('phone')];
  await json('POST /api/room');
  // Comes with the old room's name and key, which no longer match, and so gets the same code as a
  // wrong key.
  ends.push(await join('phone'));
  expect(await Promise.all(ends.map(end => end.closeCode))).toEqual([4003, 4003, 4003]);
});

test('nobody gets in with the wrong key, and only the laptop is the screen', async () => {
  const { join, room } = await aRoom();
  const [screen, phone] = [await join('screen'), await join('phone')];
  // The first key has 16 characters but 48 bytes. Lengths must be compared in bytes, as
  // timingSafeEqual throws when they differ. The last intruder has the right key but is not on the
  // laptop.
  const intruders = [
    await join('phone', { key: 'ọ'.repeat(16) }),
    await join('screen', { key: room.phone_key }),
    await join('screen', { localAddress: OTHER_PHONE }),
  ];
  expect(await Promise.all(intruders.map(end => end.closeCode))).toEqual([4003, 4003, 4003]);
  await expect(join('phone', { headers: { host: 'games.example' } })).rejects.toThrow('403');
  phone.socket.send('still here');
  await screen.hears('still here');
});

test('ten wrong keys block a peer for a minute, but a foreign page cannot block the screen', async () => {
  // Only the clock of the rate limit is faked; sockets and polling need real timers.
  vi.useFakeTimers({ toFake: ['performance'] });
  const { join } = await aRoom();
  for (let n = 0; n < 10; n += 1) {
    await join('phone', { key: 'guess' });
    await join('screen', { key: 'guess', origin: 'https://games.example' });
  }
  // Shares its address with the foreign page, whose wrong keys are counted under another name.
  const screen = await join('screen');
  // The right key does not help, because the limit is checked first. This attempt is not counted
  // and does not lengthen the rest.
  expect(await (await join('phone')).closeCode).toBe(1013);
  vi.advanceTimersByTime(60_000);
  (await join('phone')).socket.send('hello');
  await screen.hears('hello');
});

test('a phone that has fallen asleep is dropped, and a screen that answers stays', async () => {
  // Must come before `join`, since each socket gets its ping interval when it joins.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const { join } = await aRoom();
  const [screen, phone] = [await join('screen'), await join('phone', { autoPong: false })];
  const pinged = once(screen.socket, 'ping');
  vi.advanceTimersByTime(PING_MS);
  await pinged;
  // It travels behind the screen's answer to the ping.
  screen.socket.send('status');
  // Once this has arrived, the relay has also handled the screen's pong, so the next round spares
  // the screen.
  await once(phone.socket, 'message');
  vi.advanceTimersByTime(PING_MS);
  // The relay terminates the socket without a close frame, which the other end sees as 1006.
  expect(await phone.closeCode).toBe(1006);
  (await join('phone')).socket.send('awake');
  expect(String((await once(screen.socket, 'message'))[0])).toBe('awake');
});
