/*
 * Checks BookPicture in a real page: which two images it shows, that they fill its box, and that
 * changing the id never leaves or brings back another page's picture. The expected sources come
 * from bookArtPicture, the same function the component loads from.
 */
import { render } from 'preact';
import { afterEach, expect, test, vi } from 'vitest';
import { bookArtPicture } from '../../data/course/book-art.ts';
import { mount } from '../../testing/mount.tsx';
import { afterPaint } from '../after-paint.ts';
import { BookPicture } from './BookPicture.tsx';

// Gives back the real `fetch` that the last test replaces.
afterEach(() => vi.restoreAllMocks());

const imagesIn = (host: HTMLElement) => [...host.querySelectorAll('img')];
const sourcesIn = (host: HTMLElement) => imagesIn(host).map(image => image.getAttribute('src'));

test('a page is drawn over its background, both in the tone asked for', async () => {
  const host = mount(null);
  for (const tone of [undefined, 'line'] as const) {
    render(<BookPicture id="sa-f1-l01-p1" tone={tone} />, host);
    const { back, front } = (await bookArtPicture('sa-f1-l01-p1', tone))!;
    await expect.poll(() => sourcesIn(host)).toEqual([back, front]);
    for (const image of imagesIn(host)) {
      // Waits until the image is ready to be drawn before its box is measured.
      await image.decode();
      expect(image.getBoundingClientRect().toJSON()).toEqual(
        host.firstElementChild!.getBoundingClientRect().toJSON(),
      );
    }
  }
});

test('a page without a picture is an empty 4:3 box, also after one that had a picture', async () => {
  const host = mount(<BookPicture id="sa-f1-l01-p1" />);
  host.style.width = '200px';
  await expect.poll(() => imagesIn(host)).toHaveLength(2);
  render(<BookPicture id="sa-f1-l01-p2" />, host);
  // Checked straight after the new id is drawn: the old picture must go in that same drawing, not
  // when the next load ends.
  expect(imagesIn(host)).toEqual([]);
  await afterPaint();
  expect(imagesIn(host)).toEqual([]);
  // 4:3 at a width of 200 is a height of 150.
  expect(host.querySelector('[data-picture="sa-f1-l01-p2"]')!.clientHeight).toBe(150);
});

test('a picture that arrives late does not take the place of the page turned to', async () => {
  // Loaded before `fetch` is replaced, since afterwards each request hangs until `answer` is
  // called.
  const wanted = (await bookArtPicture('sa-f2-l01-p3'))!;
  let answer: ((response: Response) => void) | undefined;
  vi.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(resolve => (answer = resolve)));
  const host = mount(<BookPicture id="slow-p1" />);
  // Makes sure the slow page's request is under way before the page is turned.
  await expect.poll(() => fetch).toHaveBeenCalled();

  render(<BookPicture id="sa-f2-l01-p3" />, host);
  await expect.poll(() => sourcesIn(host)).toEqual([wanted.back, wanted.front]);
  answer!(Response.json({ p1: { bg: 'day', color: '<svg/>', line: '<svg/>' } }));
  // Proves that the late answer did arrive with a picture; otherwise the last check could pass
  // merely because nothing had come.
  expect(await bookArtPicture('slow-p1')).not.toBeNull();
  await afterPaint();
  expect(sourcesIn(host)).toEqual([wanted.back, wanted.front]);
});
