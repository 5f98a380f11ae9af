import { seasonRegistry } from '../../content/seasons/registry.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { nextLessonAfterLast } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-edits.ts';
import { fillPlanLessons } from '../../rules/course/plan/plan-lesson-edits.ts';
import { lastStartClock } from '../../rules/course/plan/plan-timing.ts';
import {
  CLUB_TEMPLATE_PRESETS,
  templateForSession,
} from '../../rules/course/plan/session-templates.ts';
import {
  calendarStoryFor,
  nextStory,
  type PackOf,
} from '../../rules/course/story/story-sequence.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Team } from '../../rules/model/team.ts';
import { lessonTrackOfTier } from '../../rules/model/tiers.ts';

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
  const { pack, slots } = seasonRegistry.lessonSetForWeek(config, session.week_number);
  const packOf: PackOf = ({ week_number }) => seasonRegistry.skinForWeek(config, week_number);
  const preset = CLUB_TEMPLATE_PRESETS[templateForSession(session)];
  const plan = planFromPreset(preset, slots.WHOLE?.lesson ?? null, lastStartClock(sessions));
  return fillPlanLessons(plan, planClasses(teams), cls => {
    if (!cls) return nextStory(sessions, session, packOf, calendarStoryFor(config, packOf));
    const slot = slots[lessonTrackOfTier(cls.level)];
    const fallback = slot ? { pack, lesson: slot.lesson } : null;
    return nextLessonAfterLast(sessions, cls.key, cls.level, session.session_date, fallback);
  });
}
