/*
 * Gives a story screen the picture book of another lesson in the season and, if asked, takes the
 * Igbo glosses off its pages. Without a usable choice the screen keeps its own book, and a choice
 * that failed is reported as a fallback.
 */
import { screenOf, type WholeClassScreen } from '../../lesson/lesson-script.ts';
import type { BlockContent } from '../block-types/block-settings.ts';
import { SETTING_NOTES } from '../block-types/setting-notes.ts';
import type { SettingEffects, SettingsContext } from './setting-effects.ts';

/** The picture book as a block wants it: whose story, and with or without its Igbo words. */
export function storyWithSettings(
  screen: WholeClassScreen,
  content: BlockContent,
  { season }: Pick<SettingsContext, 'season'>,
): SettingEffects {
  const own = screen.big_screen_ui.story;
  if (!own) return {};
  const lesson = season.find(({ lesson_id }) => lesson_id === content.story);
  const other = lesson && screenOf(lesson, 'P2');
  const chosen = other?.big_screen_ui.story;
  const hasGlosses = content.igbo_gloss !== false;
  const told = chosen ?? own;
  // The pages are copied without their glosses, because the story belongs to shared lesson
  // content.
  const story = hasGlosses
    ? told
    : { ...told, pages: told.pages.map(({ glosses: _glosses, ...page }) => page) };
  // Another book brings its lesson's whole P2 screen, but the screen id and the rest of
  // `big_screen_ui`, such as the flashcards, stay this lesson's.
  return {
    screen:
      story === own
        ? screen
        : {
            // What the adults say belongs to the story.
            ...(chosen ? other : screen),
            screen_id: screen.screen_id,
            big_screen_ui: { ...screen.big_screen_ui, story },
          },
    fallbacks: content.story && !chosen ? ['story'] : [],
    notes: [
      ...(hasGlosses ? [] : [SETTING_NOTES.igbo_gloss]),
      ...(content.role_play ? [SETTING_NOTES.role_play] : []),
    ],
  };
}
