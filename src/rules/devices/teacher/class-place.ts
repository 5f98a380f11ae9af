import {
  blockAtSegment,
  type SessionBlock,
  sessionBlocks,
} from '../../assessment/notes/session-blocks.ts';
import { templateForSession } from '../../course/plan/session-templates.ts';
import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { type Pacing, runPacing, snapshotPacing } from '../../course/run/pacing.ts';
import { runStatus } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { StaffMode } from '../../model/club-constants.ts';

/** The parts of a session, and the one that its clock is in. */
export interface ClassPlace {
  readonly blocks: readonly SessionBlock[];
  readonly clockBlock: SessionBlock | null;
  readonly isRunning: boolean;
}

export function classPlace(session: ClassSession, now: string): ClassPlace {
  const pacing = pacingOf(session);
  const run = session.timeline_run;
  const status = pacing && run ? runStatus(pacing, run, now) : null;
  const blocks = pacing ? sessionBlocks(pacing) : [];
  return {
    blocks,
    clockBlock: blockAtSegment(blocks, status?.current?.index ?? null),
    isRunning: status?.status === 'RUNNING',
  };
}

function pacingOf(session: ClassSession): Pacing | null {
  const { timeline_run, club_plan } = session;
  if (timeline_run) return runPacing(sessionTemplates(), timeline_run);
  const planned = club_plan && snapshotPacing(club_plan);
  return planned ?? sessionTemplates().get(templateForSession(session)) ?? null;
}

export function staffModeOf({ timeline_run, club_plan }: ClassSession): StaffMode {
  return timeline_run?.pacing?.staff_mode ?? club_plan?.staff_mode ?? '3_ADULTS';
}
