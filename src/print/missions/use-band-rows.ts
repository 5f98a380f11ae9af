import { loadBandRows } from '../../data/club/band-rows.ts';
import { type BandRow, EMPTY_BAND_ROWS } from '../../rules/club/classes/band-rows.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';

/** The club's classes, for their names on the cards; none until they are read. */
export function useBandRows(): readonly BandRow[] {
  const clubId = session.cohort?.cohort_id;
  return useRecords(() => loadBandRows(clubId), [clubId]).value ?? EMPTY_BAND_ROWS;
}
