/*
 * Drives the recordings card in a real browser, from key presses down to the clip store, with a
 * synthetic microphone in place of the device's. The tests begin with the plain course of
 * recording, hearing and removing a sound. Then come silence, microphones that fail or get lost, a
 * full device, and leaving the card midway; the zip download is last. The failures are judged by
 * what the user is told, by what the store holds afterwards, or by whether the microphone is
 * released.
 */
import { unzipSync } from 'fflate';
import { render } from 'preact';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { deleteVoiceStore, listClips, putClip } from '../../data/media/voice-store.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import { aRecording, hum, listenTo } from '../../testing/media/sounds.ts';
import { mount } from '../../testing/mount.tsx';
import { RecordingsSection } from './RecordingsSection.tsx';

const S = 'audio/phonemes/s.opus';
const message = page.getByTestId('rec-message');
const button = (name: string) => page.getByRole('button', { name, exact: true });
/** By keyboard, which no guard against double clicks drops. */
async function press(name: string): Promise<void> {
  // A disabled button takes no focus, so without this wait the key would go nowhere.
  await expect.element(button(name)).toBeEnabled();
  (button(name).element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
}

// The store outlasts a test, so it is emptied for the next one to start without recordings.
afterEach(async () => {
  vi.restoreAllMocks();
  await deleteVoiceStore();
});

/** A silent microphone, until something is said into it. */
function aMicrophone() {
  const context = new AudioContext();
  onTestFinished(() => context.close());
  const line = context.createMediaStreamDestination();
  // A source of zeros keeps samples flowing into the line while nobody speaks.
  const room = new ConstantSourceNode(context, { offset: 0 });
  room.connect(line);
  room.start();
  return {
    stream: line.stream,
    open: vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockImplementation(async () => {
      // A context may start out suspended. Its clock would then stand still, and `say` waits on
      // that clock.
      await context.resume();
      return line.stream;
    }),
    /** Half a second of voice, and a breath after it. */
    say() {
      // An oscillator can start only once, so each call makes a new one. Called at 3.0 on the
      // context's clock, it sounds from 3.2 to 3.7, and the wait ends once the clock has passed
      // 4.0.
      const voice = new OscillatorNode(context);
      voice.connect(line);
      voice.start(context.currentTime + 0.2);
      voice.stop(context.currentTime + 0.7);
      const over = context.currentTime + 1;
      return expect.poll(() => context.currentTime).toBeGreaterThan(over);
    },
  };
}

test('the last missing sound is recorded, heard at once, and stays in view until the next step', async () => {
  // All sounds but the first get a clip, 41 of 42, which leaves s as the only one missing.
  for (const { audio_asset_path } of PHONEMES.slice(1))
    await putClip(aRecording(audio_asset_path, 0.1));
  const microphone = aMicrophone();
  const heard = listenTo();
  mount(<RecordingsSection />);
  await page.getByLabelText('Not recorded yet').click();
  await press('Record: s');
  await expect.element(button('Stop')).toHaveFocus();
  // Echo cancelling, noise suppression and gain control would alter the recorded sound, so the
  // request has to turn each of them off.
  expect(microphone.open).toHaveBeenCalledWith({
    audio: {
      channelCount: 1,
      echoCancellation: false,
      noiseSuppression: false,
      autoGainControl: false,
    },
  });
  await microphone.say();
  await press('Stop');

  await expect
    .element(page.getByTestId('rec-status'))
    .toHaveTextContent(/^Your recording · \d\.\d s$/);
  await expect.element(message).toBeVisible();
  await expect.element(button('Record again: s')).toHaveFocus();
  await expect
    .element(page.getByTestId('rec-group-SOUND'))
    .toHaveTextContent('Letter sounds 42/42');
  const { seconds } = (await listClips()).find(clip => clip.path === S)!;
  // What was played after the capture must be as long as the stored clip, to within 0.005 seconds.
  expect(heard.clips()[0]!.duration).toBeCloseTo(seconds, 2);
  // A stream is inactive once all its tracks have ended, which shows here that the microphone was
  // let go.
  expect(microphone.stream.active).toBe(false);

  await press('Remove my recording: s');
  await expect.element(button('Cancel')).toHaveFocus();
  await press('Yes, remove');
  await expect.element(button('Record: s')).toBeVisible();
  expect(await listClips()).toHaveLength(41);
});

test('a capture stops by itself, and silence is not kept', async () => {
  const microphone = aMicrophone();
  mount(<RecordingsSection />);
  await press('Record: s');
  // This button is in another row: a capture of s holds up the whole list.
  await expect.element(button('Play: a')).toBeDisabled();
  // Nobody presses "Stop", so the capture has to reach its own time limit before this message can
  // come.
  await expect
    .element(message)
    .toHaveTextContent('Heard nothing. Check the microphone and record again.');
  expect(microphone.stream.active).toBe(false);
  expect(await listClips()).toEqual([]);
});

test.each([
  ['NotAllowedError', 'The microphone is blocked. Allow it for this site in the browser'],
  ['NotFoundError', 'No microphone found on this device.'],
  ['NotReadableError', 'Could not record. Try again.'],
])('a microphone that fails with %s gets a sentence', async (name, sentence) => {
  // The cases differ only in the exception's name, so the name must be what picks the sentence.
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockRejectedValue(new DOMException('', name));
  mount(<RecordingsSection />);
  await press('Record: s');
  await expect.element(message).toHaveTextContent(sentence);
  await expect.element(button('Record: s')).toBeEnabled();
});

test('a take that is no sound gets a sentence and leaves the earlier recording alone', async () => {
  await putClip(aRecording(S, 0.5));
  aMicrophone();
  // The recorder now hands over bytes that can't be decoded as audio. The half-second clip stored
  // before would show if they had replaced it.
  vi.spyOn(BlobEvent.prototype, 'data', 'get').mockReturnValue(new Blob(['no sound']));
  mount(<RecordingsSection />);
  await press('Record again: s');
  await press('Stop');
  await expect.element(message).toHaveTextContent('Could not record. Try again.');
  expect(await listClips()).toEqual([aRecording(S, 0.5)]);
});

test('a full device is named: another try would end the same', async () => {
  const microphone = aMicrophone();
  // Only the write fails, so the capture runs its full course first.
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  mount(<RecordingsSection />);
  await press('Record: s');
  await expect.element(button('Stop')).toBeVisible();
  // Without a voice the take would end as "Heard nothing" and not get as far as the store.
  await microphone.say();
  await press('Stop');
  await expect
    .element(message)
    .toHaveTextContent('Could not save it: This device’s storage is full.');
});

// The first case ends the track by `stop()`, which fires no 'ended' event; the second sends the
// event alone. The third only makes the track read as muted, with no event that could end the
// capture, so there the test presses "Stop" itself.
test.each([
  { lost: 'is pulled out', lose: (track: MediaStreamTrack) => track.stop() },
  {
    lost: 'is forbidden',
    lose: (track: MediaStreamTrack) => track.dispatchEvent(new Event('ended')),
  },
  {
    lost: 'goes to a call',
    lose: (track: MediaStreamTrack) => Object.defineProperty(track, 'muted', { value: true }),
    isStopped: true,
  },
])(
  'a microphone that $lost leaves no half word in place of the earlier recording',
  async ({ lose, isStopped }) => {
    await putClip(aRecording(S, 0.5));
    const microphone = aMicrophone();
    mount(<RecordingsSection />);
    await press('Record again: s');
    await expect.element(button('Stop')).toBeVisible();
    // A whole voice is heard before the loss, so silence can't be why the take is refused.
    await microphone.say();
    microphone.stream.getTracks().forEach(lose);
    if (isStopped) await press('Stop');
    await expect.element(message).toHaveTextContent('Could not record. Try again.');
    expect(await listClips()).toEqual([aRecording(S, 0.5)]);
  },
);

test('leaving while recording releases the microphone and keeps nothing', async () => {
  const microphone = aMicrophone();
  const closed = vi.spyOn(AudioContext.prototype, 'close');
  const host = mount(<RecordingsSection />);
  await press('Record: s');
  await microphone.say();
  // Rendering null into the host unmounts the card in the middle of the capture.
  render(null, host);
  // The decoder is closed just before a take would be stored.
  await expect.poll(() => closed.mock.calls).toHaveLength(1);
  expect(microphone.stream.active).toBe(false);
  expect(await listClips()).toEqual([]);
});

test('a microphone that is allowed after the card was left is released at once', async () => {
  const { open, stream } = aMicrophone();
  // Becomes the promise's own resolve, so the test decides when the permission comes: after the
  // card has gone.
  let allow = (_stream: MediaStream) => {};
  open.mockReturnValue(
    new Promise(resolve => {
      allow = resolve;
    }),
  );
  const stopped = vi.spyOn(MediaRecorder.prototype, 'stop');
  const host = mount(<RecordingsSection />);
  await press('Record: s');
  await expect.element(page.getByText('Wait…')).toBeVisible();
  render(null, host);
  allow(stream);
  // One turn of the timer queue lets the waiting promise steps run before the recorder is looked
  // at.
  await new Promise(next => setTimeout(next));
  expect(stopped).toHaveBeenCalledOnce();
  await expect.poll(() => stream.active).toBe(false);
});

test('the download holds the recordings of the list, and no others', async () => {
  // The first clip belongs to an item of the list, the second to none, so the count must be 1 and
  // the zip must leave the second out.
  await putClip(aRecording('audio/phonemes/c_k.opus', 0.25));
  await putClip(aRecording('audio/words/nolongertaught.opus', 0.5));
  const addresses = vi.spyOn(URL, 'createObjectURL');
  // Swallows the click that would save the file; the zip is read from the call to
  // `createObjectURL` instead. `press` works by key, so the buttons still answer.
  vi.spyOn(HTMLElement.prototype, 'click').mockReturnValue();
  mount(<RecordingsSection />);
  await expect.element(page.getByTestId('rec-count')).toHaveTextContent(/^1 of \d+ recorded/);
  await press('Download recordings');
  await expect.poll(() => addresses.mock.calls).toHaveLength(1);
  const file = addresses.mock.calls[0]![0] as File;
  expect(file.name).toMatch(/^voice-recordings-\d{4}-\d\d-\d\d\.zip$/);
  // The clip stored as audio/phonemes/c_k.opus loses its leading folder in the zip and ends in
  // .wav.
  expect(unzipSync(new Uint8Array(await file.arrayBuffer()))).toEqual({
    'phonemes/c_k.wav': hum(0.25),
  });
});
