/*
 * Tests the story player in a real browser, through its handle and its visible controls. The
 * stories mounted here are real ones, so times and captions in the expectations depend on their
 * timing. The tests cover seeking and replaying, the fit of the picture, what closes a story, the
 * loading of clips, and a sound that has no story.
 */
import { createRef, render } from 'preact';
import { afterEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { encodeWav } from '../../../base/wav.ts';
import { mount } from '../../../testing/mount.tsx';
import { SPEECH_EVENT } from '../../audio/speech-event.ts';
import { W } from '../../stage/stage.ts';
import { SoundStory } from './SoundStory.tsx';
import type { StoryHandle } from './StoryControls.tsx';

const part = (id: string) => page.getByTestId(id);

// Puts `fetch`, the media methods and `console.warn` back, so that no test plays against the fakes
// of another.
afterEach(() => vi.restoreAllMocks());

it('a story is sought, ends, and plays again from the start', async () => {
  const story = createRef<StoryHandle>();
  const onclose = vi.fn();
  mount(<SoundStory ref={story} sound="s" autoplay={false} onclose={onclose} />);
  // This comes before the controls are enabled, and the time still reads 0:00 afterwards: a seek
  // that early has no effect.
  story.current!.seek(12);
  await expect.element(part('story-play')).toBeEnabled();
  await expect.element(part('story-time')).toHaveTextContent('0:00 of 0:30');

  // The button adds 5 s, which makes 8.99. The clock rounds down to 0:08, while the slider rounds
  // to 9.
  story.current!.seek(3.99);
  await part('story-fwd').click();
  await expect.element(part('story-time')).toHaveTextContent('0:08 of 0:30');
  await expect.element(part('signal-story-caption')).toHaveTextContent('Is it the grass?');
  await expect.element(part('story-seek')).toHaveValue('9');
  expect(part('story-fwd').element().textContent).toBe('5 ⏩');
  // The click must not leave the focus on the button.
  expect(document.activeElement).toBe(document.body);

  // Both presses count: 8.99 + 10 = 18.99, shown as 0:18.
  await part('story-fwd').dblClick();
  await expect.element(part('story-time')).toHaveTextContent('0:18 of 0:30');

  // Close to the end, so that the story runs out by itself soon after it is started.
  await part('story-seek').fill('29.8');
  story.current!.toggle();
  await expect.element(part('story-play')).toHaveAccessibleName('Play again');
  await part('story-play').click();
  await expect.element(part('signal-story')).toHaveAttribute('data-playing', '1');
  story.current!.pause();
  await expect.element(part('story-play')).toHaveAccessibleName('Play');

  // The controls lie inside the story, yet none of the clicks on them has closed it.
  expect(onclose).not.toHaveBeenCalled();
  // By script: other files leave the test frame scaled, and a click aimed at its corner can miss it.
  (part('signal-story').element() as HTMLElement).click();
  expect(onclose).toHaveBeenCalledTimes(1);
  await part('story-close').click();
  expect(onclose).toHaveBeenCalledTimes(2);
});

it('no scenery shows beside the picture', () => {
  const host = mount(<SoundStory sound="s" autoplay={false} />);
  const stage = host.querySelector<SVGSVGElement>('svg[viewBox="0 0 1280 720"]')!;
  // `a` is the number of screen pixels to one unit of the drawing. In a box that is too wide, the
  // height would set the scale: at 1400 by 720 it would be 1, and 1280 would fall short of 1400.
  expect(stage.getScreenCTM()!.a * W).toBeCloseTo(stage.getBoundingClientRect().width, 3);
});

it('the second half of the double press that opened a story does not close it', () => {
  const onclose = vi.fn();
  const opener = mount(<button type="button">Story</button>).firstElementChild!;
  const click = (target: Element, detail: number) =>
    target.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
  click(opener, 1);
  mount(<SoundStory sound="s" autoplay={false} onclose={onclose} />);
  // `detail` counts the presses in a row. A 2 means that the first press hit something else, here
  // the button that was there before the story.
  click(part('signal-story').element(), 2);
  expect(onclose).not.toHaveBeenCalled();
});

it('clips are fetched ahead; a missing one leaves its caption; closing silences the rest', async () => {
  // One second of silence: 8000 samples at 8000 a second.
  const wav = encodeWav(new Int16Array(8000), 8000);
  // Just one clip is found, so the story's other clips take the path of a missing file.
  const fetched = vi.spyOn(globalThis, 'fetch').mockImplementation(async path => {
    const isThere = path === 'audio/story/a/look.opus';
    return isThere ? new Response(wav) : new Response(null, { status: 404 });
  });
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const pause = vi.spyOn(HTMLMediaElement.prototype, 'pause');
  const announced = vi.fn();
  addEventListener(SPEECH_EVENT, announced, { once: true });

  const story = createRef<StoryHandle>();
  const host = mount(<SoundStory ref={story} sound="a" />);
  await expect.element(part('signal-story-caption')).toHaveTextContent('Ada is sweeping the yard.');
  expect(announced).toHaveBeenCalledOnce();
  expect(fetched).toHaveBeenCalledWith('audio/story/a/laugh.opus');
  // The first caption is up, but its clip got a 404, so there is nothing to play.
  expect(play).not.toHaveBeenCalled();

  story.current!.seek(4.2);
  await expect.poll(() => play.mock.calls.length).toBe(1);
  render(null, host);
  // The elements themselves are compared: what was played must be what is paused, and nothing
  // besides.
  await expect.poll(() => pause.mock.contexts).toEqual(play.mock.contexts);
});

it('a sound without a story says so, and inline has nothing to close', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const host = mount(<SoundStory sound="z" inline />);
  await expect.element(page.getByRole('alert')).toHaveTextContent('The story could not start.');
  // Without the button to close it, four controls are left, and the next line checks that they
  // stay disabled.
  expect(host.querySelectorAll('button, input')).toHaveLength(4);
  expect(host.querySelector(':enabled')).toBeNull();
});
