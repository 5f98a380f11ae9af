/*
 * Checks both ends of handing an unlock from the teacher's window to the big screen: who gets an
 * answer, and which grants are accepted. Iframes play the other windows and exchange real
 * messages, because the message's source matters as much as its content.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
  answerUnlockRequests,
  rememberScreenWindow,
  requestUnlockFromOpener,
} from './unlock-handoff.ts';

type OtherWindow = Window & typeof globalThis;

let dek: CryptoKey;
const frames: HTMLIFrameElement[] = [];

beforeEach(async () => {
  const algorithm = { name: 'AES-GCM', length: 256 };
  // Extractable, so that a test can export the received key and compare its raw bytes with this
  // one.
  dek = await crypto.subtle.generateKey(algorithm, true, ['encrypt', 'decrypt']);
});
afterEach(() => {
  for (const frame of frames.splice(0)) frame.remove();
  window.opener = null;
});

/** A frame stands in for the application's other window. */
function otherWindow(): OtherWindow {
  const frame = document.createElement('iframe');
  document.body.append(frame);
  frames.push(frame);
  return frame.contentWindow as OtherWindow;
}

/** Posts as the other window does, so that the message names it as its source. */
function postFrom(other: OtherWindow, message: unknown): void {
  other.Function('target', 'message', 'target.postMessage(message, "*")')(window, message);
}

function nextMessage(other: Window): Promise<unknown> {
  return new Promise(resolve => {
    other.addEventListener('message', event => resolve(event.data), { once: true });
  });
}

/** What this window answers to a request; 'nothing' arrives after any answer would have. */
async function ask(other: OtherWindow): Promise<unknown> {
  // Both listeners must be in place before the request goes out. The promise keeps the first
  // message, so 'nothing' is the result only if no grant came before it.
  const answer = nextMessage(other);
  const heard = nextMessage(window);
  postFrom(other, { type: 'qv-unlock-request' });
  await heard;
  other.postMessage('nothing', '*');
  return answer;
}

test('the unlocked window answers the latest big screen that it opened, and nobody else', async () => {
  let isLocked = false;
  const stop = answerUnlockRequests(() => (isLocked ? null : { dek, teacher: 'Ada' }), window);
  const [first, second, stranger] = [otherWindow(), otherWindow(), otherWindow()];
  rememberScreenWindow(first);
  expect(await ask(first)).toMatchObject({ type: 'qv-unlock-grant', teacher: 'Ada' });
  rememberScreenWindow(second);
  // A null does not forget the window remembered before: `second` is still answered below, while
  // `first` has been replaced.
  rememberScreenWindow(null);
  expect(await ask(second)).toMatchObject({ teacher: 'Ada' });
  expect(await ask(first)).toBe('nothing');
  expect(await ask(stranger)).toBe('nothing');
  isLocked = true;
  expect(await ask(second)).toBe('nothing');
  stop();
});

test('the big screen takes the key of the window that opened it', async () => {
  const opener = otherWindow();
  window.opener = opener;
  const asked = requestUnlockFromOpener(window);
  // Listening after the request was posted is early enough, since messages are delivered in a
  // later task.
  expect(await nextMessage(opener)).toEqual({ type: 'qv-unlock-request' });
  postFrom(opener, { type: 'qv-unlock-grant', dek, teacher: { teacher_id: 'ada' } });
  const grant = await asked;
  expect(grant?.teacher.teacher_id).toBe('ada');
  expect(await crypto.subtle.exportKey('raw', grant!.dek)).toEqual(
    await crypto.subtle.exportKey('raw', dek),
  );
});

test('a key made of plain data or sent by another window is not taken', async () => {
  const opener = otherWindow();
  window.opener = opener;
  // Neither message below settles the request, so it runs into this limit of 200 ms and gives
  // null. The first has the right sender but no real key, the second a real key from the wrong
  // sender.
  const asked = requestUnlockFromOpener(window, 200);
  const teacher = { teacher_id: 'ada' };
  postFrom(opener, { type: 'qv-unlock-grant', dek: { raw: [1, 2] }, teacher });
  postFrom(otherWindow(), { type: 'qv-unlock-grant', dek, teacher });
  expect(await asked).toBeNull();
});

test('a window that nobody opened stays locked at once', async () => {
  // With no opener there is nobody to wait for, so the limit of a minute is never used.
  expect(await requestUnlockFromOpener(window, 60_000)).toBeNull();
});
