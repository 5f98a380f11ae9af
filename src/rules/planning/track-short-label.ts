import { shortLevelName } from '../model/levels.ts';
import type { ClubTier } from '../model/tiers.ts';

/** What stands for a class that has no name of its own. */
export function trackShortLabel(track: ClubTier): string {
  return track === 'MENTOR' ? 'Mentors' : shortLevelName(track);
}
