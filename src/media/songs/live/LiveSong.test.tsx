/*
 * Draws real SVG in a browser, because widths and boxes of text have to be measured. The first
 * test mounts the page of every entry in `SOUND_SONGS` directly and checks its margins, its lit
 * words and its colours. The others drive the `LiveSong` component through a change of song, an
 * unmount during loading and a sound without a song, and read its progress from `data-status`.
 */
import { render } from 'preact';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page } from 'vitest/browser';
import { SONG_PAGES } from '../../../content/songs/song-pages.ts';
import { SOUND_SONGS } from '../../../rules/media/songs/sound-songs.ts';
import { heldPromise } from '../../../testing/held-promise.ts';
import { litText } from '../../../testing/media/song-page.ts';
import { mount } from '../../../testing/mount.tsx';
import { UI } from '../../stage/stage.ts';
import { setTimeline, timelineLength } from '../../stage/timeline.ts';
import { LiveSong } from './LiveSong.tsx';
import { mountSong } from './mount-song.ts';

const picture = () => page.getByTestId('live-song');
const isReady = () => expect.element(picture()).toHaveAttribute('data-status', 'READY');

it.each(SOUND_SONGS)('the page of $id holds its words, and lights each in its turn', async song => {
  const root = mount(<svg viewBox="0 0 1280 720" aria-hidden="true" />).querySelector('svg')!;
  const draw = await mountSong(root, song.id, new AbortController().signal);
  draw(3);
  const atThree = root.innerHTML;
  const { x, y, width, height } = root.querySelector<SVGGElement>('[data-part=words]')!.getBBox();
  // The smallest of the left, right and bottom margins, in stage units. A box at x 100, y 560,
  // 1080 wide and 120 high has margins of 100, 100 and 40, so 40 is compared with 10.
  expect(Math.min(x, 1280 - x - width, 720 - y - height)).toBeGreaterThan(10);

  const words = SONG_PAGES[song.id]!.lines.flat();
  const lit = words.map(([, at]) => {
    draw(at);
    return litText(root);
  });
  // Braces in the page data are not drawn, so `{s}un` is expected as `sun`.
  expect(lit).toEqual(words.map(([word]) => word.replace(/[{}]/g, '')));
  // After jumping through the whole song, second 3 must look as before: a drawing may depend only
  // on the time asked for, not on the times drawn earlier.
  draw(3);
  expect(root.innerHTML).toBe(atThree);
  expect(atThree).not.toMatch(/NaN|undefined/);
  expect(atThree).toContain(`<tspan fill="${song.vowel ? UI.vowel : UI.consonant}">`);
});

it('shows only the last song asked for, at its still', async () => {
  const host = mount(<LiveSong id="s" />);
  // Changes the song while the first is still loading, so the first load is aborted and must leave
  // no tile behind.
  render(<LiveSong id="c_k" still={4.05} />, host);
  await isReady();
  expect([...host.querySelectorAll('[data-part=tile]')].map(tile => tile.textContent)).toEqual([
    'ck',
  ]);
  expect(litText(host)).toBe('Ada');
  // The same `id` with a new `still` draws on the page already mounted, so the word can be checked
  // without waiting.
  render(<LiveSong id="c_k" still={20.2} />, host);
  expect(litText(host)).toBe('back!');
});

it('a song that is put away while it loads leaves the running story its timeline', async () => {
  const font = heldPromise<FontFace[]>();
  const load = vi.spyOn(document.fonts, 'load').mockReturnValue(font.promise);
  onTestFinished(() => load.mockRestore());
  const host = mount(<LiveSong id="s" />);
  const root = host.querySelector('svg')!;
  // Waits until loading has reached the fonts, so that the unmount below falls in the middle of
  // it.
  await expect.poll(() => load).toHaveBeenCalled();
  render(null, host);
  setTimeline({ length: 77, cues: [] });
  font.resolve([]);
  await new Promise(requestAnimationFrame);
  // The late font must change neither the length set after the unmount nor the emptied `<svg>`.
  expect([timelineLength(), root.childElementCount]).toEqual([77, 0]);
});

it('a sound without a song fails', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  onTestFinished(() => warn.mockRestore());
  mount(<LiveSong id="ai" />);
  await expect.element(picture()).toHaveAttribute('data-status', 'FAILED');
});
