import {
  type BandRow,
  classesByBand,
  EMPTY_BAND_ROWS,
} from '../../rules/club/classes/band-rows.ts';
import { getStore } from '../../store/store.ts';

/** The big screen goes on without class names when they can't be read. */
export async function loadBandRows(clubId: string | null | undefined): Promise<readonly BandRow[]> {
  if (!clubId) return EMPTY_BAND_ROWS;
  try {
    return classesByBand(await getStore().teams.query({ cohort_id: clubId }));
  } catch {
    return EMPTY_BAND_ROWS;
  }
}
