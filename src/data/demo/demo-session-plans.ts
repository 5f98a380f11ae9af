/*
 * Fills in the sample club's sessions: held ones get the lessons they taught, and the first coming
 * ones get a plan. Held sessions are worked through one after another, since each is given those
 * already filled in. Plans don't depend on each other, but they take their start time from the
 * held sessions.
 */
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { lessonOfPlan } from '../../rules/club/classes/session-lessons.ts';
import { withTaughtLessons } from '../../rules/club/run/taught-lessons.ts';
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

/** The sessions that were held, with the lessons that they taught. */
export function demoTaughtSessions(
  config: ClubConfig,
  teams: readonly Team[],
  past: readonly ClassSession[],
): ClassSession[] {
  const classes = planClasses(teams);
  const taught: ClassSession[] = [];
  for (const session of past) {
    // The list passed in holds just the sessions handled so far, with their lessons. The order of
    // past therefore decides what each one can build on.
    taught.push(withTaughtLessons(session, { config, classes, sessions: taught }));
  }
  return taught;
}

/** The first coming sessions with their plans, for which nobody has picked a lesson. */
export function demoPlannedSessions(
  config: ClubConfig,
  past: readonly ClassSession[],
  coming: readonly ClassSession[],
): ClassSession[] {
  // Only these sessions are given back, as copies; later ones are left out, not returned without a
  // plan.
  return coming.slice(0, PLANNED_SESSIONS).map(session => ({
    ...session,
    club_plan: planOf(session, past, config),
  }));
}

/**
 * The session picks the template, whose preset shapes the plan; the lesson comes from the config
 * and the session.
 */
function planOf(
  session: ClassSession,
  past: readonly ClassSession[],
  config: ClubConfig,
): LessonPlan {
  const preset = CLUB_TEMPLATE_PRESETS[templateForSession(session)];
  return planFromPreset(preset, lessonOfPlan(config, session), lastStartClock(past));
}
