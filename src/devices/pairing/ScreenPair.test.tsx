/*
 * Runs the pairing dialog in a real browser page against a fake helper, a fake WebSocket and faked
 * permission answers. Each test first changes what the helper or the browser will answer, then
 * calls `open`, because the dialog starts its search as soon as it is mounted. The dialog works on
 * the shared `screenLink`, so that link has to be forgotten after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { FakeHelper, permissionsOf } from '../../testing/devices/fake-helper.ts';
import { fakeWebRtc } from '../../testing/devices/remote-links.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { mount } from '../../testing/mount.tsx';
import { ScreenPair } from './ScreenPair.tsx';
import { screenLink } from './screen-link.ts';

const ROOM = { room: 'Room2345', screen_key: 'screen', phone_key: 'Key', port: 8765 };
const shown = (testid: string) => page.getByTestId(testid);
const onclose = vi.fn();
const open = () => mount(<ScreenPair screen="club" sessionId={null} onclose={onclose} />);

let helper: FakeHelper;
let sockets: { close(): void; onclose?(event: { code: number }): void }[];
let permission: string;

beforeEach(() => {
  helper = new FakeHelper();
  // Undefined leaves a call to the fake helper's own answer, so just the room request is replaced
  // here.
  helper.meddle = call => (call.endsWith('/api/room') ? Response.json(ROOM) : undefined);
  sockets = [];
  vi.stubGlobal(
    'WebSocket',
    class {
      readonly close = vi.fn();
      constructor() {
        // Keeps each socket in order of creation, so a test can end the first one by hand or see
        // that it was closed.
        sockets.push(this);
      }
    },
  );
  permission = 'granted';
  // Read through a function, so a test can still change `permission` after this setup.
  const { query } = permissionsOf(() => [permission, permission, permission]);
  vi.spyOn(navigator.permissions, 'query').mockImplementation(query as never);
});

afterEach(() => {
  screenLink.forget();
  vi.restoreAllMocks();
  onclose.mockClear();
});

test('the code follows the chosen network, and says when its room has ended', async () => {
  helper.hello = { ...helper.hello, lan: ['192.168.1.20', '10.0.0.7'] };
  open();
  await shown('pair-lan').selectOptions('10.0.0.7');
  await expect.element(shown('pair-url')).toHaveTextContent('http://10.0.0.7:8765/r/Room2345#Key');
  // The server's side of the socket closes. The second room counted at the end comes from the
  // click on Try again.
  sockets[0]!.onclose!({ code: 4003 });
  await expect.element(shown('pair-room-gone')).toBeVisible();
  await shown('pair-try-again').click();
  await expect.element(shown('pair-qr')).toBeVisible();
  expect(helper.count('/api/room')).toBe(2);
});

// `behind` listens on the window in the bubbling phase, which a key stopped in the capture phase
// does not reach. Three keys are pressed, none gets through, and Escape closes the dialog once.
test('Escape drops the waiting room, and no key reaches the screen behind', async () => {
  const behind = vi.fn();
  window.addEventListener('keydown', behind);
  open();
  await expect.element(shown('pair-qr')).toBeVisible();
  await userEvent.keyboard('b{ArrowRight}{Escape}');
  window.removeEventListener('keydown', behind);
  expect([behind.mock.calls.length, onclose.mock.calls.length]).toEqual([0, 1]);
  expect(sockets[0]!.close).toHaveBeenCalledOnce();
});

test.each<[string, () => unknown]>([
  ['different versions', () => (helper.hello = { ...helper.hello, protocol: 3 })],
  ['did not make a code', () => (helper.meddle = () => undefined)],
  ['not on a Wi-Fi or hotspot', () => (helper.hello = { ...helper.hello, lan: [] })],
])('the dialog says: %s', async (words, spoil) => {
  spoil();
  open();
  await expect.element(page.getByRole('alert')).toHaveTextContent(words);
  // A failed search must not leave a QR code beside its message.
  expect(shown('pair-qr').query()).toBeNull();
});

test('with the local network refused, the demo and the old way are offered', async () => {
  [permission, helper.port] = ['denied', null];
  // Must be in place before the old way is opened, since opening it makes an offer at once.
  fakeWebRtc();
  open();
  await expect.element(shown('pair-problem')).toHaveAttribute('data-problem', 'NO_PERMISSION');
  await expect.element(shown('pair-demo-start')).toBeVisible();
  await page.getByText('Old way: two codes, no helper').click();
  await expect.element(page.getByAltText('Big-screen pairing code')).toBeVisible();

  await page.getByText('Camera not working?').click();
  // Feeds the screen its own code. It reads well as a code, so the refusal comes from `screenLink`
  // and travels back through the scanner.
  await shown('pair-paste').fill((shown('pair-code-text').element() as HTMLInputElement).value);
  await shown('pair-paste-use').click();
  await expect.element(shown('pair-paste-error')).toHaveTextContent('That is a big-screen code.');
});

test('a search that ends after the old way was opened changes nothing', async () => {
  permission = 'prompt';
  const allowed = heldPromise<Response>();
  // Holds back the helper's answer, so the search is still waiting when the way changes.
  helper.meddle = () => allowed.promise;
  fakeWebRtc();
  open();
  await expect.element(shown('pair-ask-allow')).toBeVisible();
  await page.getByText('Old way: two codes, no helper').click();
  await expect.element(shown('pair-code')).toBeVisible();
  const greeting = Response.json(helper.hello);
  allowed.resolve(greeting);
  // A used body shows that the late greeting was really read. Without this wait the test could
  // pass before the search had gone on.
  await expect.poll(() => greeting.bodyUsed).toBe(true);
  await page.getByText('Show the code as text').click();
  // Had the search carried on, it would have asked for a room and the count would be 1.
  expect([helper.count('/api/room'), screenLink.transport.value]).toEqual([0, 'webrtc']);
});
