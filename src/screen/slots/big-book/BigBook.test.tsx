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
  await expect.element(page.getByTestId('story-next')).toBeDisabled();
  for (const keyword of page.getByTestId('story-keyword').all()) await keyword.click();

  const isTidy = () => {
    const card = page.getByTestId('story-caption-card').element().getBoundingClientRect();
    const [first, second] = page
      .getByTestId('story-gloss')
      .elements()
      .map(bubble => bubble.getBoundingClientRect());
    return card.left < first!.left && first!.right < second!.left && second!.right < card.right;
  };
  await expect.poll(isTidy).toBe(true);
  host.style.height = '120px';
  await expect.poll(isTidy).toBe(true);

  host.style.height = '500px';
  await page.getByText('A road.').click();
  expect(state.value).toEqual({ at: 2, open: [] });
});
