import type { RunRecords } from '../../data/club/run-records.ts';
import type { SessionTimeline } from '../../rules/club/run/session-timeline.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';

/** The session that is run, with all that the parts of the page work from. */
export interface RunDay {
  readonly config: ClubConfig;
  readonly records: RunRecords;
  readonly session: ClassSession;
  readonly timeline: SessionTimeline;
  /** One adult has the tasks of all seats. */
  readonly isAlone?: boolean;
}
