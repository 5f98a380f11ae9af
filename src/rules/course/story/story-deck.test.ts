/*
 * Checks the story deck, whose whole state is a small view: the index of the card shown and the
 * open gloss tokens. Each step takes a view and returns the next one, or null past an end, so the
 * tests chain plain values. The adults' tips, the audio path of a word and the layout of labels
 * are checked beside it.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../../content/seasons/sample-lesson.ts';
import { layoutLabels } from '../board/label-layout.ts';
import { picturePlaceholder } from '../lesson/lesson-builders.ts';
import type { StoryPage } from '../lesson/lesson-script.ts';
import {
  igboWordAudioPath,
  moveStoryDeck,
  nextGloss,
  STORY_VIEW_START,
  type StoryDeckView,
  storyDeckItems,
  storyItemLabel,
  storyTips,
  toggleGloss,
  wordsToKnow,
} from './story-deck.ts';

const page = (text: string, ...words: string[]): StoryPage => ({
  text,
  picture: picturePlaceholder(`ph-${text}`, text),
  glosses: words.map(word => ({ word, ig: `ig ${word}` })),
});
/**
 * The deck of this story has five items: 0 is the cover, 1 the words, 2 to 4 the pages. The `A` of
 * page 3 repeats the `a` of page 1 in another case.
 */
const STORY = {
  title: 'The Hen',
  pages: [page('a big hen', 'a', 'hen'), page('c', 'c'), page('a', 'A')],
};

test('the words to know come from every page before any page gives a second one', () => {
  // Round one takes `a` and `c`, and page 3 has nothing new to give. Round two returns to page 1
  // for `hen`, which makes three.
  expect(wordsToKnow(STORY).map(({ word, page: n }) => `${word} ${n}`)).toEqual([
    'a 1',
    'c 2',
    'hen 1',
  ]);
  expect(storyDeckItems(STORY).map(storyItemLabel)).toEqual([
    'Cover',
    'Words to know',
    'Page 1 of 3',
    'Page 2 of 3',
    'Page 3 of 3',
  ]);
});

test('a book with an empty list of words has no words card', () => {
  // An empty list is not nullish, so it is kept and no words are gathered from the pages in its
  // place.
  expect(storyDeckItems({ ...STORY, words: [] }).map(({ kind }) => kind)).not.toContain('WORDS');
});

test('the gloss key opens every Igbo word of the page, then closes them all', () => {
  const views: StoryDeckView[] = [{ at: 2, open: [] }];
  for (let i = 0; i < 3; i += 1) views.push(nextGloss(STORY, views.at(-1)!));
  expect(views.map(({ open }) => open)).toEqual([[], [0], [0, 2], []]);
  // Token 1 is the plain text between the two glossed words, so the very same view comes back.
  expect(toggleGloss(STORY, views[0]!, 1)).toBe(views[0]);
});

test('the deck ends at its cover and its last page, and a step closes open words', () => {
  expect(moveStoryDeck(STORY, STORY_VIEW_START, -1)).toBeNull();
  expect(moveStoryDeck(STORY, { at: 4, open: [] }, 1)).toBeNull();
  expect(moveStoryDeck(STORY, { at: 2, open: [0] }, 1)).toEqual({ at: 3, open: [] });
});

test('the adults learn where to stop for the children', () => {
  const [warmUp, book, ...others] = SAMPLE_LESSON.screens;
  if (book?.layout_mode !== 'WHOLE_CLASS' || !warmUp) throw new Error('no picture book');
  const story = { ...STORY, completion: { word: 'tree', page: 4 } };
  const lesson = {
    screens: [warmUp, { ...book, big_screen_ui: { flashcards: [], story } }, ...others],
  };
  expect(storyTips(lesson, 'P2')?.completion).toBe(
    'Page 4: stop before the last word and let them say it ("tree").',
  );
  // The questions screen gets its tip before any screen is looked up, so it has no completion even
  // when the lesson's story has one.
  expect(storyTips(lesson, 'QA')?.completion).toBeNull();
  expect([storyTips(lesson, 'P1'), storyTips(lesson, 'P3'), storyTips(lesson, 'BREAK')]).toEqual([
    null,
    null,
    null,
  ]);
});

test('a clip of two Igbo words is one file', () => {
  expect(igboWordAudioPath(' Igwe  ojii ')).toBe('audio/igbo/igwe-ojii.opus');
});

// With a gap of 2, the second label starts at 40 + 20 + 2 = 62. Three labels of 40 need 124 of the
// 100 there are: the last ends at 100, the second starts at 18, and the first is held at 0 and
// overlaps.
test.each([
  ['side by side', [50, 55], 20, [40, 62], true],
  ['too many for the line', [50, 50, 50], 40, [0, 18, 60], false],
])('labels %s are kept apart and on the line', (_, centers, width, left, fits) => {
  const labels = centers.map(center => ({ center, width }));
  expect(layoutLabels(labels, 0, 100, 2)).toEqual({ left, fits });
});
