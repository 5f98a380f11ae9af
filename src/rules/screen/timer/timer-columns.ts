import { stationCounts } from '../../course/plan/classes/class-timeline.ts';
import { fillLabel } from '../../course/plan/staff-notes.ts';
import type { RunSegment, RunStatus } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import type { GroupCode } from '../../model/levels.ts';

/** What one adult does now and next. */
export interface SeatColumn {
  seat: Seat;
  group: GroupCode;
  now: string | null;
  next: string | null;
}

/** The timer screen's columns: the seats that have something to do in the current part. */
export function seatColumns(
  status: RunStatus,
  session: ClassSession,
  queueSize: number,
  classNameOf?: (group: GroupCode) => string | null | undefined,
): SeatColumn[] {
  return SEATS.filter(seat => status.current?.label_by_seat[seat] !== '').map(seat => {
    const counts = stationCounts(session, seat, queueSize, classNameOf);
    const labelIn = (part: RunSegment | null): string | null =>
      part && fillLabel(part.label_by_seat[seat], counts);
    return {
      seat,
      group: session.teacher_roles[seat].core_group,
      now: labelIn(status.current),
      next: labelIn(status.next),
    };
  });
}

/** Where a run stood when a screen last looked. */
export interface PartMarker {
  started_at: string;
  index: number;
}

/** The current part's index; the number of parts once the run has ended. */
export function segmentIndex(status: RunStatus): number {
  return status.current?.index ?? status.segments.length;
}

/** What has changed since the last look: another part, the end, or nothing that calls for a cue. */
export function partChange(
  marker: PartMarker | null,
  startedAt: string,
  status: RunStatus,
): 'PART' | 'END' | null {
  if (!marker || marker.started_at !== startedAt) return null;
  if (marker.index === segmentIndex(status)) return null;
  return status.current ? 'PART' : 'END';
}
