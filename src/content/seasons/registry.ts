import type { SeasonPack } from '../../rules/course/lesson/season-pack.ts';
import { SeasonRegistry } from '../../rules/course/lesson/season-registry.ts';
import { SEASON_A_PACK } from './season-a/season-a.ts';
import { SEASON_B_PACK } from './season-b/season-b.ts';
import { SEASON_C_PACK } from './season-c/season-c.ts';

/** The theme packs in the order of the course. */
export const SEASON_PACKS: readonly SeasonPack[] = [SEASON_A_PACK, SEASON_B_PACK, SEASON_C_PACK];

/** The built-in packs. */
export const seasonRegistry = new SeasonRegistry(SEASON_PACKS);
