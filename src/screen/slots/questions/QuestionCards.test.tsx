/*
 * Mounts the question board in a real page and checks what a class would see of it. The first test
 * compares measured boxes, so it sets the viewport and the size of the host before it reads any
 * rectangle. The second hands over a board without cards and waits for the heading that stands in
 * for them.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { questionCardDeck } from '../../../rules/course/story/story-questions.ts';
import { mount } from '../../../testing/mount.tsx';
import { QuestionCards } from './QuestionCards.tsx';

test('the talk tags of one class in three stand whole on its card', async () => {
  await page.viewport(1280, 720);
  const lesson = seasonRegistry.lessonOf('SEASON_A', 'L01')!;
  const deck = questionCardDeck(lesson);
  // The first card is dropped, and with `spot` at null none of the rest is lit.
  const board = { ...deck, cards: deck.cards.slice(1) };
  const host = mount(
    <QuestionCards
      board={board}
      qa={{ spot: null, answer: false }}
      onspot={() => {}}
      onanswer={() => {}}
    />,
  );
  // As much as the stage has at this size of letters.
  host.style.cssText = 'display: grid; width: 57rem; height: 26rem';
  await expect.element(page.getByText('Summarize')).toBeVisible();
  // `element()` throws when a text matches more than once, so just one card may carry this tag,
  // and the last card is the one measured against it.
  const card = page.getByTestId('qa-card').last().element().getBoundingClientRect();
  const tag = page.getByText('Summarize').element().getBoundingClientRect();
  expect(tag.right).toBeLessThanOrEqual(card.right);
  expect(tag.bottom).toBeLessThanOrEqual(card.bottom);
});

test('a book without questions leaves its picture and "Let\'s talk" to the class', async () => {
  // The cover brings its own `src`, so the picture table is not asked for the placeholder.
  const cover = { placeholder_id: 'library:goat:1', brief: '', src: 'data:image/gif;base64,' };
  const board = { story_title: 'The Goat', cover, cards: [] };
  mount(
    <QuestionCards
      board={board}
      qa={{ spot: null, answer: false }}
      onspot={() => {}}
      onanswer={() => {}}
    />,
  );
  await expect.element(page.getByRole('heading', { name: "Let's talk" })).toBeVisible();
});
