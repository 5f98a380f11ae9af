/*
 * Checks that a failed load of the clip index is not kept: the first lookup answers false, the
 * next one loads the index again.
 */
import { expect, test, vi } from 'vitest';
import { PACKED_CLIPS } from '../../rules/media/audio/spoken-text.ts';
import { hasPackedClip } from './speech-packs.ts';

const INDEX = '../../content/media/tts-index.ts';

test('sentences are found again after their index could not be loaded once', async () => {
  const { TTS_INDEX } =
    await vi.importActual<typeof import('../../content/media/tts-index.ts')>(INDEX);
  // Taken from the real index, so the second lookup has something to find.
  const path = `${PACKED_CLIPS}${Object.keys(TTS_INDEX)[0]}.opus`;
  vi.doMock(INDEX, () => {
    throw new Error('Failed to fetch');
  });
  expect(await hasPackedClip(path)).toBe(false);
  vi.doUnmock(INDEX);
  expect(await hasPackedClip(path)).toBe(true);
});
