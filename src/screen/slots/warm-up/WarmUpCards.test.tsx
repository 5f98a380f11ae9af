/*
 * Checks the recorded-sound button against a stored clip, going from a card that has a recording
 * to one that has none.
 */
import { signal } from '@preact/signals';
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { deleteVoiceStore, putClip } from '../../../data/media/voice-store.ts';
import { DECK_START } from '../../../rules/course/board/lesson-deck.ts';
import { aRecording } from '../../../testing/media/sounds.ts';
import { mount } from '../../../testing/mount.tsx';
import { WarmUpCards } from './WarmUpCards.tsx';

afterEach(deleteVoiceStore);

test('"Play pure sound" plays what an adult has recorded, also a sound that does not ship', async () => {
  // Only "d" gets a clip, so the second card, "g", can show the disabled button.
  await putClip(aRecording('audio/phonemes/d.opus', 0.3));
  const state = signal(DECK_START);
  mount(<WarmUpCards ui={{ flashcards: ['d', 'g'] }} spiral={null} owners={[]} state={state} />);
  const play = page.getByTestId('signal-play');
  await play.click();
  await expect.element(page.getByTestId('wc-card')).toHaveAttribute('data-played', 'recording');

  await page.getByTestId('signal-next').click();
  await expect.element(page.getByTestId('wc-card')).toHaveAttribute('data-card', 'g');
  // The same button is looked at again after the move, so it has to follow the card.
  await expect.element(play).toBeDisabled();
});
