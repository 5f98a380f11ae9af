import { expect, onTestFinished, test, vi } from 'vitest';
import { soundJourneyFor } from '../../../rules/planning/journey/sound-journey.ts';
import { JourneyWalk } from './journey-walk.ts';

// In a file of its own: the clips of a board's test may still be loading, and would be counted here.
test('a newer step stops a row of sounds between two of them', async () => {
  const started = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  onTestFinished(() => started.mockRestore());
  const walk = new JourneyWalk(soundJourneyFor('L02', 'B1')!);
  walk.goTo(2);
  const blending = walk.playBlend(walk.blendWord!);
  walk.goTo(1);
  await blending;
  expect(started).toHaveBeenCalledOnce();
});
