/*
 * Checks the music player across windows. Each test says which files the host has, then opens
 * windows that load the player separately, so what they know of each other comes from channel
 * messages and saved settings. Such news arrives after the call that sent it has returned, which
 * is why another window's state is polled. Spies on the playing window's audio classes show what
 * really sounds.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { hostHas, hum, touchWindow } from '../../../testing/media/sounds.ts';
import { otherWindow } from '../../../testing/other-window.ts';
import { saveMusicSettings } from './saved-music-settings.ts';
import type { MusicPlayer } from './use-music.ts';

const FILES = {
  'audio/music/theme.opus': hum(60),
  'audio/music/calm.opus': hum(40),
  'audio/music/transition.opus': hum(0.1),
  'audio/music/sfx-right.opus': hum(0.05),
  'audio/music/goodbye.opus': new Uint8Array(500),
};

beforeAll(touchWindow);
afterEach(() => localStorage.clear());

async function aWindow() {
  const { globals, load, close } = await otherWindow();
  const player = await load<MusicPlayer>('media/audio/music/music-player.ts');
  const played = (): string[] => Reflect.get(globals, '__qvMusic').played;
  return { ...player, globals, close, played };
}

const shows = (window: MusicPlayer, id: string | null, here = false) =>
  expect.poll(window.current).toEqual(id && { id, here });

test('one window plays at a time; a new one learns what plays, moves it and takes over', async () => {
  hostHas(FILES);
  const laptop = await aWindow();
  expect(await laptop.play('calm')).toBe(true);
  const screen = await aWindow();
  // Nothing was pressed here: on loading, `screen` posts ASK, and `laptop` answers with a PLAY
  // that holds its clock.
  await expect.poll(screen.position).toMatchObject({ id: 'calm', loop: true, here: false });

  expect(screen.seek('theme', 5)).toBe(false);
  const sources = vi.spyOn(laptop.globals.AudioBufferSourceNode.prototype, 'start');
  // True means asked, not yet moved. `laptop` hears 500 and keeps a loop 0.01 s short of its end:
  // 40 − 0.01 = 39.99, the offset passed to `start`.
  expect(screen.seek('calm', 500)).toBe(true);
  await expect.poll(() => sources.mock.calls[0]?.[1]).toBeCloseTo(39.99, 3);

  // Set after the move, which has already stopped the source it replaced, so the one stop seen
  // here is the takeover's.
  const stopped = vi.spyOn(laptop.globals.AudioScheduledSourceNode.prototype, 'stop');
  await screen.play('theme');
  await shows(laptop, 'theme');
  expect(stopped.mock.contexts).toEqual(sources.mock.contexts);
  expect(await laptop.toggle('theme')).toBe(false);
  await shows(screen, null);
});

test('of two quick presses only the second starts', async () => {
  hostHas(FILES);
  const laptop = await aWindow();
  // The second call replaces the first one's `starting` state, so the first gives false and never
  // reaches `played`.
  expect(await Promise.all([laptop.play('theme'), laptop.play('calm')])).toEqual([false, true]);
  expect(laptop.played()).toEqual(['calm']);
});

type Window = Awaited<ReturnType<typeof aWindow>>;
const speak = (window: Window) => window.globals.dispatchEvent(new Event('qv-speech'));

/**
 * The window's closing must stay last: the test of a loading track takes the first four.
 */
const ENDINGS: [string, (playing: Window, other: Window) => unknown][] = [
  ['a stop', playing => playing.stop()],
  ['speech in its own window', speak],
  ['speech in another window', (_, other) => speak(other)],
  ['music being turned off', () => saveMusicSettings({ on: false })],
  ['its window closing', playing => playing.close()],
];

test.each(ENDINGS)('a loop ends in every window with %s', async (_, end) => {
  hostHas(FILES);
  const [screen, laptop] = [await aWindow(), await aWindow()];
  await screen.play('calm');
  await expect.poll(laptop.position).toMatchObject({ id: 'calm' });
  end(screen, laptop);
  await shows(laptop, null);
  await shows(screen, null);
});

test.each(ENDINGS.slice(0, 4))('a track that still loads is called off by %s', async (_, end) => {
  let arrive = (_file: Response) => {};
  const file = new Promise<Response>(resolve => {
    arrive = resolve;
  });
  hostHas({ 'audio/music/calm.opus': () => file });
  const [screen, laptop] = [await aWindow(), await aWindow()];
  const started = screen.play('calm');
  // PLAY is posted before the file is fetched, so the other window shows a track that has no clock
  // yet.
  await shows(laptop, 'calm');
  end(screen, laptop);
  await shows(laptop, null);
  // The file comes after the ending: `play` goes on, finds its `starting` state gone and gives
  // false.
  arrive(new Response(hum(40)));
  expect(await started).toBe(false);
});

test('a song ends by itself, also when the window that played it has crashed', async () => {
  hostHas(FILES);
  const laptop = await aWindow();
  const seen: unknown[] = [];
  laptop.subscribe(track => seen.push(track?.id));
  await laptop.play('transition');
  await shows(laptop, null);

  const crashed = new BroadcastChannel('qv-music');
  const pos = { start: Date.now(), dur: 0.1, loop: false };
  // No STOP follows. `laptop` takes the time since `start` from 0.1 s and falls silent by its own
  // timer, at most about 100 ms later.
  crashed.postMessage({ t: 'PLAY', from: 'crashed', id: 'theme', pos });
  crashed.close();
  await expect.poll(() => seen.slice(-4)).toEqual(['transition', undefined, 'theme', undefined]);
});

test('a window in which the browser holds sound back says so, and no window shows a track', async () => {
  hostHas(FILES);
  const [screen, laptop] = [await aWindow(), await aWindow()];
  const seen: unknown[] = [];
  laptop.subscribe(track => seen.push(track?.id));
  const { AudioContext, BaseAudioContext, UserActivation } = screen.globals;
  vi.spyOn(UserActivation.prototype, 'hasBeenActive', 'get').mockReturnValue(false);
  vi.spyOn(BaseAudioContext.prototype, 'state', 'get').mockReturnValue('suspended');
  vi.spyOn(AudioContext.prototype, 'resume').mockReturnValue(new Promise(() => {}));
  expect(await screen.play('calm')).toBe(false);
  expect(await screen.sfx('sfx-right')).toBe(false);
  // The first entry is the call made on subscribing, `calm` comes from the early PLAY, and the
  // last from the STOP after `play` failed. `sfx` posts nothing, so it adds none.
  await expect.poll(() => seen).toEqual([undefined, 'calm', undefined]);
});

test('a file that is no sound is fetched again at the next press; a good one is not', async () => {
  const asked = hostHas(FILES);
  const laptop = await aWindow();
  const started = [];
  // One at a time, as a later press would call off the one before. `goodbye` is requested twice
  // and `calm` once, which makes three.
  for (const id of ['goodbye', 'goodbye', 'calm', 'calm']) started.push(await laptop.play(id));
  expect(started).toEqual([false, false, true, true]);
  expect(asked).toHaveLength(3);
});

test('effects play while music is off, at the volume set in another window', async () => {
  hostHas(FILES);
  const screen = await aWindow();
  // Must come before the first sound, as the mixer is made on first use and its master gain
  // connects first. The two refused calls below return before that.
  const connected = vi.spyOn(screen.globals.AudioNode.prototype, 'connect');
  expect([await screen.play('sfx-right'), await screen.sfx('theme')]).toEqual([false, false]);
  expect(await screen.sfx('sfx-right')).toBe(true);
  const master = connected.mock.contexts[0] as GainNode;
  expect(master.gain.value).toBeCloseTo(0.6);

  saveMusicSettings({ on: false, volume: 25 });
  await expect.poll(() => master.gain.value).toBe(0.25);
  expect([await screen.play('theme'), await screen.sfx('sfx-right')]).toEqual([false, true]);
});
