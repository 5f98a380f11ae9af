/*
 * Compares the generated lists with the files on disk, so a clip added, removed or renamed without
 * an update fails.
 */
import { readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { SHIPPED_FILES } from './shipped-files.ts';
import { TTS_PACKS } from './tts-index.ts';

test('the lists name exactly the sounds and clips that ship', () => {
  // Backslashes become slashes so that Windows paths compare equal.
  const files = readdirSync(new URL('../../../public', import.meta.url), { recursive: true })
    .map(path => String(path).replaceAll('\\', '/'))
    .filter(path => /^(audio|motion)\/.*\.\w+$/.test(path))
    .sort();
  expect(SHIPPED_FILES).toEqual(files);
  expect(TTS_PACKS.map(name => `audio/tts/${name}`)).toEqual(
    files.filter(path => path.startsWith('audio/tts/')),
  );
});
