import type { SeasonPack } from '../../rules/course/lesson/season-pack.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';

/** One pack without the other two, for phones on a slow line. */
export async function loadSeason(pack: ThemePackId = 'SEASON_A'): Promise<SeasonPack> {
  switch (pack) {
    case 'SEASON_A':
      return (await import('./season-a/season-a.ts')).SEASON_A_PACK;
    case 'SEASON_B':
      return (await import('./season-b/season-b.ts')).SEASON_B_PACK;
    case 'SEASON_C':
      return (await import('./season-c/season-c.ts')).SEASON_C_PACK;
  }
}
