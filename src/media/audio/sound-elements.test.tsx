/*
 * Checks the pool of ready audio elements in a real browser: one press fills it, and what sounds
 * afterwards must come out of it, in turns and at full volume.
 */
import { expect, test, vi } from 'vitest';
import { hum, touchWindow } from '../../testing/media/sounds.ts';
import { ownSoundElement, soundElement } from './sound-elements.ts';
import { wavAddress } from './synth-sound.ts';

test('what sounds after a press uses elements that the press has reached, however long it goes on', async () => {
  const reached = vi.spyOn(HTMLMediaElement.prototype, 'load');
  await touchWindow();
  const atPress = new Set(reached.mock.contexts);
  reached.mockRestore();

  const own = ownSoundElement();
  const address = wavAddress(hum(0.05));
  // The player's own element has left the pool for good, so 23 of the 24 take these 100 turns:
  // four full rounds and eight more.
  const inTurn = Array.from({ length: 100 }, () => soundElement(address));
  expect([own, ...inTurn].filter(element => !atPress.has(element))).toEqual([]);
  expect(inTurn).not.toContain(own);
  // A sound story has up to 20 clips, and pauses and resumes them all.
  expect(new Set(inTurn.slice(0, 20)).size).toBe(20);
  await inTurn.at(-1)!.play();

  // This turns down whatever is still in the pool, so the next two must have been reset when they
  // were handed out.
  for (const element of inTurn) element.volume = 0.5;
  expect([soundElement(address).volume, ownSoundElement().volume]).toEqual([1, 1]);
});
