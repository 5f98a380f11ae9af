import { lessonNumber } from '../../../model/lesson-ids.ts';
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
import type { SettingEffects, SettingsContext } from './setting-effects.ts';

type WordPool = Pick<GameContent, 'tiers' | 'alien_words'>;

/** The class game as a block wants it: which game, and with whose words. */
export function gameWithSettings(
  screen: GameScreen,
  { game, word_pool }: BlockContent,
  context: Pick<SettingsContext, 'lesson_id' | 'season'>,
): SettingEffects & { readonly screen: GameScreen } {
  const own = screen.big_screen_ui;
  const pool = word_pool === 'WAVE' ? stagePool(own, context) : own;
  const games = gameIdsOfSeason(context.season, { screens: [screen] });
  const canPlay =
    game !== undefined &&
    games.includes(game) &&
    (game !== 'REAL_OR_ALIEN' || !!pool.alien_words?.length);
  const game_id = canPlay ? game : own.game_id;
  const isSame = game_id === own.game_id && pool === own;
  const played = game_id === own.game_id ? screen : screenOfGame(context.season, game_id);
  return {
    screen: isSame
      ? screen
      : { ...screen, ...adultsOf(played ?? screen), big_screen_ui: gameContent(game_id, pool) },
    fallbacks: game !== undefined && !canPlay ? ['game'] : [],
  };
}

/** The adults and the children do what the picked game asks for, not what the lesson's own does. */
function adultsOf({ teacher_actions, teacher_cues, student_actions, things = {} }: GameScreen) {
  return { teacher_actions, student_actions, things, ...(teacher_cues && { teacher_cues }) };
}

function screenOfGame(
  season: readonly Pick<LessonScript, 'screens'>[],
  game_id: string,
): GameScreen | undefined {
  return season
    .flatMap(lesson => screenOf(lesson, 'P6') ?? [])
    .find(screen => screen.big_screen_ui.game_id === game_id);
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
  const aliens = union(games.map(({ alien_words = [] }) => alien_words));
  return {
    tiers: tiersBy(tier => union(games.map(({ tiers }) => tiers[tier]))),
    ...(aliens.length > 0 && { alien_words: aliens }),
  };
}

/** Made-up words belong to one game only. */
function gameContent(game_id: string, pool: WordPool): GameContent {
  const { tiers, alien_words = [] } = pool;
  if (game_id === 'REAL_OR_ALIEN') return { part: 'GAME', game_id, ...pool };
  const realWords = Object.entries(tiers).map(([tier, words]) => [
    tier,
    words.filter(word => !alien_words.includes(word)),
  ]);
  return { part: 'GAME', game_id, tiers: Object.fromEntries(realWords) };
}

function tiersBy(wordsOf: (tier: GameTier) => readonly string[]): GameContent['tiers'] {
  const entries = GAME_TIERS.map(tier => [tier, wordsOf(tier)]);
  return Object.fromEntries(entries) as GameContent['tiers'];
}

function union(lists: readonly (readonly string[])[]): string[] {
  return [...new Set(lists.flat())];
}
