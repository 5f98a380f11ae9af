import { expectedChildren } from '../../assessment/queue/present-children.ts';
import { isBaselinePlan } from '../../course/plan/session-presets.ts';
import { CLUB_TEMPLATE_PRESETS, templateForSession } from '../../course/plan/session-templates.ts';
import { hasRunOnItsDay } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubChildren } from './taught-levels.ts';
import { trackOfStudent } from './team-members.ts';

/**
 * The children as a session is prepared for them: until tests before the lesson have placed everybody, any level
 * may have some. In class its adults go by the levels known so far.
 */
export function withLevelsToCome<C extends ClubChildren>(club: C, session: ClassSession | null): C {
  if (!session || session.ended_at || hasRunOnItsDay(session)) return club;
  const readyMade = { preset_id: CLUB_TEMPLATE_PRESETS[templateForSession(session)] };
  if (!isBaselinePlan(session.club_plan ?? readyMade)) return club;
  const areLevelsToCome = expectedChildren(session, club.students).some(
    child => child.active && !trackOfStudent(child, club.teams),
  );
  return areLevelsToCome ? { ...club, areLevelsToCome } : club;
}
