import type { RoundsClub } from '../../assessment/big/missed-start.ts';
import { queueCapacity } from '../../assessment/big/queue-capacity.ts';
import { filledForDay } from '../../club/run/children-to-test.ts';
import { stationCounts } from '../../course/plan/classes/class-timeline.ts';
import type { Pacing } from '../../course/run/pacing.ts';
import type { RunSegment, RunStatus, TimelineRun } from '../../course/run/session-clock.ts';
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

interface TimedRun {
  readonly run: Pick<TimelineRun, 'pacing'>;
  readonly pacing: Pick<Pacing, 'segments'>;
  readonly status: RunStatus;
}

/** The timer screen's columns: the seats that have something to do in the current part. */
export function seatColumns(
  { run, pacing, status }: TimedRun,
  session: ClassSession,
  club: RoundsClub,
  classNameOf?: (group: GroupCode) => string | null | undefined,
): SeatColumn[] {
  const blocks = run.pacing?.blocks ?? [];
  const day = { ...club, session, blocks };
  const blockOf = ({ index }: RunSegment) => {
    const id = pacing.segments[index]?.club_instance;
    return blocks.find(({ instance_id }) => instance_id === id);
  };
  return SEATS.filter(seat => status.current?.label_by_seat[seat] !== '').map(seat => {
    const counts = stationCounts(session, seat, queueCapacity(club.config), classNameOf);
    const labelIn = (part: RunSegment | null): string | null =>
      part && filledForDay(part.label_by_seat[seat], counts, blockOf(part), day);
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
