import type { SeasonPack } from '../../rules/course/lesson/season-pack.ts';
import { SeasonRegistry } from '../../rules/course/lesson/season-registry.ts';
import { SEASON_A_PACK } from './season-a/season-a.ts';

/** The theme packs in the order of the course. */
export const SEASON_PACKS: readonly SeasonPack[] = [SEASON_A_PACK];

/** The built-in packs. */
export const seasons = new SeasonRegistry(SEASON_PACKS);
