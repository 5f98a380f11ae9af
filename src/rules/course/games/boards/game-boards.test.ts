/*
 * Checks the content of the boards rather than any game: sentences and their swaps, the amounts,
 * and the picture drawings.
 */
import { expect, test } from 'vitest';
import { GAME_BOARDS } from './game-boards.ts';
import { PICTURE_SHAPE_IDS, PICTURE_SHAPES } from './picture-shapes.ts';
import { pictureWordSvg } from './picture-words.ts';

const sentences = GAME_BOARDS.stories.flatMap(story => story.sentences);

// Words are runs of letters, so `money!` counts as `money`; a word inside a longer one doesn't
// count.
test.each(sentences)('$text holds the word that the game takes out, once', ({ text, swap }) => {
  const words = text.toLowerCase().match(/\p{L}+/gu);
  expect(words?.filter(word => word === swap[0])).toHaveLength(1);
  expect(words).not.toContain(swap[1]);
});

test('there is enough on the boards for every round', () => {
  // Six pairs on each of two boards, and no word comes twice.
  expect(GAME_BOARDS.picture_words.length).toBeGreaterThanOrEqual(12);
  // Exact lists, so adding a seventh theme fails as well as a missing starter.
  expect(GAME_BOARDS.themes.map(theme => theme.starters.length)).toEqual([6, 6, 6, 6, 6, 6]);
  expect(GAME_BOARDS.stories.map(story => story.sentences.length)).toEqual([4, 4, 4]);
});

test('a picture word stands in the middle of its square, three times its size unless told', () => {
  expect(pictureWordSvg('goat')).toContain('translate(100 100) scale(3)');
  expect(pictureWordSvg('goat', 3.4)).toContain('translate(100 100) scale(3.4)');
});

test('every simple picture says its own word and is made of sound paths', () => {
  for (const id of PICTURE_SHAPE_IDS) {
    expect(PICTURE_SHAPES[id].label).toMatch(new RegExp(`^(an?|the) ${id}$`));
    // The letters allowed leave out N, so a number that went wrong and was printed as `NaN` fails
    // here.
    for (const { d } of PICTURE_SHAPES[id].shapes) expect(d).toMatch(/^M[\d .,AaCcHhLMmQqtVvZ-]+$/);
  }
});
