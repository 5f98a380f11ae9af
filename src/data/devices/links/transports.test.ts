/*
 * Checks both transports from the outside. The socket tests drive `WsTransport` through a fake
 * socket whose `accept` and `end` play the server's side, with fake timers so that the retry waits
 * cost no real time. `aLink` keeps each socket made and each frame heard, and `shown` turns the
 * link's state, reason and attempt into the word that `linkState` gives. The demo test uses real
 * broadcast channels instead.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { linkState } from '../../../rules/devices/remote/link-state.ts';
import { helperSocketUrl } from '../../../rules/devices/remote/relay.ts';
import { BroadcastTransport } from './broadcast-transport.ts';
import { WsTransport } from './ws-transport.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

class FakeSocket {
  readyState = 0;
  sent: string[] = [];
  closedWith: number | null = null;
  onopen?: () => void;
  onerror?: () => void;
  onclose?: (event: { code: number }) => void;
  onmessage?: (event: { data: unknown }) => void;

  send(frame: string) {
    this.sent.push(frame);
  }

  close(code: number) {
    this.closedWith = code;
  }

  accept() {
    this.readyState = 1;
    this.onopen?.();
  }

  end(code: number) {
    this.readyState = 3;
    this.onclose?.({ code });
  }
}

function aLink() {
  const sockets: FakeSocket[] = [];
  const frames: string[] = [];
  // `push` returns the new length, so that length less one is the index of the socket just added.
  const openSocket = () => sockets[sockets.push(new FakeSocket()) - 1] as unknown as WebSocket;
  const link = new WsTransport({ url: 'ws://helper', openSocket });
  link.onFrame(frame => frames.push(frame));
  const shown = () => linkState({ room: 'r', key: 'k' }, link.state, link.reason, link.attempt);
  return { link, sockets, frames, shown, socket: () => sockets.at(-1)! };
}

test('a lost link tries again after 1, 2, 4 and 4 seconds, and after 1 once it was open again', () => {
  const { link, socket, shown } = aLink();
  link.open();
  // Loses the newest socket, reads the state while the link still waits, then lets the retry fire.
  // The fake clock also moves `Date.now`, so the difference is the exact wait in milliseconds.
  const loseAndWait = () => {
    const from = Date.now();
    socket().end(1006);
    const said = shown();
    vi.advanceTimersToNextTimer();
    return `${said} ${Date.now() - from}`;
  };
  expect([1, 2, 3, 4].map(loseAndWait)).toEqual([
    'RECONNECTING 1000',
    'RECONNECTING 2000',
    'RECONNECTING 4000',
    'STUCK 4000',
  ]);
  socket().accept();
  expect(shown()).toBe('CONNECTED');
  expect(loseAndWait()).toBe('RECONNECTING 1000');
});

test('the late close of a socket that failed does not count against the next one', () => {
  const { link, sockets, socket } = aLink();
  link.open();
  socket().onerror?.();
  vi.advanceTimersToNextTimer();
  socket().accept();
  // Its handlers were taken off when it failed, so even 4001, which otherwise ends a link for
  // good, changes nothing.
  sockets[0]!.end(4001);
  expect([link.state, sockets.length, sockets[0]!.closedWith]).toEqual(['open', 2, 1000]);
});

test.each([
  [4001, 'REPLACED'],
  [4003, 'ROOM_GONE'],
])('close code %i ends the link for good', (code, state) => {
  const { link, sockets, socket, shown } = aLink();
  link.open();
  socket().end(code);
  // Neither a second `open` nor a timer may make another socket.
  link.open();
  vi.runAllTimers();
  expect([shown(), sockets.length]).toEqual([state, 1]);
});

test('a link that is closed while it waits opens no further socket', () => {
  const { link, sockets, socket, shown } = aLink();
  link.open();
  socket().end(1006);
  link.close();
  vi.runAllTimers();
  expect([shown(), sockets.length]).toEqual(['CLOSED', 1]);
});

test('a socket that the browser refuses to make is tried again', async () => {
  const openSocket = vi.fn(() => {
    throw new Error('SecurityError');
  });
  const link = new WsTransport({ url: 'ws://helper', openSocket });
  link.open();
  expect(link.state).toBe('connecting');
  // The async form lets the promise step run that reports the throw; only then is there a 1000 ms
  // timer to advance.
  await vi.advanceTimersByTimeAsync(1000);
  expect(openSocket).toHaveBeenCalledTimes(2);
  link.close();
});

test("the helper's own messages change the state and are never taken for frames", () => {
  const { link, socket, frames, shown } = aLink();
  link.open();
  socket().accept();
  for (const data of ['{"x":"no-screen"}', '{"x":"news"}', new ArrayBuffer(1)]) {
    socket().onmessage?.({ data });
  }
  expect([shown(), frames]).toEqual(['NO_SCREEN', []]);
  // One extra field makes it a frame, and a frame shows that a screen is there again, so the state
  // returns to CONNECTED.
  for (const data of ['{"x":"no-screen","v":4}', 'no JSON']) socket().onmessage?.({ data });
  expect([shown(), frames]).toEqual(['CONNECTED', ['{"x":"no-screen","v":4}', 'no JSON']]);
});

test('a frame goes out only on an open socket and up to 4096 bytes', () => {
  const { link, socket } = aLink();
  link.open();
  expect(link.send('early')).toBe(false);
  socket().accept();
  // 'ọ' takes 3 bytes in UTF-8: 1365 × 3 + 1 = 4096, exactly the limit, though it is only 1366
  // characters.
  const full = `${'ọ'.repeat(1365)}a`;
  expect([link.send(full), link.send(`${full}a`)]).toEqual([true, false]);
  expect(socket().sent).toEqual([full]);
});

test.each([
  ['HTTPS://10.0.0.5:8765/x', 'wss://10.0.0.5:8765/ws?room=a%26b&role=phone&key=k%23'],
  ['http://[::1]:8765', 'ws://[::1]:8765/ws?room=a%26b&role=phone&key=k%23'],
  ['10.0.0.5:8765', null],
])('the relay of %s is %s', (base, url) => {
  expect(helperSocketUrl(base, 'a&b', 'phone', 'k#')).toBe(url);
});

test('a demo window hears only the other role of its own room', async () => {
  vi.useRealTimers();
  const join = (role: 'screen' | 'phone', room: string) => {
    const link = new BroadcastTransport({ role, room });
    link.open();
    return link;
  };
  const screen = join('screen', 'a');
  const others = [join('phone', 'b'), join('screen', 'a'), join('phone', 'a')];
  const first = new Promise(resolve => screen.onFrame(resolve));
  // The matching phone sends last. Had the wrong room or the same role got through, its frame
  // would have been the first.
  for (const link of others) link.send(`${link.role} ${link.room}`);
  expect(await first).toBe('phone a');
  for (const link of [screen, ...others]) link.close();
  expect([screen.state, screen.send('late')]).toEqual(['closed', false]);
});
