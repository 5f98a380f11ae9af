import type { SeasonPack } from '../../course/lesson/season-pack.ts';
import { SEASON_A_PACK } from './season-a/season-a.ts';

/** The theme packs in the order of the course. */
export const SEASON_PACKS: readonly SeasonPack[] = [SEASON_A_PACK];
