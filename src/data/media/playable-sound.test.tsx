/*
 * Checks both answers a browser can give about Ogg Opus, using a real clip and a generated WAV.
 */
import { expect, test, vi } from 'vitest';
import { hum } from '../../testing/media/sounds.ts';
import { playableSound } from './playable-sound.ts';

test('a browser that plays no Ogg files gets a sound in another form, and all else as it is', async () => {
  const ogg = await (await fetch('/audio/words/win.opus')).blob();
  const wav = new Blob([hum(0.1)], { type: 'audio/wav' });
  expect(await playableSound(ogg)).toBe(ogg);
  const canPlay = vi.spyOn(HTMLMediaElement.prototype, 'canPlayType').mockReturnValue('');
  const sound = await playableSound(ogg);
  // A CAF file starts with the letters caff, so this shows that the bytes were converted, not just
  // relabelled.
  expect([sound.type, await sound.slice(0, 4).text()]).toEqual(['audio/x-caf', 'caff']);
  expect(await playableSound(wav)).toBe(wav);
  canPlay.mockRestore();
});
