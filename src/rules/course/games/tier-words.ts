import type { Band } from '../../model/levels.ts';
import type { GameContent } from '../lesson/lesson-script.ts';

/** The game words of a band; the two upper ones share a list unless the advanced readers have their own. */
export function tierWords({ tiers }: Pick<GameContent, 'tiers'>, band: Band): readonly string[] {
  switch (band) {
    case 'INT':
      return tiers.INT_ADV;
    case 'ADV':
      return tiers.ADV ?? tiers.INT_ADV;
    default:
      return tiers[band];
  }
}

/** The game without the words of empty levels. */
export function gameOfLevels(game: GameContent, empty: readonly Band[]): GameContent {
  if (empty.length === 0) return game;
  const wordsOf = (band: Band) => (empty.includes(band) ? [] : tierWords(game, band));
  const tiers = {
    B1: wordsOf('B1'),
    B2: wordsOf('B2'),
    INT_ADV: wordsOf('INT'),
    ADV: wordsOf('ADV'),
  };
  return { ...game, tiers };
}
