/*
 * Runs the scanner component in a browser, with pictures of codes held before the camera by
 * `show`, and checks both what the adult reads and what the callbacks receive. Reading goes on in
 * the background, so the tests wait for a text on the page before they change the picture or look
 * at results. Some replace the platform's `BarcodeDetector` or make `getUserMedia` fail, to reach
 * readers and errors that depend on the device.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { deflateCodec } from '../../base/deflate.ts';
import { encodeQrBytes } from '../../base/qr-chunks.ts';
import { qrImageUrl, qrLinkImageUrl } from '../../base/qr-picture.ts';
import { isCameraOff, show } from '../../testing/camera.ts';
import { mount } from '../../testing/mount.tsx';
import { QrScan } from './QrScan.tsx';

// A `BarcodeDetector` left behind by one test could decide which reader the next one gets.
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('a code is taken once the page accepts it, and the camera goes off', async () => {
  await show(qrLinkImageUrl('https://club.org/#/home?k=abc'));
  const seen: string[] = [];
  mount(
    <QrScan
      onText={text => {
        seen.push(text);
        // A returned text refuses the code and lets the scan go on, while null accepts it. The
        // same picture is therefore read twice: refused at first, then taken, which leaves two
        // equal entries in `seen`.
        return seen.length === 1 ? 'Not this one.' : null;
      }}
    />,
  );
  await expect.element(page.getByText('Code received.')).toBeVisible();
  expect(seen).toEqual(Array(2).fill('https://club.org/#/home?k=abc'));
  expect(isCameraOff()).toBe(true);
});

test('a sequence shown in any order, with a strange code between, gives back its bytes', async () => {
  // A detector that fails on every picture, as on computers that only announce one.
  vi.stubGlobal(
    'BarcodeDetector',
    class {
      static getSupportedFormats = async () => ['qr_code'];
      detect = () => Promise.reject(new Error('Barcode detection service unavailable.'));
    },
  );
  // Random bytes hardly compress, so deflating them does not shrink the sequence to a single code.
  // The test shows the frames 2, 1 and 0, and it can end only if these are the whole sequence.
  const bytes = crypto.getRandomValues(new Uint8Array(150));
  const frames = await encodeQrBytes(bytes, 120, deflateCodec);
  const received: Uint8Array[] = [];
  await show(qrImageUrl(frames[2] as string));
  mount(
    <QrScan
      onBytes={taken => {
        received.push(taken);
        return null;
      }}
    />,
  );
  // The frame at index 2 is “code 3”, as the adult's numbers start at one.
  await expect.element(page.getByText('Got code 3.')).toBeVisible();
  // The name `qr` instead of `built-in` shows that the failing detector has been given up.
  await expect.element(page.getByTestId('decoder-kind')).toHaveTextContent('Reader: qr');
  await show(qrImageUrl('HELLO'));
  await expect.element(page.getByText('That is not a Zembri Lumbrel code.')).toBeVisible();
  for (const index of [1, 0]) {
    await show(qrImageUrl(frames[index] as string));
    // After index 1 the text must be awaited, or the next picture could replace this one before it
    // is read. After index 0 the sequence is complete, and the bytes themselves are awaited below.
    if (index) await expect.element(page.getByText(`Received 2 of ${frames.length}`)).toBeVisible();
  }
  await expect.poll(() => received).toEqual([bytes]);
  expect(isCameraOff()).toBe(true);
});

test('codes that could not be stored are not left at “Reading…”', async () => {
  const [frame] = await encodeQrBytes(new Uint8Array([1, 2, 3]), 120, deflateCodec);
  await show(qrImageUrl(frame as string));
  // The bytes are read without trouble here; it is the page's own promise that fails, and its
  // message has to reach the adult.
  mount(<QrScan onBytes={() => Promise.reject(new Error('The disk is full.'))} />);
  await expect.element(page.getByRole('alert')).toHaveTextContent('The disk is full.');
  await expect.element(page.getByRole('button', { name: 'Try again' })).toBeVisible();
});

test('the platform’s own detector reads where there is one', async () => {
  vi.stubGlobal(
    'BarcodeDetector',
    class {
      static getSupportedFormats = async () => ['qr_code'];
      /**
       * Answers with the width of what it was given instead of a code's text, so “640 wide” proves
       * that the detector gets the video element and that its answer reaches `onText`.
       */
      detect = async ({ videoWidth }: HTMLVideoElement) => [{ rawValue: `${videoWidth} wide` }];
    },
  );
  await show(qrLinkImageUrl('https://club.org'));
  const onText = vi.fn(() => null);
  mount(<QrScan onText={onText} />);
  await expect.element(page.getByTestId('decoder-kind')).toHaveTextContent('Reader: built-in');
  // Exactly one call, since the null from `onText` accepts the first code.
  await expect.poll(() => onText.mock.calls).toEqual([['640 wide']]);
});

test('without a camera the adult hears what to do instead', async () => {
  // `NotFoundError` is what `getUserMedia` rejects with when there is no fitting camera.
  vi.mocked(navigator.mediaDevices.getUserMedia).mockRejectedValue(
    new DOMException('', 'NotFoundError'),
  );
  mount(<QrScan onText={() => null} />);
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('No camera was found on this device. Type the code instead.');
});

test('a camera that is unplugged during a scan leaves no standing picture', async () => {
  await show(qrImageUrl('HELLO'));
  const open = vi.mocked(navigator.mediaDevices.getUserMedia);
  mount(<QrScan onText={() => 'Not this one.'} />);
  await expect.element(page.getByText('Not this one.')).toBeVisible();
  // The component does not hand out its stream, so it is taken from the first call of the mock,
  // whose result is a promise.
  const stream: MediaStream = await open.mock.results[0]?.value;
  // Set before the track ends, so that any further attempt to open the camera fails as it would
  // with the plug out.
  open.mockRejectedValue(new DOMException('', 'NotFoundError'));
  // Sent by hand, because stopping a track from a script does not fire `ended`.
  stream.getVideoTracks()[0]?.dispatchEvent(new Event('ended'));
  await expect
    .element(page.getByText('No camera was found on this device.', { exact: false }))
    .toBeVisible();
  await expect.element(page.getByTestId('camera')).not.toBeVisible();
});
