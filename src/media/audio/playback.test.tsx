/*
 * Checks how clips are found and played, with a fake host and recordings in a real database. Each
 * test opens a fresh window, since addresses, failures and packs that were looked up are
 * remembered there and would hide requests. Two records tell the outcome: `asked` lists the files
 * requested from the host, and `lengths` gives the seconds of each clip started, so the lengths in
 * a test differ to show which file was chosen.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { deleteClip, deleteVoiceStore, putClip, VOICE_DB } from '../../data/media/voice-store.ts';
import { PHONEMES } from '../../rules/course/words/phonemes.ts';
import { databaseExists } from '../../store/small-database.ts';
import { aRecording, hostHas, hum, listenTo, touchWindow } from '../../testing/media/sounds.ts';
import { otherWindow } from '../../testing/other-window.ts';

const S = PHONEMES[0]!;
const LONG = 'audio/phonemes/s.opus';
const SHORT = 'audio/phonemes/short/s.opus';
const BEEP_SEC = 0.9;

beforeAll(touchWindow);
afterEach(deleteVoiceStore);

/** A window that has looked nothing up yet. */
async function bigScreen() {
  const { globals, load } = await otherWindow();
  const playback = await load<typeof import('./playback.ts')>('media/audio/playback.ts');
  return { ...playback, ...listenTo(globals), globals, load };
}

/** One pack with "zoo" (0.25 s) and a sentence (0.5 s). */
async function withSpeechPack(screen: Awaited<ReturnType<typeof bigScreen>>) {
  const [word, sentence] = [hum(0.25), hum(0.5)];
  // Loaded through the window, because the changes below must reach the objects that its own
  // player reads.
  const { TTS_INDEX, TTS_PACKS } = await screen.load<
    typeof import('../../content/media/tts-index.ts')
  >('content/media/tts-index.ts');
  Object.assign(TTS_PACKS, ['pack-00.bin']);
  // An entry holds the pack's number, the offset and the length in bytes; the sentence begins
  // where the word ends.
  Object.assign(TTS_INDEX, {
    'w-zoo': [0, 0, word.length],
    's-00f1aa758f24ed': [0, word.length, sentence.length],
  });
  return new Uint8Array([...word, ...sentence]);
}

/**
 * A host may answer with its page, and status 200, for a file it lacks. This is a function because
 * the body of a response can be read only once.
 */
const pageOfHost = () => new Response('<p>Hello', { headers: { 'content-type': 'TEXT/HTML' } });

test.each([
  ['its short file', { [LONG]: hum(0.5), [SHORT]: hum(0.25) }, 'RECORDING', 0.25],
  ['the long file when the short one is missing', { [LONG]: hum(0.5) }, 'RECORDING', 0.5],
  [
    'the long file when the short one is empty',
    { [LONG]: hum(0.5), [SHORT]: () => new Response('') },
    'RECORDING',
    0.5,
  ],
  ['a beep when the host answers with a page', { [LONG]: pageOfHost }, 'PLACEHOLDER', BEEP_SEC],
  [
    'a beep without a network',
    { [LONG]: () => Promise.reject(new TypeError()) },
    'PLACEHOLDER',
    BEEP_SEC,
  ],
])('a short sound plays %s', async (_, files, source, seconds) => {
  hostHas(files);
  const screen = await bigScreen();
  // Looks up the long file, as `short` is not passed, and starts nothing: `lengths` below holds
  // the one clip of `playPhoneme`.
  expect(await screen.phonemeClipStatus(S)).toBe(source);
  expect(await screen.playPhoneme(S, 0, { short: true })).toBe(source);
  expect(screen.lengths()).toEqual([seconds]);
  expect(await databaseExists(VOICE_DB)).toBe(false);
});

test.each(['when the browser says that the line is back', 'after a while'])(
  'a sound out of reach is asked for once, and again %s',
  async when => {
    // Filled in later, while the window still remembers that the file was out of reach.
    const files: Parameters<typeof hostHas>[0] = {};
    const asked = hostHas(files);
    const screen = await bigScreen();
    const later = vi.spyOn(screen.globals, 'setTimeout');
    const tap = () => screen.playPhoneme(S, 0);
    expect([await tap(), await tap()]).toEqual(['PLACEHOLDER', 'PLACEHOLDER']);
    files[LONG] = hum(0.5);
    // Runs the callbacks the window has scheduled, in place of waiting for them.
    if (when === 'after a while') for (const [act] of later.mock.calls) act();
    else screen.globals.dispatchEvent(new Event('online'));
    expect(await tap()).toBe('RECORDING');
    expect(asked).toEqual([LONG, LONG]);
  },
);

test('a sound that does not ship beeps at once, also on a line without an answer', async () => {
  const asked = hostHas({});
  const screen = await bigScreen();
  const index = PHONEMES.findIndex(({ id }) => id === 'g');
  expect(await screen.playPhoneme(PHONEMES[index]!, index, { short: true })).toBe('PLACEHOLDER');
  expect(asked).toEqual([]);
});

test('a file that is no sound gives way to the beep, which only letter sounds have', async () => {
  hostHas({ [LONG]: new Uint8Array(500) });
  const screen = await bigScreen();
  expect(await screen.playClip(LONG)).toBe(false);
  expect(await screen.playPhoneme(S, 0)).toBe('PLACEHOLDER');
  // A clip that never loaded has no duration, hence NaN for both tries. `playClip` stops there,
  // while `playPhoneme` goes on to the beep.
  expect(screen.lengths()).toEqual([Number.NaN, Number.NaN, BEEP_SEC]);
});

test('another window hears at its next tap what was recorded, recorded again or removed', async () => {
  const asked = hostHas({ [SHORT]: hum(0.25) });
  const screen = await bigScreen();
  const tap = () => screen.playPhoneme(S, 0, { short: true });
  await tap();
  await putClip(aRecording(LONG, 0.5));
  await tap();
  await putClip(aRecording(LONG, 0.75));
  await tap();
  await deleteClip(LONG);
  await tap();
  // The recording is saved under the long path, yet wins over the short file too. Once it is
  // deleted the short file returns without a second request.
  expect(screen.lengths()).toEqual([0.25, 0.5, 0.75, 0.25]);
  expect(asked).toEqual([SHORT]);
});

test('the recordings can be erased while another window has them open, and stay erased', async () => {
  hostHas({});
  await putClip(aRecording(LONG, 0.5));
  const screen = await bigScreen();
  expect(await screen.playClip(LONG)).toBe(true);
  // An open connection in another window can block the deletion of a database, so `screen` has to
  // let go of its own.
  await deleteVoiceStore();
  expect(await screen.playClip(LONG)).toBe(false);
  expect(await databaseExists(VOICE_DB)).toBe(false);
});

test('two taps at once share one request, only the second sounds on, and none beeps', async () => {
  // Long enough that the second clip cannot end, and so count as paused, before the check.
  const asked = hostHas({ [LONG]: hum(60) });
  const screen = await bigScreen();
  const speech = vi.fn();
  screen.globals.addEventListener('qv-speech', speech);
  // The second start pauses the first clip, whose `play()` may then reject. As that clip is no
  // longer `current`, its tap still answers RECORDING and does not beep over the other.
  const taps = await Promise.all([screen.playPhoneme(S, 0), screen.playPhoneme(S, 0)]);
  expect(taps).toEqual(['RECORDING', 'RECORDING']);
  expect(screen.clips().map(clip => clip.paused)).toEqual([true, false]);
  expect(speech).toHaveBeenCalledTimes(2);
  expect(asked).toEqual([LONG]);
});

test('words and sentences are cut from one pack, but a recorded word comes first', async () => {
  const screen = await bigScreen();
  const asked = hostHas({ 'audio/tts/pack-00.bin': await withSpeechPack(screen) });
  expect(await screen.speakText('Nobody has packed this.')).toBe(false);
  // Every plain object inherits a `constructor`, so this name must not pass for an entry of the
  // index.
  expect(await screen.playClip('audio/tts/constructor.opus')).toBe(false);
  expect(asked).toEqual([]);

  await screen.speakText('Zoo');
  await screen.speakText('Who is on this page?');
  await putClip(aRecording('audio/words/zoo.opus', 0.75));
  await screen.speakText('Zoo');
  expect(screen.lengths()).toEqual([0.25, 0.5, 0.75]);
  expect(asked).toEqual(['audio/tts/pack-00.bin']);
});

test('a page of the host is no pack, and the pack is asked for again', async () => {
  const screen = await bigScreen();
  // The page is used up by the first request. If it were kept as the pack, the sentence would fail
  // too.
  const answers = [pageOfHost(), new Response(await withSpeechPack(screen))];
  hostHas({ 'audio/tts/pack-00.bin': () => answers.shift()! });
  expect(await screen.speakText('zoo')).toBe(false);
  expect(await screen.speakText('Who is on this page?')).toBe(true);
  expect(screen.lengths()).toEqual([0.5]);
});

test('a sequence plays all its clips to their end, or none when one is missing', async () => {
  hostHas({ [SHORT]: hum(0.05), [LONG]: hum(0.1) });
  const screen = await bigScreen();
  expect(await screen.playClipSequence([SHORT, 'missing'])).toBe(false);
  expect(await screen.playClipSequence([SHORT, LONG], 10)).toBe(true);
  expect(screen.lengths()).toEqual([0.05, 0.1]);
  expect(screen.clips().every(clip => clip.ended)).toBe(true);
});

// In the first case the tap pauses a clip of 60 s, which is then no longer `current`, so its end
// counts as false. In the second the clip of 0.05 s has ended, and the sequence sees after its gap
// of 300 ms that another clip is `current`.
test.each([
  ['a clip', 60, 'playing'],
  ['the gap', 0.05, 'ended'],
])('a tap during %s ends a sequence', async (_, seconds, moment) => {
  hostHas({ [SHORT]: hum(seconds), [LONG]: hum(0.1) });
  const screen = await bigScreen();
  const tap = () => screen.playPlaceholderTone(S, 0);
  // The event fires before the clip's element is made; the microtask runs once `start` has
  // returned. `once` matters because the tap's own beep fires the event again.
  screen.globals.addEventListener(
    'qv-speech',
    () => queueMicrotask(() => screen.clips()[0]!.addEventListener(moment, tap)),
    { once: true },
  );
  expect(await screen.playClipSequence([SHORT, LONG], 300)).toBe(false);
  await expect.poll(screen.lengths).toEqual([seconds, BEEP_SEC]);
});
