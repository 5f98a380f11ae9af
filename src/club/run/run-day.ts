import type { RunRecords } from '../../data/club/run-records.ts';
import type { SessionTimeline } from '../../rules/club/run/session-timeline.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import { seatWithName } from '../../rules/model/seats.ts';

/** The session that is run, with all that the parts of the page work from. */
export interface RunDay {
  readonly config: ClubConfig;
  readonly records: RunRecords;
  readonly session: ClassSession;
  readonly timeline: SessionTimeline;
}

/** "A1 · Ngozi"; with `ownSeat`, the reader's own seat ends in " (you)". */
export function seatName({ records }: RunDay, seat: Seat, ownSeat: Seat | null = null): string {
  const name = seatWithName(seat, records.teachers.get(seat)?.display_name);
  return seat === ownSeat ? `${name} (you)` : name;
}
