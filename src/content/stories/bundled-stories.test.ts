/*
 * Guards the stories that ship with the app. Since a pack that fails validation silently drops out
 * of BUNDLED_STORIES, the whole shelf is compared with a fixed list. Each remaining story is then
 * checked for its fingerprint, cover, page length and taught words.
 */
import { expect, test } from 'vitest';
import { libraryStoryToLessonStory } from '../../rules/course/story/library-stories.ts';
import { storyFingerprint } from '../../rules/stories/pack/story-fingerprint.ts';
import { pointerTokens } from '../../rules/stories/reading/pointer-tokens.ts';
import { BUNDLED_STORIES } from './bundled-stories.ts';

/**
 * Pieces between the words carry a null word and are dropped, so punctuation and spaces do not
 * count towards a page's length.
 */
const wordsOf = (text: string) =>
  pointerTokens(text.toLowerCase()).flatMap(({ text, word }) => (word === null ? [] : text));

test('all eight pass their check (npm run stories says why one does not)', () => {
  const shelf = BUNDLED_STORIES.map(({ pack, pagesUrl }) => [
    pack.story_id,
    pack.reading_level,
    pack.pages.length,
    pagesUrl !== undefined,
  ]);
  // The order is by characters, not by number: gdl-2002 stands before gdl-801 because 2 sorts
  // before 8. The last column is true for a story whose page pictures lie behind a pagesUrl.
  expect(shelf).toEqual([
    ['asb-15092-my-first-day-in-school', 2, 8, false],
    ['asb-19767-monkey-and-the-drought', 1, 16, false],
    ['asb-21448-visiting-grandmother', 1, 19, false],
    ['asb-23465-alake-loves-visitors', 2, 8, false],
    ['asb-9034-my-mother-planted', 2, 8, false],
    ['asb-9700-teacher-akinyi', 2, 12, false],
    ['gdl-2002-my-red-ball', 1, 16, true],
    ['gdl-801-come-back-cat', 1, 11, true],
  ]);
});

test('every page has a picture, but for the two that are sung', () => {
  const bare = BUNDLED_STORIES.flatMap(({ pack }) =>
    pack.pages.flatMap(({ image }, i) => (image === null ? `${pack.story_id} ${i + 1}` : [])),
  );
  expect(bare).toEqual(['asb-9700-teacher-akinyi 5', 'asb-9700-teacher-akinyi 6']);
});

test.each(BUNDLED_STORIES)('$pack.title is ready to be read', async ({ pack, images }) => {
  expect(pack.content_sha256, 'run: npm run stories').toBe(await storyFingerprint(pack, {}));
  // The name is given as a one-step path in an array, because a plain string would be split at the
  // dot of the file name.
  expect(images).toHaveProperty([pack.cover_image]);

  const pages = pack.pages.map(page => wordsOf(page.text_en));
  expect(pages.filter(words => words.length < 8 || words.length > 15)).toEqual([]);
  const taught = [
    ...pack.preview_stage.preteach_vocab.map(word => word.en),
    ...pack.view_stage.syntax_anchors.map(anchor => anchor.token),
  ];
  // Page words are in lower case but taught words are compared as written, so a capital letter in
  // the pack fails here.
  expect(taught.filter(word => !pages.flat().includes(word))).toEqual([]);
  expect(libraryStoryToLessonStory(pack, name => images[name]).words).toHaveLength(3);
});
