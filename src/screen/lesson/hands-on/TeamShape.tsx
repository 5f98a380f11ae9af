import { IGBO_BAND_TRACKS } from '../../../rules/club/classes/band-rows.ts';
import type { LevelTier } from '../../../rules/lessons/levels/level-tiers.ts';
import { BandMark } from '../../../ui/teams/BandMark.tsx';
import { bandShapeName } from '../../../ui/teams/band-names.ts';

/** Circle, triangle or diamond: a team goes by the shape of its first track. */
export function TeamShape({ team }: { team: LevelTier }) {
  const track = IGBO_BAND_TRACKS[team][0]!;
  return <BandMark band={track} label={bandShapeName(track)} />;
}
