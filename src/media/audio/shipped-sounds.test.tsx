/*
 * Decodes the real files that ship and measures them, so that a bad export fails here and not in a
 * lesson. The audio files are requested together as the module loads, and the tests then await the
 * bytes they need. `expectSound` compares length and loudness with inclusive ranges; the motion
 * clips go through a video element instead.
 */
import { expect, test } from 'vitest';
import { SHIPPED_FILES } from '../../content/media/shipped-files.ts';
import { TTS_INDEX, TTS_PACKS } from '../../content/media/tts-index.ts';
import { MUSIC_TRACKS, musicTrackPath } from '../../rules/media/music/music-tracks.ts';
import { type CueTiming, storyClipPath } from '../../rules/media/sound-stories/cue-timing.ts';

const TIMINGS = import.meta.glob<CueTiming>('../sound-stories/*/timing.ts', {
  eager: true,
  import: 'default',
});

type Range = readonly [least: number, most: number];

/**
 * Serves for decoding alone; its length of one sample does not limit the sounds.
 */
const decoder = new OfflineAudioContext(1, 1, 48_000);
// Asked for all at once: the server is shared with the other tests, and one by one they would queue.
const downloads = new Map(
  SHIPPED_FILES.filter(path => path.startsWith('audio/')).map(path => [
    path,
    fetch(`/${path}`).then(response => response.arrayBuffer()),
  ]),
);
const bytesOf = (path: string) => downloads.get(path)!;
const filesIn = (folder: string) => SHIPPED_FILES.filter(path => path.startsWith(folder));

/**
 * Decoding detaches `bytes`, so the same buffer cannot be passed in twice.
 */
async function expectSound(name: string, bytes: ArrayBuffer, seconds: Range, decibels: Range) {
  const sound = await decoder.decodeAudioData(bytes);
  let [energy, peak] = [0, 0];
  for (const sample of sound.getChannelData(0)) {
    energy += sample * sample;
    peak = Math.max(peak, Math.abs(sample));
  }
  // The mean square in decibels, where full scale is 0: a steady 0.1 gives 0.01, which is −20 dB.
  const level = 10 * Math.log10(energy / sound.length);
  const within = (value: number, [least, most]: Range) => value >= least && value <= most;
  // Soft checks let one run report every file that is out of range.
  expect.soft(sound.numberOfChannels, name).toBe(1);
  expect.soft(peak, `peak of ${name}`).toBeLessThan(1);
  expect.soft(within(sound.duration, seconds), `${name} lasts ${sound.duration} s`).toBe(true);
  expect.soft(within(level, decibels), `${name} is at ${level} dB`).toBe(true);
}

const VOICE: Range = [-23, -17];

test('letter sounds and words are clear and short enough for their use', async () => {
  for (const path of filesIn('audio/phonemes/')) {
    // A blend moves on to the next sound after less than half a second.
    const longest = path.includes('/short/') ? 0.45 : 0.91;
    await expectSound(path, await bytesOf(path), [0.09, longest], [-27, -17]);
  }
  for (const path of filesIn('audio/words/')) {
    await expectSound(path, await bytesOf(path), [0.2, 1], VOICE);
  }
});

test('the first and the last clip of each speech pack decode', async () => {
  for (const [number, name] of TTS_PACKS.entries()) {
    const pack = await bytesOf(`audio/tts/${name}`);
    const clips = Object.entries(TTS_INDEX).filter(([, [inPack]]) => inPack === number);
    // Wrong offsets would show at the last clip even if the first is right. A pack with a single
    // clip has it checked twice.
    for (const [key, [, offset, length]] of [clips[0]!, clips.at(-1)!]) {
      // `slice` copies, which keeps the pack whole for its other clip.
      await expectSound(key, pack.slice(offset, offset + length), [0.15, 15], VOICE);
    }
  }
});

test('each line and effect of the sound stories has a clip that ends while its caption stands', async () => {
  const cues = Object.values(TIMINGS).flatMap(({ id, cues }) =>
    cues.flatMap(cue =>
      cue.kind === 'sound' ? [] : { ...cue, path: storyClipPath(id, cue.name) },
    ),
  );
  // Fails on a missing clip as well as on one that no cue uses; the order counts, so the shipped
  // list must be sorted.
  expect(filesIn('audio/story/')).toEqual(cues.map(({ path }) => path).sort());
  for (const { path, kind, dur } of cues) {
    const bytes = await bytesOf(path);
    // Speech may be shorter than its caption: with a `dur` of 3 it lasts from 1 to 3.3 s. An
    // effect must match within 0.01 s.
    if (kind === 'say') await expectSound(path, bytes, [dur / 3, dur + 0.3], VOICE);
    else await expectSound(path, bytes, [dur - 0.01, dur + 0.01], [-38, -19]);
  }
});

test('each piece of music is as long as its card says', async () => {
  for (const { id, seconds } of MUSIC_TRACKS) {
    const path = musicTrackPath(id);
    await expectSound(path, await bytesOf(path), [seconds - 0.01, seconds + 0.01], [-27, -18]);
  }
});

test('each clip shows a picture and lasts three to four seconds', async () => {
  const clips = filesIn('motion/');
  expect(clips).not.toEqual([]);
  const video = document.createElement('video');
  for (const path of clips) {
    await new Promise((resolve, reject) => {
      video.onloadeddata = resolve;
      video.onerror = () => reject(new Error(`${path} does not decode`));
      video.src = `/${path}`;
    });
    // The height is 0 when a file has no picture.
    expect(video.videoHeight, path).toBeGreaterThanOrEqual(480);
    // Rounding lets through 2.5 s up to just under 4.5 s.
    expect([3, 4], path).toContain(Math.round(video.duration));
  }
});
