import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { lessonOfPlan, withSessionLessons } from '../../rules/club/classes/session-lessons.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { lastStartClock } from '../../rules/course/plan/plan-timing.ts';
import {
  CLUB_TEMPLATE_PRESETS,
  templateForSession,
} from '../../rules/course/plan/session-templates.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Team } from '../../rules/model/team.ts';

const PLANNED_SESSIONS = 2;

/** The first coming sessions with their plans; each one's lessons follow on from the one before. */
export function demoPlannedSessions(
  config: ClubConfig,
  teams: readonly Team[],
  past: readonly ClassSession[],
  coming: readonly ClassSession[],
): ClassSession[] {
  const planned: ClassSession[] = [];
  for (const session of coming.slice(0, PLANNED_SESSIONS)) {
    const sessions = [...past, ...planned, ...coming.slice(planned.length)];
    planned.push({ ...session, club_plan: planOf(session, sessions, config, teams) });
  }
  return planned;
}

function planOf(
  session: ClassSession,
  sessions: readonly ClassSession[],
  config: ClubConfig,
  teams: readonly Team[],
): LessonPlan {
  const preset = CLUB_TEMPLATE_PRESETS[templateForSession(session)];
  const plan = planFromPreset(preset, lessonOfPlan(config, session), lastStartClock(sessions));
  return withSessionLessons(plan, { config, sessions }, planClasses(teams), session);
}
