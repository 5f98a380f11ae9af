/*
 * Checks the status that an audition reports, with playback mocked so that a test decides how and
 * when a clip ends.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { playClip, playClipSequence } from '../../media/audio/playback.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { createAudition } from './audition.ts';

vi.mock('../../media/audio/playback.ts', () => ({ playClip: vi.fn(), playClipSequence: vi.fn() }));
beforeEach(() => void vi.resetAllMocks());

const PAIR = { left: 'cap', right: 'Cat', recorded: true };

test('a clip that is missing or fails says so', async () => {
  const audition = createAudition();
  await audition.word('cap', false);
  expect(audition.status?.text).toMatch(/^No recording yet: cap\./);
  expect(playClip).not.toHaveBeenCalled();

  vi.mocked(playClip).mockResolvedValue(false);
  await audition.sound({ id: 'c_k', label: 'c k', recorded: true });
  expect(playClip).toHaveBeenCalledWith('audio/phonemes/c_k.opus');
  expect(audition.status).toMatchObject({
    text: 'c k could not be played on this device.',
    ok: false,
  });
});

test('a play that a second press has cut off, or a move has cleared, leaves the status alone', async () => {
  // Held promises let the plays end at chosen moments: the first fails after the second has
  // replaced its status, the second succeeds after clear() has emptied it. Neither may write its
  // result.
  const [first, second] = [heldPromise<boolean>(), heldPromise<boolean>()];
  vi.mocked(playClipSequence)
    .mockReturnValueOnce(first.promise)
    .mockReturnValueOnce(second.promise);
  const audition = createAudition();
  const plays = [audition.pair(PAIR), audition.pair(PAIR)];
  // The word Cat keeps its capital in the status text but not in the path of its clip.
  expect(playClipSequence).toHaveBeenCalledWith(['audio/words/cap.opus', 'audio/words/cat.opus']);
  first.resolve(false);
  await plays[0];
  expect(audition.status?.text).toBe('Playing cap vs Cat…');
  audition.clear();
  second.resolve(true);
  await plays[1];
  expect(audition.status).toBeNull();
});
