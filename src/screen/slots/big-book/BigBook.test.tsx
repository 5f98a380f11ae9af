/*
 * Checks the picture book's layout in a real browser, where positions can be measured: bubbles
 * beside one another, long text inside its card, small pictures enlarged, and punctuation kept
 * with its word. Each test mounts a book with a signal for its place, gives the host a fixed size,
 * and compares rectangles. Measured results are mostly polled, since the book settles its sizes
 * after it is first drawn.
 */
import { signal } from '@preact/signals';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { STORY_VIEW_START } from '../../../rules/course/story/story-deck.ts';
import { mount } from '../../../testing/mount.tsx';
import { BigBook } from './BigBook.tsx';

const glosses = [
  { word: 'we', ig: 'anyị niile ebe a' },
  { word: 'go', ig: 'na-aga n’ahịa' },
];
/**
 * Three places in the book: the cover at 0, the words to know at 1 and the page at 2.
 */
const STORY = {
  title: 'Market',
  pages: [{ text: 'We go.', glosses, picture: { placeholder_id: 'none', brief: 'A road.' } }],
};

test('bubbles of neighbouring words stand side by side inside the card, at any size', async () => {
  const state = signal(STORY_VIEW_START);
  const host = mount(<BigBook story={STORY} state={state} />);
  host.style.cssText = 'display: grid; width: 1200px; height: 500px';
  await page.viewport(1280, 720);
  await page.getByTestId('story-next').click();
  await page.getByTestId('story-next').click();
  // Confirms that the page is the last place, as no `onend` is given.
  await expect.element(page.getByTestId('story-next')).toBeDisabled();
  for (const keyword of page.getByTestId('story-keyword').all()) await keyword.click();

  // True when both bubbles lie within the card and the first ends before the second begins.
  const isTidy = () => {
    const card = page.getByTestId('story-caption-card').element().getBoundingClientRect();
    const [first, second] = page
      .getByTestId('story-gloss')
      .elements()
      .map(bubble => bubble.getBoundingClientRect());
    return card.left < first!.left && first!.right < second!.left && second!.right < card.right;
  };
  await expect.poll(isTidy).toBe(true);
  // A much lower book has to keep the same order in far less room.
  host.style.height = '120px';
  await expect.poll(isTidy).toBe(true);

  host.style.height = '500px';
  // A click beside the buttons closes both bubbles but keeps the page.
  await page.getByText('A road.').click();
  expect(state.value).toEqual({ at: 2, open: [] });
});

test('a long page stays inside its card, and a page without words is all picture', async () => {
  const picture = { placeholder_id: 'none', brief: 'A road.' };
  // The sentence has 21 letters with its space; 26 of them make 545 after trimming, above the
  // book's limit of 300.
  const long = { text: 'We go to the market. '.repeat(26), glosses, picture };
  const story = { ...STORY, pages: [long, { text: '', picture }] };
  const state = signal({ at: 2, open: [] });
  const host = mount(<BigBook story={story} state={state} />);
  host.style.cssText = 'display: grid; width: 900px; height: 480px';
  const card = page.getByTestId('story-caption-card');
  // The space left below the text; it is negative once the text runs out of the card.
  const room = () => {
    const bottomOf = (element: Element) => element.getBoundingClientRect().bottom;
    return bottomOf(card.element()) - bottomOf(page.getByTestId('story-caption').element());
  };
  await expect.poll(room).toBeGreaterThan(0);

  await page.getByTestId('story-next').click();
  await expect.element(card).not.toBeInTheDocument();
});

test('a scanned page is as large as its room, however small the picture', async () => {
  const src = Object.assign(document.createElement('canvas'), {
    width: 64,
    height: 48,
  }).toDataURL();
  const picture = { placeholder_id: 'none', brief: 'A road.', src };
  // Without glosses there is no card of words, so the page follows the cover directly, at 1.
  const story = { ...STORY, pages: [{ text: '', picture }] };
  const host = mount(<BigBook story={story} state={signal({ at: 1, open: [] })} />);
  host.style.cssText = 'display: grid; grid-template: 480px / 900px';
  const image = page.getByTestId('story-picture');
  // The picture is only 48 pixels high, so a height above 400 shows that it was enlarged; below
  // 480 it still fits its row.
  await expect.poll(() => image.element().clientHeight).toBeGreaterThan(400);
  expect(image.element().clientHeight).toBeLessThan(480);
});

test('the mark after a word with a meaning never begins a line, nor is one before it left behind', async () => {
  const text = 'Now “we” go! We go, we go. “Go!”';
  const story = { ...STORY, pages: [{ ...STORY.pages[0]!, text }] };
  const host = mount(<BigBook story={story} state={signal({ at: 2, open: [] })} />);
  host.style.cssText = 'display: grid; height: 500px';
  const caption = page.getByTestId('story-caption');
  await expect.element(caption).toHaveTextContent(text);

  // Gathered over 54 widths, from 60 to 590 pixels, so that the text breaks at many different
  // points.
  const lines = new Set<string>();
  for (let width = 60; width < 600; width += 10) {
    (caption.element() as HTMLElement).style.cssText = `width: ${width}px; font-size: 20px`;
    for (const line of linesOf(caption.element())) lines.add(line);
  }
  // Guards the next check, which would also pass if no lines had been found or the text had hardly
  // wrapped.
  expect(lines.size).toBeGreaterThan(8);
  // Matches a line that begins with a closing mark or ends with an opening quote.
  expect([...lines].filter(line => /^[!,.”]|“$/.test(line))).toEqual([]);
});

/** The text as its letters stand below one another. */
function linesOf(element: Element): string[] {
  const lines: { bottom: number; text: string }[] = [];
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const node = texts.currentNode as Text;
    // Each letter is measured by a range of its own, because the page has no list of its wrapped
    // lines to ask for.
    for (let at = 0; at < node.length; at += 1) {
      const letter = document.createRange();
      letter.setStart(node, at);
      letter.setEnd(node, at + 1);
      const { bottom, width } = letter.getBoundingClientRect();
      // A space swallowed at a line break has no width and belongs to no line.
      if (width === 0) continue;
      const last = lines.at(-1);
      // Bottoms less than 10 pixels apart count as one line, so a small shift between a button and
      // plain text does not split it: 100 and 104 join, 100 and 130 do not.
      if (last && Math.abs(last.bottom - bottom) < 10) last.text += node.data[at];
      else lines.push({ bottom, text: node.data[at]! });
    }
  }
  return lines.map(line => line.text.trim());
}
