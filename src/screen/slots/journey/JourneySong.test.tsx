/*
 * Tests the song step and its player in a browser, with the song store spied on and a hummed WAV
 * in place of a real song. They follow a song from opening to release: playing and jumping,
 * waiting under a cover, arriving too late, and a store that cannot be read. Taking the component
 * out of the page stands for the class moving on, and calls to `revoke` show that the address was
 * given back.
 */
import { signal } from '@preact/signals';
import { render } from 'preact';
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type SongAddress, songPackStore } from '../../../data/media/songs/song-pack-store.ts';
import { heldPromise } from '../../../testing/held-promise.ts';
import { hum } from '../../../testing/media/sounds.ts';
import { mount } from '../../../testing/mount.tsx';
import { UnderCover } from '../../stage/under-cover.ts';
import { signalRef } from '../pieces/signal-ref.ts';
import { JourneySong } from './JourneySong.tsx';
import type { StepAction } from './journey-step.ts';
import { SongStep } from './SongStep.tsx';

/**
 * The hum lasts eight seconds, which the jump test counts on. `revoke` is only a spy: it counts
 * the releases and leaves the object URL in place.
 */
const aSong = () => ({
  url: URL.createObjectURL(new Blob([hum(8)], { type: 'audio/wav' })),
  revoke: vi.fn(),
});

// The spies sit on the shared store and on the prototype of media elements, so they would reach
// into the next test if they stayed.
afterEach(() => void vi.restoreAllMocks());

test('an installed song plays on the space bar, jumps within its length, and is released with the step', async () => {
  const song = aSong();
  // Only the key matters here: the step asks whether the map has the sound and does not read the
  // value.
  vi.spyOn(songPackStore, 'installed').mockResolvedValue(new Map([['a', 'sum']]));
  vi.spyOn(songPackStore, 'openUrl').mockResolvedValue(song);
  const action = signal<StepAction | null>(null);
  const host = mount(
    <div style={{ display: 'grid', height: '500px' }}>
      <SongStep sound="a" action={signalRef(action)} />
    </div>,
  );
  await page.viewport(1280, 720);
  const position = () =>
    (page.getByLabelText('Song position').element() as HTMLInputElement).valueAsNumber;
  await page.getByRole('button', { name: 'The mango' }).click();
  // The action toggles, so the song has to be running first; otherwise the press could start it
  // instead of pausing it.
  await expect.poll(position).toBeGreaterThan(0);
  action.value?.run();
  await expect
    .element(page.getByTestId('journey-song-inline'))
    .toHaveAttribute('data-state', 'PAUSED');
  // Two jumps ask for ten seconds more, which is past the end, so the position must stop at
  // exactly 8.
  await page.getByRole('button', { name: 'Forward 5 seconds' }).dblClick();
  await expect.poll(position).toBe(8);
  await expect
    .element(page.getByTestId('journey-song-picture'))
    .toHaveAttribute('data-status', 'READY');
  render(null, host);
  expect(song.revoke).toHaveBeenCalledOnce();
});

test('a song waits under a cover and then goes on, unless it was paused or its step has gone', async () => {
  vi.spyOn(songPackStore, 'openUrl').mockResolvedValue(aSong());
  // Without a replacement the real `play` still runs. The spy is there for its `contexts`, which
  // give the test the audio element that the component keeps to itself.
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play');
  const song = (isCovered: boolean) => (
    <UnderCover value={isCovered}>
      <JourneySong sound="a" />
    </UnderCover>
  );
  const host = mount(song(false));
  const isPausedWhen = (isCovered: boolean) => {
    render(song(isCovered), host);
    return (play.mock.contexts[0] as HTMLMediaElement).paused;
  };
  const button = page.getByTestId('journey-song-play');
  await button.click();
  // The order counts: the cover comes first and pauses, then it goes and the song plays on.
  // `paused` changes as soon as `play` is called, so there is nothing to wait for.
  expect([true, false].map(isPausedWhen)).toEqual([true, false]);
  // Now the song is paused by hand before the cover comes, so lifting the cover must not start it.
  await button.click();
  expect([true, false].map(isPausedWhen)).toEqual([true, true]);

  await button.click();
  isPausedWhen(true);
  // Forgets the earlier plays, so that the check sees only a start caused by leaving while
  // covered.
  play.mockClear();
  render(null, host);
  expect(play).not.toHaveBeenCalled();
});

test('a song that arrives after the class has moved on is released at once', async () => {
  const song = aSong();
  // Held open so that the step can go first; the disabled button shows that the player is still
  // waiting for its address.
  const opening = heldPromise<SongAddress>();
  vi.spyOn(songPackStore, 'openUrl').mockReturnValue(opening.promise);
  const host = mount(<JourneySong sound="a" />);
  await expect.element(page.getByTestId('journey-song-play')).toBeDisabled();
  render(null, host);
  opening.resolve(song);
  await expect.poll(() => song.revoke).toHaveBeenCalledOnce();
});

test('songs that cannot be read count as not installed', async () => {
  vi.spyOn(songPackStore, 'installed').mockRejectedValue(new Error('No access.'));
  mount(<SongStep sound="a" action={null} />);
  await expect
    .element(page.getByText('Install the songs in Teach › Songs to play “a” here.'))
    .toBeVisible();
});
