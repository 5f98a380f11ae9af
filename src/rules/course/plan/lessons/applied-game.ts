/*
 * Puts another game, or the words of a whole stage, on a lesson's P6 screen without changing the
 * shared script. Block settings enter through `gameWithSettings`, and `lessonWithGame` sends a
 * bare game id the same way. A pick that can't be played gives way to the screen's own game, and a
 * screen that needs no change comes back as the same object. `gameWordsOfClass` stands apart: it
 * only reads the words that one class sees, from the lessons in their slots.
 */
import { lessonNumber } from '../../../model/lesson-ids.ts';
import type { ClubTier } from '../../../model/tiers.ts';
import { hasWordsFor, wordsOfClass, wordsOfGame } from '../../games/club-game/game-words.ts';
import {
  GAME_TIERS,
  type GameContent,
  type GameScreen,
  type GameTier,
  type LessonScript,
  screenOf,
} from '../../lesson/lesson-script.ts';
import { stageOf } from '../../lesson/lesson-stages.ts';
import type { BlockContent } from '../block-types/block-settings.ts';
import { type LessonsBySlot, lessonOfClass } from './lessons-by-slot.ts';
import type { SettingEffects, SettingsContext } from './setting-effects.ts';

/**
 * A whole `GameContent` fits this type too, so the screen's own content can serve as the pool and
 * be recognised later by identity.
 */
type WordPool = Pick<GameContent, 'tiers' | 'alien_words'>;

/** The class game as a block wants it: which game, and with whose words. */
export function gameWithSettings(
  screen: GameScreen,
  { game, word_pool }: BlockContent,
  context: Pick<SettingsContext, 'lesson_id' | 'season'>,
): SettingEffects & { readonly screen: GameScreen } {
  const own = screen.big_screen_ui;
  // Without WAVE the pool is the screen's own content object itself, and `stagePool` hands back
  // that object too when no earlier lesson has a game. `isSame` below relies on this.
  const pool = word_pool === 'WAVE' ? stagePool(own, context) : own;
  const games = gameIdsOfSeason(context.season, { screens: [screen] });
  // The words are checked against the pool, not the screen: a stage with made-up words can allow
  // REAL_OR_ALIEN in a week that has none of its own.
  const canPlay = game !== undefined && games.includes(game) && hasWordsFor(game, pool);
  const game_id = canPlay ? game : own.game_id;
  const isSame = game_id === own.game_id && pool === own;
  const adults = game_id === own.game_id ? {} : adultsOf(game_id, context.season);
  return {
    screen: isSame ? screen : { ...screen, ...adults, big_screen_ui: gameContent(game_id, pool) },
    fallbacks: game !== undefined && !canPlay ? ['game'] : [],
  };
}

/** The lesson as it is taught with a game that somebody picked. */
export function lessonWithGame(
  lesson: LessonScript,
  game: string | undefined,
  season: readonly LessonScript[],
): LessonScript {
  const own = screenOf(lesson, 'P6');
  if (!own || !game) return lesson;
  // No word pool is passed, so the picked game gets this week's words only. The fallback is
  // dropped: an unplayable pick quietly leaves the lesson's own game.
  const { screen } = gameWithSettings(own, { game }, { lesson_id: lesson.lesson_id, season });
  return { ...lesson, screens: lesson.screens.map(each => (each === own ? screen : each)) };
}

/** The adults and the children do what the picked game asks for, not what the lesson's own does. */
function adultsOf(game_id: string, season: readonly Pick<LessonScript, 'screens'>[]) {
  const played = season
    .flatMap(lesson => screenOf(lesson, 'P6') ?? [])
    .find(screen => screen.big_screen_ui.game_id === game_id);
  if (!played) return {};
  const { teacher_actions, teacher_cues, student_actions, things = {} } = played;
  // `things` is set even when the source screen has none, because the empty object has to override
  // the materials of the replaced game.
  return { teacher_actions, student_actions, things, ...(teacher_cues && { teacher_cues }) };
}

/** The words of a class, as on the big screen: one game for all. */
export function gameWordsOfClass(
  lessons: LessonsBySlot,
  level: ClubTier,
  picked: string | undefined,
): readonly string[] {
  const gameOf = (lesson: LessonScript | null) => lesson && screenOf(lesson, 'P6')?.big_screen_ui;
  const own = gameOf(lessonOfClass(lessons, level));
  // The lesson in the WHOLE slot decides the game, and the class's own lesson does so only when
  // that slot has no game.
  const lead = gameOf(lessons.WHOLE) ?? own;
  if (!own || !lead) return [];
  const tier = level === 'B1' || level === 'B2' ? level : 'INT_ADV';
  const game_id = picked && hasWordsFor(picked, lead) ? picked : lead.game_id;
  const madeUp = [own, lead].flatMap(({ alien_words = [] }) => alien_words);
  return wordsOfClass(game_id, own.tiers[tier], lead.tiers[tier], madeUp);
}

/** Every game that a season plays, those of the given lesson first. */
export function gameIdsOfSeason(
  season: readonly Pick<LessonScript, 'screens'>[],
  lesson: Pick<LessonScript, 'screens'>,
): string[] {
  const games = [lesson, ...season].flatMap(script => screenOf(script, 'P6')?.big_screen_ui ?? []);
  return [...new Set(games.map(({ game_id }) => game_id))];
}

/** The words of the stage so far, with this week's last. */
function stagePool(
  own: GameContent,
  { lesson_id, season }: Pick<SettingsContext, 'lesson_id' | 'season'>,
): WordPool {
  // `filter` makes a new array, so sorting it leaves the shared season in its order.
  const earlier = season
    .filter(
      other =>
        stageOf(other.lesson_id) === stageOf(lesson_id) &&
        lessonNumber(other.lesson_id) < lessonNumber(lesson_id),
    )
    .sort((a, b) => lessonNumber(a.lesson_id) - lessonNumber(b.lesson_id))
    .flatMap(other => screenOf(other, 'P6')?.big_screen_ui ?? []);
  if (earlier.length === 0) return own;
  const games = [...earlier, own];
  // With sun and zub in L01, zub made up, and pin and sun in L02, each tier becomes sun, zub, pin
  // and the made-up list is zub.
  const aliens = union(games.map(({ alien_words = [] }) => alien_words));
  return {
    tiers: tiersBy(tier => union(games.map(({ tiers }) => tiers[tier]))),
    ...(aliens.length > 0 && { alien_words: aliens }),
  };
}

function gameContent(game_id: string, { tiers, ...aliens }: WordPool): GameContent {
  // Pool lists may mix in made-up words, so each tier is fitted to the game: from sun, zub, pin,
  // BINGO_3X3 keeps sun and pin.
  const words = Object.entries(tiers).map(([tier, list]) => [
    tier,
    wordsOfGame(game_id, list, aliens.alien_words),
  ]);
  return {
    part: 'GAME',
    game_id,
    tiers: Object.fromEntries(words),
    ...(game_id === 'REAL_OR_ALIEN' && aliens),
  };
}

function tiersBy(wordsOf: (tier: GameTier) => readonly string[]): GameContent['tiers'] {
  const entries = GAME_TIERS.map(tier => [tier, wordsOf(tier)]);
  return Object.fromEntries(entries) as GameContent['tiers'];
}

function union(lists: readonly (readonly string[])[]): string[] {
  // A Set keeps the first occurrence, so a repeated word stays at its earliest place.
  return [...new Set(lists.flat())];
}
