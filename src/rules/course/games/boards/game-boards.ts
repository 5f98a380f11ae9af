/*
 * Gathers the picture words, themes and stories into one object, so that a game can take all its
 * board content from a single place.
 */
import { BOARD_STORIES, type BoardStory } from './board-stories.ts';
import { BOARD_THEMES, type BoardTheme } from './board-themes.ts';
import { PICTURE_WORDS, type PictureWord } from './picture-words.ts';

/** What the boards of the whole-class games are built from. */
export interface GameBoards {
  readonly picture_words: readonly PictureWord[];
  readonly themes: readonly BoardTheme[];
  readonly stories: readonly BoardStory[];
}

export const GAME_BOARDS: GameBoards = {
  picture_words: PICTURE_WORDS,
  themes: BOARD_THEMES,
  stories: BOARD_STORIES,
};
