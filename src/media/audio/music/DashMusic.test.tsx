/*
 * Drives the music card with generated sounds and reads the real player beside it. The cases cover
 * playing, seeking and stopping, a file that cannot be decoded, music started by a second window,
 * and the card with music switched off. The player outlives a mounted card, so it is stopped and
 * localStorage emptied after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { hostHas, hum, touchWindow } from '../../../testing/media/sounds.ts';
import { mount } from '../../../testing/mount.tsx';
import { press } from '../../../testing/on-screen.ts';
import { otherWindow } from '../../../testing/other-window.ts';
import { signInAs } from '../../../testing/sign-in.ts';
import { DashMusic } from './DashMusic.tsx';
import { position, stop } from './music-player.ts';
import { saveMusicSettings } from './saved-music-settings.ts';
import type { MusicPlayer } from './use-music.ts';

const note = page.getByTestId('dash-music-note');

afterEach(() => {
  stop();
  localStorage.clear();
});

test('a song plays, follows the slider only when that is let go, and stops', async () => {
  // The file lasts 200 seconds, so the slider ends at 3:20, while the 3:01 in the list comes from
  // the track's own entry.
  hostHas({ 'audio/music/theme.opus': hum(200) });
  mount(<DashMusic />);
  await expect.element(page.getByText('3:01 · repeats')).toBeVisible();
  await press('Play Come and Read');
  await expect.element(page.getByTestId('dash-music-playing')).toHaveTextContent(/^Playing$/);

  const slider = page.getByTestId('dash-music-seek').element() as HTMLInputElement;
  // Setting the value and sending `input` stands for a drag that is still held; the later `change`
  // lets it go.
  slider.value = '125';
  slider.dispatchEvent(new Event('input'));
  const before = position()!.at;
  // While the slider is held at 125 the music plays on from where it was, and only the shown time
  // jumps to 2:05.
  await expect.poll(() => position()!.at).toBeGreaterThan(before + 0.6);
  await expect.element(page.getByTestId('dash-music-time')).toHaveTextContent('2:05 / 3:20');
  expect(position()!.at).toBeLessThan(125);
  slider.dispatchEvent(new Event('change'));
  // Leaves a hundredth of a second for rounding.
  expect(position()!.at).toBeGreaterThanOrEqual(124.99);

  await press('Stop Come and Read');
  await expect.element(page.getByTestId('dash-music-seek')).not.toBeInTheDocument();
});

test('a file that is no sound gets a sentence, which the next press takes away', async () => {
  // These 500 zero bytes are found but cannot be decoded, unlike the sound for the second press.
  hostHas({ 'audio/music/goodbye.opus': new Uint8Array(500), 'audio/music/calm.opus': hum(40) });
  mount(<DashMusic />);
  await press('Play See You Again');
  await expect
    .element(note)
    .toHaveTextContent('No sound came out. Check the laptop volume, or try again.');
  await press('Play Calm music, no singing');
  await expect.element(page.getByTestId('dash-music-playing')).toBeVisible();
  await expect.element(note).not.toBeInTheDocument();
});

test('what the big screen plays is shown and can be stopped', async () => {
  hostHas({ 'audio/music/thinking.opus': hum(10), 'audio/music/calm.opus': hum(40) });
  await touchWindow();
  const { load } = await otherWindow();
  // The other window loads its own copy of the player, so what the card shows and stops has to
  // pass between windows.
  const screen = await load<MusicPlayer>('media/audio/music/music-player.ts');
  mount(<DashMusic />);

  // This track has no row on the card, so it appears in the separate line below the list.
  await screen.play('thinking');
  await expect
    .element(page.getByText('Thinking music is playing in another window.'))
    .toBeVisible();
  await press('Stop');
  await expect.poll(screen.current).toBeNull();

  await screen.play('calm');
  // A track with a row is reported there. The exact match keeps out the longer sentence about
  // another track.
  await expect.element(page.getByText('Playing in another window', { exact: true })).toBeVisible();
  await press('Stop Calm music, no singing');
  await expect.poll(screen.current).toBeNull();
});

test('with music off the card leads to the settings, but only those who may open them', async () => {
  await signInAs('TEACHER');
  saveMusicSettings({ on: false });
  const card = mount(<DashMusic />);
  // The title and the sentence run together, and the space before the absent link remains.
  await expect.poll(() => card.textContent).toBe('MusicMusic is off. ');
  await signInAs('ADMIN');
  await expect.poll(() => card.querySelector('a')?.hash).toBe('#/settings?section=music');
});
