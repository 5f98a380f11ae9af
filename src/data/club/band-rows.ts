import {
  type BandRow,
  classesByBand,
  EMPTY_BAND_ROWS,
} from '../../rules/club/classes/band-rows.ts';
import { loadClub } from '../load-club.ts';

/** The big screen goes on without class names when they can't be read. */
export async function loadBandRows(clubId: string | null | undefined): Promise<readonly BandRow[]> {
  if (!clubId) return EMPTY_BAND_ROWS;
  try {
    const { teams } = await loadClub(clubId, ['teams']);
    return classesByBand(teams);
  } catch {
    return EMPTY_BAND_ROWS;
  }
}
