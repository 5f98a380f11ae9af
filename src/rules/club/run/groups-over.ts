import { sessionTemplates } from '../../course/plan/template-pacings.ts';
import { runPacing } from '../../course/run/pacing.ts';
import { runUnderTypes } from '../../course/run/plan-run.ts';
import { runStatus } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { hasRunOnItsDay } from './rehearsal.ts';

/**
 * Whether the running class has moved on from its last groups, and so has had its new sounds; without groups, whether
 * it has come to its last part.
 */
export function areGroupsOver(session: ClassSession, config: ClubConfig): boolean {
  if (!session.timeline_run || !hasRunOnItsDay(session)) return false;
  const run = runUnderTypes(config, session.timeline_run);
  const pacing = runPacing(sessionTemplates(), run);
  if (!pacing) return false;
  const last = pacing.segments.length - 1;
  const lastGroups = pacing.segments.map(part => part.club_block).lastIndexOf('station_split');
  const { current } = runStatus(pacing, run, run.events.at(-1)?.at ?? run.started_at);
  return !current || current.index >= (lastGroups === -1 ? last : lastGroups + 1);
}
