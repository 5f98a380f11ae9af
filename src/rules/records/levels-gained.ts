/*
 * Counts the steps between two placement levels by their places in PLACEMENT_LEVELS, so the order
 * of that list is the scale.
 */
import { PLACEMENT_LEVELS, type PlacementLevel } from '../model/club-constants.ts';

/** Negative for a step down. */
export function levelsGained(earlier: PlacementLevel, later: PlacementLevel): number {
  return PLACEMENT_LEVELS.indexOf(later) - PLACEMENT_LEVELS.indexOf(earlier);
}
