import type { StaffMode } from '../../model/club-constants.ts';
import { seatLabel } from '../../model/seats.ts';
import { seatInUse } from '../sessions/session-adults.ts';

/** With whom the children stay who are too young for a buddy or have none. */
export function adultOfLittleOnes(staffMode: StaffMode): 'A1' | 'A2' | 'A3' {
  return seatLabel(seatInUse('T3', staffMode));
}
