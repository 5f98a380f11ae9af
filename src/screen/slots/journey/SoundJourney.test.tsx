/*
 * Checks that a space pressed before the story player has loaded is kept and starts the story
 * later, and that the next space pauses it.
 */
import { createRef } from 'preact';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { soundJourneyFor } from '../../../rules/planning/journey/sound-journey.ts';
import { mount } from '../../../testing/mount.tsx';
import { type JourneyHandle, SoundJourney } from './SoundJourney.tsx';

test('a story that was started before it had loaded plays as soon as it is there', async () => {
  const handle = createRef<JourneyHandle>();
  mount(<SoundJourney ref={handle} journey={soundJourneyFor('L02', 'B1')!} start={0} />);
  // Shows that the player is really missing at this point; with a loaded one the press would test
  // the plain toggle.
  expect(page.getByTestId('signal-story').query()).toBeNull();
  handle.current!.key(' ');
  const story = page.getByTestId('signal-story');
  await expect.element(story).toHaveAttribute('data-playing', '1');
  handle.current!.key(' ');
  await expect.element(story).toHaveAttribute('data-playing', '0');
});
